/*
 * Notes which flows, screens and components an evening comes across, and works out which of them
 * nobody has reached. Each place is a text that starts with "flow", "destination" or "component".
 * reached and look put such texts into the story while an evening is played; unreached builds the
 * full set and takes away what was remembered and what is out of reach. The two sides are matched
 * by exact text, so both have to build it in the same way.
 */
#include "Programs/Simulation/Atlas.hpp"

#include <algorithm>
#include <cctype>
#include <map>
#include <set>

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

// These are the beginnings of screen ids. None is the beginning of another, which destination
// relies on, as it takes the first that fits. A screen that isn't listed is never reported as
// missing.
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

// Where nobody gets by touches, by the reason.
const std::map<std::string, std::set<std::string>> outOfReach{
    {"only previews show it, until a screen needs it",
     {"component AvailableSizeReader",
      "component BulletPointView",
      "component CACAtStakeSheet",
      "component CheckCircle",
      "component ChildSizeReader",
      "component CorvaneBasicSegmentControl",
      "component CorvaneGroupAvatar",
      "component DashboardSectionIcon",
      "component IRLGameIcon",
      "component InfoBanner",
      "component Measured",
      "component NavImage",
      "component NavLogo",
      "component NavShareButton",
      "component PlayAgainBanner",
      "component RadioButton",
      "component RadioButtonView",
      "component SegmentControl",
      "component ThrownConfetti",
      "component Toggle",
      "component TournamentFullBanner",
      "component UpArrowSelectionIndicator",
      "component VideoPlayerView"}},
    {"hosts put it on screens of their own", {"component DecimalInputView"}},
    {"it shows games among friends as hosts hold them; the backend tells of them as matchups",
     {"component ContestCardAtStakeSummary", "component ContestScreen", "component GYPCompletedContestCard",
      "component GYPContestAnswers", "component GYPContestCard", "component GYPContestCardMatchup",
      "component GYPContestDetails", "component GYPPendingContestCard", "component GYPTeamUpShareView",
      "component GYPUpcomingContestCard", "component InPersonContestCard", "component TeamAvatars"}},
    {"it stands beside the game, outside the window of the competitions",
     {"component BannerView", "component QelmLogsView", "component TournamentCarouselSection",
      "component TournamentLeaderboardView"}},
    {"its view stands in front of others without a place of its own",
     {"destination accountVerification", "destination idDetails"}},
    {"the games page is opened as the place where a matchup begins", {"destination tournamentsLanding"}},
};

// Takes the whole text with its prefix, as the groups above hold it. Components named after a
// preview itself are left out by their ending.
bool isOutOfReach(const std::string& place) {
    return place.ends_with("Preview") ||
           std::ranges::any_of(outOfReach, [&](const auto& group) { return group.second.contains(place); });
}

// Ids may end with what the place is about.
std::string destination(const std::string& id) {
    // An id like "contestDetails42" gives "destination contestDetails", so one screen opened for
    // many contests counts as one place.
    const auto fitting =
        std::ranges::find_if(destinations, [&](const std::string& name) { return id.starts_with(name); });
    // Unknown ids give an empty text. It may be remembered like the others, but unreached doesn't
    // ask for it.
    return fitting == destinations.end() ? "" : "destination " + *fitting;
}

// Scopes are erased wherever they occur, then template arguments are cut off:
// "corvane::Row<platform::Text>" becomes "component Row". All instances of a template thus count
// as one component.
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
    // A kind of void marks a node that belongs to no component; its children are still visited.
    if (kind != typeid(void)) see(kind);
    for (const auto& child : node.children)
        if (child) visit(*child, see);
}

// Each preview is updated once and no time is let pass, so a component that would only appear
// later isn't asked for.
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

// Coming to a flow counts twice: for the flow's own name and for the screen that it opens with.
void Atlas::reached(const CorvaneFlow& flow) {
    story.remember("flow " + flow.displayName());
    story.remember(destination(corvane::Screen::firstOf(flow).id));
}

void Atlas::look(Scene& scene) {
    look(*scene.everything()[0], nullptr);
}

void Atlas::look(const Node& node, const Environment* around) {
    const std::type_index kind = node.element().identity().component;
    // A kind is told to the story only the first time this atlas meets it, which also saves
    // building its name on every look.
    if (kind != typeid(void) && known.insert(kind).second) story.remember(component(kind));
    // A node with the very environment of its parent would lead to the same navigation stack, so
    // only a change of address is looked into. At the root the pointer is null, so the root's own
    // is always examined.
    if (&node.environment() != around) {
        // There may be no entry in the environment, or an entry with an empty pointer; both are
        // passed over.
        const auto* stack = node.environment().find<std::shared_ptr<NavigationStack>>();
        if (stack && *stack) {
            // Screens covered by others on the stack count as well, not just the top one.
            for (const auto& screen : (*stack)->views()) story.remember(destination(screen.id));
            if (const auto& screen = (*stack)->presentedView()) story.remember(destination(screen->id));
        }
    }
    for (const auto& child : node.children)
        if (child) look(*child, &node.environment());
}

std::vector<std::string> Atlas::unreached(const Story::Facts& reached) {
    std::set<std::string> all = inPreviews();
    // Relies on the kinds being numbered from 0 without gaps and tournamentDetails being the last.
    // A kind added after it wouldn't be asked for.
    for (int kind = 0; kind <= CorvaneFlow::tournamentDetails; ++kind)
        all.insert("flow " + CorvaneFlow{CorvaneFlow::Kind(kind)}.displayName());
    for (const std::string& name : destinations) all.insert("destination " + name);
    std::vector<std::string> missing;
    // The set is sorted and holds no text twice, so the missing places come out in a steady order.
    for (const std::string& place : all)
        if (!reached.contains(place) && !isOutOfReach(place)) missing.push_back(place);
    return missing;
}

}  // namespace simulation
