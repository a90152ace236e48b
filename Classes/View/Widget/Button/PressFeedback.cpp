#include "Classes/View/Widget/Button/PressFeedback.h"

#include "libs/Quorvane/Audio/AudioManager.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/drawing/RenderTexture.h"
#include "platform/engine/drawing/Renderer.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/drawing/Texture.h"

namespace {

constexpr const char* kUpdateKey = "press feedback";
constexpr int kGlowZ = 100000;  // above all that the control shows
constexpr float kFadeSeconds = 0.5f, kUpdateSeconds = 0.05f;
constexpr engine::BlendFunc kAdd{770, 1};  // source alpha, one

}  // namespace

PressFeedback::PressFeedback(Node* control) : control(control) {}
PressFeedback::~PressFeedback() = default;

// ---- The picture ----

// As it stands in its own space, whatever its place, scale and rotation on the stage.
void PressFeedback::takePicture() {
    const Size size = control->getContentSize();
    auto* target = engine::RenderTexture::create(static_cast<int>(size.width), static_cast<int>(size.height));
    if (!target) return;
    auto& renderer = engine::Renderer::get();
    target->begin();
    renderer.pushTransform(control->getNodeToParentTransform().inverse());
    control->visit();
    renderer.popTransform();
    target->end();
    picture = target->getSprite()->getTexture();
}

void PressFeedback::clearHighlightCache() {
    picture = nullptr;
}

// ---- The glow ----

// Whoever empties the control takes the glow away, too.
bool PressFeedback::isGlowing() const {
    return glow && glow->getParent() == control;
}

void PressFeedback::show() {
    if (isGlowing() || control->getScaleX() == 0 || control->getScaleY() == 0) return;
    if (!picture) takePicture();
    if (!picture) return;  // a control without a size
    glow = engine::Sprite::createWithTexture(picture);
    glow->setAnchorPoint(Vec2());
    glow->setFlippedY(true);  // render textures are upside down
    glow->setBlendFunc(kAdd);
    control->addChild(glow, kGlowZ);
}

void PressFeedback::dropGlow() {
    if (RefPtr<engine::Sprite> gone = std::exchange(glow, nullptr)) gone->removeFromParent();
}

void PressFeedback::highlight() {
    lasting = true;
    if (isGlowing()) {
        glow->stopAllActions();
        glow->setOpacity(255);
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
    cancelled = false;
    if (isGlowing()) return;
    show();
    if (!isGlowing() || !alwaysUpdate) return;
    updating = true;
    control->schedule([this](float seconds) { updateHighlight(seconds); }, kUpdateSeconds, kUpdateKey);
}

void PressFeedback::fadeHighlight() {
    if (!isGlowing() || lasting || glow->getNumberOfRunningActions() > 0) return;
    glow->runAction(engine::Sequence::create(engine::FadeOut::create(kFadeSeconds),
                                             engine::CallFunc::create([this] { clear(); })));
}

void PressFeedback::updateHighlight(float) {
    if (!isGlowing()) return;
    glow->setVisible(false);
    takePicture();
    glow->setVisible(true);
    glow->setTexture(picture);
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
    dropGlow();
    clearHighlightCache();
}
