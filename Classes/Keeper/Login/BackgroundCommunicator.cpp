#include "Classes/Keeper/Login/BackgroundCommunicator.h"

#include "Classes/models/Mission/Missions.h"
#include "Classes/models/Player/My.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/runtime/Director.h"

#include <algorithm>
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
    isEnding = true;
    const RefPtr<Quorvane::KeeperBase> ended = keeper;
    const Success succeeded = std::exchange(success, nullptr);
    const Failure failed = std::exchange(failure, nullptr);
    if (code == 0 && succeeded) succeeded();
    if (code != 0 && failed) failed(code);
    isEnding = false;
    if (keeper == ended) keeper = nullptr;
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
    slot.success = success;
    slot.failure = failure;
    slot.lastCode = kUnderWay;
    Keeper* keeper = create();
    slot.keeper = keeper;
    keeper->setDelegate(this);
    return keeper;
}

template <class Start>
bool BackgroundCommunicator::ask(Slot& slot, const Success& success, const Failure& failure, Start start) {
    if (!slot.keeper) {
        start();
        return true;
    }
    if (slot.isEnding || slot.isWaitedFor()) return false;
    slot.success = success;
    slot.failure = failure;
    return true;
}

void BackgroundCommunicator::login(const Success& success, const Failure& failure) {
    logins.forgetCallbacks();
    if (logins.isEnding) logins.keeper = nullptr;
    ask(logins, success, failure, [&] { begin(logins, TitleKeeper::create, success, failure)->login(); });
}

bool BackgroundCommunicator::inquireQuests(const Success& success, const Failure& failure, bool clearCache) {
    if (quests.keeper) {
        if (failure) failure(kBusy);
        return false;
    }
    if (clearCache) QuestKeeper::clearCache();
    QuestKeeper* keeper = begin(quests, makeQuestKeeper, success, failure);
    keeper->init();
    keeper->requestQuestList();
    return true;
}

bool BackgroundCommunicator::inquireMissions(const Success& success, const Failure& failure) {
    return ask(missions, success, failure,
               [&] { begin(missions, MissionKeeper::create, success, failure)->inquireMissions(); });
}

bool BackgroundCommunicator::inquireTipsAndBanners(const Success& success, const Failure& failure,
                                                   bool clearCache) {
    return ask(tipsAndBanners, success, failure, [&] {
        if (clearCache) MyPageKeeper::clearCache();
        begin(tipsAndBanners, MyPageKeeper::create, success, failure)->inquireInformations();
    });
}

bool BackgroundCommunicator::inquireGeneratedPasscode(const Success& success, const Failure& failure) {
    return ask(passcode, success, failure,
               [&] { begin(passcode, TakeoverKeeper::create, success, failure)->confirmGenerated(); });
}

bool BackgroundCommunicator::inquireStoreList(const Success& success, const Failure& failure) {
    return ask(stores, success, failure,
               [&] { begin(stores, ItemStoreKeeper::create, success, failure)->inquire(); });
}

bool BackgroundCommunicator::inquirePotentialList(const Success& success, const Failure& failure) {
    constexpr int kAllUnits = -1;
    return ask(potentials, success, failure, [&] {
        begin(potentials, makeUnitDetailKeeper, success, failure)->inquirePotentials(kAllUnits);
    });
}

bool BackgroundCommunicator::completeClientEvent(const std::string& value, const Success& success,
                                                 const Failure& failure) {
    const auto waiting = My::missions().of(AchievementCriterionType::ClientEvents, value);
    const bool isWaitedFor = std::any_of(waiting.begin(), waiting.end(),
                                         [](const MissionModel* mission) { return mission->isActive(); });
    if (clientEvents.keeper || !isWaitedFor) return false;
    begin(clientEvents, MissionKeeper::create, success, failure)->completeClientEvent(value);
    return true;
}
