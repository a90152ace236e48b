// The pictures of the dimension shields over the board: parts of PuzzleLayer.
#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Status/Board/DimensionShieldStatusNodeBase.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Puzzle/Board/DimensionShieldLayer.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/Puzzle/Skill/BlockChangeAnimation.h"
#include "Classes/Battle/View/Message/AnimationLayer.h"
#include "Classes/Battle/View/Scene/BattleLayer.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/WeakPtr.h"

#include <iterator>

using Battle::BattleManager;
using Battle::DimensionShieldStatusNodeBase;
namespace StateId = Battle::StateId;

namespace {

// Far above the charge panels, which are children of the same layer at 500.
constexpr int kShieldZ = 10000;
// A new shield is shown by the skill that makes it.
constexpr int kSkillStates[] = {StateId::Skill, StateId::EnemySkill, StateId::EnemyChangeFormSkill,
                                StateId::TotalWarEnemyChangeFormSkill};

}  // namespace

// Matches the shields with their statuses by generate number. During a skill a new status gets no
// shield here: showSetDimensionShieldAnimation finds it still without one and lets it appear.
// Shields whose status has gone are removed in either case.
void PuzzleLayer::updateDimensionShield() {
    const BattleManager* battle = BattleManager::getInstance();
    // Without a battle manager this counts as no skill, and new shields are shown at once.
    const bool isSkill =
        battle && battle->getCurrentState().isAnyState(kSkillStates, std::size(kSkillStates));
    auto before = std::exchange(shields, {});
    for (auto* status : puzzleNode->GetChildren<DimensionShieldStatusNodeBase>()) {
        const int number = status->getGenerateNumber();
        if (const auto known = before.find(number); known != before.end()) {
            // Moving the map entry over leaves behind just the shields whose status has ended.
            shields.insert(before.extract(known));
        } else if (!isSkill) {
            addDimensionShield(number, DimensionShieldLayer::create(status));
            // Outside a skill the shield is simply there, without the animation of its appearance.
            shields[number]->startWaitAnimation();
        }
    }
    for (auto& [number, shield] : before) removeDimensionShield(shield);
}

void PuzzleLayer::addDimensionShield(int number, DimensionShieldLayer* shield) {
    addChild(shield, kShieldZ);
    shields[number] = shield;
}

void PuzzleLayer::removeDimensionShield(DimensionShieldLayer* shield) {
    // The shield remains a child of the board until its timeline has ended, though it may have
    // left the map long before. The reference keeps it valid for the callback even if the board
    // drops it earlier.
    shield->showDisappearAnimation(
        [shield = RefPtr<DimensionShieldLayer>(shield)] { shield->removeFromParent(); });
}

void PuzzleLayer::showInvokeDimensionShieldAnimation(const std::string&) {
    auto* scene = Battle::BattleSceneBase::getInstance();
    Node* parent = scene ? scene->getAnimationLayer() : nullptr;
    if (parent) {
        using Drelm::Framework::UI::UILayer;
        auto* effect = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
            "asset/interface/effect/skl_d-shield.ccbi");
        const Node* stage = scene->getBattleLayer();
        if (effect && stage) {
            effect->setPosition(stage->getPosition() + Vec2(stage->getContentSize()) * 0.5f);
        }
        if (effect) {
            effect->setRemoveByComplete(true);
            parent->addChild(effect, 1000);
        }
    }
    // This is scheduled whether or not the effect could be shown, because the skill ends only
    // through this chain: 3.1 seconds, then the new shields, then onPuzzleSkillEnd.
    runLater(3.1f, [this] { showSetDimensionShieldAnimation([this] { onPuzzleSkillEnd(); }); });
}

// Done when the first new shield has appeared, or at once without one; the battle waits for all.
void PuzzleLayer::showSetDimensionShieldAnimation(std::function<void()> done) {
    auto before = std::exchange(shields, {});
    for (auto* status : puzzleNode->GetChildren<DimensionShieldStatusNodeBase>()) {
        const int number = status->getGenerateNumber();
        if (const auto known = before.find(number); known != before.end()) {
            shields.insert(before.extract(known));
            continue;
        }
        addDimensionShield(number, DimensionShieldLayer::create(status));
        // The first new shield takes the callback and leaves null for the others, so it runs once.
        // With two new shields, the first calls it when it has appeared and the second only holds
        // its lock on the battle's state until its own timeline is over. The weak pointer covers a
        // board that goes away meanwhile.
        shields[number]->startAppearAnimation([board = engine::WeakPtr<PuzzleLayer>(this),
                                               lock = BattleManager::holdState(),
                                               done = std::exchange(done, nullptr)] {
            if (done && board.get()) done();
        });
    }
    // Unlike in updateDimensionShield, shields without a status vanish here without an animation.
    for (auto& [number, shield] : before) shield->removeFromParent();
    // Still set only if no new shield has taken it.
    if (done) done();
}

void PuzzleLayer::showDisappearDimensionShieldAnimation() {
    // The map is emptied before the animations start, so a later update can't find these shields
    // and remove them a second time.
    for (auto& [number, shield] : std::exchange(shields, {})) removeDimensionShield(shield);
}

void PuzzleLayer::showDisappearDimensionShieldAnimation(Battle::StatusNodeBase* status) {
    auto* ended = dynamic_cast<DimensionShieldStatusNodeBase*>(status);
    const auto shown = ended ? shields.find(ended->getGenerateNumber()) : shields.end();
    // A status of another kind, or one whose shield isn't on the board, changes nothing.
    if (shown == shields.end()) return;
    // The entry must be used before it is erased, as erasing invalidates the iterator.
    removeDimensionShield(shown->second);
    shields.erase(shown);
}
