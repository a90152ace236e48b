#include "Classes/Keeper/Login/BackgroundCommunicator.h"

#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/runtime/Director.h"

#include <utility>

namespace {

constexpr int kUnderWay = 1, kBusy = -4000;

QuestKeeper* makeQuestKeeper() {
    return engine::pooled(RefPtr<QuestKeeper>::adopt(new QuestKeeper));
}

UnitDetailKeeper* makeUnitDetailKeeper() {
    return UnitDetailKeeper::create();
}

}  // namespace

void BackgroundCommunicator::Slot::forgetCallbacks() {
    success = nullptr;
    failure = nullptr;
}

// The controller goes after the callback: until then the next request of this kind is refused.
void BackgroundCommunicator::Slot::end(int code) {
    lastCode = code;
    const Success succeeded = std::exchange(success, nullptr);
    const Failure failed = std::exchange(failure, nullptr);
    if (code == 0 && succeeded) succeeded();
    if (code != 0 && failed) failed(code);
    keeper = nullptr;
}

BackgroundCommunicator::BackgroundCommunicator() = default;

BackgroundCommunicator* BackgroundCommunicator::getInstance() {
    static auto* only = new BackgroundCommunicator;
    only->hearMaintenance();
    return only;
}

void BackgroundCommunicator::forgetForTest() {
    for (Slot* slot :
         {&logins, &quests, &missions, &tipsAndBanners, &passcode, &stores, &potentials, &clientEvents}) {
        *slot = Slot();
    }
}

// It leads to the title, which logs in anew: nobody will answer the old login.
void BackgroundCommunicator::hearMaintenance() {
    if (maintenance) return;
    maintenance = engine::CustomEventListener::create("NOTICE_IN_MAINTENANCE", [this](engine::CustomEvent*) {
        if (!logins.keeper) return;
        static_cast<TitleKeeper*>(logins.keeper.get())->setDelegate(nullptr);
        logins.keeper = nullptr;
    });
    engine::Director::getInstance()->getEventDispatcher()->addListener(maintenance, -1);
}

template <class Keeper>
Keeper* BackgroundCommunicator::begin(Slot& slot, Keeper* (*create)(), const Success& success,
                                      const Failure& failure) {
    const bool isBusy = slot.keeper != nullptr;
    if (isBusy && slot.isWaitedFor()) return nullptr;
    slot.success = success;
    slot.failure = failure;
    if (isBusy) return nullptr;
    slot.lastCode = kUnderWay;
    Keeper* keeper = create();
    slot.keeper = keeper;
    keeper->setDelegate(this);
    return keeper;
}

void BackgroundCommunicator::login(const Success& success, const Failure& failure) {
    if (auto* keeper = begin(logins, TitleKeeper::create, success, failure)) keeper->login();
}

void BackgroundCommunicator::inquireQuests(const Success& success, const Failure& failure, bool clearCache) {
    if (quests.keeper) {
        if (failure) failure(kBusy);
        return;
    }
    if (clearCache) QuestKeeper::clearCache();
    QuestKeeper* keeper = begin(quests, makeQuestKeeper, success, failure);
    keeper->init();
    keeper->requestQuestList();
}

void BackgroundCommunicator::inquireMissions(const Success& success, const Failure& failure) {
    if (auto* keeper = begin(missions, MissionKeeper::create, success, failure)) keeper->inquireMissions();
}

void BackgroundCommunicator::inquireTipsAndBanners(const Success& success, const Failure& failure,
                                                   bool clearCache) {
    if (clearCache && !tipsAndBanners.keeper) MyPageKeeper::clearCache();
    if (auto* keeper = begin(tipsAndBanners, MyPageKeeper::create, success, failure)) {
        keeper->inquireInformations();
    }
}

void BackgroundCommunicator::inquireGeneratedPasscode(const Success& success, const Failure& failure) {
    if (auto* keeper = begin(passcode, TakeoverKeeper::create, success, failure)) keeper->confirmGenerated();
}

void BackgroundCommunicator::inquireStoreList(const Success& success, const Failure& failure) {
    if (auto* keeper = begin(stores, ItemStoreKeeper::create, success, failure)) keeper->inquire();
}

void BackgroundCommunicator::inquirePotentialList(const Success& success, const Failure& failure) {
    constexpr int kAllUnits = -1;
    if (auto* keeper = begin(potentials, makeUnitDetailKeeper, success, failure)) {
        keeper->inquirePotentials(kAllUnits);
    }
}

// Stand-in: it doesn't ask yet whether an active mission waits for the event.
void BackgroundCommunicator::completeClientEvent(const std::string& value, const Success& success,
                                                 const Failure& failure) {
    if (clientEvents.keeper) return;
    begin(clientEvents, MissionKeeper::create, success, failure)->completeClientEvent(value);
}
