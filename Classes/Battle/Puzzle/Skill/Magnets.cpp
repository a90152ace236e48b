// Once a turn worms spread and magnets draw panels of their colour, in state 48: parts of PuzzleLayer.
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Block/BlockUtility.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/Puzzle/Skill/BlockChange.h"
#include "Classes/Battle/Puzzle/Skill/BlockChangeAnimation.h"
#include "Classes/models/Battle/RandomGenerator.h"
#include "platform/engine/base/WeakPtr.h"

#include <box2d/box2d.h>

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <set>

using Battle::BattleManager;

namespace {

constexpr int kMagnetZ = 501, kPanelZ = 500;
constexpr float kPullInterval = 0.016f;
constexpr unsigned kPulls = 40;
constexpr float kPullCurve = 4.5f;

// One key for each pair, so a single pull can be stopped without touching the others. Serial ids 3
// and 12 give Magnet03-12. Start and end must build it from the same pair in the same order.
std::string pullKey(const Block* magnet, const Block* attracted) {
    char key[32];
    std::snprintf(key, sizeof key, "Magnet%02d-%02d", magnet->data.getSerialId(),
                  attracted->data.getSerialId());
    return key;
}

// Body and node have to move together, the body in metres and the node in points. The body must
// exist; callers check that first.
void moveBody(Block* block, Vec2 position) {
    b2Body* body = block->data.body;
    const float metre = Block::kPointsPerMetre;
    body->SetTransform({position.x / metre, position.y / metre}, body->GetAngle());
    block->setPosition(position);
}

}  // namespace

void PuzzleLayer::beginInvokeMagnetState() {
    // Skills that come meanwhile wait.
    magnetsActing = skillRunning = true;
    // Both lists are taken before the first change. Worms that arise during this state are in no
    // group and so don't spread until a later turn.
    collectWormBlocks();
    collectMagnetResults();
    applyMagnetAndWorm();
}

// Covers a state that is left early. After a normal finish the call has no effect.
void PuzzleLayer::exitInvokeMagnetState() {
    endMagnetActions();
}

void PuzzleLayer::endMagnetActions() {
    // finishMagnetState and the state's exit both come here. The exchange lets only the first
    // through, so the waiting skills are dispatched once. The flags are cleared before that, since
    // a set skillRunning is what holds skills back.
    if (!std::exchange(magnetsActing, false)) return;
    magnetsDeferred = skillRunning = false;
    dispatchPuzzleSkills();
}

void PuzzleLayer::collectWormBlocks() {
    wormGroups.clear();
    for (Block* worm : blockManager->getBlocks(BlockType::Worm)) {
        // Worms with the same countdown and colour spread together. Three red ones at 2 and a red
        // one at 3 make two groups. Comparing with the first member is enough, as the rest of a
        // group equals it in both.
        auto group = std::find_if(wormGroups.begin(), wormGroups.end(), [worm](const Blocks& known) {
            return known.front()->data.getCountDown() == worm->data.getCountDown() &&
                   known.front()->getBlockAttribute() == worm->getBlockAttribute();
        });
        if (group == wormGroups.end()) group = wormGroups.insert(group, Blocks());
        group->push_back(worm);
    }
}

void PuzzleLayer::collectMagnetResults() {
    magnetResults.clear();
    for (auto& [id, block] : blockManager->allBlocks()) {
        // One entry for each magnet that acts, so two magnets of one colour make two separate
        // changes.
        if (const int count = block->onInvokeMagnet(); count > 0) {
            magnetResults.emplace_back(block->getBlockAttribute(), count);
        }
    }
}

// The hub of state 48. Each pass starts one change, whose callback leads back here: first the worm
// groups one by one, then the magnets' results, and with both lists empty changeBlockByMagnet
// starts the closing animation.
void PuzzleLayer::applyMagnetAndWorm() {
    magnetsDeferred = !blockAnimations.empty();
    // While panels are still being animated nothing is taken from the lists, so a later call
    // continues exactly where this one stopped.
    if (magnetsDeferred) return;
    if (wormGroups.empty()) {
        changeBlockByMagnet(magnetResults);
    } else {
        changeBlockByWorm(wormGroups);
    }
}

void PuzzleLayer::changeBlockByWorm(std::deque<Blocks>& groups) {
    // The group leaves the queue before the change starts, because the callback may come back for
    // the next one. Groups are never empty, so front() is valid below.
    const Blocks worms = std::move(groups.front());
    groups.pop_front();
    refreshBoardMarks();
    for (Block* worm : worms) worm->onInvokeWorm();

    BlockChange change;
    change.newType = BlockType::Worm;
    change.newAttribute = worms.front()->getBlockAttribute();
    for (BlockType type : BlockUtility::getBlockTypeList("block_wormIgnore")) {
        change.ignored.emplace_back(type, BlockAttribute::None);
    }
    // As many new worms are asked for as the group has, with its colour, value and countdown:
    // three worms ask for three more.
    change.count = static_cast<int>(worms.size());
    change.value = static_cast<int>(worms.front()->data.getBlockValue());
    change.invoker = Battle::PartyNode::currentUnit();
    change.minCountDown = static_cast<int>(worms.front()->data.getCountDown());
    changeBlocks(change, [this] { applyMagnetAndWorm(); });
}

void PuzzleLayer::changeBlockByMagnet(std::deque<std::pair<BlockAttribute, int>>& results) {
    if (results.empty()) {
        activateMagnetPanel("Blink", [this] { removeSpentMagnets(); });
        return;
    }
    const auto [color, count] = results.front();
    results.pop_front();
    refreshBoardMarks();
    BlockChange change;
    change.newAttribute = color;
    change.targetType = BlockType::Normal;
    // Normal panels that already have the colour are left out, so the count isn't spent on changes
    // nobody would see.
    change.ignored = {{BlockType::Normal, color}};
    change.count = count;
    change.invoker = Battle::PartyNode::currentUnit();
    changeBlocks(change, [this] { applyMagnetAndWorm(); });
}

// Each magnet plays the given timeline, then "Attract" while the panels are pulled, then
// "Variance". The magnets run side by side, and done is called once, after the last of them.
void PuzzleLayer::activateMagnetPanel(const std::string& timeline, std::function<void()> done) {
    Blocks all;
    std::vector<RefPtr<Block>> magnets;
    std::set<BlockAttribute> colors;
    for (auto& [id, block] : blockManager->allBlocks()) {
        all.emplace_back(block);
        // One magnet acts for each colour. The insert must stay the last test: placed earlier, a
        // spent magnet with countdown 0 could claim the colour and keep a live one from acting.
        if (block->isValidMagnet() && block->data.getCountDown() != 0 &&
            colors.insert(block->getBlockAttribute()).second) {
            magnets.emplace_back(block);
        }
    }
    const auto end = [this, done = std::move(done)] {
        if (done) done();
        refreshBoardMarks();
    };
    if (magnets.empty()) {
        end();
        return;
    }
    // Shared by the callbacks of all magnets. With two magnets it goes from 2 to 1 to 0, and only
    // the one that reaches 0 calls end.
    const auto waiting = std::make_shared<std::size_t>(magnets.size());
    for (const RefPtr<Block>& magnet : magnets) {
        magnet->setDarkOut(false);
        magnet->setLocalZOrder(kMagnetZ);
        playMagnet(magnet, timeline, [this, magnet, all, waiting, end] {
            restWorld();
            // The list dates from the start of the animation, so isAttracted checks again that a
            // panel is on the board and has a body.
            for (Block* block : all) {
                if (block != magnet && isAttracted(magnet, block)) startAttractAnimation(magnet, block);
            }
            playMagnet(magnet, "Attract", [this, magnet, all, waiting, end] {
                for (Block* block : all) {
                    if (isAttracted(magnet, block)) endAttractAnimation(magnet, block);
                }
                stepWorldOnce();
                playMagnet(magnet, "Variance", [magnet, waiting, end] {
                    magnet->setLocalZOrder(kPanelZ);
                    if (--*waiting == 0) end();
                });
            });
        });
    }
}

// The magnet may go meanwhile: then its part goes on without pictures.
void PuzzleLayer::playMagnet(Block* magnet, const std::string& timeline, std::function<void()> done) {
    // Skipping the callback would leave the counter in activateMagnetPanel above 0, and the state
    // would never end.
    if (!magnet->isOnBoard()) {
        runLater(0, std::move(done));
        return;
    }
    magnet->playTimeLine(timeline, [board = engine::WeakPtr<PuzzleLayer>(this), done = std::move(done)] {
        if (board.get()) done();
    });
}

bool PuzzleLayer::isAttracted(const Block* magnet, const Block* block) {
    return block->isOnBoard() && block->data.body &&
           block->getBlockAttribute() == magnet->getBlockAttribute();
}

void PuzzleLayer::startAttractAnimation(Block* magnet, Block* attracted) {
    const Vec2 start = attracted->getPosition(), way = magnet->getPosition() - start;
    const float length = way.length();
    // Set even for a panel already at the magnet's place, where no pull is scheduled. The length
    // check keeps the pull from dividing by 0.
    attracted->setGravityFreeze(true);
    if (length <= 0) return;
    const auto pull = [=, block = RefPtr<Block>(attracted)](float seconds) {
        if (!block->data.body) return;
        const float gone = (block->getPosition() - start).length();
        // The time is worked back from the distance covered, then one step is added; a step of
        // 0.016 seconds adds 0.025. A panel 4.4 percent of the way along is at time 0.5, moves to
        // 0.525 and so to about 5.5 percent. The curve starts slowly and ends fast.
        const float time = std::pow(gone / length, 1 / kPullCurve) + seconds / (kPulls * kPullInterval);
        if (time <= 1) moveBody(block, start + way * std::pow(time, kPullCurve));
    };
    schedule(pull, kPullInterval, kPulls, 0, pullKey(magnet, attracted));
}

// Scattered a little, and never in a wall.
void PuzzleLayer::endAttractAnimation(Block* magnet, Block* attracted) {
    constexpr int kScatter = 20;
    constexpr float kLeft = 40, kRight = 600, kBottom = 80;
    // The pull is stopped before the panel is placed, or a late step could drag it back onto its
    // path.
    unschedule(pullKey(magnet, attracted));
    auto* random = RandomGenerator::ofBoard(RandomKey::Battle);
    const auto scatter = [random] { return 10 - static_cast<float>(random->getRandomInt(kScatter)); };
    // The offset is 10 minus the number drawn, with separate draws for x and y. A magnet at x 35
    // with an offset of -8 gives 27, which is raised to 40. Upwards y has no limit.
    const float x = std::clamp(magnet->getPositionX() + scatter(), kLeft, kRight);
    const float y = std::max(magnet->getPositionY() + scatter(), kBottom);
    attracted->setGravityFreeze(false);
    moveBody(attracted, {x, y});
}

void PuzzleLayer::removeSpentMagnets() {
    bool hasMagnets = false;
    int spent = 0;
    for (auto& [id, block] : blockManager->allBlocks()) {
        if (!block->isValidMagnet()) continue;
        // Spent magnets count as well, so finishMagnetState takes its longer pause even if none
        // remains.
        hasMagnets = true;
        if (block->data.getCountDown() != 0) continue;
        block->coercionDestroy();
        ++spent;
    }
    if (spent > 0) refillBlocks(spent);
    finishMagnetState(hasMagnets);
}

void PuzzleLayer::finishMagnetState(bool hasMagnets) {
    // Work left in either list means the state isn't over yet.
    if (!magnetResults.empty() || !wormGroups.empty()) return;
    endMagnetActions();
    BattleManager* battle = BattleManager::getInstance();
    if (!battle) return;
    // With magnets on the board the next state waits 1.3 seconds; without any it comes at once.
    if (hasMagnets) {
        battle->goToNextStateAfter(1.3f);
    } else {
        battle->goToNextState();
    }
}

// Plays the same pull outside state 48. It therefore ends the skill and doesn't move the battle
// on, and with no live magnet it ends at once.
void PuzzleLayer::onChangeMagnetSkill(const SkillRequest&) {
    activateMagnetPanel("Appear", [this] {
        coopSkillHook();
        onPuzzleSkillEnd();
    });
}
