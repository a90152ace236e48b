#include "Classes/debug/CommonFinger.h"

#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/View/AutoPlay/Thinkers.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "Classes/debug/OnScreen.h"
#include "platform/engine/base/Clock.h"
#include "platform/engine/event/Input.h"
#include "platform/engine/node/Node.h"

using Battle::BattleNode;

namespace {

Node* firstOf(std::initializer_list<const char*> names) {
    for (const char* name : names) {
        const auto buttons = OnScreen::nodesNamed(name);
        if (!buttons.empty()) return buttons.front();
    }
    return nullptr;
}

// To a fever, and to what the others' battle tells, as that somebody has left.
Node* agreement() {
    if (OnScreen::dialogText().empty()) return firstOf({"m_pRequestYes", "m_pVoteYes"});
    const auto buttons = OnScreen::nodesShowing("OK");
    return buttons.empty() ? nullptr : buttons.front();
}

// Frames pass as fast as they can: a host who seems silent may only be slow, and takes his notice back.
constexpr std::int64_t kReadingTime = 3'000'000;

}  // namespace

void CommonFinger::play(engine::Vec2 place) {
    ++frame;
    const std::int64_t now = engine::systemTime();
    if (OnScreen::dialogText().empty()) notice = now;
    const bool isReading = now > notice && now - notice < kReadingTime;
    if (!board.isDown()) {
        if (finger.isDown() || (!isReading && agreement())) {
            finger.tap(agreement);  // or lifts from what it has touched
            return;
        }
        if (isReading) return;
        if (now > notice) {  // a hint, which has no button
            notice = now;
            return Battle::BattleSceneBase::getInstance()->onKeyReleased(engine::KeyCode::back, nullptr);
        }
        const bool isTurn =
            Battle::BattleManager::getInstance()->getCurrentState().isRunning(Battle::StateId::PlayerInput);
        if (isTurn && BoardFinger::waitingBoard() && (askForFever() || useSkill())) return;
    }
    board.play(place);
}

// The button may be locked for a turn.
bool CommonFinger::askForFever() {
    constexpr int kMostTries = 100;
    if (triesForFever >= kMostTries || BattleNode::getInstance()->getFeverLevel() < 1) return false;
    ++triesForFever;
    finger.tap([] { return firstOf({"feverRequest"}); });
    return true;
}

// Whoever can't use it, though it is full, taps on.
bool CommonFinger::useSkill() {
    constexpr unsigned long kFrames = 300;
    if (frame < nextSkill) return false;
    nextSkill = frame + kFrames;
    const auto use = [](Battle::UnitNode* unit) {
        Battle::BattleSceneBase::getInstance()->ExecuteSkill(unit);
    };
    return thinker::Skill(BattleNode::getInstance(), use).think();
}
