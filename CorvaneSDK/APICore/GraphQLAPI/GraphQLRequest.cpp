/*
 * Turns an answer of the backend, or the failure to get one, into a result that callers can act
 * on. queryResult takes the parsed answer: errors come first, then data that fits the operation,
 * then bare extensions. transportError takes an exception and keeps it inside the APIError it
 * makes. answerWasLost later reads both trails, the kept exception and the mark that queryResult
 * leaves on the first error, and tokenWasRefused builds on its verdict.
 */
#include "CorvaneSDK/APICore/GraphQLAPI/GraphQLRequest.hpp"

#include <algorithm>

#include "Platform/Network/HTTP.hpp"
#include "Platform/Values/Text.hpp"
#include "Platform/Values/UUID.hpp"

namespace corvane {

namespace {

constexpr auto pleaseTryAgain = "Hey! We're having some issues right now, please try back soon.";
constexpr auto countryIsBlocked =
    "The Amazon CloudFront distribution is configured to block access from your country.";
constexpr auto adviceInsideTheUSA =
    "\n\nInside the USA? Check that you do not have a VPN enabled.\n\n"
    "If you believe you are seeing this message in error, please contact support@corvanesports.example";

// Marks the first error when an answer stands beside it. Errors win, but what was asked for may be done.
constexpr auto besideAnswer = "beside an answer";

// A value that isn't a text is written out instead, so a code sent as a number isn't dropped.
std::string textOf(const JSON& value) {
    return value.string().value_or(value.toString());
}

std::optional<std::string> codeIn(const JSON& extensions) {
    const JSON* code = extensions.find("code");
    return code ? std::optional(textOf(*code)) : std::nullopt;
}

// Some errors carry a list of sentences that says more than their message.
std::string messageOf(const JSON& error) {
    const JSON& sentences = error["extensions"]["errors"];
    // One sentence that isn't a text spoils the whole list, and an empty list counts for nothing;
    // then the error's message is used. ["A", "B"] gives A and B with an empty line between them,
    // ["A", 7] gives the message.
    bool allTexts = sentences.kind() == JSON::Kind::array;
    std::string joined;
    for (const JSON& sentence : sentences.elements()) {
        allTexts = allTexts && sentence.string();
        joined += (joined.empty() ? "" : "\n\n") + std::string(sentence.text());
    }
    const std::string words = allTexts && !joined.empty() ? joined : std::string(error["message"].text());
    return trimmed(words).empty() ? pleaseTryAgain : words;
}

GraphQLError graphQLError(const JSON& error) {
    const JSON& extensions = error["extensions"];
    // Without an object there is no code either, and the error's extensions stay empty until mark
    // fills them.
    if (extensions.kind() != JSON::Kind::object) return {messageOf(error)};
    return {messageOf(error), codeIn(extensions), extensions};
}

// A field that failed may still be named in the data, as null. So {"a": null} is no answer, but
// {"a": null, "b": {}} is one.
bool hasAnswer(const JSON& data) {
    return std::ranges::any_of(data.members(), [](const auto& field) { return !field.value.isNull(); });
}

void mark(GraphQLError& error) {
    std::vector<JSON::Field> fields;
    // The fields are copied into a new object, so that the mark joins what the backend has sent
    // and replaces none of it.
    if (error.extensions)
        for (const auto& [name, value] : error.extensions->members()) fields.emplace_back(name.text(), value);
    fields.emplace_back(besideAnswer, true);
    error.extensions = JSON::object(std::move(fields));
}

}  // namespace

std::string currentUserVariable(const std::optional<std::string>& userId) {
    // An id that doesn't parse as a UUID is treated like a missing one. Two calls without a player
    // give different ids, so their variables never compare equal.
    return userId && UUID::parse(*userId) ? *userId : UUID::random().toString();
}

GraphQLResult queryResult(JSON whole, const GraphSchema::Operation& operation) {
    auto shared = std::make_shared<const JSON>(std::move(whole));
    const JSON& answer = *shared;
    const JSON& errors = answer["errors"];
    if (errors.kind() == JSON::Kind::array) {
        std::vector<GraphQLError> list;
        for (const JSON& error : errors.elements()) list.push_back(graphQLError(error));
        // Only the first error is marked, because answerWasLost looks at no other.
        if (!list.empty() && hasAnswer(answer["data"])) mark(list.front());
        return APIError(std::move(list));
    }
    if (const JSON& data = answer["data"]; !data.isNull()) {
        try {
            GraphSchema::check(data, *operation.answer);
        } catch (const GraphSchema::AnswerError&) {
            return transportError(std::current_exception());
        }
        // Points at the data but shares ownership of the whole answer, which therefore lives as
        // long as any caller holds its data.
        return GraphQLData(shared, &data);
    }
    if (const JSON& extensions = answer["extensions"]; extensions.kind() == JSON::Kind::object)
        return APIError({GraphQLError{extensions.toString(), codeIn(extensions), extensions}});
    return APIError::noData();
}

APIError transportError(std::exception_ptr failure) {
    try {
        // Throwing it again is the way to learn the type of a stored exception.
        std::rethrow_exception(failure);
    } catch (const ResponseCodeError& error) {
        if (error.body.find(countryIsBlocked) != std::string::npos)
            return APIError(onlyInTheUSA + adviceInsideTheUSA, failure);
    } catch (...) {
        // All others read alike.
    }
    return APIError(pleaseTryAgain, failure);
}

bool answerWasLost(const APIError& error) {
    // Errors of the backend itself: the list is empty, or its first error bears the mark.
    if (error.kind() != APIError::Kind::custom) {
        const auto& errors = error.errors();
        return errors.empty() || (errors.front().extensions && errors.front().extensions->find(besideAnswer));
    }
    if (!error.underlying()) return false;
    try {
        std::rethrow_exception(error.underlying());
    } catch (const APIError&) {
        return false;  // there was no token to send it with
    } catch (const NetworkError& failure) {
        using enum NetworkError::Kind;
        // With these three kinds no connection came about, so the backend can't have seen the
        // request. After any other failure it may have.
        return failure.kind != badAddress && failure.kind != unreachable && failure.kind != untrustedServer;
    } catch (const ResponseCodeError& answer) {
        // A 503 may come after the work was done; a 403 is taken as a refusal.
        return answer.status >= 500;
    } catch (...) {
        return true;  // something came, and nobody can read it
    }
}

bool tokenWasRefused(const APIError& error) {
    // An error beside an answer never counts as a refused token: sending that request again could
    // do the same thing twice.
    return !answerWasLost(error) && !error.errors().empty() && error.errors().front().isTokenInvalid();
}

}  // namespace corvane
