// Ice and viruses that skills put on panels, and panels whose time is up: parts of PuzzleLayer.
#include "Classes/Battle/Common/Damage/DamageController.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Block/BlockUtility.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/Puzzle/Skill/PuzzleSkillInfo.h"
#include "Classes/Battle/Puzzle/Skill/SkillMessage.h"
#include "Classes/Battle/View/Effect/BattleEffectLayer.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/PlayTimeline.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/WeakPtr.h"

#include <algorithm>

using Battle::BattleManager;
using Drelm::Framework::UI::UILayer;

namespace {

constexpr int kEffectZ = 1000, kHarmedZ = 700;

// The panels that a message names; `more` goes with the type.
PuzzleLayer::Blocks findTargets(const BlockManager& manager, const Drelm::Framework::Battle::Message& message,
                                BlockType type, BlockType more) {
    // With None as the type, all panels that the manager returns are candidates, whatever their
    // type.
    std::vector<Block*> blocks =
        type == BlockType::None ? manager.getBlocks([](Block*) { return true; }) : manager.getBlocks(type);
    const std::vector<Block*> others = manager.getBlocks(more);
    blocks.insert(blocks.end(), others.begin(), others.end());
    const auto color = skillValue<BlockAttribute>(message, "attribute");
    // None as the attribute leaves the colours mixed. The colour filter has to come before the
    // random draw: with 40 candidates, 12 of them of the wanted colour, and a count of 5, the draw
    // is made among those 12. Drawn first, the five could hold few of that colour or none.
    if (color != BlockAttribute::None) {
        blocks.erase(std::remove_if(blocks.begin(), blocks.end(),
                                    [color](Block* block) { return block->getBlockAttribute() != color; }),
                     blocks.end());
    }
    const int count = skillValue<int>(message, "count");
    // A count of 0 or less means no limit, so each panel that passed the filters stays a target.
    if (count >= 1) blocks = BlockUtility::chooseObjectsRandomly(std::move(blocks), count, true);
    return {blocks.begin(), blocks.end()};
}

// Targets are chosen before the skill's effect plays, and a panel can leave the board in the
// meantime. Each harm therefore passes its list through here at the moment it strikes.
std::vector<Block*> stillOnBoard(const PuzzleLayer::Blocks& blocks) {
    std::vector<Block*> found;
    std::copy_if(blocks.begin(), blocks.end(), std::back_inserter(found),
                 [](Block* block) { return block->isOnBoard(); });
    return found;
}

}  // namespace

// Both panel skills run through here and differ only in prepare. It reads one message, picks the
// targets at once and returns the Harm, a function that strikes them later and takes the callback
// to run at its end.
void PuzzleLayer::harmByMessages(const SkillRequest& request,
                                 const std::function<Harm(const Message& message)>& prepare) {
    std::vector<const Message*> messages;
    for (const auto& message : request->getMessages()) messages.push_back(message.get());
    // harm(end) can call end before it returns, namely when no target is left, so endSkillMessage
    // may run inside this loop. That is why the loop walks its own list of pointers and not the
    // request's.
    for (const Message* message : messages) {
        // The panels are chosen now, whatever the effect takes.
        const Harm harm = prepare(*message);
        const auto end = [this, request, message] { endSkillMessage(request, message); };
        const auto animation = skillValue<std::string>(*message, "animation");
        // Only one side gets end, so a message isn't ended twice. Without an animation the harm
        // itself reports the end; with one, playSkillEffect has it and the harm gets an empty
        // callback.
        if (animation.empty()) {
            harm(end);
        } else {
            playSkillEffect(
                animation, [harm] { harm(nullptr); }, end);
        }
    }
}

void PuzzleLayer::onPanelFrozenSkill(const SkillRequest& request) {
    harmByMessages(request, [this](const Message& message) -> Harm {
        const auto type = skillValue<BlockType>(message, "target");
        // Two targets stand for a pair of types: TimeBomb takes in FixTimeBomb, and Jammer takes
        // in ColorJammer. Other targets add nothing here.
        const BlockType more = type == BlockType::TimeBomb ? BlockType::FixTimeBomb
                               : type == BlockType::Jammer ? BlockType::ColorJammer
                                                           : BlockType::None;
        // The captures are evaluated as the lambda is made, so findTargets and its random draw run
        // during prepare. Only stillOnBoard waits for the strike.
        return [this, blocks = findTargets(*blockManager, message, type, more),
                count = skillValue<int>(message, "break_count")](std::function<void()> done) {
            startPanelFrozen(stillOnBoard(blocks), count, std::move(done));
        };
    });
}

void PuzzleLayer::onPanelVirusSkill(const SkillRequest& request) {
    harmByMessages(request, [this](const Message& message) -> Harm {
        const auto damage = skillValue<std::string>(message, "damage_type");
        const float value = skillValue<float>(message, "val");
        // One number serves two kinds of damage, and the kind not named stays 0. A val of 0.05
        // with "rate" gives rate 0.05 and fix 0; a val of 300.7 with "fix" gives rate 0 and fix
        // 300, as the cast cuts off the fraction.
        return
            [this, rate = damage == "rate" ? value : 0, fix = damage == "fix" ? static_cast<int>(value) : 0,
             blocks = findTargets(*blockManager, message, skillValue<BlockType>(message, "target"),
                                  BlockType::None)](std::function<void()> done) {
                startPanelVirus(stillOnBoard(blocks), rate, fix, std::move(done));
            };
    });
}

void PuzzleLayer::startPanelFrozen(const std::vector<Block*>& blocks, int count, std::function<void()> done) {
    showPanelHarm(
        blocks, "asset/interface/effect/skl_FreezePanel.ccbi",
        [count](Block* block) { block->setFrozenStatus(count); }, std::move(done));
}

void PuzzleLayer::startPanelVirus(const std::vector<Block*>& blocks, float rate, int fix,
                                  std::function<void()> done) {
    // Magnets don't take a virus. If nothing but magnets was hit, the list ends up empty and
    // showPanelHarm reports the end at once.
    std::vector<Block*> targets;
    std::copy_if(blocks.begin(), blocks.end(), std::back_inserter(targets),
                 [](Block* block) { return block->getBlockType() != BlockType::Magnet; });
    showPanelHarm(
        targets, "asset/interface/effect/skl_VirusPanel.ccbi",
        [=](Block* block) { block->setVirusStatus(true, rate, fix); }, std::move(done));
}

// The first panel's end is the end for whoever waits.
void PuzzleLayer::showPanelHarm(const std::vector<Block*>& blocks, const char* layout,
                                const std::function<void(Block*)>& apply, std::function<void()> done) {
    // With no panel there is no timeline to wait for, so done has to be called here or the skill
    // would never end.
    if (blocks.empty()) {
        if (done) done();
        return;
    }
    for (Block* block : blocks) {
        // The picture is placed once, at the panel's present position, and doesn't follow it. The
        // freeze is lifted in the callback below.
        block->setGravityFreeze(true);
        auto* effect = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(layout);
        if (effect) {
            effect->setPosition(block->getPosition());
            effect->setScale(block->getScale());
            effect->setRotation(block->getRotation());
            effect->setRemoveByComplete(true);
            addChild(effect, kEffectZ);
        }
        // Asked for even when the layout gave no picture, since the callback is what lifts the
        // freeze, applies the harm and reports the end. The exchange moves done into the first
        // panel's callback and leaves it empty for the rest: with three panels, the first calls it
        // and the other two have nothing to call. The panel is held by reference, the layer only
        // weakly.
        Drelm::Framework::UI::playTimelineThen(
            effect, "in",
            [board = engine::WeakPtr<PuzzleLayer>(this), block = RefPtr<Block>(block), apply,
             lock = BattleManager::holdState(), done = std::exchange(done, nullptr)] {
                if (!board.get()) return;
                // A panel that left during the timeline gets no status, but done below still runs,
                // because the skill waits for it.
                if (block->isOnBoard()) {
                    block->setGravityFreeze(false);
                    apply(block);
                    block->setLocalZOrder(kHarmedZ);
                }
                if (done) done();
            });
    }
}

// One step a call: first the countdown, then what goes off.
void PuzzleLayer::startGimmickAction() {
    // gimmickRunning stays set over several frames until checkGimmickActionEnd clears it, so calls
    // in between do nothing.
    if (gimmickRunning) return;
    gimmickRunning = true;
    const bool hasCounted = blockManager->gimmickActionCounts[BlockManager::COUNT_DOWN] > 0;
    // As long as the countdown's count is 0, the countdown is started, and if it involves any
    // panel this step ends there. A later step finds the count above 0 and goes on to the
    // explosions. If no panel counts down, the explosions follow in the same call.
    if (!hasCounted && !blockManager->startBlockGimmickAction(BlockManager::COUNT_DOWN).empty()) return;
    actionGimmickTimeBombBurst();
}

bool PuzzleLayer::actionGimmickTimeBombBurst() {
    const std::vector<Block*> bombs = blockManager->startBlockGimmickAction(BlockManager::EXPLODE);
    if (bombs.empty()) return false;
    stepWorldOnce();
    std::vector<BurstBlockInfo> records;
    // The records are taken while the bombs are still visible. The bombs are only hidden here and
    // stay until endTimeBombBurst destroys them.
    for (Block* block : bombs) {
        records.emplace_back().init(block);
        block->setVisible(false);
    }
    BattleManager* battle = BattleManager::getInstance();
    auto* damages = battle ? battle->getDamageController() : nullptr;
    // Their viruses first: who dies is asked after the explosion.
    long long virusDamage = 0;
    // The loop works on a copy of each record, so changes to its fields during the virus sum don't
    // reach the records used for the explosion.
    for (BurstBlockInfo record : records) {
        if (damages && record.block->isVirusStatus()) virusDamage += damages->calcVirusPanelDamege(record);
    }
    // The viruses are added up and strike the party once: two bombs worth 120 and 80 make a single
    // hit of 200. A sum of 0 makes no hit.
    if (virusDamage > 0) Battle::PartyNode::ofBattle()->damaged(virusDamage);
    const int damage = damages ? damages->setTimeBombDamage(records) : 0;

    // Must be set before end can run. Without an effect layer end is called directly below and
    // clears the flag; set afterwards, it would stay true and checkGimmickActionEnd would never
    // get past its first line.
    gimmickExploding = true;
    const auto end = [board = engine::WeakPtr<PuzzleLayer>(this), held = Blocks(bombs.begin(), bombs.end())] {
        if (board.get()) board->endTimeBombBurst(held);
    };
    auto* scene = Battle::BattleSceneBase::getInstance();
    if (scene && scene->getEffectLayer()) {
        scene->getEffectLayer()->explosionTimeBombBlock(damage, records, end);
    } else {
        end();
    }
    return true;
}

// Second half of actionGimmickTimeBombBurst, run when the effect is over. gimmickRunning stays
// true here, because the refilled panels still have to settle.
void PuzzleLayer::endTimeBombBurst(const Blocks& bombs) {
    gimmickExploding = false;
    gimmickWaitsForRest = true;
    for (Block* block : bombs) block->coercionDestroy();
    // As many panels are asked for as bombs were held: three bombs, three new panels.
    refillBlocks(static_cast<int>(bombs.size()));
    stepWorldOnce();
}

void PuzzleLayer::checkGimmickActionEnd() {
    // An explosion is waited out first, then the rest of the board, but only if a burst has asked
    // for that. A countdown alone doesn't wait for the world to rest.
    if (gimmickExploding || (gimmickWaitsForRest && !worldAtRest)) return;
    gimmickWaitsForRest = false;
    // If some panel is still busy, the flag stays true and a later call asks again. Once it is
    // false, startGimmickAction can take its next step.
    gimmickRunning = !blockManager->isAllBlocksStopGimmick();
}
