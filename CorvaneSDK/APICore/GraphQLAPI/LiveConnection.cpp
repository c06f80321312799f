/*
 * Holds back the news of a lost connection: hasEnded starts a single timer, hasBegun cancels it,
 * and become tells observers, just before the value changes, of real changes only.
 */
#include "CorvaneSDK/APICore/GraphQLAPI/LiveConnection.hpp"

#include "Platform/Async/MainQueue.hpp"
#include "Platform/Async/Process.hpp"

namespace corvane {

constexpr double untilMissed = 5;

LiveConnection& liveConnection() {
    return process().part<LiveConnection>();
}

void LiveConnection::hasBegun() {
    doubt.cancel();
    become(false);
}

void LiveConnection::hasEnded() {
    if (!lost && !doubt) doubt = mainQueue().timer(untilMissed, [this] { become(true); });
}

void LiveConnection::become(bool isLost) {
    if (lost == isLost) return;
    willChange();
    lost = isLost;
}

}  // namespace corvane
