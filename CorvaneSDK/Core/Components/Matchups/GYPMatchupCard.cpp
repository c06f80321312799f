#include "CorvaneSDK/Core/Components/Matchups/GYPMatchupCard.hpp"

#include "CorvaneSDK/Core/Components/Matchups/GYPMatchupCardViewModel.hpp"
#include "CorvaneSDK/Core/Components/Style/CardShapes.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "Platform/Services/Container.hpp"
#include "Platform/Storage/Localized.hpp"

namespace corvane {

static constexpr double height = 230, stripHeight = 39;

static View avatars(const GYPMatchupCardViewModel& model) {
    if (model.matchup.subtype != CorvaneMatchupSubtype::groupVsGroup)
        return CorvaneAvatarHorizontalStack{.avatarSize = 48, .participants = model.groupItems()};
    return hstack(
        {.spacing = 25},
        {
            CorvaneAvatarHorizontalStack{.avatarSize = 50, .participants = model.currentUserSideItems()},
            text(localized("VS")).font(CorvaneFont::h1),
            CorvaneAvatarHorizontalStack{.avatarSize = 50, .participants = model.opponentSideItems()},
        });
}

View GYPMatchupCard::body(Context&) const {
    GYPMatchupCardViewModel model{matchup};
    auto shape = roundedRectangle(cornerRadius);
    auto line = [](const std::string& words) { return text(words).lineLimit(1).minimumScale(0.7); };
    const auto& extension = matchup.recreationGameExtension;

    View panel = vstack({.spacing = 12},
                        {
                            line(model.titleText()).font(CorvaneFont::h5),
                            avatars(model),
                            vstack({.spacing = 4},
                                   {
                                       text(model.playStyleText())
                                           .font(CorvaneFont::h2)
                                           .foregroundColor(CorvaneColor::onSurfaceVariant),
                                       line(extension ? extension->game.name : " ")
                                           .truncation(Truncation::tail)
                                           .font(CorvaneFont::h22),
                                   }),
                        })
                     .padding(Edge::horizontal)
                     .foregroundColor(CorvaneColor::onSurface)
                     .frame({.maxWidth = infinity, .maxHeight = infinity})
                     .background(shape.fill(CorvaneColor::surface))
                     .padding(1);
    View strip = hstack({line(localized("SEE DETAILS")), spacer(), line(model.atStakeText())})
                     .font(CorvaneFont::h5)
                     .foregroundColor(CorvaneColor::background)
                     .padding(Edge::horizontal, 24)
                     .frame({.height = stripHeight});
    Gradient status = linearGradient({model.statusColor(), Color::clear});

    return vstack({.spacing = 0}, {panel, strip})
        .frame({.height = height})
        .background(shape.fill(CorvaneColor::onBackground))
        .overlay(archedStrokePath(cornerRadius).stroke(status, 2));
}

static CorvaneMatchup sample(CorvaneMatchupSubtype subtype, const std::vector<int>& sides, const char* game) {
    const char* const names[] = {"", "Ann", "bob", "Cleo", "dana", "Eli", "finn", "Gus"};
    CorvaneUser player = container().resolve<UserService>()->currentUser.value();
    CorvaneMatchup matchup{.id = game, .creatorId = player.id, .subtype = subtype};
    int next = 0;
    for (int count : sides) {
        CorvaneMatchupGroup side{.id = std::to_string(next)};
        for (; count > 0; --count, ++next) {
            CorvaneUser other{.id = names[next], .username = names[next]};
            side.participants.push_back({.user = next == 0 ? player : other, .wager = 25});
        }
        matchup.participantGroups.push_back(side);
    }
    matchup.recreationGameExtension = {.gameId = game, .buyInAmount = 25, .game = {.id = game, .name = game}};
    return matchup;
}

static const Preview matchupCards("Games matchup cards", [] {
    using enum CorvaneMatchupSubtype;
    CorvaneMatchup pending = sample(groupVsGroup, {1, 1}, "Darts");
    pending.status = CorvaneMatchupStatus::pendingOutcomes;
    return previewScreen({
        GYPMatchupCard{.matchup = pending},
        GYPMatchupCard{.matchup = sample(groupVsGroup, {3, 2}, "Backyard home run derby with a tennis ball")},
        GYPMatchupCard{.matchup = sample(freeForAll, {1, 1, 1, 1, 1, 1, 1}, "Golf")},
    });
});

}  // namespace corvane
