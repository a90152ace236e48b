#include "Classes/View/Result/TutorialWeaponBattleResultSummaryView.h"

#include "Classes/View/Guide/TutorialDialogLayer.h"
#include "Classes/View/Guide/TutorialGrayoutLayer.h"
#include "libs/Quorvane/Text/Localized.h"
#include "platform/engine/base/WhileAlive.h"

void TutorialWeaponBattleResultSummaryView::showFinalNotices() {
    constexpr engine::Color4B kVeil{255, 255, 255, 204};
    const auto goOn = engine::whileAlive(this, [this] {
        Node* wayOn = resultLayer->GetUIComponent("lab_TapToNext");
        TutorialGrayoutLayer::showTarget(wayOn, wayOn->getContentSize(),
                                         TutorialGrayoutLayer::Direction::Above,
                                         wayOn->getContentSize().height / 2);
        BattleResultSummaryView::showFinalNotices();
    });
    TutorialDialogLayer::showDialog(Quorvane::Localized::textOf("BattleResultSummaryView", "TUTORIAL_WEAPON"),
                                    goOn, kVeil);
}

void TutorialWeaponBattleResultSummaryView::onTouchEnded(Touch* touch, Event* event) {
    if (getSteps().isOver()) TutorialGrayoutLayer::hide();
    BattleResultSummaryView::onTouchEnded(touch, event);
}
