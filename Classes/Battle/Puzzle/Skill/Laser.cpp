// The laser breaks all panels along a line. State 49 prepares a shot, state 50 fires it, once for each
// status: parts of PuzzleLayer.
#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Status/Board/DimensionShieldStatusNodeBase.h"
#include "Classes/Battle/Common/Status/Board/LaserStatusNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/Puzzle/Burst/SequentialBurstController.h"
#include "Classes/Battle/Puzzle/Skill/BlockChangeAnimation.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/framework/Battle/Message.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/PlayTimeline.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/WeakPtr.h"
#include "platform/engine/runtime/Director.h"

#include <algorithm>
#include <cmath>
#include <optional>

using Battle::BattleManager;
using Battle::BattleSceneBase;
using Battle::LaserStatusNode;
using Drelm::Framework::UI::UILayer;
namespace StateId = Battle::StateId;

namespace {

constexpr float kBoardWidth = 640, kBoardHeight = 483;
constexpr float kUsualSize = 200;  // of the pictures' beam
constexpr float kRadians = 0.017453292f;
constexpr float kFinger = 20;  // nobody aims better

// The one that is fired next
LaserStatusNode* firstLaser() {
    Battle::PartyNode* party = Battle::PartyNode::ofBattle();
    const auto lasers = party ? party->GetChildren<LaserStatusNode>() : std::vector<LaserStatusNode*>();
    return lasers.empty() ? nullptr : lasers.front();
}

// Where the segments a-b and c-d meet, their ends included. along and across are the shares of the
// way on each segment. For (0,0)-(10,0) and (4,-5)-(4,5), area is 100, along 0.4 and across 0.5,
// so they meet at (4,0).
std::optional<Vec2> crossing(Vec2 a, Vec2 b, Vec2 c, Vec2 d) {
    const Vec2 first = b - a, second = d - c, between = c - a;
    const float area = first.x * second.y - first.y * second.x;
    // Parallel segments have no single crossing, even if one lies on the other, and the divisions
    // below need an area other than 0.
    if (area == 0) return std::nullopt;
    const float along = (between.x * second.y - between.y * second.x) / area;
    const float across = (between.x * first.y - between.y * first.x) / area;
    if (along < 0 || along > 1 || across < 0 || across > 1) return std::nullopt;
    return a + first * along;
}

// Where a beam through the board's middle comes in.
Vec2 edgePoint(float angle) {
    constexpr Vec2 kEdges[][2] = {{{0, 66.5f}, {kBoardWidth, 66.5f}},
                                  {{0, kBoardHeight * 1.05f}, {kBoardWidth, kBoardHeight * 1.05f}},
                                  {{0, 70}, {0, kBoardHeight}},
                                  {{kBoardWidth, 70}, {kBoardWidth, kBoardHeight}}};
    const Vec2 centre(kBoardWidth / 2, 276.5f);
    const Vec2 end =
        centre + Vec2(std::cos(angle * kRadians), std::sin(angle * kRadians)) * (kBoardWidth / 2);
    for (const auto& edge : kEdges) {
        if (const auto point = crossing(centre, end, edge[0], edge[1])) return *point;
    }
    return end;
}

// Puts a beam into the scene's effect layer. Null means there is no picture to wait for: no scene,
// no layout, or a parent that isn't running. The shot has to go on all the same.
UILayer* addBeam(const LaserStatusNode::Animation& animation, Vec2 position, float rotation, float scale,
                 int height) {
    BattleSceneBase* scene = BattleSceneBase::getInstance();
    Node* parent = scene ? scene->getEffectParentLayer() : nullptr;
    if (!parent) return nullptr;
    auto* beam =
        Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(animation.second.c_str());
    if (!beam) return nullptr;
    // Points are given in board coordinates, and the board is centred in the window. In a window
    // 720 wide the margin is 40, so x 320 becomes 360.
    const float margin = (engine::Director::getInstance()->getWinSize().width - kBoardWidth) / 2;
    beam->setPosition(position.x + margin, position.y + Quorvane::Internal::DeviceWrapper::getMarginBottom());
    beam->setRotation(rotation);
    beam->setScale(scale);
    beam->setRemoveByComplete(true);
    parent->addChild(beam, BattleSceneBase::getEffectBaseZOrder() + height);
    return beam->isRunning() ? beam : nullptr;  // else it would never end
}

}  // namespace

// Fills laserTargets for the position set in the status. An automatic shot later uses this list as
// it stands, so it must be filled before startLaserAt runs.
void PuzzleLayer::aimPreparedLaser() {
    if (const LaserStatusNode* laser = firstLaser()) {
        const std::vector<Block*> targets = findLaserTargets(laser->getLaserPos());
        laserTargets.assign(targets.begin(), targets.end());
    }
}

void PuzzleLayer::beginPrepareLaserState() {
    aimPreparedLaser();
    BattleManager::getInstance()->goToNextState();
}

bool PuzzleLayer::isLaserProof(Block* block) const {
    const BlockType type = block->getBlockType();
    // For Normal panels the entry's colour counts too, so one colour can be spared while the
    // others break. For other types the type alone decides, and the entry's colour is not looked
    // at.
    const bool isIgnored = std::any_of(laserIgnoreList.begin(), laserIgnoreList.end(), [&](const auto& kind) {
        return kind.first == type && (type != BlockType::Normal || kind.second == block->getBlockAttribute());
    });
    return type == BlockType::Magnet || isIgnored || isShielded(block, false);
}

// More than a query: it rewrites laserBreak and crackedBy on the panels. Each search first wipes
// the marks of the one before, so after several tries only the last point's marks remain.
std::vector<Block*> PuzzleLayer::findLaserTargets(Vec2 point) {
    for (auto& [id, block] : blockManager->allBlocks()) {
        if (!block->data.laserBreak) continue;  // marked by an earlier search
        block->setLaserBreak(false);
        block->crackedBy = BlockType::None;
    }
    const LaserStatusNode* laser = firstLaser();
    // Only the height is checked. A point above 483 or below 0 yields no targets, but the old
    // marks are gone by then.
    if (!laser || point.y < 0 || point.y > kBoardHeight) return {};
    std::vector<Block*> targets;
    for (auto& [id, block] : blockManager->allBlocks()) {
        if (block->getBlockType() == BlockType::Magnet || !laser->hasHitLaser(point, block->getPosition()))
            continue;
        // Marked before the proof check on purpose of order: a proof panel in the beam has
        // laserBreak set, yet is neither cracked by the laser nor returned.
        block->setLaserBreak(true);
        if (isLaserProof(block)) continue;
        block->crackedBy = BlockType::Laser;
        targets.push_back(block);
    }
    return targets;
}

// Tells whether a shot could break anything, and where. The middle is preferred if a beam from
// there reaches a breakable panel; otherwise it is the place of the last breakable panel found.
// The zero vector means there is none, and requestLaser relies on that. Unlike findLaserTargets it
// leaves the marks alone.
Vec2 PuzzleLayer::findLaserAim() const {
    const LaserStatusNode* laser = firstLaser();
    const Vec2 middle(kBoardWidth / 2, kBoardHeight / 2);
    Vec2 aim;
    for (auto& [id, block] : blockManager->allBlocks()) {
        const Vec2 place = block->getPosition();
        if (!laser || !laser->hasHitLaser(place, place) || place.y > kBoardHeight || isLaserProof(block))
            continue;
        if (laser->hasHitLaser(middle, place)) return middle;
        aim = place;
    }
    return aim;
}

// Without a laser the state closes at once, and an automatic one fires at its own position. With a
// laser to be aimed, nothing is scheduled here: the state stays until requestLaser is given a
// point.
void PuzzleLayer::beginLaserState() {
    const LaserStatusNode* laser = firstLaser();
    if (!laser) {
        endEmittingLaser();
    } else if (laser->isAutoLaser()) {
        requestLaser(laser->getLaserPos());
    } else {
        setTouchEnabled(true);  // the player aims
    }
}

void PuzzleLayer::requestLaser(Vec2 point) {
    const LaserStatusNode* laser = firstLaser();
    const bool canBeAimed = laser && !laser->isAutoLaser() && laser->getSize() >= kFinger;
    // A shot at nothing is forgiven, unless nothing can be hit.
    if (canBeAimed && findLaserTargets(point).empty() && findLaserAim() != Vec2()) return;
    setTouchEnabled(false);
    startLaserAt(point);
}

void PuzzleLayer::startLaserAt(Vec2 point) {
    const LaserStatusNode* laser = firstLaser();
    // A point with both coordinates at 0 or below stands for the laser's own position. There, and
    // for automatic lasers, the targets from aimPreparedLaser are kept; any other point needs a
    // new search.
    if (laser && ((point.x <= 0 && point.y <= 0) || laser->isAutoLaser())) {
        point = laser->getLaserPos();
    } else if (laser) {
        const std::vector<Block*> targets = findLaserTargets(point);
        laserTargets.assign(targets.begin(), targets.end());
    }
    startEmittingLaser(point, {laserTargets.begin(), laserTargets.end()});
}

void PuzzleLayer::startEmittingLaser(Vec2 point, std::vector<Block*> targets) {
    const LaserStatusNode* laser = firstLaser();
    if (!laser) {
        endEmittingLaser();
        return;
    }
    // The beam is widened for big lasers but never narrowed: size 300 gives 1.5, size 120 gives 1.
    const float angle = laser->getAngle(), scale = std::max(1.0f, laser->getSize() / kUsualSize);
    const std::string type = laser->getLaserType();
    const LaserStatusNode::Animation animation = laser->getAnimation("");
    UILayer* beam = nullptr;
    // A cross is two beams at right angles, and it ignores the point. With fewer than two
    // animations in the list, both beams use the same one. Only the second is kept in beam and
    // times the burst; the first merely plays along.
    if (type == "cross") {
        const auto all = laser->getAnimationList();
        const auto& first = all.size() >= 2 ? all[0] : animation;
        const auto& second = all.size() >= 2 ? all[1] : animation;
        Vec2 start = edgePoint(angle);
        if (first.first == "ice_laser" && angle == 0) start.x -= 80;
        if (UILayer* other = addBeam(first, start, -angle, scale, 10)) other->playTimeline("laser_start");
        const bool isBelow = second.first == "nirra_laser" || second.first == "tovra_laser";
        // Height 9 puts the beam below the first one, which is at 10.
        beam = addBeam(second, edgePoint(angle + 90), -(angle + 90), scale, isBelow ? 9 : 10);
    } else {
        // At angle 30, a vertical beam turns by 60, a horizontal one by -30 and any other type by
        // 30.
        const float rotation = type == "vertical" ? 90 - angle : type == "horizontal" ? -angle : angle;
        const std::string& name = animation.first;
        const bool hasItem = name == "pelham_laser";
        if (name == "varnell_laser" || name == "varnell_voice_laser") {
            // Only a point exactly on a side edge is moved inwards: 0 becomes 80 and 640 becomes
            // 560. A point at 30 stays where it is.
            if (point.x == 0) point.x = 80;
            if (point.x == kBoardWidth) point.x -= 80;
        }
        // This picture is shifted left by half a board, so x 320 becomes 0, and below it keeps
        // scale 1 whatever the laser's size.
        if (hasItem) point.x -= kBoardWidth / 2;
        beam = addBeam(animation, point + Vec2(0, 40), rotation, hasItem ? 1 : scale, 10);
        if (Node* body = hasItem && beam ? beam->GetUIComponentAtAll("body") : nullptr) {
            auto* item = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
                "View/ski_pelham_sportsfes_item1.ccbi");
            if (item) body->addChild(item);
        }
    }
    // The panels break 0.75 seconds after the timeline's callback. The list is copied into the
    // lambda because the parameter is gone by then.
    const auto burst = [this, held = Blocks(targets.begin(), targets.end())] {
        runLater(0.75f, [this, held] { startLaserBurst({held.begin(), held.end()}); });
    };
    // burst uses the layer through a plain this, so the weak pointer has to be checked before it
    // is called.
    Drelm::Framework::UI::playTimelineThen(beam, "laser_start",
                                           [board = engine::WeakPtr<PuzzleLayer>(this), burst] {
                                               if (board.get()) burst();
                                           });
}

void PuzzleLayer::startLaserBurst(std::vector<Block*> targets) {
    LaserStatusNode* laser = firstLaser();
    // The status may have ended during the beam or the delay. Then nothing breaks, but the state
    // still has to be closed.
    if (!laser) {
        endEmittingLaser();
        return;
    }
    laser->onTouchEnded();
    currentController = getBurstController(ControllerType::Sequential);
    currentController->startFirstRangeCrack({targets.begin(), targets.end()});
}

// startLaserBurst doesn't wait for the cracks it starts. Their end arrives as this message, and
// only then does the battle move on.
void PuzzleLayer::onLaserStateMessage(Message* message) {
    if (message->GetType() == Battle::MessageType::BlockBurstEnd) endEmittingLaser();
}

void PuzzleLayer::endEmittingLaser() {
    BattleManager* battle = BattleManager::getInstance();
    // Reached from several places, so it must not move the battle on twice. A running timer means
    // the change is already due, and in any other state a late burst message has no say.
    if (!battle || battle->isNextStateTimerRunning() || !battle->getCurrentState().isState(StateId::Laser)) {
        return;
    }
    const LaserStatusNode* next = firstLaser();
    if (!next) battle->PostMessage(new Message(Battle::MessageType::LaserEnd));
    // The condition covers both tests: 1 second if no laser is left or the next one fires by
    // itself, 0.1 if the player is to aim the next. LaserEnd is posted only after the last laser.
    battle->goToNextStateAfter(!next || next->isAutoLaser() ? 1.0f : 0.1f);
}
