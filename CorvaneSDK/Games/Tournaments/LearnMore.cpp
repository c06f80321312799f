/*
 * Joins both parts into one text, so a tap on either runs the action. The words in about must end
 * with their own space.
 */
#include "CorvaneSDK/Games/Tournaments/LearnMore.hpp"

#include "CorvaneSDK/Core/Components/Style/CorvaneColor.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "Platform/UI/UI.hpp"

namespace corvane {

View learnMore(const char* about, const Action& action) {
    return (text(about) + text("Learn more.").underline())
        .font(CorvaneFont::bodySmall)
        .foregroundColor(CorvaneColor::onSurfaceVariant)
        .contentShape()
        .onTap(action);
}

}  // namespace corvane
