// What an attack has brought, on TotalWarEnemyView: the blow that a repeated one deals, and the rewards.
#include "Classes/Battle/Common/Resource/EffectResourceManager.h"
#include "Classes/Battle/View/Effect/EffectLayer.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Main/CaptionBar.h"
#include "Classes/View/Main/Order.h"
#include "Classes/View/TotalWar/Enemy/TotalWarEnemyView.h"
#include "Classes/View/TotalWar/Enemy/TotalWarRewardDialogLayer.h"
#include "Classes/View/Widget/PopInTiles.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/TotalWar/TotalWarCorpsListModel.h"
#include "Classes/models/TotalWar/TotalWarModel.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/runtime/Director.h"

using Quorvane::Localized;

namespace {

// Of the corps' first main unit.
const char* attackEffectOf(TotalWarCorpsModel* corps) {
    TotalWarUnionUnitModel* first = corps ? corps->getUnionUnitModelFromUninNo(1) : nullptr;
    const UnitModel* unit = first ? first->getUnitFromSlotType(TotalWarUnionSlotType::MAIN) : nullptr;
    switch (unit ? unit->getColor() : UnitColor::Red) {
        case UnitColor::Green:
            return "damage_one_green05";
        case UnitColor::Blue:
            return "damage_one_blue05";
        case UnitColor::Yellow:
            return "damage_one_yellow05";
        default:
            return "damage_one_red05";
    }
}

engine::Action* sound(const char* name) {
    return engine::CallFunc::create([name] { Quorvane::AudioManager::getInstance()->playEffect(name); });
}

}  // namespace

// "AnimePos" reaches from the window's upper edge to where it strikes.
void TotalWarEnemyView::playAttackEffect() {
    constexpr float kUntilBlow = 2;
    const char* name =
        attackEffectOf(My::TotalWarCorpsList()->getCorpsFromIndex(static_cast<int>(corpsRing->getIndex())));
    EffectLayer* effect = EffectResourceManager::getInstance()->createEffectLayer(name);
    const Node* place = layout->GetUIComponent("AnimePos");
    engine::Scene* scene = engine::Director::getInstance()->getRunningScene();
    if (!effect || !place || !scene) return attackEffectEnded();
    touches = TouchInterceptor::hold(this);
    effect->setRemoveByComplete(true);
    effect->addTimelineEndHandler(
        engine::whileAlive(this, [this](EffectLayer*, const std::string&) { attackEffectEnded(); }));
    const Size size = place->getContentSize();
    effect->setPosition(size.width / 2, engine::Director::getInstance()->getWinSize().height - size.height);
    scene->addChild(effect, ZOrder::kHeaderAndFooter + 1);
    runAction(engine::Sequence::create(sound("sse_EnemyAttack_02"), engine::DelayTime::create(kUntilBlow),
                                       sound("sse_Attack_01")));
}

// After a link has led away, the rewards wait until he is back.
void TotalWarEnemyView::attackEffectEnded() {
    keeper->setTotalWarCollectModel(battleKeeper->getCollect());
    if (!isRunning()) return;
    layout->playTimeline("result");
    if (CaptionBar* bar = CaptionBar::getInstance()) bar->setVisible(true);
    const TotalWarModel* enemy = getEnemy();
    if (0 < enemy->hp && enemy->hp < enemy->maxHp)
        scheduleUpdate();
    else
        unscheduleUpdate();
    showAnimation();
}

void TotalWarEnemyView::showAnimation() {
    updateView();
    popInTiles(this, layout, {"middle", "buttom", "corps"}, 0, engine::CallFunc::create([this] {
                   touches = nullptr;
                   Quorvane::HierarchicalScene::whenStill(this, [this] { showRewardDialog(); });
               }));
}

// Once.
void TotalWarEnemyView::showRewardDialog() {
    const RefPtr<TotalWarCollectModel> collect = keeper->getTotalWarCollectModel();
    keeper->setTotalWarCollectModel(nullptr);
    if (!collect) return;
    const auto closed = [isOverLimit = collect->isItemOverLimit](auto*, auto) {
        if (isOverLimit)
            DialogLayer::showOKDialog(Localized::textOf("BattleResultSummaryView", "ITEM_OVER_LIMIT"),
                                      nullptr);
    };
    auto* dialog = TotalWarRewardDialogLayer::showDialog(collect, closed, {255, 255, 255, 204}, this);
    if (!dialog) return;
    dialog->setHeaderVisible(true);
    dialog->setHeaderTitle(Localized::textOf("TotalWar", "FINISH_REWARD"));
    dialog->setBackgroundColor({0, 0, 0, 0});
}
