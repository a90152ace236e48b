/*
 * Stacks a bar for each colour bonus and later sends them off together. showColorBonus() places a
 * bar and plays it in; reservationExitBonus() waits and then has exitBonus() play the exits. Each
 * bar's TimeLineHelper hears its exit end and takes it out of bars. These steps share bars and
 * stackHeight, which removeBonus() clears at once.
 */
#include "Classes/Battle/View/Message/ChainBonusLayer.h"

#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/drawing/Sprite.h"

#include <algorithm>

namespace Battle {

bool ChainBonusLayer::init() {
    if (!Layer::init()) return false;
    setContentSize(Size());
    return true;
}

void ChainBonusLayer::showColorBonus(BlockAttribute attribute) {
    static constexpr const char* kNames[] = {"None", "Fire", "Wood", "Aqua", "Elec", "Heart"};
    constexpr float kBarHeight = 44, kGap = 5;
    // A running action here is the wait for the exit. removeBonus() stops it along with the old
    // bars, or it would send the new bar off too early.
    if (getNumberOfRunningActions() > 0) removeBonus();
    const auto color = static_cast<std::size_t>(attribute);
    auto* bar = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        "asset/interface/ui/duv_ChainColorBounus.ccbi");
    if (!bar || color >= std::size(kNames)) return;
    // The first bar sits at height 5, the second at 49, the third at 93.
    bar->setPosition(-bar->getContentSize().width, stackHeight + kGap);
    auto* helper = TimeLineHelper::create(this, bar);
    // The helper is autoreleased, so the bar has to keep it alive until its timeline ends.
    bar->setUserObject(helper);
    bar->setTimelineEndCallback(helper, &TimeLineHelper::endBonusTimeLine);
    if (auto* picture = bar->GetUIComponentAtAll<engine::Sprite>("colorBar"))
        picture->setSpriteFrame(std::string("bgi_ChainBoard_") + kNames[color] + ".png");
    stackHeight += kBarHeight;
    bar->playTimeline("Appearance");
    addChild(bar);
    bars.push_back(bar);
}

void ChainBonusLayer::reservationExitBonus(float seconds) {
    runAction(engine::Sequence::create(engine::DelayTime::create(seconds),
                                       engine::CallFunc::create([this] { exitBonus(); })));
}

void ChainBonusLayer::exitBonus() {
    for (UILayer* bar : bars) {
        bar->playTimeline("Exit");
        bar->setRemoveByComplete(true);
    }
    // Leaving bars stay in the list until their timeline ends, but the next bar already starts at
    // the bottom.
    stackHeight = 0;
}

void ChainBonusLayer::removeBonus() {
    stopAllActions();
    for (UILayer* bar : bars) bar->removeFromParent();
    bars.clear();
    stackHeight = 0;
}

void ChainBonusLayer::removeExitLayer(UILayer* bar) {
    bars.erase(std::remove(bars.begin(), bars.end(), bar), bars.end());
}

ChainBonusLayer::TimeLineHelper* ChainBonusLayer::TimeLineHelper::create(ChainBonusLayer* owner,
                                                                         UILayer* bar) {
    auto* helper = new TimeLineHelper;
    helper->owner = owner;
    helper->bar = bar;
    helper->autorelease();
    return helper;
}

void ChainBonusLayer::TimeLineHelper::endBonusTimeLine(const std::string& name) {
    if (name != "Exit") return;
    bar->setTimelineEndCallback(nullptr, nullptr);
    owner->removeExitLayer(bar);
}

}  // namespace Battle
