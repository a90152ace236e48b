/*
 * Shows one dimension shield as two layers cut to shape: the area, which comes from the status
 * node, and a noise effect read from a file. init builds both, after which the shield either
 * appears with an animation or starts directly in its waiting state. Either layer may be missing,
 * and the methods still work then. The caller removes the shield from the board, usually in the
 * callback of its disappearance.
 */
#include "Classes/Battle/Puzzle/Board/DimensionShieldLayer.h"

#include "Classes/Battle/Common/Status/Board/DimensionShieldStatusNodeBase.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/PlayTimeline.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/ClippingNode.h"
#include "platform/engine/drawing/Sprite.h"

using Drelm::Framework::UI::playTimelineThen;
using engine::Sprite;

namespace {

constexpr float kAreaClipScale = 1.5f;  // the area's own animation may leave its shape a little

}  // namespace

DimensionShieldLayer* DimensionShieldLayer::create(Battle::DimensionShieldStatusNodeBase* status) {
    return engine::make<DimensionShieldLayer>(status);
}

bool DimensionShieldLayer::init(Battle::DimensionShieldStatusNodeBase* status) {
    if (!Layer::init()) return false;
    areaLayer = status->getAreaLayer();
    auto* mask = areaLayer ? areaLayer->GetUIComponentAtAll<Sprite>("mask") : nullptr;
    if (!mask) {  // it can't be shown, nor would its timelines end
        // The shield still counts as created, so the board can list and remove it like any other;
        // it just draws nothing.
        areaLayer = nullptr;
        return true;
    }
    // The mask only lends its picture to the two stencils below and isn't to be seen itself.
    mask->setVisible(false);
    noiseLayer = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        "asset/interface/effect/skl_d-shield_noise_line.ccbi");

    const Vec2 scale = status->getDimensionShieldScale();
    areaLayer->setRotation(status->getAngle());
    areaLayer->setScale(scale.x, scale.y);
    auto* around = Sprite::createWithSpriteFrame(mask->getSpriteFrame());
    // The stencil of the area is only enlarged, as the area is turned and scaled itself. The noise
    // isn't, so its stencil takes the angle and scale of the status.
    around->setScale(kAreaClipScale);
    auto* shape = Sprite::createWithSpriteFrame(mask->getSpriteFrame());
    shape->setScale(scale.x, scale.y);
    shape->setRotation(status->getAngle());
    addClipped(around, areaLayer, status->getDimensionShieldPosition());
    // Added second, so the noise is drawn over the area.
    addClipped(shape, noiseLayer, status->getDimensionShieldPosition());
    areaLayer->playTimeline("valid");
    return true;
}

void DimensionShieldLayer::addClipped(Sprite* shape, UILayer* layer, Vec2 position) {
    if (!layer) return;
    auto* clip = engine::ClippingNode::create(shape);
    clip->setAlphaThreshold(0);
    // The clip is moved and not its content, so stencil and layer keep a common origin.
    clip->setPosition(position);
    clip->addChild(layer);
    addChild(clip);
}

void DimensionShieldLayer::startAppearAnimation(std::function<void()> onEnd) {
    if (noiseLayer) {
        // The noise rests until startWaitAnimation shows it again at the end of the appearance.
        noiseLayer->setVisible(false);
        noiseLayer->stopAllActions();
    }
    // The layer may be gone when the timeline ends, so its own part is guarded by the weak
    // pointer. The caller's callback runs regardless and has to check its own objects.
    playTimelineThen(areaLayer, "appear",
                     [this, isThere = std::weak_ptr<char>(life), onEnd = std::move(onEnd)] {
                         if (!isThere.expired()) {
                             Quorvane::AudioManager::getInstance()->playEffect("se_d-shield_valid");
                             startWaitAnimation();
                         }
                         if (onEnd) onEnd();
                     });
}

// Also the last step of the appearance, so both ways of showing a shield end in the same look.
void DimensionShieldLayer::startWaitAnimation() {
    if (areaLayer) areaLayer->playTimeline("first_valid");
    if (!noiseLayer) return;
    noiseLayer->setVisible(true);
    noiseLayer->playTimeline("Default Timeline");
}

void DimensionShieldLayer::startFrashAnimation() {
    Quorvane::AudioManager::getInstance()->playEffect("se_d-shield_valid_small");
    if (areaLayer) areaLayer->playTimeline("flash");
}

void DimensionShieldLayer::showDisappearAnimation(std::function<void()> onEnd) {
    // The noise has no timeline for its end and would stay over the fading area.
    if (noiseLayer) noiseLayer->setVisible(false);
    playTimelineThen(areaLayer, "disappear", std::move(onEnd));
}
