/*
 * Fills the balloon from the number of common battles played, and lets tiles grow out of nothing
 * one after another before a closing action runs on the screen. The two functions are independent
 * and keep nothing between calls.
 */
#include "Classes/View/Coop/CoopTiles.h"

#include "Classes/models/Coop/BattleInformationModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/TimedActions.h"

using Drelm::Framework::UI::UILayer;
using engine::DelayTime;
using engine::ScaleTo;
using engine::Sequence;

// The first ten of a day bring more than the next ninety.
void showBonusBalloon(UILayer* layout) {
    // With 7 played, polygon_5 shows and the label gets 3; with 10, polygon_1 takes over and the
    // label gets 90; from 100 on the balloon is hidden.
    constexpr int kFirst = 10, kAll = 100;
    const int count = BattleInformationModel::m_iMultiPlayCount;
    const bool isFirst = count < kFirst;
    layout->setShown("balloon", count < kAll);
    layout->setShown("polygon_5", isFirst);
    layout->setShown("polygon_1", !isFirst);
    layout->setText("label_times",
                    Quorvane::Number::format(
                        (isFirst ? kFirst : kAll) - count,
                        Quorvane::Localized::textOf("CoopConnectionModeView", "BONUS_REMAIN_COUNT")));
}

void popInTiles(Node* screen, UILayer* layout, const std::vector<std::string>& tiles, float delay,
                engine::Action* done) {
    constexpr float kStep = 0.04f, kGrowth = 0.12f;
    screen->setScale(1);
    for (const std::string& name : tiles) {
        Node* tile = layout->GetUIComponent(name);
        tile->setScale(0);
        // Tiles start 0.04 s apart but grow for 0.12 s, so several are growing at once.
        tile->runAction(Sequence::create(DelayTime::create(delay), ScaleTo::create(kGrowth, 1.1f),
                                         ScaleTo::create(kStep, 1)));
        delay += kStep;
    }
    // The loop has already moved delay one step beyond the last tile's start, so this wait ends
    // just as that tile has settled back to its normal size.
    screen->runAction(Sequence::create(DelayTime::create(delay + kGrowth), done));
}
