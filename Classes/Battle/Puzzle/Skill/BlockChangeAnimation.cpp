/*
 * Hides a panel while an effect turns its old picture into the new one, and plays several such
 * changes of one panel one after another. Animations queue up under the panel's serial id; the
 * first starts at once, the others are started by updateBlockAnimations(). Two flags carry the
 * state: running alone means waiting, both set means playing, both clear means ended and due for
 * removal. Once a queue is empty its panel is shown again, and once all are, work that was put off
 * can go on.
 */
#include "Classes/Battle/Puzzle/Skill/BlockChangeAnimation.h"

#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/PlayTimeline.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/drawing/Sprite.h"

#include <algorithm>

using Drelm::Framework::UI::UILayer;

namespace {

constexpr int kEffectZ = 500, kIceZ = 100000;
// Indexed by the variant, so the order must match the numbers given to setVariant().
constexpr const char* kRangeEffects[] = {"asset/interface/effect/skl_PanelChange_Section.ccbi",
                                         "asset/interface/effect/skl_PanelChange_vxw_Section.ccbi",
                                         "asset/interface/effect/skl_PanelChange_vxb_Section.ccbi"};

UILayer* readLayer(const char* file) {
    return Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(file);
}

void addIce(Node* image) {
    UILayer* ice = readLayer("asset/interface/effect/skl_FreezePanel.ccbi");
    if (!ice) return;
    ice->setPosition(Vec2(image->getContentSize()) * 0.5f);
    image->addChild(ice, kIceZ);
}

}  // namespace

void PuzzleLayer::BlockChangeAnimation::leaveBoard() {
    if (afterImage) afterImage->removeFromParent();
}

void PuzzleLayer::BlockChangeAnimation::update(float) {
    // Repeated with each update, so a panel made visible by other code is hidden again while its
    // picture stands in for it.
    block->setVisible(false);
}

void PuzzleLayer::BlockChangeAnimation::start() {
    // Keeps the panel in place under its effect; updateBlockAnimations() lifts this when the
    // panel's queue is empty.
    block->setGravityFreeze(true);
    startChangeAnimation();
}

void PuzzleLayer::BlockChangeAnimation::startChangeAnimation() {
    UILayer* effect = nullptr;
    if (beforeImage && afterImage) {
        effect = readLayer(section ? kRangeEffects[std::clamp(variant, 0, 2)]
                                   : "asset/interface/effect/skl_PanelChange.ccbi");
    }
    // With a picture or the effect file missing, the animation ends at once, so that the queue
    // behind it isn't held up.
    if (!effect) {
        end();
        return;
    }
    effect->setPosition(block->getPosition());
    effect->setRotation(block->getRotation());
    board->addChild(effect, kEffectZ);
    // The panel's record already holds the new size, so the old one is put back until the effect's
    // event applies the new one.
    if (beforeScale > 0) block->setBlockScale(beforeScale);
    effect->AddDelegate(this);
    if (Node* place = effect->GetUIComponentAtAll("beforBlock")) place->addChild(beforeImage);
    if (Node* place = effect->GetUIComponentAtAll("afterBlock")) place->addChild(afterImage);
    if (block->isFrozenStatus()) {
        addIce(beforeImage);
        addIce(afterImage);
    }
    Drelm::Framework::UI::playTimelineThen(
        effect, "ChangeNormal",
        [this, effect = RefPtr<UILayer>(effect), isThere = std::weak_ptr<char>(life),
         lock = Battle::BattleManager::holdState()] {
            // The weak pointer expires with the animation, so this test has to come before any use
            // of its members.
            if (isThere.expired()) return;
            effect->RemoveDelegate(this);
            effect->removeFromParent();
            if (!block->canDestroy()) block->playChangeBombRangeEffect();
            end();
        });
}

void PuzzleLayer::BlockChangeAnimation::OnEventCallback(Node*, const std::string& name) {
    // Any event of the effect brings the new size, not just the sound events below.
    if (block->isOnBoard() && !block->canDestroy()) {
        board->stepWorldOnce();
        if (afterScale > 0) block->setBlockScale(afterScale);
    }
    auto* audio = Quorvane::AudioManager::getInstance();
    if (name == "ChangeBlockSound_vxw") audio->playEffectFrameMax("Tessarune_NIRRA_004_Skill", 1);
    if (name == "ChangeBlockSound_vxb") audio->playEffectFrameMax("Tessarune_NIRRA_009_Skill", 1);
    if (name.rfind("ChangeBlockSound", 0) == 0) audio->playEffectFrameMax("change_block", 1);
}

void PuzzleLayer::BlockChangeAnimation::end() {
    // With both flags clear, updateBlockAnimations() takes the animation off its queue.
    started = running = false;
    block->onChangeBlockAnimationEnd();
    beforeImage = nullptr;
    if (afterImage) {
        // It stands for the hidden panel until the board shows that.
        afterImage->removeFromParent();
        afterImage->setPosition(block->getPosition());
        afterImage->setRotation(block->getRotation());
        board->addChild(afterImage, kEffectZ);
    }
    board->resumeRemainBurst();
}

void PuzzleLayer::queueBlockChangeAnimation(Block* block, std::unique_ptr<BlockAnimationBase> animation) {
    auto& queue = blockAnimations[block->data.getSerialId()];
    BlockAnimationBase& added = *animation;
    const bool isFirst = queue.empty();
    queue.push_back(std::move(animation));
    if (!isFirst) return;
    block->setVisible(false);
    if (added.started) return;
    // Set before start(), which may end at once and clear both flags. Set afterwards, it would
    // leave an ended animation marked as started, and the queue would be stuck behind it.
    added.started = true;
    added.start();
}

// The change is applied at once, between the two pictures; just the look is delayed. As it runs
// before the return, callers may capture locals by reference.
void PuzzleLayer::showBlockChange(Block* block, const std::function<void(Battle::BlockData&)>& change) {
    auto animation = std::make_unique<BlockChangeAnimation>(this, block);
    RefPtr<Node> before = block->createApplyStatusSprite();
    const float scale = block->data.scale;
    change(block->data);
    block->updateAppearance();
    applyBlockStatusMarks(block);
    animation->setImages(before, block->createApplyStatusSprite());
    animation->setScales(scale, block->data.scale);
    queueBlockChangeAnimation(block, std::move(animation));
}

void PuzzleLayer::updateBlockAnimations(float seconds) {
    if (blockAnimations.empty()) {
        // Magnets and worms go first; a deferred skill waits for a later call that again finds no
        // animations.
        if (std::exchange(magnetsDeferred, false)) {
            applyMagnetAndWorm();
        } else if (skillDeferred) {
            dispatchPuzzleSkills();
        }
        return;
    }
    for (auto entry = blockAnimations.begin(); entry != blockAnimations.end();) {
        Block* block = blockManager->findBlockById(entry->first);
        auto& queue = entry->second;
        // Loops so that an animation that ends at once makes way for the next in the same call.
        while (!queue.empty()) {
            BlockAnimationBase& animation = *queue.front();
            if (animation.running && !animation.started) {
                animation.started = true;
                animation.start();
            } else if (animation.running) {
                animation.update(seconds);
            }
            if (animation.running || animation.started) break;
            animation.leaveBoard();
            queue.pop_front();
        }
        if (!queue.empty()) {
            if (block) block->setVisible(false);
            ++entry;
            continue;
        }
        if (block && !block->canDestroy()) {
            block->setVisible(true);
            block->setGravityFreeze(false);
        }
        entry = blockAnimations.erase(entry);
    }
    // The panels just released from their freeze may move again, so the world is stepped once for
    // all of them.
    if (blockAnimations.empty()) stepWorldOnce();
}
