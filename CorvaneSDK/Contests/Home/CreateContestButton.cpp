#include "CorvaneSDK/Contests/Home/CreateContestButton.hpp"

#include "CorvaneSDK/Core/Components/Navigation/NavigationStack.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneColor.hpp"
#include "CorvaneSDK/Core/Screens/SignIn/AuthenticateOnTap.hpp"
#include "Platform/UI/UI.hpp"

namespace corvane {

View CreateContestButton::body(Context& context) const {
    const auto stack = context.environment<NavigationStack>();
    const auto create = [=] { stack->present(Screen::createSportsMatchup()); };
    View plus = image("icon_plus")
                    .resizable()
                    .frame(22, 22)
                    .frame(56, 56)
                    .foregroundColor(CorvaneColor::onCorvanePrimary)
                    .background(circle().fill(CorvaneColor::corvanePrimary))
                    .shadow({.color = Color::black.opacity(0.35), .radius = 8, .offset = {0, 4}})
                    .accessibilityLabel("Create matchup");
    return button(plus, create).apply(AuthenticateOnTap{.completion = create});
}

}  // namespace corvane
