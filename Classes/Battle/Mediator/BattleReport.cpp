#include "Classes/Battle/Mediator/BattleReport.h"

#include "Classes/Battle/Common/Framework.h"
#include "Classes/Battle/Mediator/BattleMediator.h"
#include "Classes/Battle/Mediator/BattleTree.h"
#include "Classes/Keeper/Battle/PerformanceKeeper.h"
#include "Classes/Keeper/Quest/DirectBattle.h"
#include "Classes/models/Coop/BattleInformationModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Unit/WeaponModel.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Network/INetworkManager.h"
#include "platform/engine/base/Log.h"

using Quorvane::Internal::DeviceWrapper;

BattleReport& BattleReport::last() {
    static BattleReport report;
    return report;
}

void BattleReport::send(const Battle::Model& battle, bool isBooked) {
    begun = true;
    letKeepersGo();
    BattleInformationModel* information = BattleMediator::createBattleInformationModel(battle);
    if (!information) {
        engine::log(engine::LogPriority::error, "battle", "A battle without its main parts has no result");
        resultCode = 0;
        return BattleMediator::deleteStashedData();
    }
    if (information->getArea()->getType() == QuestType::TotalWar) {
        totalWarBattleKeeper = TotalWarBattleKeeper::create(information);
        totalWarBattleKeeper->setResultDelegate(this);
        return totalWarBattleKeeper->sendResult(false, isBooked);
    }
    battleResultKeeper = BattleResultKeeper::create();
    battleResultKeeper->setSendResultDelegate(this);
    battleResultKeeper->sendResult(information, isBooked);
}

void BattleReport::forget() {
    letKeepersGo();
    resultCode = refusals = 0;
    begun = false;
}

void BattleReport::letKeepersGo() {
    if (battleResultKeeper) battleResultKeeper->setSendResultDelegate(nullptr);
    if (totalWarBattleKeeper) totalWarBattleKeeper->setResultDelegate(nullptr);
    battleResultKeeper = nullptr;
    totalWarBattleKeeper = nullptr;
}

bool BattleReport::isUnderWay() const {
    const auto isAsking = [](const Quorvane::KeeperBase* keeper) {
        return keeper && keeper->getStatus() == Quorvane::KeeperState::Requesting;
    };
    return isAsking(battleResultKeeper) || isAsking(totalWarBattleKeeper);
}

bool BattleReport::isHopeless() const {
    return !Quorvane::isAnswerLost(resultCode) && refusals >= 2;
}

void BattleReport::successSendResult() {
    resultCode = 0;
    DirectBattle::forgetOpen();
    // Somebody has to get the weapon first: should the program end before, the backup leads there again.
    if (WeaponModel::getNotPossessedWeapons().empty()) BattleMediator::deleteStashedData();
}

void BattleReport::failSendResult(int code) {
    refusals = code == resultCode ? refusals + 1 : 1;
    resultCode = code;
}

void BattleMediator::beginSendResult(BattleModel* battle) {
    if (!battleLeft) BattleReport::last().send(*battle);
}

// The lesson measures what the device can bear.
void BattleMediator::sendPerformanceLog(const BattleModel& battle) {
    const Battle::Model* lesson = partOf(&battle, "TutorialBattleModel");
    engine::ValueVector logs;
    for (const std::string action : {"fever", "skill"}) {
        const float rate = lesson ? lesson->GetValue<float>((action + "_actual_fps").c_str()) : 0;
        if (rate <= 0) continue;
        logs.push_back(engine::ValueMap{{"action", action},
                                        {"os", DeviceWrapper::getOsVersion()},
                                        {"terminal", DeviceWrapper::getUserAgent()},
                                        {"fps", rate},
                                        {"bytes_per_second", engine::Value()}});
    }
    if (!logs.empty()) PerformanceKeeper::create()->sendLogPerformance(std::move(logs));
}
