/*
 * Answers GraphQL over HTTPS and websockets from the resolvers that were set. Both ways lead
 * through read, which checks a request and records it in calls, and respond, which runs the
 * resolver and fills up its result to fit the selection. A mutation over HTTPS then publishes to
 * the live subscriptions, each of which is sent only an answer that differs from its last one. A
 * websocket has to be welcomed and send connection_init before start is accepted. Disturbances
 * change HTTPS answers alone.
 */
#include "StandIn/GraphQLSite.hpp"

#include <algorithm>
#include <iterator>

#include "GeneratedAPI/Runtime/Schema.hpp"

namespace standin {

namespace {

JSON errorsOf(const Refusal& refusal) {
    JSON error = JSON::object(
        {{"message", refusal.what()}, {"extensions", JSON::object({{"code", refusal.code}, {"path", "$"}})}});
    return JSON::object({{"errors", JSON::array({error})}});
}

// Declared ahead because emptyValue and completed call each other: a required object that is
// missing is built from its own selection.
JSON completed(const JSON& value, const Selection& selection);

// The list is tested first, since kind describes its elements: a required list of integers becomes
// [] and not 0.
JSON emptyValue(const Selection::Field& field) {
    if (field.list) return JSON::array({});
    switch (field.kind) {
        case Selection::Kind::integer:
        case Selection::Kind::real:
        case Selection::Kind::decimal:
            return 0;
        case Selection::Kind::boolean:
            return false;
        case Selection::Kind::date:
            return "2025-01-01T00:00:00+00:00";
        case Selection::Kind::json:
            return JSON::object({});
        case Selection::Kind::object:
            return completed(JSON(), *field.object);
        default:
            return "";
    }
}

// What a document selects from the value, with something in every place that may not be null.
JSON completed(const JSON& value, const Selection& selection) {
    // With a required integer "count" and an optional "name", an empty object comes out as
    // {"count": 0, "name": null}.
    JSON selected = GraphSchema::select(value, selection);
    std::vector<JSON::Field> members;
    if (!selection.typeName.empty()) members.emplace_back("__typename", selection.typeName);
    for (const Selection::Field& field : selection.fields) {
        const JSON& member = selected[field.key];
        if (member.isNull()) {
            members.emplace_back(field.key, field.required ? emptyValue(field) : JSON());
        } else if (!field.object) {
            members.emplace_back(field.key, member);
        } else if (!field.list) {
            members.emplace_back(field.key, completed(member, *field.object));
        } else {
            // Each element is completed by itself, so a resolver may give partial rows.
            std::vector<JSON> elements;
            for (const JSON& element : member.elements())
                elements.push_back(completed(element, *field.object));
            members.emplace_back(field.key, JSON::array(std::move(elements)));
        }
    }
    return JSON::object(std::move(members));
}

void say(Line& line, std::string_view type, const std::string& id, const JSON& payload) {
    line.send(JSON::object({{"type", type}, {"id", id}, {"payload", payload}}).toString());
}

}  // namespace

// A name that the schema lacks throws here, so a misspelt one doesn't go unnoticed. The names
// ahead of it are registered by then.
void GraphQLSite::on(std::initializer_list<const char*> operations, const Resolver& resolver) {
    for (const char* name : operations) {
        if (!GraphSchema::findOperation(name))
            throw std::invalid_argument(std::string("No operation ") + name);
        resolvers[name] = resolver;
    }
}

std::vector<Call> GraphQLSite::callsOf(const std::string& operation) const {
    std::vector<Call> found;
    std::ranges::copy_if(calls, std::back_inserter(found),
                         [&](auto& call) { return call.name() == operation; });
    return found;
}

// Checks the name, the exact text, the variables and the token, in this order, and throws a
// Refusal at the first that fails. Only a call that passes them all lands in calls. The caller
// gets a copy of that entry.
Call GraphQLSite::read(const JSON& body, const HTTPHeaders& headers) {
    std::string name(body["operationName"].text());
    try {
        auto* operation = GraphSchema::findOperation(name);
        if (!operation) throw Refusal("There is no operation \"" + name + "\"", "validation-failed");
        if (body["query"].text() != operation->text())
            throw Refusal(name + " has another text", "validation-failed");
        GraphSchema::checkVariables(*operation, body["variables"]);
        Call call{operation, body["variables"], headers, ""};
        call.userId = playerOf(headers);
        return calls.emplace_back(std::move(call));
    } catch (const GraphSchema::VariablesError& error) {
        // What this handler throws doesn't reach the handler below, so the misunderstanding is
        // noted just once.
        misunderstandings.push_back(name + ": " + error.what());
        throw Refusal(error.what(), "validation-failed");
    } catch (const Refusal& refusal) {
        if (refusal.code == "validation-failed") misunderstandings.push_back(refusal.what());
        throw;
    }
}

// Without a resolver a mutation is refused, but a query or subscription goes on with null, which
// completed turns into an empty answer.
JSON GraphQLSite::respond(const Call& call) {
    auto resolver = resolvers.find(call.name());
    bool changes = call.operation->kind == GraphSchema::Operation::Kind::mutation;
    if (resolver == resolvers.end() && changes)
        throw Refusal("The stand-in doesn't know " + call.name() + " yet");
    JSON roots = resolver == resolvers.end() ? JSON() : resolver->second(call);
    return JSON::object({{"data", completed(roots, *call.operation->answer)}});
}

// Some changes are refused without an error.
static bool saysNo(const JSON& data) {
    return std::ranges::any_of(data.members(),
                               [](const auto& root) { return root.value["success"] == false; });
}

// Begins with the plain error and adds what the type of each root field permits. A nullable root
// with a nullable success gives five: the error, null, null beside an error, success false and
// success null. If both are required, two remain: the error and success false.
std::vector<JSON> GraphQLSite::refusalsOf(const std::string& operation) {
    const GraphSchema::Operation* refused = GraphSchema::findOperation(operation);
    if (!refused) throw std::invalid_argument("No operation " + operation);
    const JSON error = errorsOf(Refusal("Not today"));
    std::vector<JSON> refusals{error};
    for (const Selection::Field& result : refused->answer->fields) {
        const auto answerWith = [&](const JSON& value) {
            return JSON::object({{"data", completed(JSON::object({{result.key, value}}), *refused->answer)}});
        };
        if (!result.required) {
            refusals.push_back(answerWith(JSON()));
            refusals.push_back(
                JSON::object({{"data", refusals.back()["data"]}, {"errors", error["errors"]}}));
        }
        if (!result.object) continue;
        for (const Selection::Field& field : result.object->fields) {
            if (field.key != "success") continue;
            refusals.push_back(answerWith(JSON::object({{"success", false}})));
            if (!field.required) refusals.push_back(answerWith(JSON::object({{"success", JSON()}})));
        }
    }
    return refusals;
}

// Uses up one turn. With times = 2 three calls find 2, 1 and 0, so the first two are disturbed and
// the third gets a default that changes nothing.
Disturbance GraphQLSite::nextDisturbance(const std::string& operation) {
    const auto known = disturbances.find(operation);
    return known == disturbances.end() || known->second.times-- <= 0 ? Disturbance() : known->second;
}

Answer GraphQLSite::answer(const HTTPRequest& request) {
    JSON answer;
    std::string name;
    try {
        // If read throws, name stays empty, so that request uses up no turn of its operation's
        // disturbance.
        const Call call = read(JSON::parse(request.body), request.headers);
        name = call.name();
        // Only looks; nextDisturbance counts down later, so that one answer costs one turn. A
        // refusal skips respond and publish: succeeded stays false and no subscriber hears
        // anything.
        const auto disturbed = disturbances.find(name);
        if (disturbed != disturbances.end() && disturbed->second.times > 0)
            answer = disturbed->second.refusal;
        if (answer.isNull()) {
            answer = respond(call);
            // call is a copy, so the flag goes to the entry that read has just appended.
            calls.back().succeeded = !saysNo(answer["data"]);
            if (call.operation->kind == GraphSchema::Operation::Kind::mutation) publish();
        }
    } catch (const Refusal& refusal) {
        answer = errorsOf(refusal);
    } catch (const JSONError& error) {
        misunderstandings.emplace_back(error.what());
        return {.response = {.status = 400, .body = error.what()}};
    }
    const Disturbance disturbance = nextDisturbance(name);
    if (disturbance.errorBeside)
        answer = JSON::object(
            {{"data", answer["data"]}, {"errors", errorsOf(*disturbance.errorBeside)["errors"]}});
    Answer given{.response = {.headers = {{"Content-Type", "application/json"}}, .body = answer.toString()},
                 .delay = disturbance.delay,
                 .cut = disturbance.cut};
    // Status 200 with an empty body means no replacement. Otherwise the whole response is
    // exchanged, and its Content-Type goes too.
    if (disturbance.status != 200 || !disturbance.body.empty())
        given.response = {.status = disturbance.status, .body = disturbance.body};
    return given;
}

// --- Subscriptions, in the sub-protocol "graphql-ws" ---

bool GraphQLSite::welcome(const std::shared_ptr<Line>& line, const WebSocketRequest& request) {
    if (request.protocol != "graphql-ws") return false;
    clients.push_back({.line = line});
    return true;
}

void GraphQLSite::receive(Line& line, const std::string& text) {
    JSON message;
    try {
        message = JSON::parse(text);
    } catch (const JSONError& error) {
        misunderstandings.emplace_back(error.what());
        return line.close("Not JSON");
    }
    // The line must be one that welcome took in and left hasn't removed, since its client is found
    // by the line's address.
    Client& client = *std::ranges::find(clients, &line, [](auto& each) { return each.line.get(); });
    auto type = message["type"].text();
    std::string id(message["id"].text());
    if (type == "connection_init") {
        for (auto& member : message["payload"]["headers"].members())
            client.headers[std::string(member.name.text())] = member.value.text();
        try {
            // Called only for the Refusal it may throw; read asks for the id again at each start,
            // with the headers kept here.
            playerOf(client.headers);
            client.accepted = true;
            say(line, "connection_ack", "", JSON());
            say(line, "ka", "", JSON());
        } catch (const Refusal& refusal) {
            say(line, "connection_error", "", refusal.what());
        }
    } else if (type == "start") {
        try {
            if (!client.accepted) throw Refusal("The connection wasn't accepted", "start-failed");
            Call call = read(message["payload"], client.headers);
            // An id already in use gets the new subscription in place of the old. The empty text
            // differs from any answer, so the publish that follows sends the first data.
            client.subscriptions.insert_or_assign(id, Live{std::move(call), ""});
            publish(client, id);
        } catch (const Refusal& refusal) {
            say(line, "error", id, errorsOf(refusal));
        }
    } else if (type == "stop") {
        // An unknown id, or a second stop for the same one, gets no reply.
        if (client.subscriptions.erase(id)) say(line, "complete", id, JSON());
    }
}

// A Refusal goes out as data with errors inside, and the subscription lives on. The id must be
// subscribed, or at throws.
void GraphQLSite::publish(Client& client, const std::string& id) {
    Live& live = client.subscriptions.at(id);
    JSON answer;
    try {
        answer = respond(live.call);
    } catch (const Refusal& refusal) {
        answer = errorsOf(refusal);
    }
    if (std::string text = answer.toString(); text != live.sent) {
        live.sent = std::move(text);
        say(*client.line, "data", id, answer);
    }
}

void GraphQLSite::publish() {
    for (auto& client : clients)
        for (auto& [id, live] : client.subscriptions) publish(client, id);
}

void GraphQLSite::cutWebSockets() {
    // Goes through a copy, because cut may lead to left at once, which removes the client from the
    // list. The copy also holds the line meanwhile.
    for (auto& client : std::list(clients)) client.line->cut();
}

void GraphQLSite::muteWebSockets() {
    for (auto& client : clients) client.line->mute();
}

void GraphQLSite::endSubscriptions() {
    // Each map is emptied before its subscriptions are told. The connections stay open, so a
    // client may start again.
    for (auto& client : clients)
        for (auto& [id, live] : std::exchange(client.subscriptions, {}))
            say(*client.line, "complete", id, JSON());
}

// Counts subscriptions, not connections: clients with two and one make 3.
std::size_t GraphQLSite::subscriberCount() const {
    std::size_t count = 0;
    for (auto& client : clients) count += client.subscriptions.size();
    return count;
}

}  // namespace standin
