/*
 * Types into the address form and chooses suggestions from a simulated address book, then checks
 * what reaches the bound fields. The form outlives the view and holds the values, so the tests
 * read the result there.
 */
#include "CorvaneSDK/Core/Components/Controls/AutoFillAddress.hpp"

#include "StandIn/AddressBook.hpp"
#include "Tests/Support/ScreenTest.hpp"

namespace corvane {

namespace {

struct Form : ObservableObject {
    // The city starts with a text of its own, so that a failed lookup which empties or overwrites
    // it is noticed.
    Published<std::string> address{this}, addressContinued{this}, city{this, "Typed"}, state{this}, zip{this};
};

struct AutoFillAddressTest : ScreenTest {
    AutoFillAddressTest() {
        // Registered before the view is shown, so that it finds the simulated book in place of the
        // real map service.
        container().add<MapService>(Scope::application, [this] { return book; });
        show(AutoFillAddressView{.address = form->address,
                                 .addressContinued = form->addressContinued,
                                 .city = form->city,
                                 .state = form->state,
                                 .zip = form->zip});
    }

    std::shared_ptr<standin::AddressBook> book = make<standin::AddressBook>();
    std::shared_ptr<Form> form = make<Form>();
};

TEST_F(AutoFillAddressTest, ASuggestionFillsTheWholeAddress) {
    enter("Street Address", "12");
    EXPECT_TRUE(shows("12 Home Plate Lane"));
    // Continues the text to "120", which no longer fits number 12; outdated suggestions must go.
    type("0");
    EXPECT_FALSE(shows("12 Home Plate Lane"));
    tap("120 Dugout Avenue");
    EXPECT_EQ(form->address() + ", " + form->city() + ", " + form->state() + " " + form->zip(),
              "120 Dugout Avenue, Portland, OR 97201");
    EXPECT_FALSE(shows("Portland, OR")) << "the suggestions are gone";
    // Letters and dashes are dropped and the digits cut after five: 97201123 becomes 97201.
    enter("Zip Code", "9a7-201123");
    EXPECT_EQ(form->zip(), "97201");
}

TEST_F(AutoFillAddressTest, WhatLeadsNowhereChangesNothing) {
    enter("Street Address", "34");
    // The suggestion is already on the screen when its address vanishes, so choosing it finds
    // nothing and must leave the typed text and the city alone.
    book->addresses.clear();
    tap("34 Bleacher Street");
    EXPECT_EQ(form->address() + form->city(), "34Typed");
    enter("Street Address", "5");
    EXPECT_TRUE(shows("No results"));
}

}  // namespace

}  // namespace corvane
