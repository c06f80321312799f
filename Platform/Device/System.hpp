#pragma once

#include <filesystem>
#include <functional>
#include <string>
#include <vector>

#include "Platform/Async/Async.hpp"
#include "Platform/Values/URL.hpp"

namespace platform {

// Hands addresses to the person's own browser.
class SystemBrowser {
 public:
    virtual ~SystemBrowser() = default;

    // False when the address isn't safe to open or nothing opens it.
    virtual bool open(const URL& url) = 0;
};

class DesktopBrowser : public SystemBrowser {
 public:
    bool open(const URL& url) override;

 protected:
    static bool handOver(std::string address);
};

class Pasteboard {
 public:
    virtual ~Pasteboard() = default;

    virtual void setString(const std::string& text) = 0;
    // Empty when it holds no text.
    virtual std::string string() = 0;
};

class DesktopPasteboard : public Pasteboard {
    void setString(const std::string& text) override;
    std::string string() override;
};

struct Mail {
    std::string recipient;
    std::string subject;
    std::string body;
    std::vector<std::filesystem::path> attachments;
};

class MailComposer {
 public:
    virtual ~MailComposer() = default;

    // Opens it for the person to send. Throws when nothing here sends mail.
    virtual Async<> present(Mail mail) = 0;
};

enum class NotificationAuthorization { notDetermined, denied, authorized, provisional, ephemeral };

// Messages that reach the person while they look elsewhere.
class PushNotifications {
 public:
    virtual ~PushNotifications() = default;

    virtual Async<NotificationAuthorization> authorizationStatus() = 0;
    virtual void show(const std::string& title, const std::string& text, std::function<void()> tapped) = 0;
    virtual void removeAll() = 0;
};

// What this machine calls itself.
struct Device {
    std::string systemName;
    std::string systemVersion;
    std::string machineIdentifier;
    // Stands for this installation. It is made up once and says nothing about the machine.
    std::string identifierForVendor;
};
const Device& device();

}  // namespace platform
