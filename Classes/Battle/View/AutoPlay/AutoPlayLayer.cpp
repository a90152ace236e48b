/*
 * Plays a battle in the player's stead. battleStart() moves the one layer into the new scene and
 * gives the model its thinkers; from then on update() looks at the battle's state frame by frame.
 * In the player's turn play() waits for the board to settle and calls think(), and the thinker
 * that decides calls back into crash() or the scene's skill. crash() turns a panel into a made-up
 * touch for the board and remembers it in `refused`, which the thinkers read through a pointer.
 * battleEnd() or onSceneDestroyed() must take all this down before the board goes.
 */
#include "Classes/Battle/View/AutoPlay/AutoPlayLayer.h"

#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Record/StatisticNode.h"
#include "Classes/Battle/Common/Status/Hindrance/HackingStatusNode.h"
#include "Classes/Battle/Common/Status/Hindrance/SleepStatusNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Turn/TotalWarBattleLogic.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Block/Block.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/View/Message/AnimationLayer.h"
#include "Classes/Battle/View/Message/FloorResultLayer.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "Classes/View/Battle/AutomaticallyLoopPreparation.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "libs/framework/UI/UILayer.h"
#include "libs/framework/UI/UISpriteButton.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Touch.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

using Drelm::Framework::UI::Component::UIInputComponent;
using Drelm::Framework::UI::Component::UISpriteButton;
using Quorvane::Internal::DeviceWrapper;

namespace Battle {
namespace {

constexpr const char* kButton = "btn_Autoplay";
constexpr int kAboveAll = 99999997;
// Both count only time in which the board accepts taps and no burst runs. A board that keeps
// moving is played after 4 seconds, or once it has been full for 1.
constexpr float kLongestWait = 4, kLongestFullWait = 1;  // seconds, for a board that won't rest

UISpriteButton* buttonOf(const Drelm::Framework::UI::UILayer* layout) {
    return layout ? layout->GetUIComponentAtAll<UISpriteButton>(kButton) : nullptr;
}

}  // namespace

AutoPlayLayer::AutoPlayLayer() {
    // The function is only stored here. Running it now would re-enter getInstance() while its
    // static is still being made.
    StatisticNode::isAutoPlaying = [] { return getInstance()->isAuto(); };
}

AutoPlayLayer* AutoPlayLayer::getInstance() {
    static auto* instance = new AutoPlayLayer;  // for the life of the process
    return instance;
}

void AutoPlayLayer::readLayout() {
    // Read once and kept across battles. After a failed read `layout` stays null, so the next
    // battle tries again and the rest has to cope without it.
    if (layout) return;
    layout = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<Drelm::Framework::UI::UILayer>(
        "View/AutoPlayLayer.ccbi");
    if (!layout) return;
    addChild(layout);
    setContentSize(layout->getContentSize());
    layout->AddInputDelegate(kButton, this);
}

// ---- A battle begins and ends ----

void AutoPlayLayer::battleStart(int autoPlayStatus, int area, int stage, BattleManager* manager,
                                PuzzleLayer* puzzleLayer, BattleSceneBase* battleScene, int zOrder) {
    readLayout();
    areaId = area;
    stageId = stage;
    const bool isForced = TotalWarBattleLogic::isTotalWarOnlyAutoPlay();
    // Any status but 0 shows the button, yet OnTouchEnded() switches only for one above 0. A
    // forced quest shows it even with 0.
    const bool isOffered = autoPlayStatus != 0 || isForced;
    setVisible(isOffered);
    if (auto* button = buttonOf(layout)) button->setTouchEnabled(isOffered);
    // Not put into the scene and given no thinkers, the layer stays idle; with isOn false update()
    // returns at once too.
    if (!isOffered) return setAuto(false);
    battle = manager;
    board = puzzleLayer;
    scene = battleScene;
    status = autoPlayStatus;
    // Needs `board`, from which the thinkers get their blocks, so the pointers above are set
    // first.
    addThinkers();
    // The layer may still hang in the last scene, and a node can have just one parent.
    removeFromParent();
    scene->addChild(this, zOrder == 0 ? kAboveAll : zOrder);
    // Comes before setAuto(), which is what enables the guard.
    guardBoard();
    scheduleUpdate();
    setAuto(isForced);
    if (!AutoPlayModel::getAutomaticallyLoop()) return;
    // In a loop auto-play starts by itself; without one it starts switched off unless the quest
    // forces it.
    setAuto(true);
    scene->setAutoLoop(true);
    if (AutoPlayModel::loadAutoContinue()) scene->setAutoContinue(true);
}

void AutoPlayLayer::addThinkers() {
    // The order of adding matters: Default decides in every case, so a thinker added after it
    // would never get its turn.
    model.initialize();
    BlockManager* blocks = board->getBlockManager();
    auto tap = [this](Block* block) { crash(block); };
    model.addThinker(
        new thinker::Skill(BattleNode::getInstance(), [this](UnitNode* unit) { scene->ExecuteSkill(unit); }));
    // `refused` goes in by address, so a panel that crash() adds is already left out at the next
    // think().
    model.addThinker(new thinker::Dark(blocks, tap, &refused));
    model.addThinker(new thinker::LongChain(blocks, tap, &refused));
    model.addThinker(new thinker::Cpanel(blocks, tap, &refused));
    model.addThinker(new thinker::Default(blocks, tap, &refused));
}

// Lays a swallowing listener over the board while auto-play is on. It hangs on a child of the
// board and so goes with it. tapBoard() calls the board directly, not through the dispatcher, so
// the layer's own taps aren't held up.
void AutoPlayLayer::guardBoard() {
    auto* place = Node::create();
    board->addChild(place);
    touchGuard = engine::TouchListener::create();
    touchGuard->setSwallowTouches(true);
    // Captures a copy of the pointer, as the member `board` is set to null when the battle ends.
    touchGuard->onTouchBegan = [guarded = board](Touch* touch, Event*) {
        const Vec2 point = guarded->convertToNodeSpace(touch->getLocation());
        return point.x <= guarded->getContentSize().width && point.y <= guarded->getContentSize().height;
    };
    touchGuard->setEnabled(false);
    board->getEventDispatcher()->addListener(touchGuard, place);
}

void AutoPlayLayer::battleEnd() {
    removeFromParent();
    onSceneDestroyed();
}

void AutoPlayLayer::onSceneDestroyed() {
    battle = nullptr;
    board = nullptr;
    model.deleteThinker();
    refused.clear();
    unscheduleUpdate();
    // Has to run while touchGuard is still set, or the listener would be let go without being
    // disabled.
    setAuto(false);
    touchGuard = nullptr;
    setVisible(false);
}

void AutoPlayLayer::setAuto(bool on) {
    const bool isLooping = AutoPlayModel::getAutomaticallyLoop();
    isOn = on;
    waitTime = fullBoardTime = 0;
    if (layout) layout->playTimeline(on ? "auto_on" : "auto_off");
    if (touchGuard) touchGuard->setEnabled(on);
    // Switching on keeps the device awake. Switching off allows sleep again except in a loop,
    // where the setting is left alone so that the screen doesn't go dark between two runs.
    if (on || !isLooping) DeviceWrapper::setSleepEnabled(!on);
    StatisticNode* statistic = StatisticNode::getInstance();
    // 2 marks a looped battle, 1 a single one. Switching off writes nothing, so the battle's
    // record keeps that auto-play was used.
    if (on && statistic) statistic->setAutoPlayStatus(isLooping ? 2 : 1);
}

// ---- The stage is played again and again ----

void AutoPlayLayer::updateAutomaticallyLoop() {
    if (AutoPlayModel::getAutomaticallyLoop() && !isAvailableLoopOnStage()) endAutomaticallyLoop();
}

void AutoPlayLayer::endAutomaticallyLoop() {
    AutoPlayModel::resetAutomaticallyLoop();
    // `scene` isn't cleared when a battle ends, so it may point to a scene that is gone. It is
    // used only if it is still the current one.
    if (scene && scene == BattleSceneBase::getInstance()) scene->setAutoContinue(false);
}

bool AutoPlayLayer::isAvailableLoopOnStage() const {
    StageModel* stage = StageModel::create(areaId, stageId, nullptr);
    return stage && stage->isAvailable();
}

void AutoPlayLayer::gotoBattle(BattleInformationModel* next) {
    // The ids move on to the next stage, so isAvailableLoopOnStage() asks about that one from here
    // on.
    areaId = next->getArea()->getAreaId();
    stageId = next->getStage()->getStageId();
    auto helpers = RefPtr<HelperListKeeper>::adopt(new HelperListKeeper(next));
    // The member keeps the preparation alive while it runs; its own callback lets go of it.
    preparation = AutomaticallyLoopPreparation::create(helpers);
    // Heals only when the energy falls short and the player allowed it: with 10 energy and a cost
    // of 15 it does, with 15 it doesn't.
    preparation->m_needsHeal =
        My::player()->getEnergy() < next->getStage()->getCost() && AutoPlayModel::isAutoHeal();
    preparation->execute([this] { preparation = nullptr; });
}

void AutoPlayLayer::gotoBattleFrom(Node* screen, BattleInformationModel* next) {
    // The RefPtr holds `next` for as long as the wait lasts. If a transition is still being
    // fetched, the whole wait starts over, and the loop setting is read only afterwards, since the
    // player may have ended it meanwhile.
    const auto go = [this, screen, next = RefPtr<BattleInformationModel>(next)] {
        if (DefaultTransition::isFetching()) return gotoBattleFrom(screen, next);
        if (AutoPlayModel::getAutomaticallyLoop()) return gotoBattle(next);
        DefaultTransition::popToPrevious(true);
    };
    Quorvane::HierarchicalScene::whenStill(screen, go);
}

// ---- Playing ----

void AutoPlayLayer::update(float seconds) {
    if (!isOn || !battle) return;
    const StateSnapshot state = battle->getCurrentState();
    if (state.isRunning(StateId::PlayerInput)) return play(seconds);
    if (state.isRunning(StateId::Laser) && board->isTouchEnabled())  // one that waits for the player
        return tapBoard(board->findLaserAim());
    if (!state.isRunning(StateId::FloorRankingResult) && !state.isRunning(StateId::FloorScoreAttackResult))
        return;
    // Stops at the first result layer, so the list of children isn't walked any further after the
    // tap.
    for (Node* child : scene->getChildren()) {
        if (auto* result = dynamic_cast<FloorResultLayer*>(child)) return result->onTapped();
    }
}

void AutoPlayLayer::play(float seconds) {
    const bool isForced = TotalWarBattleLogic::isTotalWarOnlyAutoPlay();
    if (!board->isTouchEnabled()) {
        if (isForced) skipHelplessTurn();
        return;
    }
    if (board->isBurstRunning()) return;
    BlockManager* blocks = board->getBlockManager();
    waitTime += seconds;
    // Neither clock goes back when the board starts moving or loses a block; they are reset by
    // setAuto() and just before think().
    if (static_cast<int>(blocks->allBlocks().size()) >= blocks->getBlockMax()) fullBoardTime += seconds;
    if (board->isWorldStepping() && waitTime < kLongestWait && fullBoardTime < kLongestFullWait) return;
    // A forced quest waits for a full board even if it rests. The threshold grows with the game's
    // speed: at time scale 2 the board must have been full for 2 of the seconds handed to
    // update().
    if (isForced && fullBoardTime < engine::Director::getInstance()->getScheduler()->getTimeScale()) return;
    // The turn is already decided and the change of state is on its way; another tap would come
    // too late.
    const bool isDone = battle->isNextStateRequested() && battle->isTransitionLocked();
    if (model.isThinking() || isDone) return;
    waitTime = fullBoardTime = 0;
    model.think();
}

// The board takes no taps from a unit that sleeps.
void AutoPlayLayer::skipHelplessTurn() {
    const UnitNode* unit = PartyNode::currentUnit();
    // Once the next state is requested the skip has worked, and asking again each frame would
    // repeat it.
    if (!unit || battle->isNextStateRequested()) return;
    if (unit->GetChildren<SleepStatusNode>().empty() && unit->GetChildren<HackingStatusNode>().empty())
        return;
    skipTurn();
}

void AutoPlayLayer::skipTurn() {
    // The next turn begins with a clean slate, as a panel that refused one unit may answer
    // another.
    refused.clear();
    TouchEventDispatcher::getInstance()->triggerTouch(BattleTouchEventId::Skip, this);
}

void AutoPlayLayer::crash(Block* block) {
    if (!block) return skipTurn();
    // Entered before the tap and taken out again only if the tap moved the battle on. If A does
    // nothing, the next think() leaves A out and may pick B; when no panel is left, Default hands
    // in null and the turn is skipped. The pointers are only compared, never followed, so a block
    // may vanish meanwhile.
    refused.insert(block);
    tapBoard(block->getPosition());
    if (battle->isNextStateRequested()) refused.clear();
}

void AutoPlayLayer::tapBoard(Vec2 place) {
    const Vec2 point = board->convertToWorldSpace(place);
    auto finger = RefPtr<Touch>::adopt(new Touch);
    // Touches count y from the top edge, the world from the bottom: in a window 1000 high, world y
    // 300 becomes 700.
    finger->setTouchInfo(0, point.x, engine::Director::getInstance()->getWinSize().height - point.y);
    if (board->onTouchBegan(finger, nullptr)) board->onTouchEnded(finger, nullptr);
}

// ---- The button ----

void AutoPlayLayer::OnTouchEnded(Touch*, Node* node) {
    // A forced quest can't be switched off; the button only explains why.
    if (TotalWarBattleLogic::isTotalWarOnlyAutoPlay()) {
        scene->getAnimationLayer()->showSkillMessageAnimation(
            Quorvane::Localized::textOf("TotalWar", "AUTOPLAY_DEDICATED_QUEST"), nullptr, true);
    } else if (UIInputComponent::nameOf(node) == kButton && status > 0) {
        setAuto(!isOn);
    }
}

}  // namespace Battle
