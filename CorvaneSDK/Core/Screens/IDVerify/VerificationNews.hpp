#pragma once

#include "CorvaneSDK/Core/Components/Messages/CorvaneSnackBar.hpp"
#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "Platform/Services/Container.hpp"

namespace corvane {

// Tells players what has come of their identity check, wherever they are by then.
class VerificationNews : public ObservableObject {
 public:
    void init();

 private:
    void tell(VerificationStatus status);

    Injected<UserService> user;
    Injected<CorvaneSnackBarManager> snackBars;
    std::optional<CorvaneSnackBar::Configuration> refusal;  // until the next check has begun
};

}  // namespace corvane
