#pragma once

// All that a screen needs. A screen is a small value that says what is seen now:
//
//     struct BuyInView : Component<BuyInView> {
//         std::string title;             // without an initialiser it must be given
//         bool highlighted = false;      // with one it may be left out
//         Action onJoin;                 // keeps what it uses alive
//
//         View body(Context& context) const;
//     };
//
//     View BuyInView::body(Context& context) const {
//         auto open = context.state(false);                   // belongs to this place on the screen
//         auto model = context.owned<BuyInViewModel>(title);  // so does this; later builds keep the first
//         auto dismiss = context.environment<DismissAction>();
//
//         return vstack({.alignment = HorizontalAlignment::leading, .spacing = 12},
//                       {
//                           text(title).font(Font::headline()),
//                           open() ? text(model->details()) : View(),  // View() keeps the place free
//                           forEach(model->players(), [](const Player& one) { return text(one.name); }),
//                           button("Details", [=] { open = !open(); }),
//                           button("Join", [=, this] { onJoin(), dismiss(); }).disabled(!model->ready()),
//                       })
//             .padding(Edge::horizontal, 20)
//             .onAppear([=] { model->load(); });
//     }
//
//     BuyInView{.title = "Friday", .onJoin = [=] { ... }}.frame({.maxWidth = infinity})
//
// The few rules:
//
// `open()` reads, `open = true` writes. Whoever read a value while it was built is built again when it
// changes: state, a published field, or a service's subject. Read it where it is shown, and nothing else is built.
// What has to be fetched first is a Loaded field.
//
// Functions that a view keeps take copies: [=] or [=, this], never [&]; what the reference meant is gone
// when they run. In a function that waits, [=, this]() -> Async<> { ... }, `this` is good as well. A model
// that keeps an action must not be captured by it: such a ring never ends.
//
// State stays with its place in the tree. Another line in the source, another branch of a condition, another
// row key or another .id(...) is another place and starts afresh. Modifiers may come and go.
//
// Rows take what they show, not the model that it comes from: Row{.name = player.name}. One that holds a whole
// tournament does so a thousand times, and is built again with every change of it.
//
// What changes with every frame, such as a countdown or the place of a finger, is read in a small component of its own,
// not in the body of the screen.
//
// Each modifier wraps what stands before it: padding before a background lies inside it.
//
// Both sides of a choice are of one kind: ready ? View(text("Go")) : image("lock").
//
// What nobody else may read, such as a card's number, is a SecretText from the field to the request that sends it. It
// leaves no copy behind.
//
// To name a piece, make it a component when it has state, else a function that returns a View. A word of
// one's own is a function, too: View card(View content, double radius) is used as view.apply(card, 16).

#include "Platform/UI/Component.hpp"
#include "Platform/UI/Keyboard.hpp"
#include "Platform/UI/Screen.hpp"
#include "Platform/UI/Surroundings.hpp"
#include "Platform/UI/Views.hpp"
