#pragma once

#include "CorvaneSDK/Authentication/AuthenticationService.hpp"
#include "Platform/Async/Continuation.hpp"
#include "Platform/Async/Published.hpp"
#include "Platform/Device/ComputerOwner.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// Asks for the password of the person at this computer in front of whatever is open. When all of that is closed, or its
// player leaves, nobody answers.
class OwnersPassword : public ObservableObject, public PasswordQuestion {
 public:
    struct Question {
        std::string reason;
        bool lastWasWrong = false;
    };

    void init();

    Async<std::optional<SecretText>> ask(std::string reason, bool lastWasWrong) override;
    void answer(const std::optional<SecretText>& password);

    Published<std::optional<Question>> question{this};

    // A whole screen that can show the question. The foremost does, the one that came last.
    class Place : public Object {
     public:
        Place();
        ~Place() override;
        bool isAsked() const { return owner->question() && owner->places().back() == this; }

        const Injected<OwnersPassword> owner;
    };

 private:
    Injected<AuthenticationService> auth;
    Published<std::vector<Place*>> places{this};
    std::optional<Continuation<std::optional<SecretText>>> asker;
};

struct OwnersPasswordPopup : Component<OwnersPasswordPopup> {
    View screen;

    View body(Context& context) const;
};

}  // namespace corvane
