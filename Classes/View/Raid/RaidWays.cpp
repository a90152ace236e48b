#include "Classes/View/Raid/RaidWays.h"

#include "Classes/Keeper/Quest/AreaListKeeper.h"
#include "Classes/Keeper/Quest/StageListKeeper.h"
#include "Classes/Keeper/Raid/RaidBossKeeper.h"
#include "Classes/Keeper/Raid/RaidBossListKeeper.h"
#include "Classes/Keeper/Result/BattleResultKeeper.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Quest/Helper/SoloScreen.h"
#include "Classes/View/Quest/Stage/RaidEncountStageListView.h"
#include "Classes/View/Raid/RaidBossListView.h"
#include "Classes/View/Raid/RaidBossView.h"
#include "Classes/View/Raid/RaidTopView.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/models/Quest/Area/EventAreaModel.h"
#include "Classes/models/Quest/Stage/RaidStageModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "platform/engine/base/Make.h"

#include <functional>
#include <memory>
#include <utility>
#include <vector>

using engine::pooled;
using Information = BattleInformationModel;

namespace {

// Screens that are pushed one after the other, each made when its turn comes. Only the last one comes moving.
class Road {
public:
    using Make = std::function<Node*()>;

    explicit Road(std::vector<Make> screens) : screens(std::move(screens)) {}

    static void follow(const std::shared_ptr<Road>& road) {
        if (road->next == road->screens.size()) return;
        Node* screen = road->screens[road->next++]();
        const bool isLast = road->next == road->screens.size();
        if (screen) DefaultTransition::pushTo(screen, isLast, [road] { follow(road); });
    }

private:
    std::vector<Make> screens;
    std::size_t next = 0;
    std::shared_ptr<void> blocked = TouchInterceptor::hold(Quorvane::HierarchicalScene::currentScene());
};

Node* makeBossList(Information* battle) {
    auto* keeper = pooled(RefPtr<RaidBossListKeeper>::adopt(new RaidBossListKeeper(battle)));
    return RaidBossListView::create(keeper, RaidBossListView::TAB_ACTIVE);
}

Node* makeBoss(Information* battle) {
    return RaidBossView::create(pooled(RefPtr<RaidBossKeeper>::adopt(new RaidBossKeeper(battle))));
}

// Nothing leads to the boss any more: the result's screen has no other way out.
void tellAndLeave(const char* section, const char* text) {
    DialogLayer::showOKDialog(Quorvane::Localized::textOf(section, text),
                              [](auto*, auto) { DefaultTransition::popToPrevious(true); });
}

}  // namespace

void openRaidEncounters(Information* battle, bool inPlace) {
    const auto areas = EventAreaModel::getAvailableRaidEncounterAreas();
    if (areas.empty() || !areas.front()->isAvailable()) {
        DialogLayer::showOKDialog(Quorvane::Localized::textOf("RaidTopView", "RAID_ENCOUNTER_CLOSED"),
                                  nullptr);
        return;
    }
    battle->setArea(areas.front());
    Node* screen = RaidEncountStageListView::create(StageListKeeper::create(battle));
    inPlace ? DefaultTransition::replaceTo(screen, true, false, false)
            : DefaultTransition::pushTo(screen, true);
}

void returnToRaidBoss(BattleResultKeeper* result, bool intoBattle, bool fromTop) {
    RaidModel* boss = result->getRaidModel();
    if (!boss) return;
    if (intoBattle && boss->getCurrentHp() < 1)
        return tellAndLeave("BattleResultRaidView", "ERROR_RAID_HP_EMPTY");
    RaidStageModel* stage = RaidStageModel::create(boss->getAreaId(), boss->getStageId());
    if (!stage) return tellAndLeave("RaidTopView", "RAID_CLOSED");
    stage->setRaidModel(boss);
    const RefPtr<Information> battle = result->getBattleInformationModel();
    battle->setStage(stage);
    // The battle that has called the boss was fought elsewhere.
    if (AreaModel* raid = result->getDiscoveryRaidAreaModel()) battle->setArea(raid);

    std::vector<Road::Make> screens{[battle] { return makeBoss(battle); }};
    if (fromTop) screens.insert(screens.begin(), [battle] { return makeBossList(battle); });
    if (intoBattle) screens.emplace_back([battle] { return makeSoloScreen(battle); });
    Node* first = fromTop ? RaidTopView::create(AreaListKeeper::create(battle)) : makeBossList(battle);
    if (!first) return tellAndLeave("RaidTopView", "RAID_CLOSED");
    auto road = std::make_shared<Road>(std::move(screens));
    DefaultTransition::replaceTo(first, false, fromTop, false, [road] { Road::follow(road); });
}
