#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "Platform/Device/System.hpp"
#include "StandIn/Site.hpp"

namespace standin {

// What stands on a page, in the look that all of them share.
HTTPResponse page(const std::string& content);

// The pages on which people agree to pay, or to link an account: PayPal's, a bank's, the payment processor's. Whatever
// the company, there is a question, and each button is an answer.
class PaymentPages {
 public:
    // The company may say no as well as the person.
    enum class Choice { agree, decline, cancel };

    struct Page {
        std::string company;
        std::string question;  // "Pay $20 to Corvane?"
        std::vector<std::string> details = {};
        std::string agreement = "Pay";
        std::function<void(Choice)> answered = {};
    };

    // Gives its path.
    std::string open(Page page);
    HTTPResponse answer(const HTTPRequest& request);

 private:
    std::map<std::string, Page> pages;  // by path; those that were answered are gone
};

// A person's browser. They do what they were told with every payment page that opens, after a while.
class PayingVisitor : public SystemBrowser {
 public:
    explicit PayingVisitor(Site& world) : world(world) {}

    std::optional<PaymentPages::Choice> choice = PaymentPages::Choice::agree;  // none leaves the page open
    double after = 1;                                                          // seconds
    std::vector<URL> opened = {};

    bool open(const URL& url) override;

 private:
    Site& world;
};

}  // namespace standin
