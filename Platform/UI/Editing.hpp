#pragma once

#include <string_view>
#include <utility>

#include "Platform/Values/SecretText.hpp"

namespace platform {

// A text that somebody works on. Places in it are bytes from its start and stand between letters.
class Editing {
 public:
    const SecretText& text() const { return whole; }
    std::size_t caret() const { return hand; }
    // What is selected; empty at the caret when nothing is.
    std::pair<std::size_t, std::size_t> selection() const {
        return {std::min(hand, other), std::max(hand, other)};
    }
    bool selects() const { return hand != other; }
    std::string_view selected() const;

    std::size_t before(std::size_t place) const;  // by one letter
    std::size_t after(std::size_t place) const;
    std::size_t wordBefore(std::size_t place) const;  // where it begins
    std::size_t wordAfter(std::size_t place) const;   // where it ends

    void move(std::size_t to, bool selecting = false);
    // Without selecting, a selection ends at its own edge.
    void moveBack(bool selecting);
    void moveAhead(bool selecting);
    void select(std::size_t from, std::size_t to);
    void selectWord(std::size_t at);

    void replaceSelection(std::string_view with);
    // Takes over what the owner has made of the text. The caret stays behind the same letters, whatever has come
    // between them.
    void adopt(const SecretText& text);

 private:
    SecretText whole;
    std::size_t hand = 0, other = 0;
};

// Digits in groups: each X of the pattern takes one. What stands between them comes with the next, so that the
// beginning of a text is written as the beginning of the whole.
SecretText grouped(std::string_view digits, std::string_view pattern);
SecretText digitsIn(std::string_view text, std::size_t most = std::string_view::npos);

}  // namespace platform
