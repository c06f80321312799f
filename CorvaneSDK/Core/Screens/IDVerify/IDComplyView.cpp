/*
 * Sends the player to a page in the system browser to scan an ID, and waits for them to come back.
 * init() loads the page's address, the view opens it once it arrives, and closing asks the backend
 * through finishScan() whether the scan is complete. The view also closes by itself when the
 * player's record says that the scan awaits verification. Failures of loading and of finishing
 * both end in tell(), which raises the alert.
 */
#include "CorvaneSDK/Core/Screens/IDVerify/IDComplyView.hpp"

#include "CorvaneSDK/APICore/GraphQLAPI/IdentityRequests.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadingOverlay.hpp"
#include "CorvaneSDK/Core/Components/Presentation/OutsidePageView.hpp"
#include "CorvaneSDK/Core/Components/Presentation/OverlayPopup.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "CorvaneSDK/Core/Surroundings/Settings.hpp"
#include "Platform/Device/System.hpp"

namespace corvane {

void IDComplyWebViewViewModel::init() {
    // Set before load(), so that a failure of the first load is told as well.
    url.onFailure([this](const std::exception& error) { return tell(error); });
    url.load();
}

// When loading fails there is no quit action, and the second button's title stays empty.
// finishScan() hands one in, so the player can leave although the backend didn't answer.
std::string IDComplyWebViewViewModel::tell(const std::exception& error, const Action& quit) {
    alertOverlay = AlertOverlay{.message = "ID Verification Error",
                                .subtitle = error.what(),
                                .actionTitle = "OK",
                                .secondaryActionTitle = quit ? "Quit Scanning" : "",
                                .secondaryAction = quit};
    return error.what();
}

Async<std::optional<std::string>> IDComplyWebViewViewModel::startScan() {
    const auto page = co_await api->mutation(VerifyUserScanStart{"https://" + settings().webHost});
    // An answer without an address is made a failure here, so that nobody waits for a page that
    // can't be opened.
    if (!page || page->empty()) throw APIError("The scan can't be started just now. Please try again later.");
    co_return page;
}

void IDComplyWebViewViewModel::finishScan(const Action& onFinished) {
    // Nobody has to stay until the backend is well again.
    finishing.onFailure([=, this](const std::exception& error) { return tell(error, onFinished); });
    finishing.start([=, this]() -> Async<> {
        // There are three ends: true refreshes the record and runs onFinished, false raises the
        // warning that lets the player go on or quit, and an exception goes to tell().
        if (co_await api->mutation(VerifyUserScanFinish())) {
            container().resolve<UserService>()->refresh();  // the form behind it goes by their record
            onFinished();
        } else {
            showScanIncompleteWarning = true;
        }
    });
}

View IDComplyView::body(Context& context) const {
    // A model that is handed in, as the previews do, is used in place of an owned one.
    const auto model = viewModel ? viewModel : context.owned<IDComplyWebViewViewModel>();
    auto dismiss = context.environment<DismissAction>();
    // Starts as true, so that the view shows waiting and not a failure while the address is still
    // loading. open() then sets it to whether the browser took the page.
    auto isOpened = context.state(true);

    const auto open = [=] {
        const auto page = URL::parse(model->url().value_or(""));
        isOpened = page && container().resolve<SystemBrowser>()->open(*page);
    };
    const bool isThere = model->url().has_value(), isWaiting = isOpened() && !model->url.errorMessage();
    // Both actions depend on whether the address is there. Without one, opening again means
    // loading again, and closing has no scan to finish, so it dismisses at once.
    return OutsidePageView{
        .title = "ID Scan",
        .headline = isWaiting ? "Show your ID in your browser" : "The page can't be opened",
        .explanation = isWaiting
                           ? "The page that reads your document is open there. Come back when you are done."
                       : isThere ? "Nothing on this device opens web pages."
                                 : "The service that reads your document can't be reached just now.",
        .isWaiting = isWaiting,
        .openAgain = [=] { isThere ? open() : model->url.load(); },
        .close = [=] { isThere ? model->finishScan([=] { dismiss(); }) : dismiss(); }}
        .onChange(isThere,
                  [=](bool isThere) {
                      // Opens the page without a press when the address arrives, also after a
                      // repeated load.
                      if (isThere) open();
                  })
        .onReceive(container().resolve<UserService>()->currentUser,
                   [=](const CorvaneUser& player) {
                       // The document has arrived, whether the player comes back to say so or not.
                       if (player.private_ &&
                           player.private_->accountStatus == VerificationStatus::pendingScanVerification)
                           dismiss();
                   })
        .apply(loadingOverlayWhile, model->url.isLoading() || model->finishing.isLoading(), "")
        .apply(AlertOverlayPopup{model->alertOverlay})
        .apply(OverlayPopup{{
            .message = "ID Scanning is not complete, do you want to quit?",
            .primaryActionTitle = "Continue With Scan",
            .primaryAction = open,
            .secondaryActionTitle = "Quit Scanning",
            .secondaryAction = dismiss,
            .isPresented = model->showScanIncompleteWarning,
        }});
}

static View preview(bool isIncomplete) {
    auto model = make<IDComplyWebViewViewModel>();
    // The address is put in by hand, so the preview shows the waiting state without asking the
    // backend for a page.
    model->url.stop() = "https://identity.example.org/scan";
    model->showScanIncompleteWarning = isIncomplete;
    return IDComplyView{.viewModel = model};
}
static const Preview scan("ID scan", [] { return preview(false); });
static const Preview incomplete("ID scan, incomplete", [] { return preview(true); });

}  // namespace corvane
