/*
 * Declares the screen for one support ticket and the model behind it, which loads the comments,
 * repeats that on a timer and sends replies. The constructor just stores the request; loading
 * begins with init().
 */
#pragma once

#include "CorvaneSDK/Core/Components/Messages/AlertOverlay.hpp"
#include "CorvaneSDK/Core/Services/CustomerSupportService.hpp"
#include "Platform/Async/Loaded.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// One question and its answers, for as long as somebody looks at them.
class CustomerSupportSingleRequestViewModel : public ObservableObject {
 public:
    explicit CustomerSupportSingleRequestViewModel(CustomerSupportRequest request)
        : request(std::move(request)) {}
    void init();

    const CustomerSupportRequest request;
    Published<std::string> commentText{this};
    // customerService is declared below, so this loader must not run before construction is over.
    Loaded<std::vector<CustomerSupportRequestComment>> comments{
        this, [this] { return customerService->getAllCommentsForRequestById(request.id); }};
    Submission sending{this};
    Published<std::optional<AlertOverlay>> alertOverlay{this};

    void sendComment();

 private:
    void showAtOnce(const CustomerSupportRequestComment& comment);

    Injected<CustomerSupportService> customerService;
    // Declared after comments and so destroyed before it, since the timer's callback uses
    // comments.
    AnyCancellable timer;
    bool isOutOfReach = false;  // since the last look
};

struct CustomerSupportSingleRequestView : Component<CustomerSupportSingleRequestView> {
    // Must be the ticket that a handed-in viewModel was made for.
    CustomerSupportRequest request;
    std::shared_ptr<CustomerSupportSingleRequestViewModel> viewModel = {};  // else its own

    View body(Context& context) const;
};

}  // namespace corvane
