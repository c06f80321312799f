#pragma once

#include "Platform/Device/System.hpp"

namespace platform {

// Opens a letter in the person's own mail program.
class DesktopMail : public MailComposer {
 public:
    Async<> present(Mail mail) override;
};

}  // namespace platform
