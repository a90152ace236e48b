#include "Classes/Keeper/Login/BackgroundCommunicator.h"

#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

namespace {

void succeedSoon(const BackgroundCommunicator::Success& success) {
    if (success) engine::Director::getInstance()->getScheduler()->post(success);
}

}  // namespace

BackgroundCommunicator* BackgroundCommunicator::getInstance() {
    static auto* only = new BackgroundCommunicator;
    return only;
}

void BackgroundCommunicator::login(const Success& success, const Failure&) {
    succeedSoon(success);
}

void BackgroundCommunicator::inquireQuests(const Success& success, const Failure&, bool) {
    succeedSoon(success);
}

void BackgroundCommunicator::inquireMissions(const Success& success, const Failure&) {
    succeedSoon(success);
}

void BackgroundCommunicator::inquireTipsAndBanners(const Success& success, const Failure&, bool) {
    succeedSoon(success);
}

void BackgroundCommunicator::inquireGeneratedPasscode(const Success& success, const Failure&) {
    succeedSoon(success);
}

void BackgroundCommunicator::inquireStoreList(const Success& success, const Failure&) {
    succeedSoon(success);
}

void BackgroundCommunicator::inquirePotentialList(const Success& success, const Failure&) {
    succeedSoon(success);
}

void BackgroundCommunicator::completeClientEvent(const std::string&, const Success& success, const Failure&) {
    succeedSoon(success);
}
