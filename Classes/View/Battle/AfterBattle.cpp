/*
 * Builds the stack of screens that the player finds after a battle. makeSceneAfterBattle picks the
 * battle's information, lets either the room or WayBack push its screens over home, and pushes the
 * result last. WayBack chooses screens by quest type and tile type; its lists are built around one
 * shared object, found, whose area is set just before a stage list is created from it. The order
 * of the pushes is the order in which the screens lie on each other. A lost run of an automatic
 * loop bypasses all this and leads to the next battle.
 */
#include "Classes/View/Battle/AfterBattle.h"

#include "Classes/Battle/Common/Framework.h"
#include "Classes/Battle/View/AutoPlay/AutoPlayLayer.h"
#include "Classes/Keeper/Coop/CoopRoomKeeperGuest.h"
#include "Classes/Keeper/Coop/CoopRoomKeeperHost.h"
#include "Classes/Keeper/Home/MyPageKeeper.h"
#include "Classes/Keeper/Login/BackgroundCommunicator.h"
#include "Classes/Keeper/Quest/AreaListKeeper.h"
#include "Classes/Keeper/Quest/StageListKeeper.h"
#include "Classes/Keeper/Result/BattleResultKeeper.h"
#include "Classes/Keeper/TotalWar/TotalWarBattleKeeper.h"
#include "Classes/Keeper/TotalWar/TotalWarListKeeper.h"
#include "Classes/Keeper/Traversal/TraversalKeeper.h"
#include "Classes/View/Coop/CoopRoomView.h"
#include "Classes/View/Home/MyPageView.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Quest/Area/EventAreaListView.h"
#include "Classes/View/Quest/Area/LockAreaCategoryView.h"
#include "Classes/View/Quest/Area/LockAreaListView.h"
#include "Classes/View/Quest/Area/StoryAreaCategoryView.h"
#include "Classes/View/Quest/Stage/EventStageListView.h"
#include "Classes/View/Quest/Stage/StageListView.h"
#include "Classes/View/Quest/Top/SpecialAreaCategoryView.h"
#include "Classes/View/Raid/BattleResultRaidAttackView.h"
#include "Classes/View/Raid/RaidTopView.h"
#include "Classes/View/Ranking/BattleResultRankingView.h"
#include "Classes/View/Ranking/BattleResultScoreAttackView.h"
#include "Classes/View/Ranking/RankingView.h"
#include "Classes/View/Result/BattleResultBugBonusView.h"
#include "Classes/View/Result/BattleResultSummaryView.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/TotalWar/Enemy/TotalWarEnemyView.h"
#include "Classes/View/TotalWar/Enemy/TotalWarListView.h"
#include "Classes/View/TotalWar/Enemy/TotalWarTopView.h"
#include "Classes/View/Traversal/TraversalDifficultySelectView.h"
#include "Classes/View/Traversal/TraversalTopView.h"
#include "Classes/models/AutoPlay/AutoPlayModel.h"
#include "Classes/models/Battle/BattleResult.h"
#include "Classes/models/Guide/TutorialModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/EventAreaModel.h"
#include "Classes/models/Quest/Area/LockAreaModel.h"
#include "Classes/models/Quest/Area/TotalWarAreaModel.h"
#include "Classes/models/Quest/Stage/RaidStageModel.h"
#include "Classes/models/Storage/TemporaryStoreModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/framework/Battle/Model/Model.h"

using ListType = AreaListKeeper::AreaListType;

namespace {

// A battle that home offers may belong to lists that haven't opened yet.
void push(Node* screen) {
    // A locked screen is left out without a word to the caller, and the screens pushed after it
    // still come.
    if (!DefaultTransition::isLocked(screen)) DefaultTransition::pushTo(screen, false);
}

bool canExplore() {
    // 0 is the only go-ahead; any other value is a refusal, so the result can't be used as a bool
    // directly.
    return engine::make<QuestKeeper>()->canExplore() == 0;
}

// ---- The way back to the stage ----

class WayBack {
public:
    // `found`: for the lists, which go on from there.
    WayBack(const BattleInformationModel* battle, BattleInformationModel* found)
        : battle(battle),
          found(found),
          area(battle->getArea()),
          stage(battle->getStage()),
          isCleared(battle->getResult() == Battle::Cleared) {}

    // Events whose screens come whatever else is the matter; false for all other quests.
    bool openEventTop() const {
        AreaListKeeper* list = AreaListKeeper::create(found);
        switch (area->getType()) {
            case QuestType::Ranking:
                // The ranking's screens get newly created battle information, so nothing of found
                // carries over to them.
                list = AreaListKeeper::create(BattleInformationModel::create());
                push(SpecialAreaCategoryView::create(list));
                // Without the go-ahead the category screen stays alone. The true below still keeps
                // openLists from adding screens of its own.
                if (canExplore()) push(RankingView::create(list));
                return true;
            case QuestType::Raid:
                push(SpecialAreaCategoryView::create(list));
                push(RaidTopView::create(list));
                return true;
            case QuestType::RaidEncount:
                push(StoryAreaCategoryView::create(list, false));
                push(RaidTopView::create(list));
                return true;
            case QuestType::Traversal:
                push(SpecialAreaCategoryView::create(listOf(ListType::Traversal)));
                pushBoard();
                return true;
            case QuestType::TotalWar:
                push(TotalWarTopView::create(listOf(ListType::TotalWar)));
                pushEnemies();
                return true;
            default:
                return false;
        }
    }

    // The quest type decides first, the tile type only for what is left. A Normal quest on a Story
    // tile breaks out of the first switch and reaches openStory, while a Normal quest on another
    // tile goes to openNormal. What neither switch names ends in openEvents.
    void openLists() const {
        switch (area->getType()) {
            case QuestType::Loop:
            case QuestType::Lock:
                return openLocked();
            case QuestType::Accessor:
            case QuestType::DailyAccessor:
            case QuestType::WeeklyAccessor:
                return openWeapons();
            case QuestType::Normal:
                if (area->getTileType() != QuestTileType::Story) return openNormal();
                break;
            default:
                break;
        }
        switch (area->getTileType()) {
            case QuestTileType::Story:
                return openStory();
            case QuestTileType::Daily:
                // Null leaves the daily list without a stage list over it, as when this battle was
                // the last one allowed.
                return openList(ListType::Daily, isPlayable(area) ? area : nullptr);
            case QuestTileType::Reinforced:
                return openList(ListType::Enhance, openEvent());
            default:
                return openEvents();
        }
    }

private:
    // Each call makes a new keeper around the same found, so the type set for one list doesn't
    // change that of a screen pushed earlier.
    AreaListKeeper* listOf(ListType type) const {
        AreaListKeeper* list = AreaListKeeper::create(found);
        list->setAreaListType(type);
        return list;
    }
    void pushStages(AreaModel* quest) const {
        // Callers pass null when only the list is wanted; a quest without stages is treated alike.
        if (!quest || quest->getStages().empty()) return;
        // Has to come before the keeper is created from found, or the stage list would get the
        // area of an earlier step.
        found->setArea(quest);
        push(EventStageListView::create(StageListKeeper::create(found)));
    }
    void openList(ListType type, AreaModel* quest) const {
        push(EventAreaListView::create(listOf(type), -1));
        pushStages(quest);
    }

    // Null when the quest is over.
    EventAreaModel* openEvent() const {
        EventAreaModel* event = EventAreaModel::create(area->getAreaId());
        return event && event->isAvailable() ? event : nullptr;
    }
    // Not used up by this very battle.
    bool isPlayable(AreaModel* quest) const {
        // A clear uses up a play, and some areas count a lost battle too. With a limit of 3 and a
        // play count of 2, a clear makes 3 played and the stage is closed; a defeat that doesn't
        // count leaves 2 and the stage stays open. A limit of 0 or below is no limit.
        const bool isUsed = quest->isConsumedLimitCountOnCrack() || isCleared;
        const int played = battle->getPlayCount() + (isUsed ? 1 : 0);
        return quest->isAvailable() && (stage->getLimitCount() <= 0 || stage->getLimitCount() > played);
    }

    void pushBoard() const {
        const auto* board = dynamic_cast<TraversalAreaModel*>(area);
        TraversalModel* event = board ? TraversalModel::createFromId(board->getScheduleId()) : nullptr;
        // Also reached when the area is no traversal area or its schedule has no event. The
        // category screen has been pushed by then and remains.
        if (!event || !event->isAvailable()) return;
        TraversalKeeper* keeper = TraversalKeeper::create(event);
        push(TraversalDifficultySelectView::create(keeper));
        // Selected before the top view is created from the same keeper, so that the view finds the
        // battle's difficulty in place.
        keeper->selectDifficulty(board->getTraversalDifficultyId());
        // The stage is handed on only after a clear. If no view comes of it, the difficulty screen
        // is the last of the way back.
        auto* top = TraversalTopView::create(keeper, isCleared ? stage : nullptr);
        if (!top) return;
        // Filled in before the push, so that the view has the rewards when it comes up.
        for (const auto& [line, gifts] : battle->traversalRewards) {
            top->getTraversalRewards().emplace(line, gifts);
        }
        push(top);
    }

    void pushEnemies() const {
        const auto open = TotalWarAreaModel::getAvailableAreas();
        if (open.empty()) return;
        // The first area now open is shown, which need not be the one that was fought in. With
        // none open, the top screen stays alone.
        found->setArea(open.front());
        push(TotalWarListView::create(TotalWarListKeeper::create(found), true));
    }

    // After a clear, the stage list is opened only if the same area has a next stage that isn't
    // cleared yet. One is enough, hence the return inside the loop. After a defeat, or with
    // nothing left to play there, the player stays at the categories.
    void openNormal() const {
        push(StoryAreaCategoryView::create(listOf(ListType::Normal), false));
        if (!isCleared) return;
        for (const StageModel* next : stage->getNextStages()) {
            if (next->getAreaId() != area->getAreaId() || next->getStatus() == QuestStatus::Clear) continue;
            found->setArea(area);
            push(StageListView::create(StageListKeeper::create(found)));
            return;
        }
    }

    void openStory() const {
        AreaModel* now = AreaModel::create(area->getAreaId());
        // Called before the category screen is pushed, so that the chapters are already pending
        // when it comes up. A new chapter also holds back the stage list, which would cover that
        // screen.
        const bool isChapterNew = announceChapters();
        push(StoryAreaCategoryView::create(listOf(ListType::Normal), true));
        if (!now || !now->isAvailable() || isChapterNew) return;
        found->setArea(now);
        push(StageListView::create(StageListKeeper::create(found)));
    }

    // The story's list shows once how their locks burst.
    bool announceChapters() const {
        engine::ValueVector opened;
        // Only a clear opens anything; after any other result the loop runs over an empty list.
        for (StageModel* next : isCleared ? stage->getNextStages() : Vector<StageModel*>()) {
            // A next stage in the same area, or one cleared before, announces nothing.
            if (next->getAreaId() == area->getAreaId() || next->getStatus() == QuestStatus::Clear) continue;
            const int chapter = next->getArea() ? next->getArea()->getStoryChapterId() : -1;
            const std::string key = "SHOW_UNLOCK_STORY_CHAPTER_" + std::to_string(chapter);
            if (chapter == -1 || TemporaryStoreModel::getBoolForKey(key, false)) continue;
            // Set at once, so that a chapter is added one time even if two next stages lead to it:
            // for chapter 7 the second finds SHOW_UNLOCK_STORY_CHAPTER_7 already true and is
            // skipped.
            TemporaryStoreModel::setBoolForKey(key, true);
            opened.push_back(chapter);
        }
        if (opened.empty()) return false;
        Quorvane::MyBase::application()->addPendingEvents("UNLOCK_STORY_CHAPTER", std::move(opened));
        return true;
    }

    // The special categories get a plain list, and the two lock screens share a second one whose
    // category is selected before they are created. If no category matches the area's, the lock
    // screens are left out.
    void openLocked() const {
        AreaListKeeper* list = AreaListKeeper::create(found);
        push(SpecialAreaCategoryView::create(list));
        if (auto* locked = dynamic_cast<LockAreaModel*>(area)) {
            for (const LockAreaModel::Category& category : LockAreaModel::getCategories()) {
                if (category.getId() != locked->getCategoryId()) continue;
                list = listOf(ListType::Lock);
                list->select(category);
                push(LockAreaCategoryView::create(list));
                push(LockAreaListView::create(list, -1));
                break;
            }
        }
        // Pushed with or without a matching category, and last, so that the stages lie over the
        // lock screens.
        pushStages(area);
    }

    void openWeapons() const {
        AreaListKeeper* list = listOf(ListType::Weapon);
        push(SpecialAreaCategoryView::create(list));
        push(EventAreaListView::create(list, -1));
        EventAreaModel* event = openEvent();
        // With the event over or this battle's stage used up, the two lists above are all that is
        // shown.
        pushStages(event && isPlayable(event) ? event : nullptr);
    }

    void openEvents() const {
        EventAreaModel* event = openEvent();
        const bool isSpecial = area->getTileType() == QuestTileType::Special;
        // The cast lets the other view's pointer convert to Node* as well, so that both arms have
        // one type.
        push(isSpecial ? static_cast<Node*>(SpecialAreaCategoryView::create(AreaListKeeper::create(found)))
                       : EventAreaListView::create(listOf(ListType::Event), -1));
        // An event that can be completed once ends with this clear. A stage that can be completed
        // once ends the event only if it is the sole one: with two stages the list is shown again,
        // for the sake of the other.
        const bool isOnceOver =
            isCleared && event &&
            (event->getCompletableTimes() == QuestCompletableTimes::Once ||
             (stage->getCompletableTimes() == QuestCompletableTimes::Once && event->getStages().size() == 1));
        if (!isOnceOver) pushStages(event);
    }

    const BattleInformationModel* battle;
    // Changed while the screens are built, unlike battle, which is only read. Not owned here:
    // makeSceneAfterBattle holds the reference for as long as the WayBack lives.
    BattleInformationModel* found;
    AreaModel* area;
    StageModel* stage;
    bool isCleared;
};

// Not in the middle of a lesson, and not with too many units to go on.
bool areListsWanted(const Battle::Model& battle) {
    // Role 1 makes a guest only in a mode other than 0; in mode 0 the role has no say.
    const bool isGuest = battle.GetValue<int>("mode") != 0 && battle.GetValue<int>("role") == 1;
    return My::player()->isTutorialCompleted() && !isGuest &&
           TutorialModel::getRunningFunction() != TutorialModel::Function::Accessor &&
           battle.GetValue<int>("return_count") <= 0 && canExplore() && !DefaultTransition::shouldRelogin();
}

// ---- The result ----

template <class Screen>
Node* makeResult(BattleResultKeeper* reporter, bool autoLoop) {
    auto* screen = Screen::create(reporter);
    // A screen that couldn't be created is passed on as null, and the caller then pushes no
    // result.
    if (screen) screen->setAutoPlay(autoLoop);
    return screen;
}

// Null when there is nothing to tell.
Node* makeResultFor(BattleResultKeeper* reporter, bool autoLoop) {
    const BattleInformationModel* battle = reporter->getBattleInformationModel();
    const auto* raid = dynamic_cast<RaidStageModel*>(battle->getStage());
    switch (battle->getArea()->getType()) {
        case QuestType::Ranking:
            return BattleResultRankingView::create(reporter);
        case QuestType::Raid:
            // Taken from the stage only if the reporter has no raid model yet, and before the view
            // is created from the reporter.
            if (!reporter->getRaidModel() && raid) reporter->setRaidModel(raid->getRaidModel());
            return makeResult<BattleResultRaidAttackView>(reporter, autoLoop);
        default:
            break;
    }
    // Asked before the check for a clear, so that a score attack shows its result after a defeat
    // too, as ranking and raid do above.
    if (battle->getStage()->getType() == StageType::ScoreAttack)
        return BattleResultScoreAttackView::create(reporter);
    if (battle->getResult() != Battle::Cleared) return nullptr;
    // A single bonus of whatever kind leads to the bonus screen; the plain summary is for a clear
    // without one.
    const bool hasBonus = reporter->getHasBugBonus() || reporter->getHasPotentialBugBonus() ||
                          reporter->getHasFormationBonus() || reporter->getHasClearBonus() ||
                          reporter->getHasNoContinueBonus() || reporter->getHasLimitedBonus();
    return hasBonus ? makeResult<BattleResultBugBonusView>(reporter, autoLoop)
                    : makeResult<BattleResultSummaryView>(reporter, autoLoop);
}

// Nothing to see: after a defeat a loop goes on at once.
class NextRunView : public Quorvane::ViewBase {
public:
    bool init(BattleInformationModel* information) {
        constexpr float kArrival = 0.6f;  // until then the scene fades in, and would take the battle's place
        // The lambda holds its own reference to the battle, which therefore outlives the caller of
        // init until the timer has fired.
        const auto go = [this, next = RefPtr<BattleInformationModel>(information)](float) {
            Battle::AutoPlayLayer::getInstance()->gotoBattleFrom(this, next);
        };
        scheduleOnce(go, kArrival, "next run");
        return ViewBase::init();
    }
    std::string getViewId() const override { return "NextRunView"; }
    void onEnter() override {
        ViewBase::onEnter();
        Bars::hide();
    }
};

// The players meet again where they came from, unless one of them has gone on alone.
bool isRoomOpen(const Battle::Model& battle, const BattleInformationModel* room) {
    constexpr int kTogether = 1;
    const int result = battle.GetValue<int>("result");
    // Any other result, a defeat included, leads back to the room.
    return room && battle.GetValue<int>("mode") == kTogether && result != Battle::GivenUp &&
           result != Battle::RoomClosed;
}

void returnToRoom(const Battle::Model& battle, BattleInformationModel* information) {
    const bool isGuest = battle.GetValue<int>("role") == 1;
    // Both arms are wrapped as the base class, since the conditional needs one type for the
    // guest's and the host's keeper.
    auto keeper = isGuest ? RefPtr<CoopRoomKeeperBase>::adopt(new CoopRoomKeeperGuest(information))
                          : RefPtr<CoopRoomKeeperBase>::adopt(new CoopRoomKeeperHost(information));
    auto* room = CoopRoomView::create(keeper);
    const QuestType type = information->getArea()->getType();
    if (type == QuestType::Accessor || type == QuestType::DailyAccessor || type == QuestType::WeeklyAccessor)
        room->setTeamChanged(true);
    push(room);
}

}  // namespace

MainScene* makeSceneAfterBattle(const Battle::Model& battle, const FinishedBattle& finished) {
    QuestKeeper* quests = BackgroundCommunicator::getInstance()->getQuestKeeper();
    // Without a quest keeper, new information takes its place, so that WayBack has an object to
    // set areas on. The RefPtr keeps it alive while the screens are built.
    RefPtr<BattleInformationModel> found =
        quests ? quests->getBattleInformationModel() : BattleInformationModel::create();
    // The first source that is set wins: total war, then the reporter, then the trial. With none
    // of them the player just gets home, without lists or result.
    BattleInformationModel* information = finished.totalWar   ? finished.totalWar->getBattleInformationModel()
                                          : finished.reporter ? finished.reporter->getBattleInformationModel()
                                                              : finished.trial;
    // Comes before any other screen is built and before the reset further down, which would end
    // the loop that is to go on here.
    if (information && information->getResult() == Battle::GameOver && AutoPlayModel::getAutomaticallyLoop())
        return MainScene::scene(engine::make<NextRunView>(information));
    MainScene* scene = MainScene::scene(MyPageView::create(MyPageKeeper::create()), true);
    if (!information) return scene;
    if (isRoomOpen(battle, finished.room)) {
        returnToRoom(battle, finished.room);
    } else {
        const WayBack way(information, found);
        // openEventTop has pushed its screens before areListsWanted is asked, so the conditions
        // there, such as a finished tutorial, hold back only the ordinary lists.
        if (!way.openEventTop() && areListsWanted(battle)) way.openLists();
    }
    // A loop doesn't survive a battle that ended without a clear, such as one given up. A GameOver
    // inside a running loop has already returned above.
    if (information->getResult() != Battle::Cleared) AutoPlayModel::resetAutomaticallyLoop();
    // Stored before the result screens are made from this information; 0 or less leaves the field
    // as it was.
    if (const int weapon = battle.GetValue<int>("drop_weapon_id"); weapon > 0)
        information->dropWeaponId = weapon;
    // Pushed last, to lie over the room or the lists. A trial has no reporter, and makeResultFor
    // gives null after an ordinary defeat; in both cases nothing more is added.
    if (finished.totalWar)
        push(TotalWarEnemyView::create(
            TotalWarEnemyKeeper::create(information, finished.totalWar->getCollect()), true));
    else if (Node* result = finished.reporter ? makeResultFor(finished.reporter, finished.autoLoop) : nullptr)
        push(result);
    return scene;
}
