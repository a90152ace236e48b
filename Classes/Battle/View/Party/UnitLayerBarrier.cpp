// The wall before the unit, and when it rises again.
#include "Classes/Battle/Common/Damage/DamageInfo.h"
#include "Classes/Battle/Common/Damage/Surroundings.h"
#include "Classes/Battle/Common/Enemy/FloorNode.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Status/Barrier/DamageBarrierStatusNode.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/View/Effect/MessageValues.h"
#include "Classes/Battle/View/Party/UnitLayer.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/drawing/NineSlice.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/text/Label.h"

namespace Battle {
namespace {

// Floors count from 1 here. Without a current floor the answer is no.
bool isOnFirstFloor() {
    const FloorNode* floor = currentFloor();
    return floor && floor->getIndex() == 1;
}

void showPoints(UnitLayer::UILayer* wall, const DamageBarrierStatusNode& barrier) {
    if (auto* label = wall->GetUIComponentAtAll<engine::Label>("txt_WallHP")) {
        label->setString(std::to_string(barrier.getWallValue()));
    }
}

// Keeps the wall value, the HP and the break flag in step: 500 points give 500, 500 and 0, while 0
// points give 0, 0 and 1.
void setPoints(DamageBarrierStatusNode& barrier, int points) {
    barrier.setWallValue(points);
    barrier.setBarrierHP(points);
    barrier.setIsBarrierBreak(points > 0 ? 0 : 1);
}

}  // namespace

// The layer is loaded even for a unit without a barrier and then stays hidden, so that
// updateBarrier() has something to show if one comes later.
void UnitLayer::setBarrier() {
    damageBarrier = addLayout("asset/interface/battle/CCBELM_0103_BarrierSkill.ccbi", {}, 2);
    if (!damageBarrier) return;
    const auto barriers = unitNode->GetChildren<DamageBarrierStatusNode>();
    damageBarrier->setVisible(!barriers.empty());
    if (barriers.empty()) return;
    damageBarrier->playTimeline("wait");
    // With several barriers, the first one supplies the number.
    showPoints(damageBarrier, *barriers.front());
    updateBarrierSize();
}

// As wide as the panel
void UnitLayer::updateBarrierSize() {
    constexpr float kAttackerWidth = 2.1f;
    Node* wall = damageBarrier ? damageBarrier->GetUIComponentAtAll("BarrierWall") : nullptr;
    if (!wall || unitNode->GetChildren<DamageBarrierStatusNode>().empty()) return;
    const bool isAttacker = unitNode->isAttackerUnit();
    // The measure is BarrierWall, which is not among the parts resized below, so repeated calls
    // don't widen the wall further and further.
    const Size size = wall->getContentSize();
    const float scale = engine::Director::getInstance()->getContentScaleFactor();
    for (const char* name : {"WallLine_1", "WallBase_1", "WallLine", "WallBase_2"}) {
        auto* part = damageBarrier->GetUIComponentAtAll<engine::NineSlice>(name);
        if (!part) continue;
        // The insets leave a quarter of the width at each side and stretch the middle half. At a
        // width of 200 and a scale factor of 2 they start at 25 and are 50 wide; an attacker's
        // part then becomes 420 wide, a waiting unit's stays at 200.
        part->setCapInsets(Rect(size.width / 4 / scale, 0, size.width / 2 / scale, size.height / scale));
        part->setContentSize(Size(size.width * (isAttacker ? kAttackerWidth : 1), size.height));
    }
    const UILayer* panel = (isAttacker ? attacker : waiting).node;
    if (panel) damageBarrier->setPosition(panel->getPositionX() + panel->getContentSize().width / 2, 100);
}

// One that breaks is seen to: it goes by itself.
void UnitLayer::showBarrier(bool on) {
    engine::AnimationManager* timelines = damageBarrier->getCCBAnimationManager();
    const engine::Timeline* running = timelines ? timelines->running() : nullptr;
    if (on || !running || running->name != "break") damageBarrier->setVisible(on);
}

void UnitLayer::updateBarrier(Message* message) {
    if (!damageBarrier) return;
    DamageBarrierStatusNode* barrier = DamageBarrierStatusNode::of(unitNode);
    // Read before showBarrier() changes it, since the wall appears anew only when it goes from
    // hidden to visible.
    const bool wasShown = damageBarrier->isVisible();
    showBarrier(barrier && barrier->getWallValue() > 0);
    if (!barrier) return;
    if (!wasShown && damageBarrier->isVisible()) playAppearance(*barrier);  // also behind one that fell
    if (message->GetType() == MessageType::DamageBarrierHit) return updateBarrierSize();
    if (message->GetType() != MessageType::DamageBarrier) return;
    // updateAppearEnemy() sets the pending flag. The first DamageBarrier message after that uses
    // it up for a barrier that can come back.
    if (barrier->getIsBarrierResurrection() == 1 && barrierFloorPending) {
        barrierFloorPending = false;
        barrier->setIsFloorStart(0);
    }
    // A message without damage records gives an empty list, and nothing is raised.
    for (const DamageInfo& record :
         valueOr(*message, MessageParameter::DamageInfos, std::vector<DamageInfo>())) {
        if (record.target == unitNode) raiseBarrier(*barrier);
    }
}

void UnitLayer::raiseBarrier(DamageBarrierStatusNode& barrier) {
    // An armed barrier comes back at its full default points. Clearing the flags makes this happen
    // once for each arming.
    if (barrier.getIsBarrierResurrectionEnabled() == 1) {
        setPoints(barrier, barrier.getDefaultMaxHp());
        barrier.setIsBarrierResurrectionEnabled(0);
        barrier.setIsFloorStart(0);
        barrier.setIsBattleStart(0);
        // Clearing battleStartedOnFirstFloor also keeps the check below from emptying the barrier
        // that was just refilled.
        barrierFloorPending = battleStartedOnFirstFloor = false;
    }
    // An ability's barrier that always works waits for its conditions when the battle starts.
    if (barrier.isAbility() && barrier.getIsAlwaysActivation() == 1 && isOnFirstFloor() &&
        battleStartedOnFirstFloor && barrier.getIsBarrierBreak() == 0 && !barrier.isConditionActive()) {
        // The barrier is emptied and armed, so a wall of 300 goes to 0 and is hidden. The next
        // record that targets this unit takes the branch above, which fills it to its default
        // maximum and lets it appear.
        setPoints(barrier, 0);
        barrier.setIsBarrierResurrectionEnabled(1);
        barrier.setIsBattleStart(1);
    }
    showBarrier(barrier.getWallValue() > 0);
    // A barrier held back at the battle's start must not play its appearance.
    if (barrier.getIsBattleStart() != 1) playAppearance(barrier);
}

void UnitLayer::playAppearance(const DamageBarrierStatusNode& barrier) {
    showPoints(damageBarrier, barrier);
    updateBarrierSize();
    // "appear" passes into the waiting loop. The end of any other timeline, such as "break",
    // starts nothing.
    damageBarrier->setTimelineEndCallback([wall = damageBarrier](const std::string& timeline) {
        if (timeline == "appear") wall->playTimeline("wait");
    });
    damageBarrier->playTimeline("appear");
}

// Later floors leave the flag as it is. raiseBarrier() clears it when a barrier comes back.
void UnitLayer::updateBattleStart() {
    if (isOnFirstFloor()) battleStartedOnFirstFloor = true;
}

void UnitLayer::updateAppearEnemy() {
    // Set before the loop, because a barrier in the loop may clear it again.
    barrierFloorPending = true;
    for (auto* barrier : unitNode->GetChildren<DamageBarrierStatusNode>()) {
        barrier->setIsFloorStart(1);
        if (damageBarrier && barrier->getWallValue() <= 0) showBarrier(false);
        // Once an always active barrier has cleared the flag, those after it are no longer armed,
        // so the order of the children counts.
        if (!barrierFloorPending) continue;
        if (barrier->getIsBarrierResurrection() == 1) {
            // Arms the barrier. The refill itself waits for raiseBarrier().
            barrier->setIsBarrierResurrectionEnabled(1);
        } else if (barrier->getIsAlwaysActivation() == 1) {
            barrierFloorPending = false;
            barrier->setIsFloorStart(0);
        }
    }
}

}  // namespace Battle
