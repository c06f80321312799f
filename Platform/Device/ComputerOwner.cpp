/*
 * Finds out by password whether the person at the computer owns the signed-in account. evaluate()
 * first checks that the account has a password, then lets the desktop put its own question, and
 * falls back on a PasswordQuestion from the container only when the desktop gave no answer. That
 * fallback checks each guess through PAM on a background thread. A wrong answer comes back as
 * false, while a closed question or a PAM check that fails for another reason is thrown as
 * LocalAuthenticationError.
 */
#include "Platform/Device/ComputerOwner.hpp"

#include <security/pam_appl.h>
#include <string.h>
#include <unistd.h>

#include <sstream>

#include "Platform/Async/Background.hpp"
#include "Platform/Device/DesktopBus.hpp"
#include "Platform/Services/Log.hpp"
#include "Platform/Storage/Bundle.hpp"

namespace platform {

using Code = LocalAuthenticationError::Code;

// --- The account ---

// Accounts of a network aren't known to it; they have passwords.
static bool isOpenedByPassword() {
    std::string command = "passwd", option = "--status";
    char* arguments[] = {command.data(), option.data(), nullptr};
    char* output = nullptr;
    g_spawn_sync(nullptr, arguments, nullptr, GSpawnFlags(G_SPAWN_SEARCH_PATH | G_SPAWN_STDERR_TO_DEV_NULL),
                 nullptr, nullptr, &output, nullptr, nullptr, nullptr);
    // The second word is the state: "ann NP" gives false, "ann P" gives true. Without output the
    // state stays empty, which counts as having a password.
    std::istringstream words(output ? output : "");
    g_free(output);
    std::string name, state;
    words >> name >> state;
    return state != "L" && state != "NP";
}

Async<bool> SignedInAccount::hasPassword() {
    return inBackground(isOpenedByPassword);
}

// The rules read the answers and wipe them out themselves.
static int answer(int count, const pam_message** questions, pam_response** answers, void* password) {
    // Zeroed, so a prompt that isn't for hidden input keeps a null reply. PAM frees the array and
    // its strings, hence calloc and strndup rather than new.
    auto* given = static_cast<pam_response*>(calloc(std::size_t(count), sizeof(pam_response)));
    if (!given) return PAM_BUF_ERR;
    const std::string_view letters = static_cast<SecretText*>(password)->reveal();
    for (int i = 0; i < count; ++i)
        if (questions[i]->msg_style == PAM_PROMPT_ECHO_OFF)
            given[i].resp = strndup(letters.data(), letters.size());
    *answers = given;
    return PAM_SUCCESS;
}

static bool opensAccount(SecretText guess) {
    if (guess.empty()) return false;
    const std::unique_ptr<char, decltype(&g_free)> name(g_strdup(g_get_user_name()), g_free);
    const pam_conv conversation{answer, &guess};
    pam_handle_t* rules = nullptr;
    // Those by which the desktop's own question goes, or the computer's general ones.
    int result = pam_start("polkit-1", name.get(), &conversation, &rules);
    if (result == PAM_SUCCESS) result = pam_authenticate(rules, PAM_SILENT | PAM_DISALLOW_NULL_AUTHTOK);
    // Copied into a string while the handle is still open, since pam_end() closes it.
    const std::string problem = pam_strerror(rules, result);
    pam_end(rules, result);
    // Only a wrong password is false. Other results, such as an unknown user or too many tries,
    // say nothing about the guess and throw.
    if (result == PAM_SUCCESS || result == PAM_AUTH_ERR) return result == PAM_SUCCESS;
    throw LocalAuthenticationError(Code::authenticationFailed, problem);
}

Async<bool> SignedInAccount::isPassword(SecretText guess) {
    return inBackground([guess] { return opensAccount(guess); });
}

// --- The desktop's question ---

namespace {

enum class Answer { right, wrong, none };

struct Verdict {
    bool isAuthorized = false, needsAnswer = false, isDismissed = false;
};

// Asks polkit whether this process may do the action. With mayAsk the flag is 1 and polkit may
// question the person; with 0 it only tells whether it would have to. The action is held by
// reference, so the caller must keep it alive until the await ends.
Async<Verdict> verdict(const std::string& action, bool mayAsk) {
    const DesktopService authority{.name = "org.freedesktop.PolicyKit1",
                                   .path = "/org/freedesktop/PolicyKit1/Authority",
                                   .interface = "org.freedesktop.PolicyKit1.Authority",
                                   .bus = G_BUS_TYPE_SYSTEM};
    GVariantBuilder program;
    g_variant_builder_init(&program, G_VARIANT_TYPE_VARDICT);
    g_variant_builder_add(&program, "{sv}", "pid", g_variant_new_uint32(std::uint32_t(getpid())));
    g_variant_builder_add(&program, "{sv}", "start-time", g_variant_new_uint64(0));  // it looks itself
    // Takes over the builder's contents; the null stands for an empty dictionary of details.
    const Variant question = variant(g_variant_new("((sa{sv})sa{ss}us)", "unix-process", &program,
                                                   action.c_str(), nullptr, mayAsk ? 1 : 0, ""));
    const auto call = mayAsk ? callDesktopAndPerson : callDesktop;
    const Variant answer = co_await call(authority, "CheckAuthorization", question, "((bba{ss}))");

    gboolean isAuthorized = FALSE, needsAnswer = FALSE;
    GVariant* details = nullptr;
    g_variant_get(answer.get(), "((bb@a{ss}))", &isAuthorized, &needsAnswer, &details);
    const char* ignored = nullptr;
    // The presence of the key counts, not its text.
    const bool isDismissed = g_variant_lookup(details, "polkit.dismissed", "&s", &ignored);
    g_variant_unref(details);
    co_return Verdict{bool(isAuthorized), bool(needsAnswer), isDismissed};
}

// Leave that is given without a question, as to the superuser, doesn't tell who sits there.
Async<Answer> askThroughDesktop() {
    const std::string action = mainBundle().information()["DesktopConfirmation"].string().value_or("");
    if (action.empty()) co_return Answer::none;
    try {
        if (!(co_await verdict(action, false)).needsAnswer) co_return Answer::none;
        const Verdict final = co_await verdict(action, true);
        if (final.isDismissed) throw LocalAuthenticationError(Code::userCancel, "The question was closed.");
        if (final.needsAnswer) co_return Answer::none;  // nobody could ask
        co_return final.isAuthorized ? Answer::right : Answer::wrong;
    } catch (const DesktopError& error) {
        logInfo(std::string("The desktop doesn't ask for the password: ") + error.what(), "Owner");
        co_return Answer::none;
    }
}

}  // namespace

// --- The owner ---

std::optional<LocalAuthenticationError> ComputerOwner::cannotEvaluate(AuthenticationPolicy policy) const {
    if (policy == AuthenticationPolicy::ownerAuthentication) return std::nullopt;
    return LocalAuthenticationError(Code::biometryNotAvailable, "There is no sensor.");
}

Async<bool> ComputerOwner::evaluate(AuthenticationPolicy policy, std::string reason) {
    if (const auto error = cannotEvaluate(policy)) throw *error;
    // A right answer is remembered, so later calls ask nothing; a wrong one leaves this false and
    // the next call asks again.
    if (isConfirmed) co_return true;
    if (!co_await account->hasPassword())
        throw LocalAuthenticationError(Code::passcodeNotSet, "The person's account has no password.");
    const Answer answer = co_await askThroughDesktop();
    // Only none leads to the second question. A wrong answer to the desktop ends here as false,
    // without three more guesses.
    isConfirmed = answer == Answer::none ? co_await askHere(reason) : answer == Answer::right;
    co_return isConfirmed;
}

Async<bool> ComputerOwner::askHere(std::string reason) {
    const auto question = container().resolveIfRegistered<PasswordQuestion>();
    if (!question) throw LocalAuthenticationError(Code::notInteractive, "Nobody can ask for the password.");
    constexpr int guesses = 3;
    for (int guess = 0; guess < guesses; ++guess) {
        // The flag tells that the guess before was wrong: false on the first round, true on the
        // second and third.
        const auto password = co_await question->ask(reason, guess > 0);
        if (!password) throw LocalAuthenticationError(Code::userCancel, "The question was closed.");
        if (co_await account->isPassword(*password)) co_return true;
    }
    co_return false;
}

}  // namespace platform
