#pragma once

#include <functional>
#include <map>

#include "Programs/Simulation/Chance.hpp"
#include "StandIn/World.hpp"

namespace simulation {

using namespace platform;

// What can happen to a message on its way.
struct Weather {
    double delay = 0;  // seconds that an answer may need at most
    double loss = 0;   // the share of requests that fail, half of them when their work is done
    double echo = 0;   // the share of messages to subscribers that come twice
};

// The backend and the identity service as a phone reaches them on a bad night.
class RoughWorld : public standin::World {
 public:
    explicit RoughWorld(Chance& chance) : chance(chance) {}

    Weather weather;
    // Somebody hears of every request that has arrived, and what comes back.
    std::function<void(const HTTPRequest&, const standin::Answer&)> sawRequest;
    std::function<void(const standin::Call&, const standin::Answer&)> sawCall;

    standin::Answer answer(const HTTPRequest& request) override;
    bool welcome(const std::shared_ptr<standin::Line>& line, const WebSocketRequest& request) override;
    void receive(standin::Line& line, const std::string& text) override;
    void left(standin::Line& line) override;

 private:
    class EchoingLine;

    standin::Answer watched(const std::function<standin::Answer()>& work);

    Chance& chance;
    std::map<standin::Line*, std::shared_ptr<EchoingLine>> lines;
};

}  // namespace simulation
