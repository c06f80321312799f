/*
 * Fills in an address form from suggestions. Each change of the street goes to the view model,
 * which keeps it as the fragment and refreshes searchResults, whose loader asks the map service to
 * complete that fragment. A tap on a suggestion searches for its full address and writes street,
 * city, state and zip through the caller's bindings; the apartment line stays as it was. The panel
 * of suggestions needs three things at once: showSearchItems, a street field being edited, and no
 * error.
 */
#include "CorvaneSDK/Core/Components/Controls/AutoFillAddress.hpp"

#include <algorithm>

#include "CorvaneSDK/Core/Components/Controls/CorvaneDropDownField.hpp"
#include "CorvaneSDK/Core/Components/Controls/CorvaneTextField.hpp"
#include "CorvaneSDK/Core/Components/Controls/CorvaneTextFieldStyle.hpp"
#include "CorvaneSDK/Core/Components/Controls/PickerWheel.hpp"
#include "CorvaneSDK/Core/Components/Presentation/CorvaneList.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Dividers.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Models/USState.hpp"
#include "Platform/Storage/Localized.hpp"
#include "Platform/Values/Enumeration.hpp"

namespace corvane {

// Where the map service doesn't suggest addresses, this returns before it touches anything, so
// showSearchItems stays false and the view is a plain form.
void AutoFillAddressViewModel::addressChanged(const std::string& address) {
    if (!maps->suggestsAddresses()) return;
    showSearchItems = !address.empty();
    // Has to come before refresh(), since the loader reads the fragment and not an argument.
    fragment = address;
    // An empty street has nothing to complete. The results are stopped and reset instead, so
    // suggestions for the earlier text don't linger.
    if (address.empty())
        searchResults.stop() = {};
    else
        searchResults.refresh();
}

// Calls completion at most once, with the first place found, and only if that place has a postal
// address. Otherwise the form keeps what was typed.
void AutoFillAddressViewModel::resolveAddress(const AddressSuggestion& suggestion,
                                              const Closure<void(const PostalAddress&)>& completion) {
    showSearchItems = false;
    // Only the suggestion tapped last may fill in the form, so an earlier search is given up
    // first.
    resolving.cancel();
    resolving = Task(this, [=, this]() -> Async<> {
        std::vector<Placemark> places;
        try {
            places = co_await maps->search(suggestion);
        } catch (const std::exception& error) {
            // The message is kept with the search results because the view reads it there: it then
            // shows the error and hides the panel.
            searchResults.stop().errorMessage = error.what();
        }
        // Asked after the wait, as another tap may have cancelled this task meanwhile. Its address
        // must not overwrite the newer one.
        if (co_await taskCancelled()) co_return;
        // A failed search leaves places empty too, so both cases end here without a call.
        if (!places.empty() && places.front().postalAddress) completion(*places.front().postalAddress);
    });
}

namespace {

View field(const std::string& label, const Binding<std::string>& text) {
    return CorvaneTextField{.titleKey = "", .text = text}.apply(CorvaneTextFieldStyle{.label = label});
}

struct SearchItem : Component<SearchItem> {
    std::string titleText;
    std::string subTitleText;

    View body(Context&) const {
        return vstack({.alignment = HorizontalAlignment::leading, .spacing = 2},
                      {
                          text(titleText),
                          text(subTitleText).foregroundColor(CorvaneColor::onSurfaceVariant),
                      })
            .font(CorvaneFont::bodySmall(Weight::medium))
            .frame({.maxWidth = infinity, .alignment = Alignment::leading})
            .padding(Edge::vertical, 6)
            .padding(Edge::horizontal, 16)
            .contentShape();
    }
};

}  // namespace

View AutoFillAddressView::body(Context& context) const {
    auto model = context.owned<AutoFillAddressViewModel>();
    auto isEditing = context.state(false);
    auto showStateSelector = context.state(false);

    // Writing the street changes the value that onChange watches below, so addressChanged may run
    // again and set showSearchItems once more. The panel also asks for isEditing, which is why the
    // keyboard is dismissed here.
    const auto use = [=, this](const AddressSuggestion& suggestion) {
        model->resolveAddress(suggestion, [this](const PostalAddress& found) {
            city = found.city;
            state = found.state;
            zip = found.postalCode;
            address = found.street;
        });
        keyboard().dismiss();
    };
    const auto suggestion = [use](const AddressSuggestion& one) {
        return vstack({.spacing = 0}, {SearchItem{.titleText = one.title, .subTitleText = one.subtitle},
                                       CorvaneDivider{.color = CorvaneColor::onSurfaceBorder}})
            .onTap([=] { use(one); });
    };
    const auto& results = model->searchResults();
    // The key joins title and subtitle, because one street name can occur in several towns: "Main
    // St" with "Chicago" and "Main St" with "Boston" must be two rows.
    const View rows =
        forEach(results, [](const AddressSuggestion& one) { return one.title + one.subtitle; }, suggestion);
    const View none = text(model->searchResults.isLoading() ? "Searching..." : "No results")
                          .font(CorvaneFont::bodySmall(Weight::medium))
                          .frame({.maxWidth = infinity})
                          .padding(Edge::vertical, 12);
    // Only a list with rows gets the fixed height of 200; the line that stands in for an empty one
    // stays as low as its text.
    const View panel = (results.empty() ? none : CorvaneList{.content = {rows}}.frame({.height = 200}))
                           .foregroundColor(CorvaneColor::onSurface)
                           .background(CorvaneColor::surface)
                           .clipShape(roundedRectangle(5));

    const View street =
        CorvaneTextField{
            .titleKey = "", .text = address, .onEditingChanged = [=](bool now) { isEditing = now; }}
            .apply(CorvaneTextFieldStyle{.label = "Street Address"})
            .onChange(address(), [=](const std::string& typed) { model->addressChanged(typed); });
    const View rest = vstack(
        {.spacing = 15},
        {
            field("Apartment, suite (optional)", addressContinued),
            field("City", city),
            hstack({.spacing = 15},
                   {
                       CorvaneDropDownField{
                           .label = "State", .value = state(), .action = [=] { showStateSelector = true; }},
                       field("Zip Code", zip).digits("XXXXX").keyboardType(KeyboardType::numberPad),
                   }),
        });
    // With an error the panel gives way to the message, and the message is dropped as well while
    // the street is empty.
    const auto& problem = model->searchResults.errorMessage();
    const auto wheel = [this] {
        return PickerWheel<std::string>{.options = allStateCodes(),
                                        .selection = state,
                                        .numberOfVisibleItems = 7,
                                        .content = [](const std::string& code, bool) { return text(code); }};
    };
    // The panel lies over the other fields, aligned to their top, so they don't move when it comes
    // and goes.
    return vstack({.spacing = 15},
                  {
                      street,
                      !problem || address().empty() ? View()
                                                    : text(localized("error searching: %@", {*problem}))
                                                          .font(CorvaneFont::bodySmall(Weight::bold)),
                      zstack(Alignment::top,
                             {rest, model->showSearchItems() && isEditing() && !problem ? panel : View()}),
                  })
        .apply(PickerWheelOverlay{.title = "Select State", .isPresented = showStateSelector, .wheel = wheel});
}

// Constant bindings ignore writes, so this shows a filled form but can't keep an edit.
static const Preview addressForm("Address form", [] {
    const auto holds = [](const char* text) { return Binding<std::string>::constant(text); };
    return previewScreen({AutoFillAddressView{.address = holds("1060 West Addison Street"),
                                              .addressContinued = holds(""),
                                              .city = holds("Chicago"),
                                              .state = holds("IL"),
                                              .zip = holds("60613")}});
});

}  // namespace corvane
