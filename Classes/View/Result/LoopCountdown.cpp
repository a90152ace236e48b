#include "Classes/View/Result/LoopCountdown.h"

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/models/AutoPlay/AutoPlayModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/WhileAlive.h"

#include <cmath>

using Quorvane::Number;

namespace {

constexpr float kSeconds = 3, kTick = 0.1f;
constexpr const char* kTimer = "next battle";

}  // namespace

void LoopCountdown::init(Drelm::Framework::UI::UILayer* whole) {
    layout = whole;
    layer = layout->GetChildLayer("countDwonLayer");
    layer->AddInputDelegate("AutoGrindButton", this);
    layout->setShown("countDwonLayer", false);
}

void LoopCountdown::start(std::function<void()> whenOver, std::function<void()> whenStopped) {
    over = std::move(whenOver);
    stopped = std::move(whenStopped);
    layout->setShown("countDwonLayer", true);
    layer->setText("allLoopCountLabel", Number::toString(AutoPlayModel::getLoopTotalCount()));
    layer->setText("LoopCountLabel", Number::toString(AutoPlayModel::getLoopCount() - 1));
    layer->setText("time_label", Number::toString(static_cast<int>(kSeconds)));
    elapsed = 0;
    run();
}

void LoopCountdown::run() {
    screen->schedule([this](float) { tick(); }, kTick, kTimer);
}

void LoopCountdown::tick() {
    elapsed += kTick;
    layer->setText("time_label", Number::toString(static_cast<int>(std::ceil(kSeconds - elapsed))));
    if (elapsed <= kSeconds) return;
    screen->unschedule(kTimer);
    over();
}

// The time stands while the player is asked.
void LoopCountdown::OnTouchEnded(Touch*, Node*) {
    screen->unschedule(kTimer);
    DialogLayer::showYesNoDialog(
        Quorvane::Localized::textOf("BattleResultSummaryView", "AUTOPLAY_LOOP_STOP"),
        engine::whileAlive(screen, [this](Quorvane::DialogLayerBase*, DialogLayer::ButtonID button) {
            button == DialogLayer::Yes ? stop() : run();
        }));
}

void LoopCountdown::stop() {
    layout->setShown("countDwonLayer", false);
    AutoPlayModel::resetAutomaticallyLoop();
    stopped();
}
