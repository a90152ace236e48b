/*
 * Lays a brightened picture of a control over the control itself while it is pressed, and plays
 * the tap sound. beginPress() shows the glow, fadeHighlight() lets it run out, and clear() ends it
 * together with its updates. `lasting` marks a glow that was switched on from outside: it survives
 * the end of a press and comes back when the control re-enters the stage. The picture is cached
 * between presses until it is cleared, refreshed or the control leaves.
 */
#include "Classes/View/Widget/Button/PressFeedback.h"

#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/View/TextureUtil.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/drawing/Texture.h"

namespace {

constexpr const char* kUpdateKey = "press feedback";
constexpr int kGlowZ = 100000;  // above all that the control shows
constexpr float kFadeSeconds = 0.5f, kUpdateSeconds = 0.05f;
constexpr engine::BlendFunc kAdd{770, 1};  // source alpha, one
constexpr std::uint8_t kStrength = 120;    // dark text on white stays readable

}  // namespace

// The header only declares Sprite and Texture; here both types are complete for the members that
// hold them.
PressFeedback::PressFeedback(Node* control) : control(control) {}
PressFeedback::~PressFeedback() = default;

void PressFeedback::clearHighlightCache() {
    picture = nullptr;
}

// ---- The glow ----

// Whoever empties the control takes the glow away, too.
bool PressFeedback::isGlowing() const {
    return glow && glow->getParent() == control;
}

void PressFeedback::show() {
    if (isGlowing()) return;
    // Taken before the glow is added, so the glow isn't part of its own picture.
    if (!picture) picture = Quorvane::TextureUtil::toOwnTexture(control);
    if (!picture) return;  // a control without a size
    glow = engine::Sprite::createWithTexture(picture);
    glow->setAnchorPoint(Vec2());
    glow->setFlippedY(true);  // render textures are upside down
    glow->setBlendFunc(kAdd);
    glow->setOpacity(kStrength);
    control->addChild(glow, kGlowZ);
}

void PressFeedback::dropGlow() {
    // The member is emptied before the removal, and `gone` keeps the sprite alive until it is
    // done.
    if (RefPtr<engine::Sprite> gone = std::exchange(glow, nullptr)) gone->removeFromParent();
}

void PressFeedback::highlight() {
    lasting = true;
    if (isGlowing()) {
        // A fade may already be running from a press; it is stopped and the full strength
        // restored, or the lasting glow would end up transparent.
        glow->stopAllActions();
        glow->setOpacity(kStrength);
    }
    show();
}

void PressFeedback::cancelHighlight() {
    lasting = false;
    dropGlow();
}

void PressFeedback::clear() {
    if (std::exchange(updating, false)) control->unschedule(kUpdateKey);
    if (!lasting) dropGlow();
}

void PressFeedback::cancelAction() {
    cancelled = true;
    clear();
}

void PressFeedback::beginPress() {
    // Cancelling holds for one press only; the next one may sound again.
    cancelled = false;
    // A glow that is lasting or still fading is left as it is, and no updates are started for it.
    if (isGlowing()) return;
    show();
    if (!isGlowing() || !alwaysUpdate) return;
    updating = true;
    control->schedule([this](float seconds) { updateHighlight(seconds); }, kUpdateSeconds, kUpdateKey);
}

void PressFeedback::fadeHighlight() {
    // A running action means the fade has already begun, so a second call doesn't start another.
    if (!isGlowing() || lasting || glow->getNumberOfRunningActions() > 0) return;
    glow->runAction(engine::Sequence::create(engine::FadeOut::create(kFadeSeconds),
                                             engine::CallFunc::create([this] { clear(); })));
}

void PressFeedback::updateHighlight(float) {
    if (!isGlowing()) return;
    // Hidden while the picture is taken; otherwise each update would add the glow to itself and
    // grow brighter.
    glow->setVisible(false);
    if (engine::Texture* now = Quorvane::TextureUtil::toOwnTexture(control)) glow->setTexture(picture = now);
    glow->setVisible(true);
}

// ---- The rest ----

void PressFeedback::playTapSound() {
    if (!cancelled)
        Quorvane::AudioManager::getInstance()->playEffect(type == ButtonType::Decide ? "sse_036" : "sse_035");
}

void PressFeedback::enterStage() {
    if (lasting) show();
}

void PressFeedback::leaveStage() {
    clear();
    // clear() spares a lasting glow, so it is dropped here. `lasting` stays set, and enterStage()
    // uses it to show the glow again.
    dropGlow();
    clearHighlightCache();
}
