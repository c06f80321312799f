#include "CorvaneSDK/Core/Components/Messages/OwnersPassword.hpp"

#include "CorvaneSDK/Core/Components/Controls/CorvaneTextFieldStyle.hpp"
#include "CorvaneSDK/Core/Components/Presentation/CorvaneFullScreenCover.hpp"
#include "CorvaneSDK/Core/Components/Presentation/OverlayPopup.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"

namespace corvane {

void OwnersPassword::init() {
    auth->userId.publisher()
        .removeDuplicates()
        .dropFirst()
        .sink([this] { answer(std::nullopt); })
        .store(cancellables);
}

Async<std::optional<SecretText>> OwnersPassword::ask(std::string reason, bool lastWasWrong) {
    if (places().empty())
        throw LocalAuthenticationError(LocalAuthenticationError::Code::notInteractive, "No screen is open.");
    co_return co_await withContinuation<std::optional<SecretText>>([&](auto waiting) {
        asker = waiting;
        question = Question{reason, lastWasWrong};
    });
}

void OwnersPassword::answer(const std::optional<SecretText>& password) {
    question = std::nullopt;
    if (const auto waiting = std::exchange(asker, std::nullopt)) waiting->resume(password);
}

OwnersPassword::Place::Place() {
    owner->places.modify([this](auto& places) { places.push_back(this); });
}
OwnersPassword::Place::~Place() {
    owner->places.modify([this](auto& places) { std::erase(places, this); });
    if (owner->places().empty()) owner->answer(std::nullopt);
}

namespace {

struct PasswordCard : Component<PasswordCard> {
    OwnersPassword::Question question;
    Closure<void(const std::optional<SecretText>& password)> answer;

    View body(Context& context) const {
        auto typed = context.state(SecretText());
        auto isTyping = context.state(true);
        const Action confirm = [=, answer = answer] { answer(typed()); };
        const View field = secureField("", typed)
                               .focused(isTyping)
                               .onSubmit(confirm)
                               .accessibilityIdentifier("password")
                               .apply(CorvaneTextFieldStyle{.label = "Password of this computer",
                                                            .showError = question.lastWasWrong});
        return OverlayPopupView{
            .style = OverlayPopupStyle::legacy,
            .title = "Is it you?",
            .message =
                question.lastWasWrong
                    ? "That wasn't the password. Please try again."
                    : "Enter the password with which you sign in to this computer. " + question.reason + ".",
            .content = field,
            .primaryActionTitle = "CONFIRM",
            .primaryAction = confirm,
            .secondaryActionTitle = "CANCEL",
            .secondaryAction = [answer = answer] { answer(std::nullopt); },
            .isPresented = Binding<bool>::constant(true)};
    }
};

}  // namespace

View OwnersPasswordPopup::body(Context& context) const {
    if (!container().isRegistered<OwnersPassword>())
        return screen;  // a piece that stands alone moves no money
    const auto place = context.owned<OwnersPassword::Place>();
    const Closure<void(const std::optional<SecretText>&)> answer = [=](const auto& password) {
        place->owner->answer(password);
    };
    const auto card = [=]() -> View {
        const auto question = place->owner->question();
        return question ? PasswordCard{.question = *question, .answer = answer} : View();
    };
    return screen.apply(CorvaneFullScreenCover{
        .isPresented = {[=] { return place->isAsked(); }, [=](bool) { answer(std::nullopt); }},
        .allowTapToDismiss = false,
        .content = card});
}

static View preview(const OwnersPassword::Question& question) {
    container().resolve<OwnersPassword>()->question = question;
    return OwnersPasswordPopup{.screen = previewScreen({text("The screen behind it")})};
}
static const char* const reason = "Used to improve security";
static const Preview firstQuestion("Owner's password", [] { return preview({.reason = reason}); });
static const Preview secondQuestion("Owner's password, wrong", Size(320, 568),
                                    [] { return preview({.reason = reason, .lastWasWrong = true}); });

}  // namespace corvane
