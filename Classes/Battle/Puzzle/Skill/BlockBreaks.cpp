// Skills that break panels without a tap: parts of PuzzleLayer.
#include "Classes/Battle/Common/Skill/Board/Break/BlockBreakDamageSkillNode.h"
#include "Classes/Battle/Common/Skill/Board/Break/BlockBreakSkillNodeBase.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Block/BlockUtility.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/Puzzle/Skill/PuzzleSkillInfo.h"
#include "Classes/Battle/Puzzle/Skill/SkillMessage.h"
#include "Classes/Battle/View/Effect/BattleEffectLayer.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "Classes/models/Battle/RandomGenerator.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/Eases.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"

#include <algorithm>

using Battle::BattleManager;
using Drelm::Framework::UI::UILayer;
namespace MessageType = Battle::MessageType;

namespace {

constexpr float kSkillEndDelay = 0.2f;

// So many of them in the order drawn; all, in their own order, for 0 and less.
std::vector<Block*> choose(std::vector<Block*> blocks, int count) {
    // Testing for 0 and less first keeps a negative count from turning into a huge size_t. When
    // every panel is wanted, no random number is drawn.
    if (count <= 0 || static_cast<std::size_t>(count) >= blocks.size()) return blocks;
    std::vector<Block*> chosen;
    // Each panel drawn leaves the pool, so none can come twice. With A, B, C, D and a count of 2,
    // a draw of 2 takes C, and the next draw is among A, B, D. As count is below the pool's size
    // here, the pool can't run empty.
    for (int i = 0; i < count; ++i) {
        auto next =
            blocks.begin() +
            RandomGenerator::ofBoard(RandomKey::Battle)->getRandomInt(static_cast<int>(blocks.size()));
        chosen.push_back(*next);
        blocks.erase(next);
    }
    return chosen;
}

// A word other than these four matches no panel.
bool hasStatus(Block* block, const std::string& status) {
    return (status == "dis" && block->data.grayOut) || (status == "dark" && block->data.darkOut) ||
           (status == "protect" && block->isFrozenStatus()) || (status == "enhance" && block->data.enhanced);
}

}  // namespace

// Breaks the panels of one colour at once, without the burst effect of startBlockBreak(). The
// skill is told the number before the end is scheduled, even when it is 0; without a skill node
// the end still comes.
void PuzzleLayer::onBlockBreakDamageSkill(const SkillRequest& request) {
    const Message& message = *request->getFirstMessage();
    int count = 0;
    for (Block* block :
         blockManager->getBlocks(static_cast<BlockAttribute>(skillValue<int>(message, "block_attribute")))) {
        if (block->getBlockType() == BlockType::Bomb || block->getBlockType() == BlockType::Durable) continue;
        block->vanish();
        ++count;
    }
    // Bomb and Durable panels were skipped and stay, so they must not be counted. Of 7 panels of
    // the colour with one of each among them, 5 vanish and 5 are asked for.
    refillBlocks(count);
    stepWorldOnce();
    if (auto* skill = skillValue<Battle::BlockBreakDamageSkillNode*>(message, "skill")) {
        skill->onBlockBreak(count);
    }
    runLater(0.16f, [this] { onPuzzleSkillEnd(); });
}

// Breaks nothing itself: it counts the panels that fit and hands the number to the skill node. The
// breaking is done by startBlockBreak(), which picks its panels itself unless situationTargets
// holds some.
void PuzzleLayer::onBlockBreakSkill(const SkillRequest& request) {
    const Message& message = *request->getFirstMessage();
    const bool isSituation = message.GetType() == MessageType::PuzzleSituation;
    // startBlockBreak() prefers this list to its own choice, so entries from an earlier skill
    // would burst in place of the new ones.
    situationTargets.clear();
    std::vector<Block*> blocks = collectTargetBlocks(
        skillValue<Names>(message, "type_list"), skillValue<Names>(message, "ignore_list"),
        skillValue<std::string>(message, "block_color"),
        isSituation ? "normal" : skillValue<std::string>(message, "block_status"));
    // A count of 0 or less means all. With 12 found, 5 gives 5, while 20 and 0 both give 12.
    const int found = static_cast<int>(blocks.size()), most = skillValue<int>(message, "count");
    const int count = most > 0 ? std::min(most, found) : found;
    auto* invoker = skillValue<Battle::CharacterNode*>(message, "invoker");
    auto* skill = skillValue<Battle::BlockBreakSkillNodeBase*>(message, "skill");
    // The skill node is given these very panels, so the draw is kept for startBlockBreak(); a
    // second draw there could pick others. When all are taken there is nothing to remember and the
    // list stays empty.
    if (isSituation && count < found) {
        blocks = choose(std::move(blocks), count);
        situationTargets.assign(blocks.begin(), blocks.end());
    }
    if (!skill) {  // who else would end it?
        onPuzzleSkillEnd();
    } else if (isSituation) {
        skill->onBlockBreakList(invoker, count, blocks);
    } else {
        skill->onBlockBreak(invoker, count);
    }
}

void PuzzleLayer::onBlockBreakOnlySkill(const SkillRequest& request) {
    const Message& message = *request->getFirstMessage();
    std::vector<BlockAttribute> colors;
    for (const std::string& name : skillValue<Names>(message, "color_list")) {
        colors.push_back(BlockUtility::getBlockAttribute(name));
    }
    // A word that is no colour stands for all.
    const bool isAny =
        colors.empty() || std::find(colors.begin(), colors.end(), BlockAttribute::None) != colors.end();
    std::vector<Block*> blocks =
        isAny ? blockManager->getBlocks([](Block*) { return true; }) : blockManager->getBlocks(colors);
    // Special panels stay, even when their colour was asked for.
    blocks.erase(std::remove_if(blocks.begin(), blocks.end(),
                                [](Block* block) { return block->getBlockType() != BlockType::Normal; }),
                 blocks.end());
    blocks = choose(std::move(blocks), skillValue<int>(message, "count"));
    for (Block* block : blocks) {
        Quorvane::AudioManager::getInstance()->playEffectFrameMax("sse_PanelBreak_01", 5);
        block->vanish();
    }
    // The number after choose(), so that as many panels come as went.
    refillBlocks(static_cast<int>(blocks.size()));
    stepWorldOnce();
    endSkillAfterRefill();
}

// Looks again every 0.1 seconds until no new panels are waiting to be made, then ends the skill.
// Each look is a fresh timer, so the calls don't nest.
void PuzzleLayer::endSkillAfterRefill() {
    runLater(0.1f, [this] {
        // Behind the fever's board no panels fall.
        if (blockManager->isReserveGenerateBlock() && isVisible()) {
            endSkillAfterRefill();
        } else {
            onPuzzleSkillEnd();
        }
    });
}

std::vector<Block*> PuzzleLayer::collectTargetBlocks(const Names& types, const Names& ignored,
                                                     const std::string& color, const std::string& status) {
    const BlockAttribute attribute = BlockUtility::getBlockAttribute(color);
    const bool isAnyType = !types.empty() && types.front() == "block_all";
    const bool isNoType = types.empty() || types.front() == "block_nothing";
    return blockManager->getBlocks([&](Block* block) {
        // Comes before the other tests: a panel that is busy, about to go or on the ignore list is
        // refused even if its status fits.
        if (block->getCurrentState() != Block::BlockState::Idle || block->canDestroy() ||
            BlockUtility::containsTargetBlock(block, ignored)) {
            return false;
        }
        // A fitting status is enough by itself, whatever the type and colour. With "block_all", a
        // red colour and "enhance", the result is all enhanced panels plus all red ones; with
        // "block_nothing" it is the enhanced ones alone.
        if (status != "normal" && hasStatus(block, status)) return true;
        if (isNoType || (attribute != BlockAttribute::None && block->getBlockAttribute() != attribute)) {
            return false;
        }
        return isAnyType || BlockUtility::containsTargetBlock(block, types);
    });
}

// Chooses the panels, plays their burst and ends the skill afterwards. The callback gets the world
// positions of the panels broken.
void PuzzleLayer::startBlockBreak(bool bright, const Names& types, const Names& ignored,
                                  const std::string& color, int count,
                                  std::function<void(const Positions&)> done, const std::string& status) {
    std::vector<Block*> blocks = choose(collectTargetBlocks(types, ignored, color, status), count);
    // Targets fixed by onBlockBreakSkill() replace the choice made above, less those that have
    // left the board since.
    if (!situationTargets.empty()) {
        blocks.clear();
        for (Block* block : situationTargets) {
            if (block->isOnBoard()) blocks.push_back(block);
        }
    }
    // No effect will run to end the skill later, so it ends here, after the callback has had its
    // empty list.
    if (blocks.empty()) {
        if (done) done({});
        onPuzzleSkillEnd();
        return;
    }
    showBlockBreakEffect(blocks, bright, [this, done = std::move(done)](const Positions& points) {
        if (done) done(points);
        startPuzzleSituationAttack();
    });
}

void PuzzleLayer::startPuzzleSituationAttack() {
    // The effect's callback comes just before the refill in showBlockBreakEffect(). The delay puts
    // the skill's end after that refill.
    runLater(kSkillEndDelay, [this] { onPuzzleSkillEnd(); });
}

// Works in two timed steps: the panels start to shrink after 0.016 seconds, and 1.1 seconds later
// the callback runs and the board is refilled. The list is copied into the first step, because the
// caller's vector may be gone by then.
void PuzzleLayer::showBlockBreakEffect(const std::vector<Block*>& blocks, bool bright,
                                       std::function<void(const Positions&)> done) {
    startFeverBackgroundLoop();
    runLater(0.016f,
             [this, bright, done = std::move(done), held = Blocks(blocks.begin(), blocks.end())]() mutable {
                 Positions points;
                 std::vector<BurstBlockInfo> records;
                 for (Block* block : held) {
                     // A panel can leave the board before this step runs. It gets no position, and
                     // since the refill counts positions, it isn't replaced twice: 6 panels with
                     // one gone give 5 positions and 5 new panels.
                     if (!block->isOnBoard()) continue;
                     points.push_back(convertToWorldSpace(block->getPosition()));
                     breakBlock(block, bright, points.back());
                     if (block->getBlockType() != BlockType::Bomb || !bright) continue;
                     BurstBlockInfo record;
                     record.init(block);
                     // A greyed-out crash panel is reported too, with a status of its own,
                     // although breakBlock() shows no explosion for it.
                     record.burstStatus = block->data.grayOut ? 0xFFE0 : 0xFFF0;
                     records.push_back(record);
                 }
                 auto* scene = Battle::BattleSceneBase::getInstance();
                 if (scene && !records.empty()) scene->onBurstBlocks(records);
                 // Longer than the 0.5 seconds of shrinking in breakBlock(), so the old panels are
                 // destroyed before new ones are asked for.
                 runLater(1.1f, [this, points = std::move(points), done = std::move(done)] {
                     done(points);
                     refillBlocks(static_cast<int>(points.size()));
                     stepWorldOnce();
                     playFeverBackgroundWhiteout(false);
                 });
             });
}

// It shrinks, and a crash panel goes off then.
void PuzzleLayer::breakBlock(Block* block, bool bright, Vec2 worldPosition) {
    auto* scene = Battle::BattleSceneBase::getInstance();
    auto* effects = scene ? scene->getEffectLayer() : nullptr;
    // Without an effect layer there is no impact picture, but the panel still shrinks and goes.
    UILayer* impact = !effects ? nullptr
                               : Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
                                     bright ? "asset/interface/effect/skl_PanelBreak_impact.ccbi"
                                            : "asset/interface/effect/skl_PanelBreak_impact_dark.ccbi");
    if (impact) {
        impact->setScale(0.8f);
        impact->setPosition(worldPosition);
        impact->AddDelegate(this);
        impact->setRemoveByComplete(true);
        effects->addChild(impact);
    }
    // Runs half a second later: the RefPtr keeps the panel alive until then, and the scene is
    // looked up again because it may have gone. The panel is destroyed whether or not it explodes.
    const auto end = [block = RefPtr<Block>(block), bright, worldPosition] {
        auto* battle = Battle::BattleSceneBase::getInstance();
        const bool explodes = block->getBlockType() == BlockType::Bomb && bright && !block->data.grayOut;
        if (explodes && battle && battle->getEffectLayer()) {
            battle->getEffectLayer()->startExplosionBombBlockAnimation(worldPosition,
                                                                       block->data.getUnitIndex());
        }
        block->coercionDestroy();
    };
    block->runAction(engine::Sequence::create(engine::EaseBackIn::create(engine::ScaleTo::create(0.5f, 0)),
                                              engine::CallFunc::create(end)));
}
