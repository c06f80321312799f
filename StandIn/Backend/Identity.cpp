// The identity service behind the backend. It believes nearly everybody.
#include "Platform/Values/Calendar.hpp"
#include "Platform/Values/Text.hpp"
#include "StandIn/Backend/Subjects.hpp"

namespace standin {

// The names and the age are tested in UpdateUserAndVerifyUserIdComply below, so this text has to
// change along with that handler.
const char* const Backend::identityHelp =
    "Identity checks pass, but for these last names: \"Refused\" fails, \"Scan\" has to show a document "
    "first.\n"
    "Nobody under 18 passes.";

namespace {

constexpr double readingTime = 10;  // of a document, in seconds

bool isAdult(const Call& call, Date now) {
    const auto number = [&](const char* name) { return int(call[name].integer().value_or(0)); };
    const Calendar calendar = Calendar::current();
    // The 18th birthday counts from its first moment in the current calendar: who was born on 15
    // June 2006 is an adult from the start of 15 June 2024.
    return calendar.startOfDay(number("dob_year") + 18, number("dob_month"), number("dob_day")) <= now;
}

std::string grantedStatus(const JSON& procedure) {
    // Both results end in "VERIFIED", and the caller relies on that ending to tell success from
    // failure.
    return procedure.text() == "AGE_ASSURANCE_VERIFICATION" ? "AGE_ASSURED_VERIFIED" : "VERIFIED";
}

}  // namespace

// The handlers outlive this function, so they copy the local helper below; the copy still refers
// to the one backend.
void answerForIdentity(Backend& backend) {
    // Who was shut out doesn't come in again by proving who they are.
    const auto openAccount = [&backend](const Call& call) -> Player& {
        Player& player = backend.player(call);
        backend.requireOpenAccount(player);
        return player;
    };

    backend.on({"UpdateUserFreeToPlay"}, [=](const Call& call) {
        Player& player = openAccount(call);
        const std::string email(call["params"]["email"].text());
        // Checked before anything is stored, so a refused call leaves the player as they were. An
        // at sign is all that is asked for.
        if (email.find('@') == std::string::npos) throw Refusal("This isn't an e-mail address");
        player.email = email;
        player.privateProfile["zip"] = call["params"]["zip"];
        // Only a fresh account is lifted. Who is already verified isn't lowered by this, and who
        // has failed isn't raised.
        if (player.accountStatus == "UNVERIFIED") player.accountStatus = "AGE_ASSURED_VERIFIED";
        return JSON::object(
            {{"update_user__free_to_play", JSON::object({{"success", true}, {"message", ""}})}});
    });

    backend.on({"UpdateUserAndVerifyUserIdComply"}, [=, &backend](const Call& call) {
        Player& player = openAccount(call);
        if (call["where"]["id"]["_eq"].text() != player.id)
            throw Refusal("This belongs to somebody else", "access-denied");
        const JSON& details = call["updateUsersPrivateInput"];
        // What is sent is merged into the profile; fields that are not sent keep their old values.
        for (auto& [name, value] : details.members()) player.privateProfile[std::string(name.text())] = value;
        if (!details["email"].text().empty()) player.email = details["email"].text();

        const auto lastName = details["last_name"].text();
        // The names have to match exactly, capital letter included. The date of birth is read from
        // the call itself, not from the private input.
        if (lastName == "Scan")
            player.accountStatus = "USER_SCAN_REQUIRED";
        else if (lastName == "Refused" || !isAdult(call, backend.now()))
            player.accountStatus = "VERIFICATION_FAILED";
        else
            player.accountStatus = grantedStatus(call["verification_procedure"]);
        // "UNVERIFIED" has this ending too, but one of the branches above has just replaced the
        // status, so it can't be met here.
        const bool isVerified = player.accountStatus.ends_with("VERIFIED");
        // By which their friends know them.
        const std::string firstName = lowercased(details["first_name"].text());
        // Names are compared and kept in lower case, "Anna" as "anna". If somebody has the name
        // already, the player keeps the present one.
        const bool isFree = !firstName.empty() && !isTaken(backend, firstName);
        if (isVerified && !player.hasOwnName && isFree) player.rename(firstName);
        return JSON::object(
            {{"update_user_and_verify_idcomply",
              JSON::object({{"verified", isVerified}, {"should_scan_id", lastName == "Scan"}})}});
    });

    // Showing a document is one question on a page; reading it takes a moment.
    backend.on({"VerifyUserScanStartOutput"}, [=, &backend](const Call& call) {
        // The page is answered later, so it gets the id and looks the player up again at that
        // time.
        const std::string id = openAccount(call).id;
        const std::string path = backend.pages.open({
            .company = "The identity service",
            .question = "Show your ID?",
            .agreement = "Show it",
            .answered =
                [&backend, id](PaymentPages::Choice choice) {
                    // Turning back changes nothing, so the player can open another page and try
                    // again.
                    if (choice == PaymentPages::Choice::cancel) return;
                    std::string& status = backend.findPlayer(id)->accountStatus;
                    // The account may have been shut while the page was open, and that must not be
                    // overwritten. For the same reason it is asked again when the reading is over.
                    if (isShut(status)) return;
                    status = "VERIFICATION_SCAN_PENDING";
                    const bool isGood = choice == PaymentPages::Choice::agree;
                    // Both answers wait ten seconds as pending before they show their result. The
                    // backend publishes twice: once for the pending status and once for the
                    // outcome.
                    backend.later(readingTime, [&backend, &status, isGood] {
                        if (!isShut(status)) status = isGood ? "VERIFIED" : "VERIFICATION_FAILED";
                        backend.publish();
                    });
                    backend.publish();
                },
        });
        return JSON::object(
            {{"verify_user_scan_start", JSON::object({{"mobileFormUrl", backend.address + path}})}});
    });
    backend.on({"VerifyUserScanFinishOutput"}, [=](const Call& call) {
        // Any status but the request for a scan counts as submitted, also while the document is
        // still being read. After a cancelled page the request stands, so this is false.
        const bool isShown = openAccount(call).accountStatus != "USER_SCAN_REQUIRED";
        return JSON::object({{"verify_user_scan_finish", JSON::object({{"submitted", isShown}})}});
    });

    backend.on({"SetUserTaxInformation"}, [&backend](const Call& call) {
        Player& player = backend.player(call);
        // Only the length of nine is looked at. What is kept in the profile is that a number was
        // given, not the number.
        const bool isNumber = call["userTaxInfo"]["tax_id"].text().size() == 9;
        if (isNumber) player.privateProfile["tax_info_collected"] = true;
        return successJSON("set_user_tax_information", isNumber);
    });
}

}  // namespace standin
