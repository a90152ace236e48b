// The corps of the total war, lined up by the game.
#include "Classes/Battle/Common/Model/BattleModel.h"
#include "Classes/Battle/Mediator/BattleMediator.h"
#include "Classes/Battle/View/TotalWar/TotalWarBattleScene.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/TotalWar/Form/TotalWarCorpsAutoFormDialog.h"
#include "Classes/View/TotalWar/Status/TotalWarStatusAssignDetailView.h"
#include "Classes/View/TotalWar/Status/TotalWarStatusAssignView.h"
#include "Classes/View/TotalWar/Union/TotalWarUnionUnitSelectView.h"
#include "Classes/View/TotalWar/Union/TotalWarUnionUnitView.h"
#include "Classes/debug/BattleEntry.h"
#include "Classes/debug/ShowcaseScene.h"
#include "Classes/models/Battle/RandomGenerator.h"
#include "Classes/models/Coop/BattleInformationModel.h"
#include "Classes/models/Enemy/EnemyModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/TotalWarStageModel.h"
#include "Classes/models/TotalWar/TotalWarCorpsListModel.h"
#include "Classes/models/TotalWar/TotalWarModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"

namespace {

// Sets up the shared player for the scenes below and hands back the first corps, filled by the
// game's own automatic forming. The store is opened before units are read and saved. Each scene
// calls it anew and the numbering starts at 100 again, so the same list gets the same numbers.
TotalWarCorpsModel* lineUp() {
    openBattleStore();
    My::player()->setId(2);
    My::player()->setTutorialProgress(0);
    int seq = 100;
    for (UnitModel* unit : UnitModel::getUnitsInDictionary()) {
        // Material is left out and uses up no number: if the second of three units is one, the
        // others get 100 and 101.
        if (unit->isEnhanceMaterial() || unit->isAwakeMaterial()) continue;
        unit->setSeq(seq++);
        unit->setCount(1);
        unit->save();
    }
    TotalWarCorpsModel* corps = My::TotalWarCorpsList()->getCorpsFromIndex(0);
    corps->initAssignWeight();
    corps->autoCorpsForm({});
    return corps;
}

ShowcaseScene unionUnit("corps-unit", "A union unit of the total war, and who stands in it", [] {
    TotalWarCorpsModel* corps = lineUp();
    return MainScene::scene(TotalWarUnionUnitView::create(corps, corps->getTeamsFromIndex(0), 0, nullptr));
});

ShowcaseScene choice("corps-choice", "Who shall lend a union unit its second ability", [] {
    TotalWarCorpsModel* corps = lineUp();
    return MainScene::scene(TotalWarUnionUnitSelectView::create(
        0, TotalWarUnionSlotType::ABILITY2, corps, corps->getTeamsFromIndex(0), nullptr, nullptr));
});

ShowcaseScene forming("corps-forming", "How the game shall line up a corps", [] {
    TotalWarCorpsModel* corps = lineUp();
    auto* view = TotalWarUnionUnitView::create(corps, corps->getTeamsFromIndex(0), 0, nullptr);
    // The view is handed to its scene only in the last line, so the dialog over it waits for a
    // timer, which fires once, a tenth of a second later. The timer belongs to the same view that
    // the lambda points to.
    view->scheduleOnce(
        [view](float) {
            TotalWarCorpsAutoFormDialog::showDialog(TotalWarAutoFormDialogType::Union, {}, nullptr, nullptr,
                                                    view);
        },
        0.1f, "forming");
    return MainScene::scene(view);
});

ShowcaseScene shares("corps-shares", "What each union unit gets of the folder's strength",
                     [] { return MainScene::scene(TotalWarStatusAssignView::create(lineUp(), nullptr)); });

ShowcaseScene givers("corps-givers", "Who gives that strength", [] {
    // Called only for what it changes in the player's data, as the view is given no corps.
    lineUp();
    return MainScene::scene(TotalWarStatusAssignDetailView::create());
});

// Against the outpost's giant, which outlives it.
engine::Scene* fight() {
    lineUp();
    BattleInformationModel* battle = BattleInformationModel::create();
    battle->setArea(AreaModel::create(81));
    TotalWarStageModel* stage = TotalWarStageModel::create(81, 1);
    stage->setTotalWarModel(TotalWarModel::createFromId(1, 81, 1));
    battle->setStage(stage);
    constexpr int kGiant = 28;
    battle->floorEnemies.emplace_back();
    battle->floorEnemies.back().pushBack(EnemyModel::create(kGiant));
    // Set anew by each fight: the end of one builds the next, from lineUp on, and puts it in the
    // running scene's place. The inner call comes later, from the callback, so nothing recurses
    // here.
    whenBattleEnds([](const Battle::Model&) { engine::Director::getInstance()->replaceScene(fight()); });
    // The same seed for each fight, and before the model is made, so that random choices in its
    // setup repeat as well.
    RandomGenerator::initializeAll(1);
    // release() gives up the model: the scene gets a bare pointer, and nothing here deletes it any
    // more.
    auto* scene = Battle::TotalWarBattleScene::scene(
        BattleMediator::createBattleModel(battle, nullptr).release(), battle);
    // The scene's first child is taken for the battle layer without a check, so the scene has to
    // keep it in front.
    if (scene) static_cast<Battle::BattleSceneBase*>(scene->getChildren().front())->loadResources(nullptr);
    return scene;
}

ShowcaseScene battle("corps-battle", "Three teams fight a giant, one after the other", fight);

}  // namespace
