// The overlays that any panel can carry: parts of BlockCoreBase.
#include "Classes/Battle/Common/Status/Board/StatusPanelStatusNode.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Block/BlockConditions.h"
#include "Classes/Battle/Puzzle/Block/BlockCoreBase.h"
#include "Classes/Battle/Puzzle/Block/BlockOverlayEvents.h"
#include "Classes/Battle/Puzzle/Block/BlockResourceManager.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/View/Effect/BattleEffectLayer.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/effect/ParticleSystem.h"

using Battle::BattleSceneBase;
using Battle::StatusPanelStatusNode;
using Drelm::Framework::CCBI::CCBManager;
using engine::ParticleSystem;
using engine::Sprite;
using UILayer = Drelm::Framework::UI::UILayer;

namespace {

// Both tag and place in the drawing order.
constexpr int kGrayOut = 50, kDarkOut = 100, kDisBomb = 200, kEnhancement = 110000;
// Within the panel the restoring effect lies above gray and dark overlays but below kDisBomb, and
// the ice and virus layers lie below the enhancements. The last two values aren't comparable with
// these or each other: one orders children of the board, the other children of the scene.
constexpr int kUnDispanelZ = 150, kStatusZ = 100000, kBoardEffectZ = 1000, kIceSplintersZ = 701;

// Can give null, so callers check before use.
UILayer* readLayer(const char* file) {
    return CCBManager::getInstance()->readFile<UILayer>(file);
}

// The pictures of some colours aren't round about their middle.
float enhancementY(BlockAttribute attribute) {
    switch (attribute) {
        case BlockAttribute::Red:
        case BlockAttribute::Blue:
            return -4;
        case BlockAttribute::Green:
            return -1.5f;
        default:
            return 0;
    }
}

std::vector<StatusPanelStatusNode*> panelStatuses(BlockType type, BlockAttribute attribute) {
    std::vector<StatusPanelStatusNode*> found;
    // The callback answers false even for a match, so that the search goes on and gathers all
    // fitting statuses instead of stopping at the first.
    Battle::hasActiveStatus<StatusPanelStatusNode>(Battle::PartyNode::currentUnit(), [&](auto& status) {
        if (status.isTargetBlock(type, attribute)) found.push_back(&status);
        return false;
    });
    return found;
}

}  // namespace

void BlockCoreBase::setTaggedOverlay(int tag, Sprite* overlay) {
    // Removing first keeps a single overlay per tag, even when it is switched on twice. A null
    // overlay means off, and so does a creator that had no sprite to copy.
    removeChildByTag(tag);
    if (overlay) addChild(overlay, tag, tag);
}

void BlockCoreBase::setGrayOut(bool on) {
    setTaggedOverlay(kGrayOut, on ? createGrayOutSprite() : nullptr);
}
void BlockCoreBase::setDarkOut(bool on) {
    setTaggedOverlay(kDarkOut, on ? createDarkOutSprite() : nullptr);
}
void BlockCoreBase::setDisBomb(bool on) {
    setTaggedOverlay(kDisBomb, on ? createDisBombSprite() : nullptr);
}

Sprite* BlockCoreBase::createGrayOutSprite() {
    if (!blockSprite) return nullptr;
    auto* copy = Sprite::createWithSpriteFrame(blockSprite->getSpriteFrame());
    // Half the tint value of createDisBombSprite, so this copy of the same frame looks darker.
    copy->setColor({100, 100, 100});
    return copy;
}

Sprite* BlockCoreBase::createDisBombSprite() {
    if (!blockSprite) return nullptr;
    auto* copy = Sprite::createWithSpriteFrame(blockSprite->getSpriteFrame());
    copy->setColor({200, 200, 200});
    return copy;
}

Sprite* BlockCoreBase::createDarkOutSprite() {
    BlockType type = block->getBlockType();
    BlockAttribute color = block->getBlockAttribute();
    // Painted panels need a picture that also depends on enemyPaint, which the general lookup
    // doesn't take.
    if (type == BlockType::Paint) {
        return BlockResourceManager::getDarkPaintPanelImage(type, color, block->data.enemyPaint);
    }
    return BlockResourceManager::getDarkPanelImage(type, color);
}

void BlockCoreBase::showUnDispanelEffect() {
    UILayer* effect = BlockResourceManager::getUnDispanelLayer(block->getBlockAttribute());
    if (!effect) {
        // With no effect to wait for, the gray goes at once; otherwise it stays beneath the effect
        // until the timeline ends.
        block->setGrayOut(false);
        return;
    }
    effect->setRemoveByComplete(true);
    effect->setTimelineEndCallback([panel = block](const std::string&) { panel->setGrayOut(false); });
    addChild(effect, kUnDispanelZ);
}

void BlockCoreBase::showBreakablePreview() {
    if (breakablePreview) breakablePreview->removeFromParent();
    // Cleared before the check below, so that an early return doesn't leave a pointer to a removed
    // preview.
    breakablePreview = nullptr;
    if (!shouldShowBreakablePreview()) return;
    breakablePreview = ParticleSystem::create("asset/images/effect/pfx_BreakBrink.plist");
    breakablePreview->setScale(block->data.scale);
    addChild(breakablePreview, kStatusZ);
}

bool BlockCoreBase::shouldShowBreakablePreview() {
    using Touch = BlockConditions::Touch;
    using Burst = BlockConditions::Burst;
    // Only ice has a preview. The call from setBlockVirus therefore merely refreshes it, and the
    // block's frozen status must be set before setBlockFrozen(true) is called.
    if (!block->isFrozenStatus()) return false;
    // One of each pair must hold: touch or burst can break frozen panels, and the burst or the
    // laser check accepts BlockType::None.
    return (Touch::isTouchBreakableFreezePanel() || Burst::isBurstBreakableFreezePanel()) &&
           (Burst::isBurstBreakTarget(BlockType::None) ||
            Touch::isTouchBreakTargetInLaserBreak(BlockType::None));
}

// Also takes a layer back that was breaking on the board.
void BlockCoreBase::showStatusLayer(RefPtr<UILayer>& layer, const char* file) {
    // The layer is a reference to the core's own field, so it is loaded once and reused until that
    // field is cleared.
    if (!layer) layer = readLayer(file);
    if (!layer) return;
    layer->stopAllActions();
    layer->removeFromParent();
    layer->setPosition(0, 0);
    layer->setVisible(true);
    layer->setScale(1);
    // Otherwise the layer could take itself off when the "stay" timeline completes.
    layer->setRemoveByComplete(false);
    addChild(layer, kStatusZ);
    layer->playTimeline("stay");
}

// The caller must hold its own reference to the layer, as both callers do through their fields,
// because it has no parent for a moment.
void BlockCoreBase::putOnBoard(UILayer* layer) {
    layer->removeFromParent();
    layer->stopAllActions();
    // As a child of the panel the layer followed it by itself; on the board it needs the panel's
    // place, scale and rotation copied. It doesn't follow the panel from then on.
    layer->setPosition(block->getPosition());
    layer->setScale(block->getScale());
    layer->setRotation(block->getRotation());
    layer->setVisible(true);
    if (PuzzleLayer* board = getPuzzleLayer()) board->addChild(layer, kBoardEffectZ);
}

void BlockCoreBase::setBlockFrozen(bool on) {
    if (on) {
        showStatusLayer(frozenLayer, "asset/interface/effect/skl_FreezePanel.ccbi");
        showBreakablePreview();
        return;
    }
    if (!frozenLayer) return;
    // The helper belongs to this core, so the layer must not go on reporting to it once the core
    // lets go of the layer.
    if (frozenCallBack) frozenLayer->RemoveDelegate(frozenCallBack.get());
    frozenLayer->removeFromParent();
    frozenLayer = nullptr;
}

void BlockCoreBase::onCrackFrozen() {
    // Expects the block's status to be up to date already. Still frozen means the ice was only
    // cracked, so splinters fly and the layer stays; no longer frozen means the layer moves to the
    // board and breaks.
    if (block->isFrozenStatus()) {
        auto* splinters =
            ParticleSystem::create("asset/images/effect/FreezePanel/pfx_FreezePanelSkill_01.plist");
        splinters->setPosition(block->getPosition());
        splinters->setScale(block->getScale());
        splinters->setAutoRemoveOnFinish(true);
        if (PuzzleLayer* board = getPuzzleLayer()) board->addChild(splinters, kBoardEffectZ);
    } else if (frozenLayer && frozenLayer->getParent() == this) {
        if (!frozenCallBack) frozenCallBack = std::make_unique<FrozenCallBackHelper>(this);
        // Removed before it is added, so that the helper is registered only once and one event
        // gives one set of splinters.
        frozenLayer->RemoveDelegate(frozenCallBack.get());
        frozenLayer->AddDelegate(frozenCallBack.get());
        putOnBoard(frozenLayer);
        playTimeline(frozenLayer, "break", [this] { removeFromBoard(frozenLayer); });
    }
    // Reached in both cases and without waiting for the break animation, which runs on the board
    // apart from the panel.
    initBlockParameters();
    state = BlockState::Idle;
}

void BlockCoreBase::setBlockVirus(bool on) {
    if (on) {
        showStatusLayer(virusLayer, "asset/interface/effect/skl_VirusPanel.ccbi");
        showBreakablePreview();
        return;
    }
    if (virusLayer) virusLayer->removeFromParent();
    virusLayer = nullptr;
}

void BlockCoreBase::onCrackVirus(bool cure) {
    // Set before the early return, so the panel counts as cracked even when there is no layer to
    // animate.
    if (!cure) state = BlockState::Cracked;
    if (!virusLayer || virusLayer->getParent() != this) return;
    // Tolerance changes only what is shown: the "cure" timeline plays and no shot is fired, but
    // the state stays Cracked.
    if (!cure) cure = BlockConditions::Touch::isTouchToleranceTarget(BlockType::Virus);
    // Unregistered in both cases and added again only for a break, so that a cure can't trigger
    // the shot at the party.
    if (virusCallBack) virusLayer->RemoveDelegate(virusCallBack.get());
    if (!cure) {
        if (!virusCallBack) virusCallBack = std::make_unique<VirusCallBackHelper>(this);
        virusLayer->AddDelegate(virusCallBack.get());
    }
    putOnBoard(virusLayer);
    playTimeline(virusLayer, cure ? "cure" : "break", [this] { removeFromBoard(virusLayer); });
}

void BlockCoreBase::FrozenCallBackHelper::OnEventCallback(Node*, const std::string& name) {
    PuzzleLayer* board = core->getPuzzleLayer();
    if (name != "BreakingStart" || !board) return;
    UILayer* splinters = readLayer("asset/interface/battle/CCBELM_0102_FreezePanelBreaking.ccbi");
    if (BattleSceneBase* scene = BattleSceneBase::getInstance(); scene && splinters) {
        splinters->setRemoveByComplete(true);
        // The splinters hang on the scene, not on the board, hence the conversion to world
        // coordinates.
        splinters->setPosition(board->convertToWorldSpace(core->block->getPosition()));
        scene->addChild(splinters, kIceSplintersZ);
    }
    // Plays even when the splinters couldn't be loaded or there is no scene, but not without a
    // board.
    playBreakSound();
}

void BlockCoreBase::VirusCallBackHelper::OnEventCallback(Node*, const std::string& name) {
    if (name != "BreakingStart") return;
    core->shootAtParty(&Battle::BattleEffectLayer::startExplosionTimeBombShot);
}

// Takes the effect as a pointer to a member function, so different kinds of shot share the checks
// and the starting point. Without a scene, effect layer or board nothing is fired.
void BlockCoreBase::shootAtParty(void (Battle::BattleEffectLayer::*shot)(Vec2, int)) {
    BattleSceneBase* scene = BattleSceneBase::getInstance();
    PuzzleLayer* board = getPuzzleLayer();
    if (!scene || !scene->getEffectLayer() || !board) return;
    (scene->getEffectLayer()->*shot)(board->convertToWorldSpace(block->getPosition()), -1);
}

void BlockCoreBase::setEnhanced(bool on) {
    // The old layer always goes first, because a changed factor may need the other file.
    if (enhanceLayer) enhanceLayer->removeFromParent();
    enhanceLayer = nullptr;
    if (!on) return;
    const float factor = block->data.enhanceValue;
    const char* size = "small";
    if (factor > 1) {
        // Above 1 the steps are at 2 and 3: 1.5 is small, 2 normal, 3 big.
        if (factor >= 2) size = factor >= 3 ? "big" : "normal";
        enhanceLayer = readLayer("asset/interface/effect/skl_Panel_pwup_02.ccbi");
    } else {
        // Downwards the steps are at 0.5 and 0.1: 0.75 is small, 0.5 normal, 0.1 big.
        if (factor <= 0.5f) size = factor <= 0.1f ? "big" : "normal";
        enhanceLayer = readLayer("asset/interface/effect/skl_Panel_pwdw_02.ccbi");
    }
    if (!enhanceLayer) return;
    for (const char* name : {"big", "normal", "small"}) {
        // The layer holds the marks of all sizes, and just the fitting one is left visible. The
        // conversion to a string makes this compare text, not pointers.
        if (Node* mark = enhanceLayer->GetUIComponent(name)) mark->setVisible(std::string(name) == size);
    }
    enhanceLayer->setAnchorPoint({0, 0});
    enhanceLayer->setPosition(0, enhancementY(block->getBlockAttribute()));
    enhanceLayer->setRemoveByComplete(true);
    // The status layer uses the same tag and place, so reach either through its field, not by the
    // tag.
    addChild(enhanceLayer, kEnhancement, kEnhancement);
    enhanceLayer->playTimeline("Default Timeline");
}

// Switching on with a status plays that status's entry and then cycles through all that fit;
// without one it starts the cycle directly at the first. With nothing to show it acts like
// switching off.
void BlockCoreBase::setStatusEnhanced(bool on, StatusPanelStatusNode* status) {
    const auto remove = [this] {
        if (statusPanelLayer) statusPanelLayer->removeFromParent();
        statusPanelLayer = nullptr;
        statusPanelCursor = nullptr;
    };
    BlockType type = block->getBlockType();
    BlockAttribute attribute = block->getBlockAttribute();
    std::string timeline;
    if (on && status) {
        // From here on the cycle looks for statuses by this status's target, not by the panel's
        // own kind and colour.
        type = status->getTargetType();
        attribute = status->getBlockAttribute();
        timeline = "in_" + getStatusPanelAnim(status);
    } else if (on) {
        auto statuses = panelStatuses(type, attribute);
        if (statuses.empty()) {
            on = false;
        } else {
            timeline = "stay_" + getStatusPanelAnim(statuses.front());
        }
    }
    if (!on) {
        remove();
        return;
    }
    if (!statusPanelLayer) {
        statusPanelLayer = readLayer("asset/interface/effect/skl_status_panel.ccbi");
        if (!statusPanelLayer) return;
        addChild(statusPanelLayer, kEnhancement, kEnhancement);
    }
    statusPanelLayer->setAnchorPoint({0, 0});
    statusPanelLayer->setPosition(0, enhancementY(block->getBlockAttribute()));
    if (!statusPanelCursor) statusPanelCursor = std::make_unique<int>(0);
    // The cursor is the index of the status to show next. The first is already playing here, so 1
    // follows; after an entry animation the cursor keeps its value, 0 when new.
    if (!status) *statusPanelCursor = 1;
    // Set on each call, so that the cycle uses the kind and colour of the latest one.
    statusPanelLayer->setTimelineEndCallback(
        [this, type, attribute](const std::string&) { playNextStatus(type, attribute); });
    statusPanelLayer->playTimeline(timeline);
}

// Several statuses on a panel are shown one after the other.
void BlockCoreBase::playNextStatus(BlockType type, BlockAttribute attribute) {
    auto statuses = panelStatuses(type, attribute);
    // Layer and cursor are cleared together, so a present cursor also means a present layer. With
    // no statuses left the cycle just ends.
    if (statuses.empty() || !statusPanelCursor) return;
    int& cursor = *statusPanelCursor;
    // With two statuses the cursor goes 1, 2 and wraps to 0. Since the list is fetched anew each
    // time, this also covers one that has become shorter.
    if (cursor >= static_cast<int>(statuses.size())) cursor = 0;
    statusPanelLayer->playTimeline("stay_" + getStatusPanelAnim(statuses[static_cast<std::size_t>(cursor)]));
    ++cursor;
}

std::string BlockCoreBase::getStatusPanelAnim(StatusPanelStatusNode* status) {
    if (!status) return "";
    const std::string kind = status->getStatus();
    const char* number = kind == "attack" ? "01" : kind == "defense" ? "02" : kind == "heal" ? "03" : "";
    // An attack status gives "01", or "101" when its type is 1. An unknown kind gives an empty
    // string whatever its type, so no lone "10" appears.
    return *number && status->getStatusType() == 1 ? std::string("10") + number : number;
}
