/*
 * Puts delay, loss and echoes between the phone and the base World. Requests pass through
 * answer(). Of a line World sees only the EchoingLine around it, so receive() and left() have to
 * translate the phone's line through the map. sawRequest and sawCall must be set before anything
 * arrives, since calling an empty one throws.
 */
#include "Programs/Simulation/RoughWorld.hpp"

namespace simulation {

class RoughWorld::EchoingLine : public standin::Line {
 public:
    EchoingLine(RoughWorld& world, std::shared_ptr<standin::Line> line)
        : world(world), line(std::move(line)) {}

    void send(std::string text) override {
        if (world.chance.happens(world.weather.echo)) line->send(text);
        line->send(std::move(text));
    }
    void close(std::string reason) override { line->close(std::move(reason)); }
    void cut() override { line->cut(); }
    void mute() override { line->mute(); }

 private:
    RoughWorld& world;
    std::shared_ptr<standin::Line> line;
};

// The work must be done when it returns: a call is noticed because the list has grown, and only
// the newest is reported.
standin::Answer RoughWorld::watched(const std::function<standin::Answer()>& work) {
    const std::size_t known = backend.calls.size();
    const standin::Answer given = work();
    if (backend.calls.size() > known) sawCall(backend.calls.back(), given);
    return given;
}

standin::Answer RoughWorld::answer(const HTTPRequest& request) {
    const bool fails = chance.happens(weather.loss);
    // With a loss of 0.1, about one request in twenty never arrives, and one in twenty does its
    // work but loses the answer.
    if (fails && chance.happens(0.5)) return {.cut = true};
    return watched([&] {
        standin::Answer given = World::answer(request);
        given.delay += chance.upTo(weather.delay);
        given.cut |= fails;
        sawRequest(request, given);
        return given;
    });
}

bool RoughWorld::welcome(const std::shared_ptr<standin::Line>& line, const WebSocketRequest& request) {
    const auto echoing = std::make_shared<EchoingLine>(*this, line);
    const bool isWelcome = World::welcome(echoing, request);
    if (isWelcome) lines[line.get()] = echoing;
    return isWelcome;
}

void RoughWorld::receive(standin::Line& line, const std::string& text) {
    watched([&] {
        World::receive(*lines.at(&line), text);
        return standin::Answer();
    });
}

void RoughWorld::left(standin::Line& line) {
    // extract() keeps the wrapper alive until World::left() has returned, and passes over a line
    // that isn't in the map.
    if (auto known = lines.extract(&line)) World::left(*known.mapped());
}

}  // namespace simulation
