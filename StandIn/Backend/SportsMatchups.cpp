#include <algorithm>

#include "Platform/Values/Text.hpp"
#include "StandIn/Backend/League.hpp"

// What players make of the professionals' games.
namespace standin {

// Checks what the creator has chosen, and puts up their reward.
JSON Backend::createOnProfessionals(const Call& call, const Matchup::Group& own,
                                    const Matchup::Group& other) {
    const JSON& params = call["params"];
    Player& player = this->player(call);
    Matchup matchup{.creatorId = player.id,
                    .tenantReward = params["owner_tenant_reward"],
                    .groups = {own, other},
                    .isPublic = params["is_public"] == true};
    matchup.groups[0].playerIds = {player.id};
    requireLocation(params["geo_packet"]);
    requireMayPlay(player, 0);
    if (matchup.tenantReward["intent_id"].text().empty()) throw Refusal("There is nothing at stake");
    const bool areRivals = own.metric == other.metric && own.spread == -other.spread &&
                           own.professionalId + own.team != other.professionalId + other.team;
    if (!areRivals) throw Refusal("These two can't play against each other");
    measure(own.metric);
    for (auto* side : {&own, &other})
        if (gameOf(*side).status == "COMPLETE") throw Refusal("This game is over");
    JSON answer = JSON::object({{"matchup_id", matchup.id}});
    matchups.push_back(std::move(matchup));
    return answer;
}

void Backend::answerForSportsMatchups() {
    on({"PublicMatchups"}, [this](const Call& call) {
        std::vector<const Matchup*> all;
        for (auto& matchup : matchups)
            if (matchup.isPublic && matchup.isOnProfessionals()) all.push_back(&matchup);
        if (call["order_by"].text() == "StartingSoonest")
            std::ranges::stable_sort(all, {}, [this](auto* one) { return gameOf(one->groups[0]).startsAt; });
        else
            std::ranges::stable_sort(all, std::greater(), &Matchup::createdAt);

        // The cursor names the last one of the page before, which may have been taken meanwhile.
        if (const std::string last(call["cursor"].text()); !last.empty())
            all.erase(all.begin(), std::min(all.end(), std::ranges::find(all, last, &Matchup::id) + 1));

        std::erase_if(all, [&](const Matchup* matchup) {
            const ProfessionalGame& game = gameOf(matchup->groups[0]);
            bool isWanted = matchup->status == "OPEN" && game.status != "COMPLETE" &&
                            isAmong(call["sports"], game.sport) && isAmong(call["schedule_ids"], game.id);
            bool hasPlayer = false, isNamed = false;
            for (auto& group : matchup->groups) {
                std::vector<std::string> names = {group.team};
                if (group.team.empty()) {
                    const Professional& one = professional(group.professionalId);
                    names = {one.firstName, one.lastName, one.team};
                }
                hasPlayer |= isAmong(call["player_ids"], group.professionalId);
                for (auto& name : names)
                    isNamed |= lowercased(name).starts_with(lowercased(call["search_text"].text()));
            }
            return !isWanted || !hasPlayer || !isNamed;
        });

        const auto count = std::min(all.size(), std::size_t(call["limit"].integer().value_or(50)));
        std::vector<JSON> page;
        for (std::size_t i = 0; i < count; ++i)
            page.push_back(JSON::object({{"matchup", matchupJSON(*all[i], call)},
                                         {"cursor", count < all.size() ? JSON(all[i]->id) : JSON()}}));
        return JSON::object({{"matchup_public_feed", JSON::array(std::move(page))}});
    });

    on({"PublicMatchupsTrigger"}, [this](const Call& call) {
        std::vector<JSON> found;
        for (auto& matchup : matchups)
            if (isAmong(call["_in"], matchup.id)) found.push_back(matchupJSON(matchup, call));
        return JSON::object({{"matchup", JSON::array(std::move(found))}});
    });

    // The same for players and teams, each with operations of its own.
    const struct {
        const char *create, *accept, *update, *cancel, *suffix;
        Matchup::Group (*side)(const JSON&);
    } kinds[] = {
        {"SYWCreatePlayerVsPlayerMatchup", "AcceptPVPMatchup", "UpdatePvPMatchup", "CancelPvPMatchup",
         "professional_player_stat",
         [](const JSON& side) {
             return Matchup::Group{.professionalId = std::string(side["player_id"].text()),
                                   .metric = std::string(side["metric_id"].text()),
                                   .spread = side["spread"].decimal().value_or(0)};
         }},
        {"SYWCreateTeamVsTeamMatchup", "AcceptTVTMatchup", "UpdateTvTMatchup", "CancelTvTMatchup",
         "professional_team_stat",
         [](const JSON& side) {
             return Matchup::Group{.team = std::string(side["team_id"].text()),
                                   .teamGameId = std::string(side["schedule_id"].text()),
                                   .metric = std::string(side["metric_id"].text()),
                                   .spread = side["spread"].decimal().value_or(0)};
         }},
    };
    for (auto& kind : kinds) {
        const auto root = [suffix = kind.suffix](const char* action) {
            return std::string(action) + "_matchup__" + suffix;
        };
        const auto success = [](const std::string& root, bool success) {
            return JSON::object({{root, JSON::object({{"success", success}})}});
        };
        const auto named = [this](const Call& call) -> Matchup& {
            Matchup* matchup = findMatchup(std::string(call["params"]["matchup_id"].text()));
            if (!matchup || !matchup->isOnProfessionals()) throw Refusal("There is no such matchup");
            return *matchup;
        };

        on({kind.create}, [this, root = root("create"), side = kind.side](const Call& call) {
            const JSON& params = call["params"];
            return JSON::object({{root, createOnProfessionals(call, side(params["owner_side"]),
                                                              side(params["opponent_side"]))}});
        });
        on({kind.accept}, [=, this, root = root("accept")](const Call& call) {
            Matchup& matchup = named(call);
            requireLocation(call["params"]["geo_packet"]);
            return success(root, join(matchup, player(call), call["params"]["group_id"].text()));
        });
        on({kind.update}, [=, this, root = root("update")](const Call& call) {
            Matchup& matchup = named(call);
            const bool mayChange = matchup.creatorId == player(call).id;
            if (mayChange) matchup.isPublic = call["params"]["is_public"] == true;
            return success(root, mayChange);
        });
        on({kind.cancel}, [=, this, root = root("cancel")](const Call& call) {
            Matchup& matchup = named(call);
            const bool canCancel = matchup.status == "OPEN" && matchup.creatorId == player(call).id;
            if (canCancel) cancel(matchup, "CANCELED_BY_OWNER");
            return success(root, canCancel);
        });
    }
}

}  // namespace standin
