// The corps of the total war, lined up by the game.
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/TotalWar/Form/TotalWarCorpsAutoFormDialog.h"
#include "Classes/View/TotalWar/Union/TotalWarUnionUnitSelectView.h"
#include "Classes/View/TotalWar/Union/TotalWarUnionUnitView.h"
#include "Classes/debug/BattleEntry.h"
#include "Classes/debug/ShowcaseScene.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/TotalWar/TotalWarCorpsListModel.h"
#include "Classes/models/Unit/UnitModel.h"

namespace {

TotalWarCorpsModel* lineUp() {
    openBattleStore();
    My::player()->setId(2);
    My::player()->setTutorialProgress(0);
    int seq = 100;
    for (UnitModel* unit : UnitModel::getUnitsInDictionary()) {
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
    view->scheduleOnce(
        [view](float) {
            TotalWarCorpsAutoFormDialog::showDialog(TotalWarAutoFormDialogType::Union, {}, nullptr, nullptr,
                                                    view);
        },
        0.1f, "forming");
    return MainScene::scene(view);
});

}  // namespace
