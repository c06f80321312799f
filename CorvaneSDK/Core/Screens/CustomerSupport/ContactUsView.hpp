/*
 * Holds the form for a new support request next to the list of earlier ones. The view draws from
 * the model, either one handed in or its own, and the model keeps the typed fields, the chosen
 * tab, the state of a submission and the fetched list.
 */
#pragma once

#include "CorvaneSDK/Core/Services/CustomerSupportService.hpp"
#include "Platform/Async/Loaded.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

enum class ContactSupportOption { newRequests, myInquiries };

// A new question to customer support, and all that were asked before.
class ContactUsViewModel : public ObservableObject {
 public:
    void init();

    Published<std::string> category{this}, subject{this}, description{this};
    bool canSubmit() const { return !category().empty() && !subject().empty() && !description().empty(); }
    Published<bool> isReachable{this, true};
    Published<ContactSupportOption> contactSupportTabOption{this, ContactSupportOption::newRequests};
    // The loader uses customerSupportService, which is declared further down, so it must not run
    // before construction is over.
    Loaded<std::vector<CustomerSupportRequest>> supportRequests{
        this, [this] { return customerSupportService->getAllSupportRequests(); }};

    Submission submission{this};
    Published<bool> displaySubmitSuccess{this, false};
    void submitTapped();

 private:
    std::vector<std::string> tags() const;

    Injected<CustomerSupportService> customerSupportService;
};

struct ContactUsView : Component<ContactUsView> {
    std::shared_ptr<ContactUsViewModel> viewModel = {};  // else its own

    View body(Context& context) const;
};

}  // namespace corvane
