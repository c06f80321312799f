/*
 * Lets players be dragged between two teams or onto a bin, and sends the result when Update is
 * pressed. Management loads the matchup, shows progress and errors, and closes the screen on
 * success; inside it, Arrangement lays out the cards and the drop targets. A drop passes a
 * player's id to move or remove of the shared model, whose changed groups then fill the columns.
 * Until Update these changes are local, so Cancel merely dismisses.
 */
#include "CorvaneSDK/Games/MatchupDetails/GYPManageMatchupView.hpp"

#include "CorvaneSDK/Core/Components/Navigation/CorvaneNavigationView.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadedView.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadingOverlay.hpp"
#include "CorvaneSDK/Core/Components/Presentation/OverlayPopup.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Games/MatchupDetails/CorvaneMatchupParticipantCard.hpp"
#include "CorvaneSDK/Games/MatchupDetails/GYPManageMatchupViewModel.hpp"

namespace corvane {

namespace {

using Model = std::shared_ptr<GYPManageMatchupViewModel>;

// The same binding goes to each card, so that whichever is carried raises one common flag. The
// closure copies it, as forEach may call back after this function has returned.
View cards(const std::vector<CorvaneUser>& players, const Binding<bool>& isDragging) {
    return forEach(players, [=](const CorvaneUser& player) {
        return CorvaneMatchupParticipantCard{
            .participant = player, .isEditable = true, .isDragging = isDragging};
    });
}

// One team as a list of cards and as the place to drop others. It asks the model for its team by
// side on each pass and keeps nothing of it but whether a card hovers above.
struct TeamColumn : Component<TeamColumn> {
    Model model;
    MatchupSide side;
    Binding<bool> isDragging;

    View body(Context& context) const {
        // Belongs to this column alone, so only the column under the finger lights up, whereas
        // isDragging outlines both at once.
        const auto isTargeted = context.state(false);
        const auto team = model->team(side);
        const std::string unnamed = side == MatchupSide::currentUser ? "Team 1" : "Team 2";
        const auto outline = roundedRectangle(24);
        std::vector<CorvaneUser> players;
        // A side the model doesn't know leaves the list empty. The column then still appears, with
        // its fallback title and the "Nobody yet" line.
        if (team)
            for (const auto& participant : team->participants) players.push_back(participant.user);
        const View nobody = text("Nobody yet")
                                .font(CorvaneFont::bodySmall)
                                .foregroundColor(CorvaneColor::onBackgroundVariant)
                                .padding(Edge::vertical, 28);
        // The minimum height keeps a column with few players tall enough to aim at, and the
        // content shape makes its blank parts count as well. The drop reports what move returns,
        // which is false for a card dropped on the team it came from.
        return vstack({.spacing = 8},
                      {
                          text(team ? team->nameOr(unnamed) : unnamed)
                              .font(CorvaneFont::body(Weight::medium))
                              .lineLimit(1)
                              .truncation(Truncation::tail)
                              .padding(Edge::vertical, 8),
                          players.empty() ? nobody : cards(players, isDragging),
                      })
            .padding(Edge::vertical, 6)
            .padding(Edge::horizontal, 2)  // names need the room
            .frame({.maxWidth = infinity, .minHeight = 320, .alignment = Alignment::top})
            .background(outline.fill(CorvaneColor::corvanePrimary.opacity(isTargeted() ? 0.18 : 0)))
            .overlay(outline.stroke(isDragging() ? CorvaneColor::onBackgroundVariant.color() : Color::clear,
                                    Stroke{.width = 1, .dashes = {5}}))
            .contentShape()
            .dropTarget([=, this](const std::string& player, Point) { return model->move(player, side); },
                        [=](bool isOver) { isTargeted = isOver; });
    }
};

// Takes a dropped card out of the matchup. The model refuses the signed-in player and explains it
// through its error message, so nothing needs to be checked here.
struct DeleteZone : Component<DeleteZone> {
    Model model;

    View body(Context& context) const {
        const auto isTargeted = context.state(false);
        const auto outline = roundedRectangle(16);
        const CorvaneColor ink = isTargeted() ? CorvaneColor::error : CorvaneColor::onBackgroundVariant;
        return image("icon_trash")
            .tinted()
            .padding(Edge::vertical, 35)
            .frame({.maxWidth = infinity})
            .foregroundColor(ink)
            .overlay(outline.stroke(ink, Stroke{.width = 1, .dashes = {5}}))
            .contentShape()
            .accessibilityLabel("Remove player")
            .dropTarget([this](const std::string& player, Point) { return model->remove(player); },
                        [=](bool isOver) { isTargeted = isOver; });
    }
};

// Chooses between two layouts. Team games show two columns that are drop targets; free for all
// shows one pool, which is none, so there a card can only be carried to the bin.
struct Arrangement : Component<Arrangement> {
    Model model;

    View body(Context& context) const {
        // Lives here because three parts depend on it: cards set it, columns draw their dashed
        // outline by it, and the header turns into the bin.
        const auto isDragging = context.state(false);
        const auto dismiss = context.environment<DismissAction>();
        const Grid inPairs{
            .columns = {GridColumn::flexible(), GridColumn::flexible()}, .spacing = 6, .lineSpacing = 6};
        // The pool reads the players out of all groups in turn, so a removed one is gone from it
        // on the next pass.
        const View pool =
            vstack({.spacing = 8}, {
                                       text("Pool Participants").font(CorvaneFont::H6),
                                       lazyVGrid(inPairs, {cards(model->allParticipants(), isDragging)}),
                                   });
        const View teams =
            hstack({.alignment = VerticalAlignment::top, .spacing = 6},
                   {
                       TeamColumn{.model = model, .side = MatchupSide::currentUser, .isDragging = isDragging},
                       TeamColumn{.model = model, .side = MatchupSide::opponent, .isDragging = isDragging},
                   });
        const View title = text(model->gameName()).font(CorvaneFont::H5(Weight::medium));
        // Update is disabled while an earlier one is under way, which keeps a second tap from
        // sending the arrangement twice. Cancel remains usable.
        const View footer =
            vstack({.spacing = 16},
                   {
                       text("Make changes to the matchup").font(CorvaneFont::bodySmall),
                       hstack({
                           button("Cancel", dismiss).buttonStyle(CorvaneButtonStyle::secondaryNoBorder),
                           button("Update", [this] { model->update(); })
                               .buttonStyle(CorvaneButtonStyle::primaryBold)
                               .disabled(model->updating.isLoading()),
                       }),
                   })
                .padding(Edge::horizontal, 16)
                .padding(Edge::bottom, 25);
        // Title and bin share one slot with a fixed height of 100. Without it the list would jump
        // under the finger as soon as a drag begins and the bin takes the title's place. The
        // footer stands outside the scroll view and stays in reach.
        return vstack({.spacing = 16}, {
                                           (isDragging() ? View(DeleteZone{.model = model}) : title)
                                               .frame({.height = 100})
                                               .padding(Edge::horizontal, 15),
                                           scrollView((model->isFreeForAll() ? pool : teams)
                                                          .padding(Edge::horizontal, 15)
                                                          .frame({.maxWidth = infinity})),
                                           footer,
                                       });
    }
};

// The frame around the arrangement. It takes the model as a field instead of creating it, which
// lets the previews pass in one they have filled themselves.
struct Management : Component<Management> {
    Model model;

    View body(Context& context) const {
        const auto dismiss = context.environment<DismissAction>();
        const View content = LoadedView{
            .of = model->matchup,
            .loading = LoadingPlus{.text = "Loading matchup..."}.padding(80),
            .empty = text("Matchup unavailable").padding(80),
            .content = [=, this] { return Arrangement{.model = model}; },
        };
        // Serves as the popup's text and as its switch: no text while nothing is being sent.
        const auto title =
            model->updating.isLoading() ? std::optional<std::string>("Updating matchup...") : std::nullopt;
        // Captures the model itself, not this view, because it also runs on disappearance. It can
        // be called at any time: the model ignores it unless the question about the location is
        // still open. For the same reason the popup gets it only then and an empty action later,
        // when the update may already be on its way.
        const Action leave = [model = model] { model->leave(); };
        return CorvaneNavigationView{.leading = NavCloseButton{.action = dismiss},
                                     .title = NavText{.text = "MANAGE PLAYERS"},
                                     .content = content.frame({.maxHeight = infinity})}
            .apply(waitingOverlayPopup, title, model->isAskingForPlace() ? leave : Action())
            .apply(FailurePopup{.style = OverlayPopupStyle::legacy,
                                .title = "Error",
                                .problem = model->updating.errorMessage})
            .onReceive(model->success,
                       [=](bool isDone) {
                           // A false value must not close the screen: it is the initial state and
                           // also what a refused update leaves, whose error has to stay visible.
                           if (isDone) dismiss();
                       })
            .onDisappear(leave)
            .apply(onFloodlitGround);
    }
};

}  // namespace

View GYPManageMatchupView::body(Context& context) const {
    // The context owns the model, so the arrangement survives each new pass of body.
    return Management{.model = context.owned<GYPManageMatchupViewModel>(matchupId)};
}

// Fills a model by hand. Both previews use the same two groups, one with two players and one with
// a single long name, and differ only in the subtype, which picks columns or pool.
static View preview(CorvaneMatchupSubtype subtype) {
    auto model = make<GYPManageMatchupViewModel>("1");
    const CorvaneUser own = CorvaneUser::current(), ann{.id = "1", .username = "ann"},
                      max{.id = "2", .username = "Maximilian the Magnificent"};
    CorvaneMatchup matchup{.id = "1", .creatorId = own.id, .subtype = subtype};
    matchup.participantGroups = {{.id = "a", .participants = {{.user = own}, {.user = ann}}},
                                 {.id = "b", .participants = {{.user = max}}}};
    matchup.recreationGameExtension = {
        .gameId = "1", .buyInAmount = 5, .game = {.id = "1", .name = "Ping-pong"}};
    model->matchup.stop() = matchup;
    model->matchup.isLoading = false;
    return Management{.model = model};
}
static const Preview managing("Manage players", [] { return preview(CorvaneMatchupSubtype::groupVsGroup); });
static const Preview pool("Manage players, free for all",
                          [] { return preview(CorvaneMatchupSubtype::freeForAll); });

}  // namespace corvane
