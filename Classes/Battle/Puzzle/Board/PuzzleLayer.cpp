/*
 * Builds the board, takes it down and runs its frame. init registers the battle's PuzzleNode, then
 * makes the pictures, the physics world, the panels' manager and the burst controllers, in an
 * order where later steps use what earlier ones made. Each frame then shows changes, moves the
 * world, updates the manager and the current controller, and last removes the panels that are
 * done. The rest keeps the board's memory of its panels, and their marks, in step with the battle.
 */
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"

#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Block/BlockConditions.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Block/MinimumBlockInfo.h"
#include "Classes/Battle/Puzzle/Board/DimensionShieldLayer.h"
#include "Classes/Battle/Puzzle/Board/PuzzleCondition.h"
#include "Classes/Battle/Puzzle/Board/TutorialPuzzleLayer.h"
#include "Classes/Battle/Puzzle/Burst/BurstControllerBase.h"
#include "Classes/Battle/Puzzle/Skill/BlockChangeAnimation.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/Sprite.h"

#include <box2d/box2d.h>

#include <algorithm>

using Battle::BlockData;
using Battle::PuzzleNode;

namespace {

constexpr float kWidth = 640, kHeight = 483;

bool contains(const std::vector<BlockAttribute>& list, BlockAttribute attribute) {
    return std::find(list.begin(), list.end(), attribute) != list.end();
}

}  // namespace

PuzzleLayer* PuzzleLayer::createForBattle() {
    if (!My::player()->isTutorialBattleCompleted()) return engine::make<TutorialPuzzleLayer>();
    return engine::make<PuzzleLayer>();
}

PuzzleLayer::PuzzleLayer() {
    // Boards are listed in the order of their construction and getCurrent gives the first, so a
    // second board doesn't replace it while it lives. A board is listed even before its init has
    // run.
    boards.push_back(this);
}

PuzzleLayer::~PuzzleLayer() {
    boards.erase(std::find(boards.begin(), boards.end(), this));
    leaveStates();
    requestFrameRate(false);
    blockAnimations.clear();
    // The manager is null when init gave up early or never ran.
    if (blockManager) blockManager->forgetBlocks();
    PuzzleCondition& condition = PuzzleCondition::getInstance();
    if (condition.getPuzzleNode() == puzzleNode) condition.setPuzzleNode(nullptr);
}

bool PuzzleLayer::init() {
    if (!Layer::init()) return false;
    setContentSize(Size(kWidth, kHeight));
    puzzleNode = PuzzleNode::getInstance();
    PuzzleCondition::getInstance().setPuzzleNode(puzzleNode);
    initBackGround();
    initFeverBackgroundEffect();
    // The walls are bodies in the world and the manager is handed a pointer to it, so the world
    // has to exist before both.
    initWorld();
    createWalls();
    createBlockManager();
    initBurstControllers();
    registBattleState();
    setTouchMode(engine::TouchMode::oneByOne);
    return true;
}

void PuzzleLayer::createBlockManager() {
    // The manager is stored before its init runs, so getBlockManager already gives it to code that
    // init calls with this board.
    blockManager.reset(BlockManager::create());
    blockManager->init(this, world.get());
}

void PuzzleLayer::initBackGround() {
    auto add = [this](const char* file, Vec2 anchor, Vec2 position, int z) {
        auto* sprite = engine::Sprite::create(file);
        sprite->setAnchorPoint(anchor);
        sprite->setPosition(position);
        addChild(sprite, z);
        return sprite;
    };
    constexpr float kBottom = -70;
    float middle = kWidth / 2;
    auto* stage = add("Battle/bgi_PuzzleStage.png", {0.5f, 0}, {middle, kBottom}, 100);
    add("Battle/bgi_img.png", {0.5f, 0}, {middle, kBottom + 150}, 101);
    // The side walls stand against the stage's edges, whatever the width of its picture: the left
    // one is anchored by its right edge and the right one by its left. A stage 640 wide puts them
    // at x = 0 and x = 640.
    float half = stage->getContentSize().width / 2;
    add("Battle/bgi_SideWall.png", {1, 0}, {middle - half, kBottom}, 400);
    add("Battle/bgi_SideWall.png", {0, 0}, {middle + half, kBottom}, 400);
    footer = add("Battle/bgi_FooterRound.png", {0.5f, 0}, {middle, kBottom}, 300);
}

void PuzzleLayer::update(float seconds) {
    updateBlockAnimations(seconds);
    frameHook();
    if (paused) return;
    stepWorld(seconds);
    postStepHook();
    blockManager->update(seconds);
    currentController->update(seconds);
    // Comes last, so that panels which the manager or the controller has finished with in this
    // frame leave in the same frame. While the board is paused none are removed.
    removeDestroyedBlocks();
}

void PuzzleLayer::removeDestroyedBlocks() {
    const auto& blocks = blockManager->allBlocks();
    for (auto next = blocks.begin(); next != blocks.end();) {
        // The iterator moves on before its entry can be erased, and the RefPtr keeps the panel
        // alive until both calls below are through with it.
        RefPtr<Block> block = (next++)->second;
        // A panel whose changes are still being shown stays, and is looked at again in the next
        // frame.
        if (!block->canDestroy() || blockAnimations.count(block->data.getSerialId())) continue;
        forgetBlock(block);
        blockManager->removeBlock(block);
    }
}

void PuzzleLayer::forgetBlock(Block* block) {
    getBurstController(ControllerType::Sequential)->detachBlockControl(block);
    // heldBlock, highlightedDarkBlock and chainBlocks are plain pointers that don't keep a panel
    // alive. Left in place, they would dangle once the panel is freed.
    if (heldBlock == block) heldBlock = nullptr;
    if (highlightedDarkBlock == block) highlightedDarkBlock = nullptr;
    chainBlocks.erase(std::remove(chainBlocks.begin(), chainBlocks.end(), block), chainBlocks.end());
    // These two lists do hold their panels, so without this a removed panel would live on as a
    // target of the laser or of a skill.
    for (Blocks* list : {&laserTargets, &situationTargets}) {
        list->erase(std::remove(list->begin(), list->end(), block), list->end());
    }
}

void PuzzleLayer::hideFooterRound() {
    if (footer) footer->setVisible(false);
}

void PuzzleLayer::OnEventCallback(Node*, const std::string& name) {
    auto* audio = Quorvane::AudioManager::getInstance();
    if (name == "DarkSound") audio->playEffectFrameMax("change_block", 1);
    if (name == "PANEL_BREAK_NEXT") audio->playEffectFrameMax("sse_PanelBreak_01", 5);
}

void PuzzleLayer::setBrokenBlockKinds(std::vector<Battle::MinimumBlockInfo> kinds) {
    brokenBlockKinds = std::move(kinds);
}

std::vector<BlockData> PuzzleLayer::collectBlockData() const {
    std::vector<BlockData> records;
    records.reserve(blockManager->allBlocks().size());
    for (auto& [id, block] : blockManager->allBlocks()) {
        records.push_back(block->data);
        // The body knows the current angle. It goes into the copy only, and a panel without a body
        // keeps the angle of its record.
        if (block->data.body) records.back().setAngle(block->data.body->GetAngle());
    }
    return records;
}

// Sets each mark afresh from the statuses in force, first off and then on where it applies, so a
// mark goes away once its status has ended. Calling it again does no harm to the result; null is
// ignored.
void PuzzleLayer::applyBlockStatusMarks(Block* block) {
    if (!block) return;
    BlockType type = block->getBlockType();
    BlockAttribute color = block->getBlockAttribute();
    block->setGrayOut(false);
    // A seal that has been lifted stays to be seen until its end is shown.
    if (BlockConditions::DisPanel::isTargetType(type) &&
        puzzleNode->isDisPanelAttribute(color, !pendingDisPanelLifts.empty())) {
        block->setGrayOut(true);
    }
    block->setDisBomb(false);
    if (type == BlockType::CrackBomb && contains(puzzleNode->getDisBombAttributes(), color)) {
        block->setDisBomb(true);
    }
    block->setDarkOut(puzzleNode->isDarkPanelActive());
    block->setEnhanced(false);
    if (puzzleNode->isEnhancedBlockType(type, color)) {
        block->data.enhanceValue = puzzleNode->getEnhanceBlockValue(type, color);
        block->setEnhanced(true);
    }
    auto* status = puzzleNode->findStatusPanelStatus(type, color);
    // Without a matching status this passes false and null, which takes the place of an earlier
    // status.
    block->setStatusEnhanced(status != nullptr, status);
    // Comes after all the marks, so the panel is told once, with the whole new state in place.
    block->onUpdateBlockStatus();
}
