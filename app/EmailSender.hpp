#pragma once

#include <string>
#include <vector>

#include "Platform/Async/Async.hpp"

namespace diamondel {

struct Email {
    std::string recipient;
    std::string subject;
    std::string body;
    std::vector<std::string> attachments{};  // paths among the player's documents
};

// Opens a letter for the player to send. False, with a line in the log, when this device sends no mail or an
// attachment can't be read.
platform::Async<bool> sendEmail(Email email);

}  // namespace diamondel
