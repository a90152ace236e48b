#include "Classes/Battle/Mediator/BattleMediator.h"

#include "Classes/Battle/Common/Factory/BattleFactory.h"
#include "Classes/Battle/Common/Model/BattleModel.h"
#include "Classes/Battle/Common/Record/BattleBackup.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Mediator/BattleKeeper.h"
#include "Classes/Battle/Mediator/BattleTree.h"
#include "Classes/Keeper/Battle/StashedBattle.h"
#include "Classes/models/Battle/BattleResult.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Storage/TemporaryStoreModel.h"
#include "platform/engine/base/Log.h"

namespace {

constexpr int kCooperative = 1, kContinuedAlone = 2;

std::string storedBattle() {
    return TemporaryStoreModel::getStringForKey(BattleBackup::kBattleKey, "");
}

// The others have gone on: their units stay, and nobody else plays them.
void playOnAlone(Battle::BattleModel& battle) {
    battle.SetValue("mode", kContinuedAlone);
    const Battle::Model* party = partOf(&battle, "PartyModel");
    for (Battle::Model* unit : partsOf(party, "UnitModel")) {
        if (unit->GetValue<int>("owner_player_id") != My::player()->getId())
            unit->SetValue("owner_peer_id", std::string());
    }
}

}  // namespace

std::unique_ptr<Battle::BattleModel> BattleMediator::stashedBattleModel;

bool StashedBattle::write(BattleInformationModel* information) {
    return BattleMediator::stashBattleData(information);
}

void StashedBattle::remove() {
    BattleMediator::deleteStashedData();
}

bool BattleMediator::stashBattleData(BattleInformationModel* information) {
    BattleKeeper::forgetReportedDamage();
    stashedBattleModel = nullptr;
    return BattleBackup::saveNow(
        BattleBackup::makeRows(createBattleModel(information, nullptr)->ConvToJsonStr()));
}

bool BattleMediator::hasStashedData() {
    return !storedBattle().empty();
}

bool BattleMediator::isValidStashedData() {
    if (!Battle::Model::IsValidBackUpJsonString(storedBattle()) || !getStashedBattleModel()) return false;
    if (My::player()->isTutorialCompleted()) return true;
    const Battle::Model* tutorial = partOf(stashedBattleModel.get(), "TutorialBattleModel");
    return tutorial && tutorial->GetValue<int>("version") == AreaModel::getTutorialVersion(true);
}

std::unique_ptr<Battle::BattleModel> BattleMediator::loadStashedBattleModel() {
    Battle::BattleFactory::getInstance()->initNodeFactories();
    const std::string text = storedBattle();
    if (text.empty()) return nullptr;
    std::unique_ptr<Battle::BattleModel> battle(
        static_cast<Battle::BattleModel*>(makePart(Battle::BattleModel::kTypeName)));
    const bool isRead = battle->ReadFromJsonStr(text);
    if (const std::string missing = isRead ? battle->findMissing() : "its version"; !missing.empty()) {
        engine::log(engine::LogPriority::error, "battle", "The backup can't be used: it lacks %s",
                    missing.c_str());
        return nullptr;
    }
    if (battle->GetValue<int>("mode") == kCooperative && !isWon(*battle)) playOnAlone(*battle);
    return battle;
}

Battle::BattleModel* BattleMediator::getStashedBattleModel() {
    if (!stashedBattleModel) stashedBattleModel = loadStashedBattleModel();
    return stashedBattleModel.get();
}

void BattleMediator::deleteStashedData() {
    BattleKeeper::forgetReportedDamage();
    BattleBackup::remove();
    stashedBattleModel = nullptr;
}

bool BattleMediator::isWon(const BattleModel& battle) {
    return battle.GetValue<int>("aborted_state") == Battle::StateId::BattleEnd &&
           battle.GetValue<int>("result") == Battle::Cleared;
}
