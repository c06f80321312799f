#pragma once

#include "Platform/UI/Drawing/Paragraph.hpp"

namespace platform {

// One line of a secret. Shaped texts stay in memory for long, so each letter is one of its own, and nobody keeps the
// whole.
std::shared_ptr<const Paragraph> letterLine(std::string_view text, const TextStyle& style);

}  // namespace platform
