#pragma once

#include "CorvaneSDK/Authentication/AuthenticationService.hpp"
#include "CorvaneSDK/Core/Models/MatchupType.hpp"
#include "CorvaneSDK/Core/Models/RecommendedMatchup.hpp"
#include "CorvaneSDK/Core/Surroundings/LoggingService.hpp"
#include "Platform/Async/Loaded.hpp"
#include "Platform/Services/Container.hpp"

namespace corvane {

// A list that several screens share. It is kept up to date for as long as anybody follows it.
template <class Element>
class FollowedList : public Loaded<std::optional<std::vector<Element>>> {
 public:
    using List = std::optional<std::vector<Element>>;
    using Loaded<List>::Loaded;
    using Loaded<List>::operator=;

    // Nothing until the backend has answered, then each new state.
    Publisher<List> followed() {
        return Publisher<List>([this, owner = this->object()->shared_from_this()](auto handler) {
            if (++followers == 1) this->refresh();
            return AnyCancellable([this, owner, news = this->publisher().sink(std::move(handler))]() mutable {
                news.cancel();
                if (--followers == 0) this->stop();
            });
        });
    }

    // Nothing of it is for whoever plays now.
    void startOver() { followers ? this->load() : void(this->stop() = List()); }

 private:
    int followers = 0;
};

// The lists of contests that several screens share. They belong to the player who is signed in, and are empty when
// nobody is.
//
//     contests->myLiveContestsPublisher().sink([this](const auto& live) { shouldGlow = live && !live->empty(); })
class ContestService : public ObservableObject {
 public:
    using Contests = FollowedList<MatchupType>::List;
    using Recommendations = FollowedList<RecommendedMatchup>::List;

    ContestService();
    void init();

    Publisher<Contests> myLiveContestsPublisher() { return myLiveContests.followed(); }
    Publisher<Contests> myOpenContestsPublisher() { return myOpenContests.followed(); }
    Publisher<Contests> myConfirmedContestsPublisher() { return myConfirmedContests.followed(); }
    Publisher<Contests> myCompletedContestsPublisher() { return myCompletedContests.followed(); }
    Publisher<Recommendations> recommendedMatchupsPublisher() { return recommendedMatchups.followed(); }
    // The backend has no query for these, so they hold nothing.
    Publisher<Contests> privateContestsPublisher() const {
        return Publisher<Contests>::just(std::vector<MatchupType>());
    }

 private:
    Injected<LoggingService> log;
    Injected<AuthenticationService> auth;

    FollowedList<MatchupType> myLiveContests, myOpenContests, myConfirmedContests, myCompletedContests;
    FollowedList<RecommendedMatchup> recommendedMatchups;
};

}  // namespace corvane
