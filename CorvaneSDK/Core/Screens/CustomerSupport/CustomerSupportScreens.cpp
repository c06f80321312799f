#include "CorvaneSDK/Core/Components/Navigation/PlaceToCome.hpp"

namespace corvane {

Screen Screen::contactUs() {
    return placeToCome("contactUs", "Contact us");
}

Screen Screen::customerSupportTicket(const CustomerSupportRequest&) {
    return placeToCome("customerSupportSingleRequestView", "Support ticket");
}

}  // namespace corvane
