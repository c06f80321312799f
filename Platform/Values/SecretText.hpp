#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

// A text that leaves no copy behind: a card's number, a security code. All copies share one place in memory, which is
// overwritten when the last of them goes. It can't be printed or logged; whoever needs the letters asks for them, and
// wipes what he makes of them.
class SecretText {
 public:
    SecretText() = default;
    explicit SecretText(std::string_view text) : SecretText(joined({text})) {}
    static SecretText joined(const std::vector<std::string_view>& parts);

    std::string_view reveal() const { return letters ? std::string_view(*letters) : std::string_view(); }
    bool empty() const { return !letters; }
    std::size_t size() const { return reveal().size(); }
    friend bool operator==(const SecretText& a, const SecretText& b) { return a.reveal() == b.reveal(); }

 private:
    std::shared_ptr<const std::string> letters;
};

}  // namespace platform
