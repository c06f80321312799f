#include "CorvaneSDK/Core/Components/Navigation/PlaceToCome.hpp"

namespace corvane {

Screen Screen::idComplyView() {
    return placeToCome("idComplyView", "Identity check");
}

Screen Screen::accountVerification(const Closure<void(bool finished)>&) {
    return placeToCome("accountVerification", "Account setup");
}

Screen Screen::idVerification(CorvaneIDVerificationProcedure, const Closure<void(bool verified)>&) {
    return placeToCome("idVerification", "Verify identity");
}

Screen Screen::idDetails(const std::shared_ptr<NavigationStack>&, CorvaneIDVerificationProcedure) {
    return placeToCome("idDetails", "Identity details");
}

Screen Screen::ssnForm(const Closure<void(SSNFormViewState)>&) {
    return placeToCome("ssnForm", "Social security number");
}

}  // namespace corvane
