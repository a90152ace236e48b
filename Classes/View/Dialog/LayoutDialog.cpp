/*
 * Runs the life of a dialog made from a layout file: open() reads and centres it, onEnter() plays
 * its entrance, and leave() plays its exit, closes it and calls whoever waits. Touches are held by
 * a token for as long as a timeline plays, and setting the token to null releases them. A flag
 * shared by these dialogs tells one that opens during such a call to skip the fade of its veil.
 */
#include "Classes/View/Dialog/LayoutDialog.h"

#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/PlayTimeline.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/Eases.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/runtime/Director.h"

#include <utility>

using Drelm::Framework::UI::playTimelineThen;
using engine::whileAlive;

namespace {

bool isOneFollowing = false;  // while a dialog that has just closed calls whoever waited for it

}  // namespace

LayoutDialog::LayoutDialog() {
    // An alpha of 204 out of 255 is 80 percent; playEntrance() fades up to this same value.
    shownColor = engine::Color4B(255, 255, 255, 204);
}

bool LayoutDialog::open(const char* layoutFile) {
    if (!DialogLayerBase::init(nullptr, nullptr)) return false;
    layout = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(layoutFile);
    if (!layout) return false;
    // One as large as the window lies on it, and one without a size begins in its middle.
    const Size window = engine::Director::getInstance()->getWinSize();
    // In a window of 1000 by 800, a layout of 600 by 400 lands at (200, 200), one without a size
    // at (500, 400).
    layout->setPosition((Vec2(window) - Vec2(layout->getContentSize())) * 0.5f);
    addChild(layout);
    return true;
}

// ---- Coming ----

void LayoutDialog::onEnter() {
    DialogLayerBase::onEnter();
    // Entering again during the exit must not start "Open" over "Close".
    if (!isLeaving) playEntrance();
}

void LayoutDialog::playEntrance() {
    constexpr float kFadeSeconds = 0.2f, kGrowSeconds = 0.5f, kGrowPeriod = 0.22f;
    if (!isOneFollowing) {
        setOpacity(0);
        runAction(engine::FadeTo::create(kFadeSeconds, shownColor.a));
    }
    if (layout->hasTimeline("Open")) {
        touches = TouchInterceptor::hold(this);
        playTimelineThen(layout, "Open", whileAlive(this, [this] { touches = nullptr; }));
        return;
    }
    // Without a timeline it springs from half its size to full size, and touches aren't held.
    layout->setScale(0.5f);
    layout->runAction(engine::EaseElasticOut::create(engine::ScaleTo::create(kGrowSeconds, 1), kGrowPeriod));
}

// ---- Going ----

void LayoutDialog::leave(std::function<void()> then) {
    // The flag is never reset, so `then` runs at most once, and a second tap can't close twice.
    if (std::exchange(isLeaving, true)) return;
    const auto gone = [this, then = std::move(then)] {
        // close() may drop the last reference, while `then` may still use this dialog.
        const RefPtr<Ref> kept = this;
        touches = nullptr;
        close();
        // Covers just the call itself: a dialog that `then` opens later fades in as usual.
        isOneFollowing = true;
        if (then) then();
        isOneFollowing = false;
    };
    // Without a timeline, all this happens before leave() returns.
    if (!layout->hasTimeline("Close")) return gone();
    touches = TouchInterceptor::hold(this);
    playTimelineThen(layout, "Close", whileAlive(this, gone));
}

void LayoutDialog::onKeyReleased(engine::KeyCode code, Event*) {
    if (code != engine::KeyCode::back) return;
    isLeaving ? sayCannotBack() : backPressed();
}

void LayoutDialog::sayCannotBack() {
    Quorvane::Internal::DeviceWrapper::showSystemMessage(
        Quorvane::Localized::textOf("MainScene", "MESSAGE_CANNOT_BACK"));
}
