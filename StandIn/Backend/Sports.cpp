#include <algorithm>

#include "Platform/Values/Text.hpp"
#include "StandIn/Backend/Backend.hpp"

// What professionals do, and the public matchups that players make of it.
namespace standin {

namespace {

template <class Rows>
const auto& withId(const Rows& rows, const std::string& id) {
    const auto found = std::ranges::find(rows, id, &Rows::value_type::id);
    if (found == rows.end()) throw Refusal("There is nothing with the id " + id);
    return *found;
}

Row sportRow(const std::string& id) {
    const std::string name = id.substr(0, 1) + lowercased(id.substr(1));
    return {{"id", id}, {"name", name}, {"acronym", name}};
}

JSON teamJSON(const std::string& name, const std::string& sport) {
    return JSON::object({{"id", name},
                         {"full_name", name},
                         {"name", name},
                         {"abbreviation", uppercased(firstCharacters(name, 3))},
                         {"sport", toJSON(sportRow(sport))}});
}

JSON scheduleJSON(const ProfessionalGame& game) {
    return JSON::object({{"id", game.id},
                         {"sport_id", game.sport},
                         {"sport", toJSON(sportRow(game.sport))},
                         {"date", game.startsAt.toISO8601()},
                         {"status", game.status},
                         {"home_team", teamJSON(game.homeTeam, game.sport)},
                         {"away_team", teamJSON(game.awayTeam, game.sport)}});
}

const JSON hits = JSON::object({{"id", "HITS"},
                                {"display_name", "Hit"},
                                {"plural_name", "Hits"},
                                {"short_name", "H"},
                                {"active", true},
                                {"comparison_type", "GREATER_THAN"}});

// Without a list everything passes.
bool isAmong(const JSON& wanted, const std::string& id) {
    return wanted.isNull() || std::ranges::find(wanted.elements(), JSON(id)) != wanted.elements().end();
}

}  // namespace

const Professional& Backend::professional(const std::string& id) const {
    return withId(professionals, id);
}
const ProfessionalGame& Backend::gameOf(const Professional& professional) const {
    return withId(professionalGames, professional.gameId);
}
const ProfessionalGame& Backend::gameOf(const Matchup& matchup) const {
    return gameOf(professional(matchup.groups[0].professionalId));
}

JSON Backend::professionalJSON(const Professional& professional) const {
    const ProfessionalGame& game = gameOf(professional);
    auto value = [](const Decimal& value) {
        return JSON::array({JSON::object({{"metric_id", "HITS"}, {"value", value}})});
    };
    return JSON::object({{"id", professional.id},
                         {"first_name", professional.firstName},
                         {"last_name", professional.lastName},
                         {"is_available", true},
                         {"sport", toJSON(sportRow(game.sport))},
                         {"team", teamJSON(professional.team, game.sport)},
                         {"player_projected_game_stats", value(professional.expected)},
                         {"player_game_stats", value(professional.hits)},
                         {"schedule", scheduleJSON(game)}});
}

JSON Backend::backedJSON(const Professional& professional) const {
    return JSON::object({{"metric_id", "HITS"},
                         {"metric", hits},
                         {"player", professionalJSON(professional)},
                         {"spread", 0},
                         {"sports_player_stats", JSON::object({{"value", professional.hits},
                                                               {"schedule_id", professional.gameId}})}});
}

void Backend::answerForSports() {
    on({"PublicMatchups"}, [this](const Call& call) {
        std::vector<const Matchup*> all;
        for (auto& matchup : matchups)
            if (matchup.isPublic) all.push_back(&matchup);
        if (call["order_by"].text() == "StartingSoonest")
            std::ranges::stable_sort(all, {}, [this](auto* one) { return gameOf(*one).startsAt; });
        else
            std::ranges::stable_sort(all, std::greater(), &Matchup::createdAt);

        // The cursor names the last one of the page before, which may have been taken meanwhile.
        if (const std::string last(call["cursor"].text()); !last.empty())
            all.erase(all.begin(), std::min(all.end(), std::ranges::find(all, last, &Matchup::id) + 1));

        std::erase_if(all, [&](const Matchup* matchup) {
            const ProfessionalGame& game = gameOf(*matchup);
            bool isWanted = matchup->status == "OPEN" && game.status != "COMPLETE" &&
                            isAmong(call["sports"], game.sport) && isAmong(call["schedule_ids"], game.id);
            bool hasPlayer = false, isNamed = false;
            for (auto& group : matchup->groups) {
                const Professional& one = professional(group.professionalId);
                hasPlayer |= isAmong(call["player_ids"], one.id);
                for (auto& name : {one.firstName, one.lastName, one.team})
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

    on({"AcceptPVPMatchup"}, [this](const Call& call) {
        const JSON& params = call["params"];
        Matchup* matchup = findMatchup(std::string(params["matchup_id"].text()));
        if (!matchup || !matchup->isOnProfessionals()) throw Refusal("There is no such matchup");
        requireLocation(params["geo_packet"]);
        const bool joined = join(*matchup, player(call), params["group_id"].text());
        return JSON::object(
            {{"accept_matchup__professional_player_stat", JSON::object({{"success", joined}})}});
    });

    on({"CancelPvPMatchup"}, [this](const Call& call) {
        Matchup* matchup = findMatchup(std::string(call["params"]["matchup_id"].text()));
        const bool canCancel = matchup && matchup->status == "OPEN" && matchup->creatorId == player(call).id;
        if (canCancel) cancel(*matchup, "CANCELED_BY_OWNER");
        return JSON::object(
            {{"cancel_matchup__professional_player_stat", JSON::object({{"success", canCancel}})}});
    });

    on({"ActiveSportsAndSchedulesByTenant"}, [this](const Call&) {
        std::map<std::string, std::vector<JSON>> games;
        for (auto& game : professionalGames)
            if (game.status != "COMPLETE") games[game.sport].push_back(scheduleJSON(game));
        std::vector<JSON> sports;
        for (auto& [id, schedules] : games) {
            Row sport = sportRow(id);
            sport["schedules"] = JSON::array(schedules);
            sports.push_back(JSON::object({{"sport", toJSON(sport)}}));
        }
        return JSON::object({{"sports_by_tenant", JSON::array(std::move(sports))}});
    });

    auto recommended = [this](const char* root) {
        return [this, root](const Call&) {
            std::vector<JSON> rows;
            for (auto& [id, ownerId, opponentId] : recommendations) {
                const Professional &owner = professional(ownerId), &opponent = professional(opponentId);
                rows.push_back(JSON::object({{"id", id},
                                             {"title", owner.lastName + " or " + opponent.lastName},
                                             {"is_available", true},
                                             {"owner_metric", hits},
                                             {"owner_player", professionalJSON(owner)},
                                             {"owner_schedule", scheduleJSON(gameOf(owner))},
                                             {"opponent_metric", hits},
                                             {"opponent_player", professionalJSON(opponent)},
                                             {"opponent_schedule", scheduleJSON(gameOf(opponent))}}));
            }
            return JSON::object({{root, JSON::array(std::move(rows))}});
        };
    };
    on({"RecommendedMatchups", "PreloadRecommendedMatchups"}, recommended("recommended_matchups"));
    on({"GetRecommendedMatchups"}, recommended("get_recommended_matchups"));
}

}  // namespace standin
