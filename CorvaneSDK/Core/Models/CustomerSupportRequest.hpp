#pragma once

#include <string>

#include "Platform/Values/Date.hpp"

namespace corvane {

using namespace platform;

// A question that a player has put to customer support.
struct CustomerSupportRequest {
    std::string id;
    std::string requesterId;
    std::string status;  // in the support desk's own word
    Date createdAt;
    std::string subject;
    std::string requestDescription;
    int commentCount = 0;

    bool operator==(const CustomerSupportRequest&) const = default;
};

struct CustomerSupportRequestComment {
    Date createdAt;
    std::string id;
    std::string requestId;
    std::string authorId;
    std::string body;

    bool operator==(const CustomerSupportRequestComment&) const = default;
};

}  // namespace corvane
