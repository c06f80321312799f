#include "CorvaneSDK/Core/Components/Messages/SnackBarHost.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "Platform/Services/NotificationCentre.hpp"
#include "StandIn/PaymentCompanies.hpp"
#include "StandIn/WillingOwner.hpp"
#include "Tests/Support/PlayingScreenTest.hpp"

namespace corvane {

namespace {

using Choice = standin::PaymentPages::Choice;

struct DepositTest : PlayingScreenTest {
    DepositTest() {
        standin::registerPaymentCompanies(world);
        container().add<SystemBrowser>(Scope::application, [this] { return browser; });
        container().add<AuthenticationContext>(Scope::shared, [] { return make<standin::WillingOwner>(); });
        settings().merchantID = "merchant.test";
        letVenmoLeadBack();
        enterPlayingGround();
        user = container().resolve<UserService>();
        signIn(ann);
        advance(5);
    }

    void letVenmoLeadBack() {
        const auto host = mainBundle().path();
        replaceFile(host / "Info.plist",
                    "<plist><dict><key>LSApplicationQueriesSchemes</key><array><string>venmo</string></array>"
                    "<key>CFBundleURLTypes</key><array><dict><key>CFBundleURLSchemes</key>"
                    "<array><string>test.venmo</string></array></dict></array></dict></plist>");
        setMainBundle(Bundle(host));
    }
    void openFunds() {
        show(SnackBarHost{.content = Screen::addFunds().view, .presentScreenOnTap = nullptr});
        advance(5);
    }
    void choose(const std::string& method) {
        tap("Change");
        advance(1);
        tap(method);
        advance(1);
        tap("CONTINUE");
        advance(1);
    }
    std::size_t sent(const std::string& operation) { return world.backend.callsOf(operation).size(); }

    standin::Player& ann = world.backend.add({.username = "ann",
                                              .phoneNumber = "+15551234567",
                                              .balance = 20,
                                              .creditCards = {standin::storedCard("card", "4242")},
                                              .bankAccounts = {standin::linkedAccount("My bank", "6789")}});
    std::shared_ptr<standin::PayingVisitor> browser = make<standin::PayingVisitor>(world);
    std::shared_ptr<UserService> user;
};

TEST_F(DepositTest, AStoredCardPaysWhatTheScreenSaysOnce) {
    world.backend.configure("CREDIT_CARD_DEPOSIT_FEE_RATE", "0.035");
    world.backend.configure("CREDIT_CARD_DEPOSIT_FEE_FIXED", "0.3");
    openFunds();
    EXPECT_TRUE(shows("Visa - 4242"));
    tap("$20");
    EXPECT_TRUE(shows("By continuing I agree to pay $21.00 (deposit plus 3.5% service fee and $0.30 flat fee) "
                      "and I agree to Corvane's Terms & Conditions."))
        << outline();
    for (int i = 0; i < 3; i++) tap("Deposit Funds");
    advance(3);
    EXPECT_TRUE(shows("Funds deposit successful")) << outline();
    EXPECT_EQ(sent("CreateCardDeposit"), 1u);
    EXPECT_EQ(user->userBalance(), Decimal(40));
}

}  // namespace

}  // namespace corvane
