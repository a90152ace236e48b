/*
 * Measures the round trip to one region by connecting to it and leaving again. A timer serves the
 * client; onAvailableRegions picks the wanted region, connectReturn notes the outcome, and
 * disconnectReturn reports it. Failure takes the same way out, so the delegate is told in one
 * place only.
 */
#include "libs/Quorvane/RTC/RealtimeMeasureManager.h"

#include "libs/Quorvane/RTC/RealtimeManager.h"
#include "platform/engine/base/RefPtr.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

#include <algorithm>

using engine::realtime::Client;

namespace Quorvane::RTC::Photon {
namespace {

constexpr const char* kService = "service";

engine::Scheduler* scheduler() {
    return engine::Director::getInstance()->getScheduler();
}

}  // namespace

RealtimeMeasureManager::~RealtimeMeasureManager() {
    // The timer's lambda holds a bare pointer to this object, so it mustn't outlive it.
    scheduler()->unschedule(this, kService);
}

void RealtimeMeasureManager::startMeasure(const std::string& applicationId, const std::string& regionToken) {
    constexpr int kMostMilliseconds = 10000;
    constexpr float kServiceSeconds = 0.05f;
    token = regionToken;
    // A region that isn't offered leads to disconnect without setting this, and would otherwise
    // report the previous measurement's success.
    measureSucceeded = false;
    client = std::make_unique<Client>(*this, applicationId, RealtimeManager::getMatchingVersionString());
    client->setDisconnectTimeout(kMostMilliseconds);
    scheduler()->schedule(
        this, kService, [this](float) { client->service(); }, kServiceSeconds, engine::Scheduler::forever, 0);
    client->connect({}, token);
}

void RealtimeMeasureManager::onAvailableRegions(const std::vector<std::string>& tokens,
                                                const std::vector<std::string>&) {
    if (std::find(tokens.begin(), tokens.end(), token) != tokens.end())
        client->selectRegion(token);
    else
        client->disconnect();
}

void RealtimeMeasureManager::connectReturn(int code, const std::string&) {
    measureSucceeded = code == engine::realtime::kDone;
    // The result waits for disconnectReturn, whether the connection succeeded or not.
    client->disconnect();
}

void RealtimeMeasureManager::disconnectReturn() {
    const engine::RefPtr<RealtimeMeasureManager> alive = this;  // the delegate may drop it
    scheduler()->unschedule(this, kService);
    if (!measureDelegate) return;
    // The client is kept after the disconnection, so its round-trip time can still be read here.
    if (measureSucceeded)
        measureDelegate->onSucceedMeasure(token, client->getRoundTripTime());
    else
        measureDelegate->onFailedMeasure(token);
}

}  // namespace Quorvane::RTC::Photon
