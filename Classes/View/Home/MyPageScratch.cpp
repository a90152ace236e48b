// The scratch card that the player may draw again and again, after a while each time.
#include "Classes/View/Home/MyPageView.h"
#include "Classes/View/Login/ScratchDialogLayer.h"
#include "Classes/models/Home/ScratchModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/UI/UILayer.h"
#include "libs/framework/UI/UINodeButton.h"
#include "platform/engine/base/SettingsStore.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/effect/ProgressTimer.h"

#include <limits>

using Quorvane::DateTime;

namespace {

constexpr const char* kTimer = "MyPageView::countDownScratch";

}  // namespace

void MyPageView::startRewardCountdown() {
    const DateTime next = ScratchDialogLayer::nextDraw();
    ScratchModel* campaign = ScratchModel::createFromDate();
    const bool isOffered = !next.isUnlimited() && campaign && !campaign->getImageFileName().empty() &&
                           !campaign->getButtonImageFileName().empty();
    layout->setShown("ScratchBonus", isOffered);
    unschedule(kTimer);
    if (!isOffered) return;
    UILayer* panel = layout->GetChildLayer("ScratchBonus");
    if (const std::string& icon = campaign->getIconImageFileName(); !icon.empty()) {
        const std::string off = ImageStore::getImage(Quorvane::Number::format(1, icon)),
                          on = ImageStore::getImage(Quorvane::Number::format(2, icon));
        for (const char* name : {"off_kuji", "off_kuji_BK"}) panel->setPicture(name, off);
        for (const char* name : {"on_kuji1", "on_kuji2"}) panel->setPicture(name, on);
        panel->GetUIComponent<engine::Sprite>("on_kuji1")->setBlendFunc(engine::BlendFunc::additive);
        if (scratchGauge)
            scratchGauge->getSprite()->setTexture(on);
        else
            panel->setPicture("kuji_gauge", on);
    }
    if (!scratchGauge) scratchGauge = makeGauge(panel->GetUIComponent<engine::Sprite>("kuji_gauge"));
    if (next <= DateTime::now(true)) return panel->playTimeline("kuji on");
    scratchGauge->setPercentage(0);
    panel->playTimeline("kuji off");
    constexpr float kEvery = 0.1f;
    const int interval =
        engine::SettingsStore::getInt("REWARD_RECEIVE_INTERVAL_HOME", std::numeric_limits<int>::max());
    schedule([this, interval](float) { countDownScratch(interval); }, kEvery, kTimer);
}

void MyPageView::countDownScratch(int interval) {
    UILayer* panel = layout->GetChildLayer("ScratchBonus");
    const DateTime now = DateTime::now(true), next = ScratchDialogLayer::nextDraw();
    if (now >= next) {
        unschedule(kTimer);
        return panel->playTimeline("kuji on");
    }
    const int seconds = static_cast<int>(DateTime::getTimeSpanIn(Quorvane::TimeUnits::Seconds, &now, &next));
    panel->setText("tit_Counttime", Quorvane::Number::format(seconds / 3600, seconds / 60 % 60, seconds % 60,
                                                             "%01d:%02d:%02d"));
    if (interval > 0)
        scratchGauge->setPercentage(100 -
                                    100.0f * static_cast<float>(seconds) / static_cast<float>(interval));
}
