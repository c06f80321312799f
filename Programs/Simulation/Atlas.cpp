#include "Programs/Simulation/Atlas.hpp"

#include <algorithm>
#include <cctype>
#include <map>

#include "CorvaneSDK/Core/Components/Navigation/NavigationStack.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "Platform/UI/Node.hpp"
#include "Platform/UI/Preview.hpp"
#include "Platform/Values/TypeName.hpp"
#include "Programs/Visit.hpp"

namespace simulation {

using corvane::CorvaneFlow;
using corvane::NavigationStack;

namespace {

const std::set<std::string> destinations{
    "accountVerification",
    "achInformation",
    "addCard",
    "addFunds",
    "contactUs",
    "contestDetails",
    "createContest",
    "createGamesMatchup",
    "customerSupportSingleRequestView",
    "gypContestDetails",
    "gypCreateContest",
    "headToHeadStats",
    "home",
    "idComplyView",
    "idDetails",
    "idVerification",
    "matchupDetails",
    "myContests",
    "notifications",
    "otherWithdrawalMethods",
    "paymentMethods",
    "profile",
    "responsibleGaming",
    "ssnForm",
    "tournamentDetail",
    "tournamentsLanding",
    "transactionHistory",
    "viewAllContests",
    "welcome",
    "withdrawalFunds",
};

// Why nobody gets there.
const std::map<std::string, std::string> outOfReach{};

// Ids may end with what the place is about.
std::string destination(const std::string& id) {
    const auto fitting =
        std::ranges::find_if(destinations, [&](const std::string& name) { return id.starts_with(name); });
    return fitting == destinations.end() ? "" : "destination " + *fitting;
}

std::string component(std::type_index type) {
    std::string name = typeName(type);
    for (const char* scope : {"corvane::", "diamondel::", "platform::", "(anonymous namespace)::"})
        for (std::size_t at; (at = name.find(scope)) != std::string::npos;)
            name.erase(at, std::string_view(scope).size());
    return "component " + name.substr(0, name.find('<'));
}

// Calls see(component) for each kind that is there.
template <class See>
void visit(const Node& node, See& see) {
    const std::type_index kind = node.element().identity().component;
    if (kind != typeid(void)) see(kind);
    for (const auto& child : node.children)
        if (child) visit(*child, see);
}

std::set<std::string> inPreviews() {
    std::set<std::string> all;
    auto see = [&](std::type_index kind) { all.insert(component(kind)); };
    mainQueue().useTestClock();
    Visit visitor;
    for (const Preview* preview : Preview::all()) {
        Scene scene(preview->view());
        scene.update();
        visit(*scene.everything()[0], see);
    }
    return all;
}

}  // namespace

void Atlas::reached(const CorvaneFlow& flow) {
    story.remember("flow " + flow.displayName());
    story.remember(destination(corvane::Screen::firstOf(flow).id));
}

void Atlas::look(Scene& scene) {
    look(*scene.everything()[0], nullptr);
}

void Atlas::look(const Node& node, const Environment* around) {
    const std::type_index kind = node.element().identity().component;
    if (kind != typeid(void) && known.insert(kind).second) story.remember(component(kind));
    if (&node.environment() != around) {
        const auto* stack = node.environment().find<std::shared_ptr<NavigationStack>>();
        if (stack && *stack) {
            for (const auto& screen : (*stack)->views()) story.remember(destination(screen.id));
            if (const auto& screen = (*stack)->presentedView()) story.remember(destination(screen->id));
        }
    }
    for (const auto& child : node.children)
        if (child) look(*child, &node.environment());
}

std::vector<std::string> Atlas::unreached(const std::set<std::string>& reached) {
    std::set<std::string> all = inPreviews();
    for (int kind = 0; kind <= CorvaneFlow::tournamentDetails; ++kind)
        all.insert("flow " + CorvaneFlow{CorvaneFlow::Kind(kind)}.displayName());
    for (const std::string& name : destinations) all.insert("destination " + name);
    std::vector<std::string> missing;
    for (const std::string& place : all)
        if (!reached.contains(place) && !outOfReach.contains(place)) missing.push_back(place);
    return missing;
}

}  // namespace simulation
