#include "Classes/View/Result/LoopCountdown.h"

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "libs/framework/UI/UILayer.h"
#include "libs/framework/UI/UINodeButton.h"
#include "platform/engine/base/WhileAlive.h"

#include <cmath>

using Drelm::Framework::UI::Component::UINodeButton;
using Quorvane::Number;

namespace {

constexpr float kSeconds = 3, kTick = 0.1f;
constexpr const char* kTimer = "next battle";

}  // namespace

void LoopCountdown::init(Drelm::Framework::UI::UILayer* whole) {
    layout = whole;
    layer = layout->GetChildLayer("countDwonLayer");
    layer->AddInputDelegate("AutoGrindButton", this);
    setShown(false);
}

void LoopCountdown::setFixedPriority(int value) {
    priority = value;
    if (!layer) return;
    if (auto* button = layer->GetUIComponentAtAll<UINodeButton>("AutoGrindButton"))
        button->setFixedPriority(priority);
}

void LoopCountdown::start(std::function<void()> whenOver, std::function<void()> whenStopped, int runs) {
    over = std::move(whenOver);
    stopped = std::move(whenStopped);
    setShown(true);
    layer->setText("allLoopCountLabel", Number::toString(AutoPlayModel::getLoopTotalCount()));
    layer->setText("LoopCountLabel", Number::toString(runs));
    layer->setText("time_label", Number::toString(static_cast<int>(kSeconds)));
    elapsed = 0;
    run();
}

// It stands where screens ask for a tap.
void LoopCountdown::setShown(bool on) {
    layout->setShown("countDwonLayer", on);
    if (layout->getOptionalComponent("tap")) layout->setShown("tap", !on);
}

void LoopCountdown::cancel() {
    screen->unschedule(kTimer);
}

bool LoopCountdown::isRunning() const {
    return layer && layer->isVisible();
}

void LoopCountdown::run() {
    screen->schedule([this](float) { tick(); }, kTick, kTimer);
}

// The time stands, too, while a link leads away: what comes next would be dropped, or take its place.
void LoopCountdown::tick() {
    const auto* scene = Quorvane::HierarchicalScene::currentScene();
    if ((scene && scene->isChanging()) || DefaultTransition::isFetching()) return;
    if (!AutoPlayModel::getAutomaticallyLoop()) {  // whoever was led away has chosen another battle
        cancel();
        return stop();
    }
    elapsed += kTick;
    layer->setText("time_label", Number::toString(static_cast<int>(std::ceil(kSeconds - elapsed))));
    if (elapsed <= kSeconds) return;
    screen->unschedule(kTimer);
    setShown(false);
    over();
}

// The time stands while the player is asked.
void LoopCountdown::OnTouchEnded(Touch*, Node*) {
    screen->unschedule(kTimer);
    DialogLayer* question = DialogLayer::showYesNoDialog(
        Quorvane::Localized::textOf("BattleResultSummaryView", "AUTOPLAY_LOOP_STOP"),
        engine::whileAlive(screen, [this](Quorvane::DialogLayerBase*, DialogLayer::ButtonID button) {
            button == DialogLayer::Yes ? stop() : run();
        }));
    if (question && priority != 0) question->setFixedPriority(priority - 10);
}

void LoopCountdown::stop() {
    setShown(false);
    AutoPlayModel::resetAutomaticallyLoop();
    stopped();
}
