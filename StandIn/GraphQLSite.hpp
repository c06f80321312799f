#pragma once

#include <functional>
#include <initializer_list>
#include <list>
#include <map>
#include <optional>
#include <vector>

#include "GeneratedAPI/Runtime/Operation.hpp"
#include "StandIn/Site.hpp"

namespace standin {

using GraphSchema::Selection;

// One request for an operation, over HTTPS or over a websocket.
struct Call {
    const GraphSchema::Operation* operation;
    JSON variables;
    HTTPHeaders headers;  // a websocket's are those of its first message
    std::string userId;   // whose token it carries; empty without one
    bool succeeded = false;

    std::string name() const { return std::string(operation->name); }
    const JSON& operator[](std::string_view variable) const { return variables[variable]; }
};

// Thrown to answer with an error instead of data.
struct Refusal : std::runtime_error {
    explicit Refusal(const std::string& message, std::string code = "unexpected")
        : std::runtime_error(message), code(std::move(code)) {}

    std::string code;
};

// What happens to an operation's next answers.
struct Disturbance {
    double delay = 0;
    bool cut = false;  // the work is done, but no answer comes
    int status = 200;
    std::string body = "";                    // comes instead of data, as does another status
    std::optional<Refusal> errorBeside = {};  // the work is done, and it stands in the answer beside the data
    JSON refusal = {};                        // the whole answer, and nothing is done
    int times = 1;
};

// Speaks GraphQL as the backend does: accepts nothing but the exact text of a known operation with variables
// that the schema allows, answers with what the document selects, and keeps subscribers up to date.
//
//     site.on({"Locations"}, [](const Call&) { return JSON::object({{"locations", rows}}); });
//
// An answer needs only what matters: what is missing is empty, zero or null, as the schema wants it. A query
// that nobody answers finds nothing; a change that nobody knows is refused.
class GraphQLSite : public Site {
 public:
    using Resolver = std::function<JSON(const Call&)>;  // gives the root fields

    // A later one takes an earlier one's place, so a test may set any answer.
    void on(std::initializer_list<const char*> operations, const Resolver& resolver);

    void disturb(const std::string& operation, Disturbance disturbance) {
        disturbances[operation] = disturbance;
    }

    // Every answer in which the schema lets the backend refuse that: an error, nothing where the result should be, a
    // success that is none.
    static std::vector<JSON> refusalsOf(const std::string& operation);

    // Sends each subscriber its data again if that has changed. Happens by itself after every mutation.
    void publish();
    void cutWebSockets();
    void muteWebSockets();  // open, but silent
    void endSubscriptions();

    // What arrived and was understood, in order.
    std::vector<Call> calls;
    std::vector<Call> callsOf(const std::string& operation) const;
    // Each request that no backend would understand; a test should find none.
    std::vector<std::string> misunderstandings;
    std::size_t subscriberCount() const;

    Answer answer(const HTTPRequest& request) override;
    bool welcome(const std::shared_ptr<Line>& line, const WebSocketRequest& request) override;
    void receive(Line& line, const std::string& text) override;
    void left(Line& line) override {
        clients.remove_if([&](const Client& client) { return client.line.get() == &line; });
    }

 protected:
    // Whose token the headers carry, empty without one. Throws a Refusal for one that is no good.
    virtual std::string playerOf(const HTTPHeaders&) { return ""; }

 private:
    struct Live {
        Call call;
        std::string sent;
    };
    struct Client {
        std::shared_ptr<Line> line;
        bool accepted = false;
        HTTPHeaders headers = {};
        std::map<std::string, Live> subscriptions = {};
    };

    Call read(const JSON& body, const HTTPHeaders& headers);
    JSON respond(const Call& call);
    Disturbance nextDisturbance(const std::string& operation);
    void publish(Client& client, const std::string& id);

    std::map<std::string, Resolver> resolvers;
    std::map<std::string, Disturbance> disturbances;
    std::list<Client> clients;  // in the order in which they came
};

}  // namespace standin
