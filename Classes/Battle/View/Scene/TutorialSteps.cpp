// What the guided battle teaches, step by step: parts of TutorialBattleScene.
#include "Classes/Battle/Common/Enemy/AreaNode.h"
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Enemy/EnemyStateDataNode.h"
#include "Classes/Battle/Common/Enemy/FloorNode.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Node/TutorialBattleNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Board/TutorialPuzzleLayer.h"
#include "Classes/Battle/View/Party/PartyLayer.h"
#include "Classes/Battle/View/Party/SkillDialogLayer.h"
#include "Classes/Battle/View/Party/TutorialUnitLayer.h"
#include "Classes/Battle/View/Scene/TutorialBattleScene.h"
#include "Classes/View/Guide/TutorialArrow.h"
#include "Classes/View/Guide/TutorialDialogLayer.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "libs/Quorvane/Internal/AppsFlyerWrapper.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "libs/framework/Battle/Message.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/PlayTimeline.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/runtime/Director.h"

#include <algorithm>

using Drelm::Framework::UI::UILayer;

namespace Battle {
namespace {

// How a step shows what it has to say. After the last four it is the player's turn, and the battle's next
// event leads on; after the others the piece itself does.
enum class Piece { Dialog, Cutin, Complete, Tap, TapSoon, Skill, Free };

// Steps 47 to 50 teach skills, and 51 is where the guide goes on without them. Step 30 stands for
// a cleared floor; 29 is the same wait while an enemy still lives.
constexpr int kSkillLessonBegins = 47, kAfterSkillLesson = 51, kFloorCleared = 30;
constexpr int kLastVersionWithoutSkills = 4;

void track(const char* content) {
    Quorvane::AppsFlyerWrapper::addTrackValueStr("af_content_id", content);
    Quorvane::AppsFlyerWrapper::sendTrackingWithName("af_tutorial_completion");
}

// Every gauge that it may have.
void chargeSkills(UnitNode& unit) {
    const Model& model = *unit.GetModel();
    // Gets the name of a gauge and reads its upper limit: for "skill_point_2" the value
    // "max_skill_point_2".
    const auto most = [&model](const std::string& gauge) {
        return model.GetValue<int>(("max_" + gauge).c_str());
    };
    // The plain gauge is filled for whatever kind of unit. The numbered ones come on top, four or
    // five of them, and their numbers start at 1, not 0.
    unit.setSkillPoint(most("skill_point"), false);
    if (unit.isSkillMultiple()) {
        for (int i = 1; i <= 4; ++i)
            unit.setSkillPointMultiple(most("skill_point_multiple_" + std::to_string(i)), i, false);
    }
    if (unit.isSkillChargeGrowth()) {
        for (int i = 1; i <= 5; ++i)
            unit.setSkillPointChargeGrowth(most("skill_point_" + std::to_string(i)), i, false);
    }
    if (unit.isSkillMultiple() || unit.isSkillChargeGrowth()) unit.setInvokeSkillIndex(1);
}

}  // namespace

// One row of the lesson plan. The texts are keys for Localized, not words to show, and a null
// pointer means that the step has none.
struct TutorialBattleScene::Step {
    Piece piece;
    const char* text = nullptr;    // of "BattleScene"
    const char* banner = nullptr;  // beside it
    // Runs before the piece is shown. It may raise the step in lesson; run then leaves this row
    // for the new one without showing its piece.
    void (TutorialBattleScene::*prepare)() = nullptr;

    // Rests on the order of the enum: Tap, TapSoon, Skill and Free must stay behind the pieces
    // that lead on by themselves.
    bool isPlayersTurn() const { return piece >= Piece::Tap; }
};

// The texts and banners have had numbers of their own for longer than the steps.
const TutorialBattleScene::Step& TutorialBattleScene::stepOf(int number) {
    using Scene = TutorialBattleScene;
    // The place in the array is the step number that the battle's model keeps. A row put in
    // between shifts those behind it, and the constants for steps 30, 47 and 51 have to move
    // along.
    static const Step steps[] = {
        {Piece::Free},
        // The first lesson: chains of one colour
        {Piece::Dialog, "TutorialBattleState_1_1_1", nullptr, &Scene::beginFirstLesson},
        {Piece::Cutin, "TutorialBattleState_1_1_2"},
        {Piece::Dialog, "TutorialBattleState_1_1_3", "10_tutorial/bgi_banner_2_01.png"},
        {Piece::Tap},
        {Piece::Complete},  // 5
        {Piece::Dialog, "TutorialBattleState_1_1_6"},
        {Piece::Tap},
        {Piece::Complete},
        {Piece::Dialog, "TutorialBattleState_1_1_9"},
        {Piece::Tap},  // 10
        {Piece::Complete},
        {Piece::Dialog, "TutorialBattleState_1_1_12", "10_tutorial/bgi_banner_2_02.png"},
        {Piece::Dialog, "TutorialBattleState_1_1_12_extra", "10_tutorial/bgi_banner_2_02_extra.png"},
        // The second: crash panels
        {Piece::Cutin, "TutorialBattleState_1_2_1", nullptr, &Scene::beginSecondLesson},
        {Piece::Dialog, "TutorialBattleState_1_2_2", "10_tutorial/bgi_banner_2_03.png"},  // 15
        {Piece::Tap},
        {Piece::TapSoon},
        {Piece::TapSoon},
        {Piece::Complete},
        {Piece::Dialog, "TutorialBattleState_1_2_7", "10_tutorial/bgi_banner_2_04.png"},  // 20
        {Piece::Dialog, "TutorialBattleState_1_2_8", "10_tutorial/bgi_banner_2_05.png"},
        {Piece::Dialog, "TutorialBattleState_1_2_8_extra", "10_tutorial/bgi_banner_2_05_extra.png"},
        {Piece::Tap},
        {Piece::TapSoon},
        {Piece::TapSoon, nullptr, nullptr, &Scene::weakenEnemy},  // 25
        {Piece::Complete, nullptr, nullptr, &Scene::endSecondLesson},
        {Piece::Dialog, "TutorialBattleState_1_2_13", "10_tutorial/bgi_banner_2_06.png",
         &Scene::endSecondLesson},
        {Piece::Dialog, "TutorialBattleState_1_2_14", "10_tutorial/bgi_banner_2_07_new.png",
         &Scene::endSecondLesson},
        {Piece::Free, nullptr, nullptr, &Scene::waitForNextFloor},
        {Piece::Free, nullptr, nullptr, &Scene::waitForNextFloor},  // 30
        // The third: another floor, and hearts
        {Piece::Cutin, "TutorialBattleState_1_3_1", nullptr, &Scene::beginThirdLesson},
        {Piece::Dialog, "TutorialBattleState_1_3_2", "10_tutorial/bgi_banner_2_08.png"},
        {Piece::Free},
        {Piece::Free},
        {Piece::Free},  // 35
        {Piece::Free},
        {Piece::Free},
        {Piece::Free},
        {Piece::Dialog, "TutorialBattleState_1_3_9", "10_tutorial/bgi_banner_2_09.png"},
        {Piece::Cutin, "TutorialBattleState_1_3_10"},  // 40
        {Piece::Dialog, "TutorialBattleState_1_3_11", "10_tutorial/bgi_banner_2_10.png"},
        {Piece::Tap},
        {Piece::Tap},
        {Piece::Tap},
        {Piece::Complete},  // 45
        {Piece::Dialog, "TutorialBattleState_1_3_16", "10_tutorial/bgi_banner_2_11_new.png"},
        // Skills
        {Piece::Cutin, "TutorialBattleState_1_3_Skill_1"},
        {Piece::Dialog, "TutorialBattleState_1_3_Skill_2", "10_tutorial/bgi_banner_2_13.png"},
        {Piece::Skill, nullptr, nullptr, &Scene::beginSkillLesson},
        {Piece::Complete, nullptr, nullptr, &Scene::endSkillLesson},  // 50
        {Piece::Dialog, "TutorialBattleState_1_3_17"},
        {Piece::Free},  // from now on the player fights alone
    };
    static_assert(std::size(steps) == TutorialBattleNode::kLastState + 1);
    // The number isn't checked here. The caller keeps it between 0 and kLastState, as next does by
    // stopping at the end.
    return steps[number];
}

// ---- From step to step ----

// While a piece is open the battle may go on. That leads to no other one.
void TutorialBattleScene::onBattleEvent() {
    // The flag is taken by the first event whatever the step, so a piece is repeated once at most.
    // Resumed at step 15, the battle shows that dialog again. Resumed at step 30, it falls through
    // to next and begins step 31.
    const int step = lesson->getState();
    // A resumed battle shows again what was open. Behind a cleared floor nothing was.
    const bool isRepeated = std::exchange(isResumed, false) && step > 0 && step != kFloorCleared;
    // After the last floor no further step begins, even if the plan has some left.
    if (isWon()) return;
    if (isRepeated) {
        // This runs the step's preparation a second time too, so a preparation has to bear being
        // repeated.
        run(step);
    } else if (stepOf(step).isPlayersTurn()) {
        // At step 4, a Tap, the next event starts step 5. That one is a Complete, so events pass
        // it by until its timeline ends and calls next itself.
        next();
    }
}

void TutorialBattleScene::onStateChanged(Message* message) {
    if (message->GetType() == MessageType::EnemyChangeForm) onBattleEvent();
}

bool TutorialBattleScene::isWon() const {
    const AreaNode* area = BattleNode::getInstance()->getAreaNode();
    const FloorNode* floor = area->getCurrentFloor();
    // Clearing an earlier floor is no victory: the lesson goes on with the next one. Without a
    // current floor the answer is false.
    return floor && floor == area->getFloors().back() && floor->isEnemyAllDead();
}

void TutorialBattleScene::next() {
    closeUnitStatusLayer();
    int step = lesson->getState() + 1;
    // With such a version, step 46 is followed by 51 instead of 47. The test is for exactly 47, so
    // a battle resumed inside the skill lesson isn't moved.
    if (step == kSkillLessonBegins && AreaModel::getTutorialVersion(true) <= kLastVersionWithoutSkills)
        step = kAfterSkillLesson;
    // Step 52 is the last, so later events of the battle, which still arrive here, start nothing.
    if (step <= TutorialBattleNode::kLastState) run(step);
}

void TutorialBattleScene::run(int number) {
    // The number is stored before the preparation runs, because the preparation may replace it.
    lesson->setState(number);
    const Step& step = stepOf(number);
    if (step.prepare) (this->*step.prepare)();
    // Only a higher number leads on. At step 29 with the floor cleared, waitForNextFloor sets 30
    // and that step runs. At step 30 with an enemy alive it sets 29, which isn't higher, so the
    // call ends and the next event tries again.
    if (lesson->getState() > number) return run(lesson->getState());  // it can't be taught
    const std::string text = step.text ? Quorvane::Localized::textOf("BattleScene", step.text) : "";
    switch (step.piece) {
        case Piece::Dialog:
            showDialog(text, step.banner ? step.banner : "");
            break;
        case Piece::Cutin:
            showCutin(text);
            break;
        case Piece::Complete:
            showComplete();
            break;
        case Piece::Tap:
            grayout();
            break;
        case Piece::TapSoon:
            grayoutSoon();
            break;
        case Piece::Skill:
        case Piece::Free:
            break;
    }
    // The state's beginning saves by itself.
    if (battleManager->getCurrentState().isRunning(StateId::PlayerInput)) saveBackup();
}

// ---- What the lessons need ----

EnemyNode* TutorialBattleScene::getEnemy() const {
    const FloorNode* floor = BattleNode::getInstance()->getAreaNode()->getCurrentFloor();
    // Null without a floor or with an empty one, so the callers test it before they touch the
    // enemy.
    return floor && !floor->getEnemies().empty() ? floor->getEnemies().front() : nullptr;
}

// Sets both values, so the enemy stands at its full points. They go into its current form; other
// forms keep theirs.
static void setHitPoints(const EnemyNode& enemy, long long points) {
    Model* form = enemy.getCurrentStateData()->GetModel();
    form->SetValue("hp", points);
    form->SetValue("max_hp", points);
}

void TutorialBattleScene::beginFirstLesson() {
    constexpr long long kPoints = 18000;
    constexpr int kLongTurn = 9;
    if (EnemyNode* enemy = getEnemy()) {
        setHitPoints(*enemy, kPoints);
        enemy->setTurn(kLongTurn, true);
    }
    // The board is set anew even if no enemy was found. This step needs a TutorialPuzzleLayer, as
    // the cast doesn't test for one.
    static_cast<TutorialPuzzleLayer*>(puzzleLayer)->resetBlocks();
}

void TutorialBattleScene::beginSecondLesson() {
    track("04_tutorial_battle1-2");
}

// Whatever the board has brought: the blow that ends this turn fells it, as the guide is about to say.
// Players see only the blow.
void TutorialBattleScene::weakenEnemy() {
    constexpr long long kWeakestBlow = 200;
    const EnemyNode* enemy = getEnemy();
    if (!enemy) return;
    Model* form = enemy->getCurrentStateData()->GetModel();
    // 5000 points become 200, while 120 stay 120, so the enemy isn't healed. Its max_hp is left
    // alone, unlike in setHitPoints.
    form->SetValue("hp", std::min(form->GetValue<long long>("hp"), kWeakestBlow));
}

// The next floor waits until all has been said about this one.
void TutorialBattleScene::endSecondLesson() {
    // Steps 26, 27 and 28 all come through here. The first takes the hold and the others keep it;
    // a battle resumed at 27 or 28 takes it again.
    if (!battleHold) battleHold = BattleManager::holdState();
}

void TutorialBattleScene::waitForNextFloor() {
    const FloorNode* floor = BattleNode::getInstance()->getAreaNode()->getCurrentFloor();
    // Looks at the floor instead of trusting the step it came from, so steps 29 and 30 can share
    // this function.
    lesson->setState(floor->isEnemyAllDead() ? kFloorCleared : kFloorCleared - 1);
    // Dropping the hold lets the battle leave its state. The step is already set by then, so an
    // event that follows finds the right one.
    battleHold = nullptr;
}

void TutorialBattleScene::beginThirdLesson() {
    constexpr long long kPoints = 40000;
    track("05_tutorial_battle1-3");
    EnemyNode* enemy = getEnemy();
    // Without an enemy nothing is adjusted, but the step's cut-in is still shown.
    if (!enemy) return;
    setHitPoints(*enemy, kPoints);
    enemy->setTurn(2, true);
    enemy->setMaxTurn(3);
}

void TutorialBattleScene::beginSkillLesson() {
    UnitNode* unit = PartyNode::ofBattle()->getUnitAtIndex(TutorialUnitLayer::kSkillUnit);
    // The gauges are filled before the state is asked for. If the unit is missing or still not
    // Ready, the step becomes 51, and run jumps there past the end of the skill lesson. Nothing
    // has been registered by then, so nothing has to be undone.
    if (unit) chargeSkills(*unit);
    if (!unit || SkillDialogLayer::stateOf(*unit) != SkillDialogLayer::Ready)
        return lesson->setState(kAfterSkillLesson);
    TouchEventDispatcher::getInstance()->addDelegate(BattleTouchEventId::Unit, this,
                                                     &TutorialBattleScene::onShowSkillDialog);
    TutorialArrow::show(partyLayer->getUnitLayerAtIndex(TutorialUnitLayer::kSkillUnit),
                        TutorialArrow::Direction::Above);
}

void TutorialBattleScene::onShowSkillDialog(Ref*) {
    TutorialArrow::hide();
}

void TutorialBattleScene::endSkillLesson() {
    auto* buttons = TouchEventDispatcher::getInstance();
    // Removing by id takes out whatever this scene has registered for the button, not just
    // onShowSkillDialog. So onTapUnitLayer is registered anew, and exactly once, even if the
    // battle was resumed at step 50.
    buttons->removeDelegate(BattleTouchEventId::Unit, this);
    buttons->addDelegate(BattleTouchEventId::Unit, this, &BattleSceneBase::onTapUnitLayer);
}

// ---- The pieces ----

void TutorialBattleScene::showDialog(const std::string& text, const std::string& image) {
    // With a picture the veil is about half opaque, 128 of 255; with text alone it is fully
    // transparent.
    const engine::Color4B veil(0, 0, 0, image.empty() ? 0 : 128);
    auto* dialog = TutorialDialogLayer::showDialog(text, image,
                                                   engine::whileAlive(this,
                                                                      [this] {
                                                                          // A dialog that closes while the scene isn't running
                                                                          // starts no further step.
                                                                          if (isRunning()) next();
                                                                      }),
                                                   veil);
    if (dialog) dialog->setTag(kWindowTag);
}

void TutorialBattleScene::showCutin(const std::string& text) {
    showAnimation("asset/interface/ui/duv_tutorial_cutin.ccbi", text);
}

void TutorialBattleScene::showComplete() {
    showAnimation("asset/interface/ui/duv_tutorial_complete.ccbi", "");
}

void TutorialBattleScene::showAnimation(const char* layout, const std::string& text) {
    constexpr float kHeight = 543;
    constexpr int kZ = 10000;
    // Touches are held from here until timelineEnded, so that no tap gets through to the battle
    // under the animation.
    touches = TouchInterceptor::hold(this);
    tutorialLayer = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(layout);
    if (tutorialLayer) {
        const Size window = engine::Director::getInstance()->getWinSize();
        // The centre lies half of 543 below the upper edge: in a window 1136 high, y is 864.5.
        tutorialLayer->setPosition(window.width / 2, window.height - kHeight / 2);
        if (!text.empty()) tutorialLayer->setText("text", text);
        addChild(tutorialLayer, kZ);
    }
    Drelm::Framework::UI::playTimelineThen(tutorialLayer, "Default Timeline",
                                           engine::whileAlive(this, [this] { timelineEnded(); }));
}

void TutorialBattleScene::timelineEnded() {
    // The hold and the layer are given up before next is called, since the following step may set
    // both again. Cleared afterwards, its new ones would be lost.
    touches = nullptr;
    if (tutorialLayer) tutorialLayer->removeFromParent();
    tutorialLayer = nullptr;
    if (isRunning()) next();
}

void TutorialBattleScene::grayout() {
    // Ends the hold that grayoutSoon has taken. With a board of another type nothing else happens.
    touches = nullptr;
    if (auto* board = dynamic_cast<TutorialPuzzleLayer*>(puzzleLayer)) board->grayout();
}

// After a tap new panels are still on their way.
void TutorialBattleScene::grayoutSoon() {
    constexpr float kSeconds = 0.5f;
    // The hold bridges the half second until grayout runs and releases it, so the player can't tap
    // before the board is ready for the step.
    touches = TouchInterceptor::hold(this);
    scheduleOnce([this](float) { grayout(); }, kSeconds, "grayout");
}

}  // namespace Battle
