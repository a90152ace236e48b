/*
 * Ties each step of the guided battle to the kind of tap it waits for, and holds the board to
 * that. grayout() lights a target, making one where none is in reach, and leaves its marks on the
 * blocks; tryout() reads those marks for the red, blue and crash steps, so grayout() has to run
 * first. A touch is checked at first contact and again on release, and an allowed release clears
 * the marks before PuzzleLayer handles it. If no burst follows, the board is greyed anew.
 */
#include "Classes/Battle/Puzzle/Board/TutorialPuzzleLayer.h"

#include "Classes/Battle/Common/Node/TutorialBattleNode.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Block/TutorialBlock.h"
#include "Classes/Battle/Puzzle/Burst/BurstControllerBase.h"
#include "Classes/Battle/Puzzle/Burst/NormalChainProbe.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "Classes/View/Guide/TutorialArrow.h"
#include "Classes/View/Guide/TutorialDialogLayer.h"
#include "libs/Quorvane/Text/Localized.h"

#include <algorithm>
#include <limits>

namespace {

// What a step lets the player tap.
enum class Wanted { Anything, Red, Crash, Blue, BlueFarFromCrash, Heal, Nothing };

struct TapLesson {
    int step;
    Wanted wanted;
    const char* advice;  // after a wrong tap; null: none
};
// Steps that have no row here leave the board free. Each step has one row at most, as the search
// stops at the first match.
constexpr TapLesson kLessons[] = {
    {4, Wanted::Red, "TutorialBattleState_1_1_3"},
    {7, Wanted::Red, "TutorialBattleState_1_1_6"},
    {10, Wanted::Red, "TutorialBattleState_1_1_9"},
    {16, Wanted::Crash, nullptr},
    {17, Wanted::Blue, nullptr},
    {18, Wanted::Crash, nullptr},
    {23, Wanted::Crash, nullptr},
    {24, Wanted::BlueFarFromCrash, nullptr},
    {25, Wanted::BlueFarFromCrash, nullptr},
    {42, Wanted::Heal, "TutorialBattleState_1_3_11"},
    {43, Wanted::Heal, "TutorialBattleState_1_3_11"},
    {44, Wanted::Heal, "TutorialBattleState_1_3_11"},
    {49, Wanted::Nothing, "TutorialBattleState_2_2_2"},
};

// The step is read afresh on each call, so a touch that begins in one step and ends in the next is
// judged on release by the new one.
TapLesson currentLesson() {
    const int step = Battle::TutorialBattleNode::getCurrentState();
    for (const TapLesson& lesson : kLessons) {
        if (lesson.step == step) return lesson;
    }
    return {step, Wanted::Anything, nullptr};
}

// The cast is unchecked: it relies on this board holding only TutorialBlock objects.
TutorialBlock* asLesson(Block* block) {
    return static_cast<TutorialBlock*>(block);
}

}  // namespace

// Only step 1 replaces the panels; a later step keeps the board as it is. In both cases panels may
// move again afterwards.
void TutorialPuzzleLayer::resetBlocks() {
    if (Battle::TutorialBattleNode::getCurrentState() == 1) {
        // A resumed battle has brought its panels.
        while (!blockManager->allBlocks().empty()) {
            // The reference keeps the block alive until both calls are done with it. begin() is
            // fetched anew each round, because removing an entry ends the life of its iterator.
            const RefPtr<Block> block = blockManager->allBlocks().begin()->second;
            forgetBlock(block);
            blockManager->removeBlock(block);
        }
        const Size size = getContentSize();
        // The area starts 200 above the bottom and is as high as the layer, so it reaches 200
        // beyond the upper edge.
        blockManager->generateBlocksWithinArea(Rect(0, 200, size.width, size.height),
                                               blockManager->getBlockMax(), BlockType::Normal);
    }
    worldAtRest = false;
}

// ---- What is lit ----

void TutorialPuzzleLayer::grayout() {
    // Steps that want anything or nothing return without touching grey marks or arrow, and
    // tryout() decides them without looking at the marks.
    Block* lit = nullptr;
    switch (currentLesson().wanted) {
        case Wanted::Anything:
        case Wanted::Nothing:
            return;
        case Wanted::Heal:
            // Heal differs from the other lessons: each heal panel is lit, not one target with its
            // chain. makeHealPanels() returns nothing, hence the second search for a panel to
            // point at.
            if (!findHealPanel()) makeHealPanels();
            for (auto& [id, block] : blockManager->allBlocks())
                asLesson(block)->setGrayout(block->getBlockAttribute() != BlockAttribute::Heal);
            lit = findHealPanel();
            return TutorialArrow::show(lit, TutorialArrow::Direction::Above);
        case Wanted::Red:
            lit = findNormalPanel(BlockAttribute::Red);
            if (!lit) lit = makePanel(BlockAttribute::Red);
            break;
        case Wanted::Blue:
            lit = findNormalPanel(BlockAttribute::Blue);
            if (!lit) lit = makePanel(BlockAttribute::Blue);
            break;
        case Wanted::BlueFarFromCrash:
            // Without a crash panel the search falls back to the last blue one. A blue panel made
            // in the next line isn't checked for distance.
            lit = findFarthestPanel(BlockAttribute::Blue, findCrashPanel());
            if (!lit) lit = makePanel(BlockAttribute::Blue);
            break;
        case Wanted::Crash:
            lit = findCrashPanel();
            if (!lit) lit = makeCrashPanel();
            break;
    }
    // All go grey first and the target is cleared after that, so panels lit by an earlier call
    // don't stay lit.
    setAllGray(true);
    if (!lit) return;
    if (lit->getBlockType() == BlockType::Normal) {  // with all that a tap on it breaks
        // The probe finds the chain without bursting it. The chain state is reset on each panel,
        // since this was no real tap.
        for (Block* block : NormalChainProbe().probeTap(lit, true)) {
            asLesson(block)->setGrayout(false);
            block->resetChain();
        }
    }
    // A crash panel skips the probe above, so it needs its own clearing.
    asLesson(lit)->setGrayout(false);
    TutorialArrow::show(lit, TutorialArrow::Direction::Above);
}

void TutorialPuzzleLayer::setAllGray(bool on) {
    for (auto& [id, block] : blockManager->allBlocks()) asLesson(block)->setGrayout(on);
}

// onTouchMoved() takes a grey panel as the sign that a lesson limits the taps.
bool TutorialPuzzleLayer::isAnyGray() const {
    const auto& blocks = blockManager->allBlocks();
    return std::any_of(blocks.begin(), blocks.end(),
                       [](const auto& entry) { return asLesson(entry.second)->isGrayout(); });
}

// The topmost ones of a full board lie behind the units.
std::vector<Block*> TutorialPuzzleLayer::panelsInReach(BlockType type) const {
    // A panel counts only if its centre is lower than a quarter of its drawn diameter below the
    // upper edge: at a diameter of 100, at least 25 below. Only idle panels qualify, so the arrow
    // doesn't point at one that is about to burst.
    const float top = getContentSize().height - Block::kDiameter * Block::BlockScale / 4;
    return blockManager->getBlocks([type, top](Block* block) {
        return block->getBlockType() == type && block->getCurrentState() == Block::BlockState::Idle &&
               block->getPositionY() < top;
    });
}

Block* TutorialPuzzleLayer::findCrashPanel() const {
    const auto found = panelsInReach(BlockType::Bomb);
    return found.empty() ? nullptr : found.front();
}

Block* TutorialPuzzleLayer::findHealPanel() const {
    const auto found = BlockManager::getBlocksInRange(BlockAttribute::Heal, panelsInReach(BlockType::Normal));
    return found.empty() ? nullptr : found.back();
}

Block* TutorialPuzzleLayer::findNormalPanel(BlockAttribute color) const {
    const auto found = BlockManager::getBlocksInRange(color, panelsInReach(BlockType::Normal));
    return found.empty() ? nullptr : found.front();
}

// With no panel to measure from, the last match is taken. Of several equally far ones, the first
// wins.
Block* TutorialPuzzleLayer::findFarthestPanel(BlockAttribute color, const Block* from) const {
    const auto found = BlockManager::getBlocksInRange(color, panelsInReach(BlockType::Normal));
    if (found.empty()) return nullptr;
    if (!from) return found.back();
    return *std::max_element(found.begin(), found.end(), [from](const Block* a, const Block* b) {
        return a->getPosition().distance(from->getPosition()) <
               b->getPosition().distance(from->getPosition());
    });
}

// ---- What is missing ----

Block* TutorialPuzzleLayer::makePanel(BlockAttribute color) {
    // Recolours a normal panel instead of adding one, so the number of panels stays the same. The
    // result is null if no normal panel is in reach.
    const auto panels = panelsInReach(BlockType::Normal);
    if (panels.empty()) return nullptr;
    panels.front()->data.setAttribute(color);
    panels.front()->updateAppearance();
    return panels.front();
}

// The unit in front gets it.
Block* TutorialPuzzleLayer::makeCrashPanel() {
    constexpr unsigned kValue = 8;
    const Battle::UnitNode* owner = Battle::PartyNode::currentUnit();
    const auto panels = panelsInReach(BlockType::Normal);
    if (panels.empty() || !owner) return nullptr;
    // A reference, so that the changes land in the panel itself; the new look is drawn once the
    // record is complete.
    Battle::BlockData& record = panels.front()->data;
    record.setType(BlockType::Bomb);
    record.setAttribute(owner->getAttribute());
    record.setUnitIndex(owner->getIndex());
    record.setBlockValue(kValue);
    panels.front()->updateAppearance();
    return panels.front();
}

// Of the rarest colour, so that the others keep their chains.
void TutorialPuzzleLayer::makeHealPanels() {
    std::vector<Block*> rarest;
    for (BlockAttribute color :
         {BlockAttribute::Red, BlockAttribute::Blue, BlockAttribute::Green, BlockAttribute::Yellow}) {
        auto panels = BlockManager::getBlocksInRange(color, panelsInReach(BlockType::Normal));
        // Colours without panels are skipped, and a tie keeps the earlier colour: with 5 red, 3
        // blue, 3 green and no yellow, the blue ones turn into heal panels.
        if (!panels.empty() && (rarest.empty() || panels.size() < rarest.size())) rarest = std::move(panels);
    }
    for (Block* block : rarest) {
        block->data.setAttribute(BlockAttribute::Heal);
        block->updateAppearance();
    }
}

// ---- The finger ----

bool TutorialPuzzleLayer::tryout(Block* block) {
    const TapLesson lesson = currentLesson();
    bool isAllowed = true;
    switch (lesson.wanted) {
        case Wanted::Anything:
            break;
        case Wanted::Nothing:
            isAllowed = false;
            break;
        case Wanted::BlueFarFromCrash:  // any will do
            // Goes by colour and not by the grey marks, so a blue panel passes even when the arrow
            // points at another.
            isAllowed = block->getBlockAttribute() == BlockAttribute::Blue;
            break;
        case Wanted::Heal:
            isAllowed = block->getBlockAttribute() == BlockAttribute::Heal;
            break;
        default:
            // For red, blue and crash steps the marks from grayout() decide, so any panel of the
            // lit chain passes, not just the one under the arrow.
            isAllowed = !asLesson(block)->isGrayout();
    }
    if (isAllowed) return true;
    // Callers take the empty heldBlock as a refused touch: onTouchBegan() then doesn't stop the
    // panels.
    heldBlock = nullptr;
    if (lesson.advice) showAdvice(lesson.advice);
    return false;
}

void TutorialPuzzleLayer::showAdvice(const char* key) {
    // The colour has an alpha of 0, so the dialog doesn't darken the board behind it.
    auto* dialog = TutorialDialogLayer::showDialog(Quorvane::Localized::textOf("BattleScene", key), nullptr,
                                                   engine::Color4B(0, 0, 0, 0));
    if (dialog) dialog->setTag(Battle::BattleSceneBase::kWindowTag);
}

void TutorialPuzzleLayer::endPreview() {
    endControllerCrackPreview(ControllerType::Sequential);
    heldBlock = nullptr;
}

// PuzzleLayer hears of the first panel only if the step allows it; a refused one starts nothing
// there.
void TutorialPuzzleLayer::onTouchedFirstBlock(Block* block) {
    if (block && tryout(block)) PuzzleLayer::onTouchedFirstBlock(block);
}

bool TutorialPuzzleLayer::onTouchBegan(Touch* touch, Event* event) {
    const bool isTaken = PuzzleLayer::onTouchBegan(touch, event);
    // checkUpdatableWorld() answers no from here on, until the touch ends or is cancelled. A touch
    // that holds no panel leaves the board moving.
    if (isTaken && heldBlock) worldAtRest = true;
    return isTaken;
}

void TutorialPuzzleLayer::onTouchMoved(Touch* touch, Event* event) {
    const Block* before = heldBlock;
    if (!before) return;
    PuzzleLayer::onTouchMoved(touch, event);
    // A changed heldBlock means that the finger has slid off its panel. On a free board that is
    // fine; in a lesson the preview ends, the target is lit again and advice appears. The old
    // pointer is only compared, never followed.
    if (heldBlock == before || !isAnyGray()) return;
    endPreview();
    grayout();
    showAdvice("TutorialBattleState_1_1_4");
}

void TutorialPuzzleLayer::onTouchEnded(Touch* touch, Event* event) {
    worldAtRest = false;
    const bool isAllowed = heldBlock && tryout(heldBlock);
    if (isAllowed) {
        // Marks and arrow go before PuzzleLayer handles the release, so the burst runs on a board
        // without grey panels.
        setAllGray(false);
        TutorialArrow::hide();
        blockManager->wakeUpAllBlocks();
    } else if (heldBlock) {
        endPreview();
    }
    // Runs for refused touches too, so that PuzzleLayer can finish them; tryout() has emptied
    // heldBlock by then.
    PuzzleLayer::onTouchEnded(touch, event);
    if (!tapUnderWay) grayout();  // nothing has burst: the lesson still waits
}

void TutorialPuzzleLayer::onTouchCancelled(Touch* touch, Event* event) {
    // Without this the panels would stay frozen after a touch that the system takes away.
    worldAtRest = false;
    PuzzleLayer::onTouchCancelled(touch, event);
}
