#pragma once

#include <string>
#include <vector>

namespace diamondel {

struct Email {
    std::string recipient;
    std::string subject;
    std::string body;
    std::vector<std::string> attachments{};  // paths among the player's documents
    std::string mimeType{};                  // of every attachment
};

// Opens a letter for the player to send. False, with a line in the log, when this device sends no mail or an
// attachment can't be read.
bool sendEmail(const Email& email);

}  // namespace diamondel
