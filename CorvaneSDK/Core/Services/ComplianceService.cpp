/*
 * Gets location packets that prove where the player is, keeps them for reuse, and starts and feeds
 * the device check. A packet is looked up by product key, then among the requests on their way,
 * and only then asked for anew; new requests are chained so that the client works on one at a
 * time. A change of player or of network address empties both maps and ends the open request. The
 * device check runs beside this, started by each session token and told later what the player is
 * doing.
 */
#include "CorvaneSDK/Core/Services/ComplianceService.hpp"

#include "CorvaneSDK/APICore/GraphQLAPI/GraphQLRequest.hpp"
#include "CorvaneSDK/Core/Surroundings/Settings.hpp"
#include "Platform/Async/Continuation.hpp"
#include "Platform/Values/Enumeration.hpp"

namespace corvane {

namespace {

const std::string category = "ComplianceService";
constexpr double geolocationTimeout = 30;  // seconds

APIError noPacket() {
    return APIError("Something went wrong, please try again.");
}

}  // namespace

// Deposits and withdrawals fall to the default, so a packet got for one also serves the other
// under "Money".
std::string productKey(LocationCheckContext context) {
    switch (context) {
        case LocationCheckContext::gamesYouPlay:
            return "Games";
        case LocationCheckContext::sportsYouWatch:
            return "Sports";
        case LocationCheckContext::tournaments:
            return "Tournaments";
        case LocationCheckContext::freeToPlay:
            return "FreeToPlay";
        default:
            return "Money";
    }
}

GeolocationReason reasonCode(LocationCheckContext context) {
    switch (context) {
        case LocationCheckContext::deposit:
            return GeolocationReason::depositTransaction;
        case LocationCheckContext::withdraw:
            return GeolocationReason::withdrawalTransaction;
        default:
            return GeolocationReason::purchaseOrWager;
    }
}

void ComplianceService::init() {
    authenticationService->corvaneSessionToken.publisher()
        .sink([this](const std::optional<std::string>& token) {
            // Signing out gives no token and leaves the device check as it is; each new token
            // starts it again under that session.
            if (token) startRiskwell(*token);
        })
        .store(cancellables);
    // The first value says who is here to begin with, not that somebody has left, so it is
    // dropped. Repeats of one id are filtered out before that and don't cost the player good
    // packets.
    authenticationService->userId.publisher()
        .removeDuplicates()
        .dropFirst()
        .sink([this] { forgetPackets(); })
        .store(cancellables);
    startGeovellIpService();
}

// --- Where the player is ---

bool ComplianceService::wasTooOld(const std::string& packet, LocationCheckContext context,
                                  const APIError& refusal) {
    if (answerWasLost(refusal)) return false;  // what may have been done isn't sent again
    const auto code = refusal.code();
    // Both codes make the packet useless, but only an expired one is worth a second try. A broken
    // rule would be met again with a new packet, so false is returned and the refusal reaches the
    // caller.
    const bool tooOld = code == "GEOVELL_TOKEN_EXPIRED", brokenRule = code == "GEOVELL_RULE_ERROR";
    if (!tooOld && !brokenRule) return false;

    // Somebody else may have got a new one already.
    if (auto kept = geoPackets.find(productKey(context)); kept != geoPackets.end() && kept->second == packet)
        geoPackets.erase(kept);
    log->error(brokenRule ? "geovellRuleError error= " + *code
                          : "geoPacketExpired context= " + std::string(rawValue(context)),
               category);
    return tooOld;
}

// One request serves all who need a packet of this key. Requests for other keys wait for it, because the
// client drops the one that it works on when it gets another.
Async<std::string> ComplianceService::geoPacket(LocationCheckContext context) {
    const std::string key = productKey(context);
    if (auto kept = geoPackets.find(key); kept != geoPackets.end()) co_return kept->second;

    // Noted before any wait and compared twice, before the client is asked and after the answer,
    // so that no packet passes from one player to the next.
    const auto player = authenticationService->userId.value();
    // The empty entry made here also tells requestGeoLocation that the key hasn't been forgotten
    // meanwhile.
    auto& request = requests[key];
    // An ended request is replaced, an open one is joined. If "Money" is asked for while "Games"
    // is on its way, its task first waits for the "Games" task and then calls the client; a second
    // caller for "Money" gets that same task.
    if (!request || request.ended())
        latestRequest = request = Task(this, [=, this, previous = latestRequest]() -> Async<Packet> {
            if (previous) co_await previous.value();
            // Who has left needs none any more, and would end the request of the next player.
            if (authenticationService->userId.value() != player) co_return Packet();
            co_return co_await requestGeoLocation(context);
        });
    // A copy, because forgetPackets may clear the map during the wait and leave the reference
    // above dangling.
    const Task<Packet> shared = request;
    const Packet packet = co_await shared.value();
    if (!packet || authenticationService->userId.value() != player) throw noPacket();
    co_return *packet;
}

// Gives an empty Packet for every failure it catches or times out on, and leaves it to geoPacket
// to turn that into an error.
Async<ComplianceService::Packet> ComplianceService::requestGeoLocation(LocationCheckContext context) {
    const std::string userId = authenticationService->userId.value().value_or("");
    GeolocationRequest request{
        .userId = userId,
        .userPhoneNumber = userId,  // the backend knows players by it
        .reason = reasonCode(context),
        .customFields = {{"identifier_type", productKey(context)}},
    };
    if (auto tenantId = authenticationService->tenantId.value())
        request.customFields["tenant_id"] = *tenantId;

    // Lives until the method ends, so an answer in time also cancels the timer.
    AnyCancellable timeout;
    // Three can end this wait: the client's answer or error, the timer, and forgetPackets. A late
    // one may still call resume on the same continuation.
    Packet packet = co_await withContinuation<Packet>([&](Continuation<Packet> answer) {
        // One slot is enough because requests are chained and only one is open at a time.
        abandonRequest = [answer] { answer.resume(); };
        timeout = mainQueue().timer(geolocationTimeout, [answer, log = std::shared_ptr<LoggingService>(log)] {
            log->error("requestGeolocation failed error=no answer in time", category);
            answer.resume();
        });
        // A client that never answers keeps nothing of the player who has left.
        Task([client = std::shared_ptr<GeolocationClient>(geovellClient),
              log = std::shared_ptr<LoggingService>(log), request, answer]() -> Async<> {
            try {
                const std::string packet = co_await client->requestGeolocation(request);
                log->debug("didGeolocationAvailable called data=(hidden)", category);
                answer.resume(packet);
            } catch (const GeolocationError& error) {
                log->error("didGeolocationFailed called Geovell error code=" + std::to_string(error.code),
                           category);
                answer.resume();
            } catch (const std::exception& error) {
                log->error(std::string("requestGeolocation failed error=") + error.what(), category);
                answer.resume();
            }
        });
    });
    // forgetPackets has cleared the requests if the player or the address changed during the wait.
    // The packet then isn't kept for later callers.
    const bool isForgotten = !requests.contains(productKey(context));
    if (packet && !isForgotten) geoPackets[productKey(context)] = *packet;
    co_return packet;
}

// Whoever waits for one is told that there is none.
void ComplianceService::forgetPackets() {
    geoPackets.clear();
    requests.clear();
    // Comes after the clearing, so that those it wakes find no old entry if they ask again.
    // latestRequest stays, and a new request still waits for the old one to end.
    abandonRequest();
}

// A packet is good only for the network address from which it was asked for.
void ComplianceService::startGeovellIpService() {
    // A service that already runs is stopped first, so that the callbacks given below are the ones
    // in use.
    if (geovellClient->isMyIpServiceRunning()) {
        log->debug("geovellClient.stopMyIpService called", category);
        geovellClient->stopMyIpService();
    }
    log->debug("startGeovellIpService started", category);
    geovellClient->startMyIpService(
        [weak = weakly(this)](const std::string&) {
            // The client can outlive this service, so the callback holds it weakly and does
            // nothing once it is gone.
            auto self = weak.lock();
            if (!self) return;
            self->log->debug("startGeovellIpService new IP Address detected", category);
            self->geovellClient->acknowledgeMyIpSuccess();
            self->forgetPackets();
        },
        [log = std::shared_ptr<LoggingService>(log)](const GeolocationError& error) {
            log->error("startGeovellIpService error=" + std::to_string(error.code), category);
        });
}

// --- Whether a person plays on a real device ---

void ComplianceService::startRiskwell(const std::string& sessionToken) {
    const bool isProduction = settings().environment == CorvaneEnvironment::production;
    riskwell->start({
        .clientId = settings().riskwellClientId,
        .sessionKey = sessionToken,
        .environment = isProduction ? DeviceRiskOptions::Environment::production
                                    : DeviceRiskOptions::Environment::sandbox,
        .flow = "appStart",
        .fieldTracking = true,
        .clipboardTracking = false,
        .behaviorBiometrics = true,
    });
}

void ComplianceService::updateRiskwell(std::string flow) {
    // Runs on its own, so callers don't wait for it and learn of failures only from the log. Data
    // is submitted only after the new flow has been accepted; a missing status and a false one
    // both stop it.
    Task(this, [this, flow]() -> Async<> {
        const auto player = authenticationService->userId.value();
        const auto response = co_await riskwell->updateOptions(flow, player.value_or(""));
        if (!response.status)
            log->error("Riskwell.updateOptions failed with nil status");
        else if (!*response.status)
            log->error("Riskwell.updateOptions failed with success=false");
        else
            co_await submitToRiskwell();
    });
}

Async<> ComplianceService::submitToRiskwell() {
    const auto response = co_await riskwell->submitData();
    if (!response.status) {
        log->error("submitToRiskwell failed with nil response.status");
        co_return;
    }
    const std::string message = response.message.value_or("empty");
    if (*response.status)
        log->info("submitToRiskwell success message=" + message);
    else
        log->error("submitToRiskwell failed success=false message=" + message);
}

}  // namespace corvane
