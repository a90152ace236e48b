/*
 * Tells the player how many turns pass before one of his units acts. countTurns puts the units in
 * acting order, beginning with the current one, and finds the first that is his; updateRestTurn
 * turns the distance into the banner's text and animation. This happens at the start and after
 * each party rotation. A fever hides the whole layer, apart from the banner's own visibility, and
 * the next update shows it again.
 */
#include "Classes/Battle/View/Coop/MultiRotationLayer.h"

#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/View/Coop/MultiBattleSceneBase.h"
#include "libs/framework/Battle/Message.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/runtime/Director.h"

#include <algorithm>

namespace StateId = Battle::StateId;
using Battle::UnitNode;
using Drelm::Framework::Battle::State;

bool MultiRotationLayer::init() {
    constexpr float kHeight = 87;
    if (!Node::init()) return false;
    setContentSize(Size(engine::Director::getInstance()->getWinSize().width, kHeight));
    banner = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<Drelm::Framework::UI::UILayer>(
        "asset/interface/ui/duv_MultiRotationWait.ccbi");
    if (banner) {
        banner->setPosition(Vec2(getContentSize()) * 0.5f);
        banner->setTimelineEndCallback([this](const std::string& ended) {
            // The banner is hidden only once its animation has ended; hiding it when the animation
            // starts would leave nothing to see.
            if (ended == "disappear") banner->setVisible(false);
        });
        banner->setVisible(false);
        addChild(banner);
    }
    updateRestTurn();
    auto* battle = Battle::BattleManager::getInstance();
    using Self = MultiRotationLayer;
    battle->GetState(StateId::PartyRotate)->SetDelegator(State::PhaseEnd, this, &Self::updateRestTurn);
    battle->GetState(StateId::FeverStart)->SetDelegator(State::PhaseBegin, this, &Self::hideLayer);
    battle->GetState(StateId::Any)->SetDelegatorM(State::PhaseMessage, this, &Self::onPlayerInputRecheck);
    return true;
}

void MultiRotationLayer::onPlayerInputRecheck(Message* message) {
    // The check of visibility matters because updateRestTurn shows the layer, which would undo the
    // hiding during a fever.
    if (message->GetType() == Battle::MessageType::PuzzleFallbackToSingle && isVisible()) updateRestTurn();
}

void MultiRotationLayer::forwardUnitList(std::vector<UnitNode*>& units, int count) {
    // An empty list would mean a division by zero below, and a negative count a position before
    // the beginning.
    if (units.empty() || count <= 0) return;
    // The remainder allows counts beyond the size: with five units, 7 moves two to the end.
    std::rotate(units.begin(), units.begin() + count % static_cast<int>(units.size()), units.end());
}

int MultiRotationLayer::countTurns() const {
    const auto* scene = dynamic_cast<Battle::MultiBattleSceneBase*>(Battle::BattleSceneBase::getInstance());
    const UnitNode* current = Battle::PartyNode::currentUnit();
    // Stays empty outside a coop scene, and the return below then keeps the lambda from using a
    // null scene.
    const std::string own = scene ? scene->getMyPeerId() : "";
    if (!current || own.empty()) return -1;
    std::vector<UnitNode*> units = Battle::PartyNode::ofBattle()->getUnitList();
    // Index 1 leaves the list as it is; index 3 moves two units to the end.
    forwardUnitList(units, current->getIndex() - 1);
    const auto first = std::find_if(units.begin(), units.end(), [&](const UnitNode* unit) {
        const std::string owner = unit->getOwnerPeerId();
        // A unit without an owner counts as the host's.
        return owner == own || (owner.empty() && scene->isHost());
    });
    // With owners B, C, A from the current unit on, A gets 2 and B gets 0.
    return first == units.end() ? -1 : static_cast<int>(first - units.begin());
}

void MultiRotationLayer::updateRestTurn() {
    setVisible(true);
    if (!banner) return;
    const int turns = countTurns();
    // Both 0, when his own unit acts, and -1 take the banner away; one already hidden plays
    // nothing.
    if (turns <= 0) {
        if (banner->isVisible()) banner->playTimeline("disappear");
        return;
    }
    banner->setVisible(true);
    banner->setText("turn", std::to_string(turns));
    banner->playTimeline("appear");
}
