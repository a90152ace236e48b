#include "Classes/Battle/Mediator/BattleTree.h"

#include "Classes/Battle/Common/Factory/BattleFactory.h"
#include "Classes/Battle/Common/Model/BattleModel.h"
#include "Classes/Battle/Mediator/BattleMediator.h"
#include "Classes/models/Coop/BattleInformationModel.h"
#include "Classes/models/Friend/FriendModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/RaidAreaModel.h"
#include "Classes/models/Quest/Stage/RaidStageModel.h"
#include "Classes/models/Quest/Stage/TotalWarStageModel.h"
#include "Classes/models/Raid/RaidModel.h"
#include "Classes/models/TotalWar/TotalWarModel.h"
#include "libs/framework/Battle/Director.h"
#include "libs/framework/Battle/Model/ModelFactoryLibrary.h"

#include <cstring>

using PlayMode = BattleInformationModel::PlayMode;
using Quorvane::DateTime;

// ---- The tree ----

Battle::Model* makePart(const char* type) {
    return Battle::Director::GetInstance()->GetModelFactoryLibrary().Create(type);
}

Battle::Model* addPart(Battle::Model* parent, const char* type) {
    Battle::Model* part = makePart(type);
    parent->AddChild(part);
    return part;
}

std::vector<Battle::Model*> partsOf(const Battle::Model* parent, const char* type) {
    std::vector<Battle::Model*> found;
    for (Battle::Model* child : parent ? parent->children() : std::vector<Battle::Model*>()) {
        if (std::strcmp(child->GetType(), type) == 0) found.push_back(child);
    }
    return found;
}

Battle::Model* partOf(const Battle::Model* parent, const char* type) {
    const auto found = partsOf(parent, type);
    return found.empty() ? nullptr : found.front();
}

// ---- The root ----

namespace {

std::string text(const DateTime& date) {
    return date.toString("%Y-%m-%d %H:%M:%S");
}

void describeBattle(Battle::Model& root, BattleInformationModel* battle) {
    const StageModel* stage = battle->getStage();
    root.SetValue("need_energy", battle->getScannedStaminaCost());
    root.SetValue("red_block", stage->isRedBlockAvailable() ? 1 : 0);
    root.SetValue("blue_block", stage->isBlueBlockAvailable() ? 1 : 0);
    root.SetValue("green_block", stage->isGreenBlockAvailable() ? 1 : 0);
    root.SetValue("yellow_block", stage->isYellowBlockAvailable() ? 1 : 0);
    root.SetValue("heal_block", stage->isHealBlockAvailable() ? 1 : 0);
    root.SetValue("cheat_check_value", BattleMediator::getCheckValue());
    root.SetValue("start_time", text(DateTime::now(true)));
    root.SetValue("force_gameover", stage->getQuestDifficultyFrame() == QuestDifficultyFrame::Story ? 1 : 0);
    if (const FriendModel* helper = battle->getHelper()) {
        root.SetValue("selected_color_for_helper", static_cast<int>(helper->getSelectedColorForHelper()));
        root.SetValue("rental_id", helper->getRentalId());
    }
    const PlayMode mode = battle->getPlayMode();
    root.SetValue("mode", mode == PlayMode::Solo ? 0 : 1);
    root.SetValue("role", mode == PlayMode::Guest ? 1 : 0);
    if (mode != PlayMode::Solo)
        root.SetValue("invitation_mode", static_cast<int>(battle->getInvitationMode()));
    if (battle->dropWeaponId > 0) root.SetValue("drop_weapon_id", battle->dropWeaponId);
}

void describeRaid(Battle::Model& root, BattleInformationModel* battle) {
    if (const auto* area = dynamic_cast<RaidAreaModel*>(battle->getArea())) {
        battle->setRaidBoosterDamageRate(area->getBoostDamageMultiplier());
        battle->setRaidBoosterDatachipRate(area->getBoostChipsMultiplier());
        battle->setRaidBoosterPointRate(area->getBoostPointsMultiplier());
    }
    const auto* stage = dynamic_cast<RaidStageModel*>(battle->getStage());
    const RaidModel* raid = stage && stage->getType() == StageType::Raid ? stage->getRaidModel() : nullptr;
    if (!raid) return;
    auto thousandths = [](float rate) { return static_cast<int>(rate * 1000); };
    root.SetValue("system_message_check", 1);
    root.SetValue("raid_id", raid->getRaidId());
    root.SetValue("raid_name", raid->getRaidName());
    root.SetValue("raid_level", raid->getLevel());
    root.SetValue("raid_color", static_cast<int>(raid->getColor()));
    root.SetValue("raid_discovery_id", raid->getRaidDiscoveryId());
    root.SetValue("raid_host_id", raid->getHostId());
    root.SetValue("raid_host_name", raid->getHostName());
    root.SetValue("raid_challenge", raid->getChallenge());
    partOf(&root, "AreaModel")->SetValue("turn_limit", raid->getTurn());
    root.SetValue("last_fetch_time", text(DateTime::now(true)));
    root.SetValue("attack_booster", raid->isBooster() ? 1 : 0);
    root.SetValue("attack_booster_rate_damage", thousandths(battle->getRaidBoosterDamageRate()));
    root.SetValue("attack_booster_rate_datachip", thousandths(battle->getRaidBoosterDatachipRate()));
    root.SetValue("attack_booster_rate_point", thousandths(battle->getRaidBoosterPointRate()));
    root.SetValue("cooperation_all", text(raid->getNextHelpAll()));
    root.SetValue("cooperation_friend", text(raid->getNextHelpFriend()));
    root.SetValue("cooperation_sns", text(raid->getNextHelpSns()));
    root.SetValue("open_until_time", text(raid->getOpenUntil()));
}

void describeTotalWar(Battle::Model& root, const BattleInformationModel* battle) {
    const TotalWarModel* war = battle->getTotalWarModel();
    if (!war) return;
    root.SetValue("total_war_id", war->totalWarId);
    root.SetValue("total_war_discovery_id", war->discoveryId);
    root.SetValue("total_war_reattack", battle->totalWarReattack ? 1 : 0);
    root.SetValue("total_war_over_kill_mode", battle->totalWarOverKillMode ? 1 : 0);
    root.SetValue("total_war_only_auto_play_mode", war->isAutoPlayOnly ? 1 : 0);
}

}  // namespace

// All else in the player's record may change before the battle is resumed.
int BattleMediator::getCheckValue() {
    constexpr int kFactor = 7919, kMost = 0x7fffffff;
    return static_cast<int>((static_cast<long long>(My::player()->getId()) * kFactor + 1) % kMost);
}

std::unique_ptr<Battle::BattleModel> BattleMediator::createBattleModel(BattleInformationModel* information,
                                                                       const Progress& progress) {
    auto tell = [&] {
        if (progress) progress();
    };
    Battle::BattleFactory::getInstance()->initNodeFactories();
    tell();
    std::unique_ptr<Battle::BattleModel> root(
        static_cast<Battle::BattleModel*>(makePart(Battle::BattleModel::kTypeName)));
    describeBattle(*root, information);
    if (!My::player()->isTutorialCompleted())
        addPart(root.get(), "TutorialBattleModel")->SetValue("version", AreaModel::getTutorialVersion(true));
    tell();
    Battle::Model* statistic = addPart(root.get(), "StatisticModel");
    tell();
    addPart(root.get(), "PuzzleModel")
        ->SetValue("crash_panel_materials", information->getStage()->getCrashPanelMaterials());
    tell();
    addPart(root.get(), "FieldModel");
    const bool isTotalWar = information->getArea()->getType() == QuestType::TotalWar;
    root->AddChild(isTotalWar ? createTotalWarPartyModel(information, 0) : createPartyModel(information));
    tell();
    Battle::Model* area = createAreaModel(information, progress);
    root->AddChild(area);
    for (const Battle::Model* floor : partsOf(area, "FloorModel")) {
        addPart(statistic, "ScoreModel")->SetValue("floor_no", floor->GetValue<int>("floor_index"));
    }
    tell();
    describeRaid(*root, information);
    describeTotalWar(*root, information);
    return root;
}
