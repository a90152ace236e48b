/*
 * Adds an area's particles over the stage if the area has the option "particle". `init` asks the
 * image store for the file and `show` builds the emitter once a path arrives. Without a battle, an
 * area or the option, the layer is still valid but empty.
 */
#include "Classes/Battle/View/Enemy/BackgroundEffectLayer.h"

#include "Classes/Battle/Common/Enemy/AreaNode.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/models/Resource/ImageStore.h"
#include "platform/engine/base/Files.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/WeakPtr.h"
#include "platform/engine/drawing/ClippingNode.h"
#include "platform/engine/effect/ParticleSystem.h"
#include "platform/engine/runtime/Director.h"

namespace Battle {

BackgroundEffectLayer* BackgroundEffectLayer::create() {
    return engine::make<BackgroundEffectLayer>();
}

bool BackgroundEffectLayer::init() {
    if (!Layer::init()) return false;
    BattleNode* battle = BattleNode::getInstance();
    AreaNode* area = battle ? battle->getAreaNode() : nullptr;
    if (!area || !area->hasOption("particle")) return true;
    ImageStore::getBackgroundParticle(
        area->getAreaId(), [self = engine::WeakPtr<BackgroundEffectLayer>(this)](const auto& path) {
            if (self.get()) self->show(path);
        });
    return true;
}

void BackgroundEffectLayer::show(const std::string& particles) {
    constexpr float kBelowStage = 483 + 70;
    if (!engine::Files::exists(particles)) return;
    Size window = engine::Director::getInstance()->getWinSize();
    // A window of 640 by 1136 leaves a stage of 640 by 583.
    Size stage(window.width, window.height - kBelowStage);
    auto* clip = engine::ClippingRectangleNode::create(
        Rect(-stage.width / 2, -stage.height / 2, stage.width, stage.height));
    clip->setPosition(stage.width / 2, stage.height / 2);
    addChild(clip);
    if (auto* emitter = engine::ParticleSystem::create(particles)) {
        // The clip's origin is the stage's middle, so this lies half a stage height above the top
        // edge; particles come into view from there.
        emitter->setPositionY(stage.height);
        clip->addChild(emitter);
    }
}

}  // namespace Battle
