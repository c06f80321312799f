#include "CorvaneSDK/Core/Screens/Funds/FundsNavigationStackView.hpp"

#include "CorvaneSDK/Core/Components/Messages/SnackBarHost.hpp"
#include "CorvaneSDK/Core/Components/Navigation/CorvaneNavigationView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStackView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadingPlus.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneColor.hpp"
#include "CorvaneSDK/Core/Screens/Funds/AddFunds/AddFundsView.hpp"
#include "CorvaneSDK/Core/Screens/Funds/WithdrawFunds/WithdrawalFundsView.hpp"
#include "Platform/UI/UI.hpp"

namespace corvane {

void FundsNavigationStackViewModel::init() {
    user->currentUser.publisher()
        .sink([this](const CorvaneUser& player) {
            verificationStatus =
                player.private_ ? std::optional(player.private_->accountStatus) : std::nullopt;
        })
        .store(cancellables);
    if (biometrics->biometricType() == BiometricType::none) return;
    // Here money moves, so the system's own question whether the sensor may be used comes before the first payment.
    Task(this, [this]() -> Async<> {
        try {
            co_await biometrics->requestBiometricPermissionIfNeeded();
        } catch (const BiometricError&) {
            // The password counts as well.
        }
    });
}

View FundsNavigationStackView::body(Context& context) const {
    using enum VerificationStatus;
    auto stack = context.owned<NavigationStack>();
    auto model = context.owned<FundsNavigationStackViewModel>(action);
    auto dismiss = context.environment<DismissAction>();
    auto isKYCPresented = context.state(false);

    const auto verify = [=](const std::optional<VerificationStatus>& status) {
        if (!status || *status == verified || isKYCPresented()) return;
        isKYCPresented = true;
        stack->present(
            Screen::idVerification(CorvaneIDVerificationProcedure::fullKYCVerification, [=](bool isVerified) {
                if (isVerified) return;  // the news of it opens the funds
                isKYCPresented = false;
                dismiss();
            }));
    };

    // Without a connection this may take long.
    const View waiting =
        CorvaneNavigationView{.leading = NavCloseButton{.action = dismiss},
                              .content = LoadingPlus{}.frame({.maxWidth = infinity, .maxHeight = infinity})};
    // While the player proves who they are, nothing is on its way.
    View root = stack->presentedView() ? View() : waiting;
    if (model->verificationStatus() == verified)
        root = action == FundsAction::addFunds ? View(AddFundsView{.dismissOnSuccess = dismissOnSuccess})
                                               : View(WithdrawalFundsView{});
    // Some open the flow in front of all that could show what becomes of the money.
    return SnackBarHost{.content = NavigationStackView{.stack = stack, .root = root},
                        .presentScreenOnTap = [=](const Screen& next) { stack->present(next); }}
        .background(View(CorvaneColor::background).ignoresSafeArea())
        .onReceive(model->verificationStatus, verify);
}

}  // namespace corvane
