/*
 * Checks how the program makes sure that the person at the computer owns it: through the desktop's
 * polkit service where that can ask, and through the program's own password question otherwise.
 * The tests run evaluate() by way of outcome(), which turns an answer or an error into a short
 * word to compare. Person plays the one who types, taking guesses from a deque that it shares with
 * the test, so a test fills the deque beforehand and can see afterwards what was used up. The
 * first test needs a running session bus, while those on the fixture start from a fresh program
 * with that bus disabled.
 */
#include "Platform/Device/ComputerOwner.hpp"

#include <deque>

#include "Platform/Storage/Bundle.hpp"
#include "Platform/Storage/Files.hpp"
#include "Tests/Platform/FreshProgram.hpp"
#include "Tests/Support/AccountWithPassword.hpp"
#include "Tests/Support/DesktopStandIn.hpp"
#include "Tests/Support/Keyring.hpp"

namespace platform {

namespace {

// Holds the deque by reference, so the test can refill it between evaluations, and the deque has
// to outlive the Person. Once it is empty the question is given up with nullopt, which outcome()
// reports as "left".
struct Person : PasswordQuestion {
    explicit Person(std::deque<std::string>& knowledge) : knowledge(knowledge) {}
    Async<std::optional<SecretText>> ask(std::string, bool) override {
        if (knowledge.empty()) co_return std::nullopt;
        const SecretText guess(knowledge.front());
        knowledge.pop_front();
        co_return guess;
    }
    std::deque<std::string>& knowledge;
};

// Turns the coroutine's end into text and waits for it. An empty result means that it has not
// ended yet. The task writes to a local variable by reference, so the wait must come before the
// return.
std::string outcome(const std::shared_ptr<AuthenticationContext>& owner) {
    std::string result;
    Task([&]() -> Async<> {
        try {
            result = co_await owner->evaluate(AuthenticationPolicy::ownerAuthentication, "") ? "yes" : "no";
        } catch (const LocalAuthenticationError& error) {
            result = error.code == LocalAuthenticationError::Code::userCancel       ? "left"
                     : error.code == LocalAuthenticationError::Code::passcodeNotSet ? "no password"
                                                                                    : error.what();
        }
    });
    EXPECT_TRUE(DesktopStandIn::until([&] { return !result.empty(); }));
    return result;
}
std::string outcome() {
    return outcome(container().resolve<AuthenticationContext>());
}

constexpr auto description =
    "<node><interface name='org.freedesktop.PolicyKit1.Authority'><method name='CheckAuthorization'>"
    "<arg type='(sa{sv})' direction='in'/><arg type='s' direction='in'/><arg type='a{ss}' direction='in'/>"
    "<arg type='u' direction='in'/><arg type='s' direction='in'/><arg type='(bba{ss})' direction='out'/>"
    "</method></interface></node>";

void asksThroughTheDesktop() {
    setenv("DBUS_SYSTEM_BUS_ADDRESS", std::getenv("DBUS_SESSION_BUS_ADDRESS"), true);
    setMainBundle(Bundle(resourceFolder() / "Diamondel"));
    std::deque<std::string> knowledge;
    container().add<PasswordQuestion>(Scope::application,
                                      [&] { return std::make_shared<Person>(knowledge); });
    AccountWithPassword::signIn("secret");
    EXPECT_EQ(outcome(), "left") << "there is no such service, so the program has asked";

    std::string action;
    std::deque<const char*> verdicts;
    // A verdict is used up by every call, so the deque has to hold enough of them before an
    // evaluation starts. The verdict is wrapped in a tuple of one because a D-Bus reply is a tuple
    // of its out arguments, and here the single argument is itself a structure.
    const DesktopStandIn desktop("org.freedesktop.PolicyKit1", "/org/freedesktop/PolicyKit1/Authority",
                                 description,
                                 [&](const std::string&, GVariant* question, const std::string&) {
                                     const char* name = nullptr;
                                     g_variant_get_child(question, 1, "&s", &name);
                                     action = name;
                                     GVariant* verdict = g_variant_new_parsed(verdicts.front());
                                     verdicts.pop_front();
                                     return g_variant_new_tuple(&verdict, 1);
                                 });
    // The two flags say whether the action is authorized and whether it could be after the person
    // has proved themselves. An evaluation takes two verdicts, this one first and then the final
    // one, so the six verdicts below serve three evaluations.
    constexpr auto asks = "(false, true, @a{ss} {})";
    verdicts = {asks, "(true, false, @a{ss} {})",
                asks, "(false, false, @a{ss} {})",
                asks, "(false, false, {'polkit.dismissed': 'true'})"};
    for (const char* expected : {"yes", "no", "left"}) EXPECT_EQ(outcome(), expected);
    // The quotation marks around the action make the whole identifier match, not just the
    // beginning of a longer one in the policy.
    EXPECT_NE(readFile(resourceFolder() / "Diamondel/diamondel.policy").find("\"" + action + "\""),
              std::string::npos);

    // The desktop would let everybody through, or has no window to ask in.
    verdicts = {"(true, false, @a{ss} {})", asks, asks};
    // The first evaluation gets an authorization without any challenge, which proves nothing about
    // the person, so the program asks for itself: "wrong" fails and "secret" succeeds. The second
    // still gets a challenge after the desktop should have asked, so the program asks again, finds
    // the deque empty and ends with "left".
    knowledge = {"wrong", "secret"};
    EXPECT_EQ(outcome(), "yes");
    EXPECT_TRUE(knowledge.empty());
    EXPECT_EQ(outcome(), "left");
    EXPECT_TRUE(verdicts.empty());
}

}  // namespace

TEST(ComputerOwnerInASession, IsWhoTheDesktopHasAskedForTheirPassword) {
    withKeyring(asksThroughTheDesktop);
}

struct ComputerOwnerTest : FreshProgram {
    ComputerOwnerTest() {
        container().add<PasswordQuestion>(Scope::application,
                                          [&] { return std::make_shared<Person>(knowledge); });
    }
    std::deque<std::string> knowledge;
};

TEST_F(ComputerOwnerTest, KnowsThePasswordOfTheAccountAndIsAskedForItOnce) {
    AccountWithPassword::signIn("secret");
    // The comparison minds capitals, so the third guess is the first right one. It leaves the
    // deque empty, and a second evaluation that asked again would give "left" instead of "yes".
    knowledge = {"Secret", "", "secret"};
    const auto owner = container().resolve<AuthenticationContext>();
    EXPECT_EQ(outcome(owner), "yes");
    EXPECT_EQ(outcome(owner), "yes");
    // A new object knows nothing of the earlier success and asks afresh. It gives up after three
    // wrong guesses: had it asked a fourth time, "secret" would have made this "yes".
    knowledge = {"1", "2", "3", "secret"};
    EXPECT_EQ(outcome(make<ComputerOwner>()), "no");
}

TEST_F(ComputerOwnerTest, CannotBeToldWithoutAPassword) {
    AccountWithPassword::signIn("");
    knowledge = {""};
    EXPECT_EQ(outcome(), "no password");
}

}  // namespace platform
