#include "Classes/View/Battle/AfterBattle.h"

#include "Classes/Keeper/Battle/BattleTree.h"
#include "Classes/Keeper/Home/MyPageKeeper.h"
#include "Classes/Keeper/Login/BackgroundCommunicator.h"
#include "Classes/Keeper/Quest/AreaListKeeper.h"
#include "Classes/Keeper/Quest/StageListKeeper.h"
#include "Classes/Keeper/Result/BattleResultKeeper.h"
#include "Classes/View/Home/MyPageView.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Quest/Area/EventAreaListView.h"
#include "Classes/View/Quest/Area/LockAreaCategoryView.h"
#include "Classes/View/Quest/Area/LockAreaListView.h"
#include "Classes/View/Quest/Area/StoryAreaCategoryView.h"
#include "Classes/View/Quest/Stage/EventStageListView.h"
#include "Classes/View/Quest/Stage/StageListView.h"
#include "Classes/View/Quest/Top/SpecialAreaCategoryView.h"
#include "Classes/View/Result/BattleResultBugBonusView.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/models/Guide/TutorialModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/EventAreaModel.h"
#include "Classes/models/Quest/Area/LockAreaModel.h"
#include "Classes/models/Storage/TemporaryStoreModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"

using ListType = AreaListKeeper::AreaListType;

namespace {

constexpr int kCleared = 3;

void push(Node* screen) {
    DefaultTransition::pushTo(screen, false);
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
          isCleared(battle->getResult() == kCleared) {}

    void open() {
        switch (area->getType()) {
            case QuestType::Loop:
            case QuestType::Lock:
                return openLocked();
            case QuestType::Accessor:
            case QuestType::DailyAccessor:
            case QuestType::WeeklyAccessor:
                return openWeapons();
            default:
                break;
        }
        switch (area->getTileType()) {
            case QuestTileType::Story:
                return openStory();
            case QuestTileType::Daily:
                return openList(ListType::Daily, isPlayable(area) ? area : nullptr);
            case QuestTileType::Reinforced:
                return openList(ListType::Enhance, openEvent());
            default:
                area->getType() == QuestType::Normal ? openNormal() : openEvents();
        }
    }

private:
    AreaListKeeper* listOf(ListType type) const {
        AreaListKeeper* list = AreaListKeeper::create(found);
        list->setAreaListType(type);
        return list;
    }
    void pushStages(AreaModel* quest) const {
        if (!quest) return;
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
        const bool isUsed = quest->isConsumedLimitCountOnCrack() || isCleared;
        const int played = battle->getPlayCount() + (isUsed ? 1 : 0);
        return quest->isAvailable() && (stage->getLimitCount() <= 0 || stage->getLimitCount() > played);
    }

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
        const bool isChapterNew = announceChapters();
        push(StoryAreaCategoryView::create(listOf(ListType::Normal), true));
        if (!now || !now->isAvailable() || isChapterNew) return;
        found->setArea(now);
        push(StageListView::create(StageListKeeper::create(found)));
    }

    // The story's list shows once how their locks burst.
    bool announceChapters() const {
        engine::ValueVector opened;
        for (StageModel* next : isCleared ? stage->getNextStages() : Vector<StageModel*>()) {
            if (next->getAreaId() == area->getAreaId() || next->getStatus() == QuestStatus::Clear) continue;
            const int chapter = next->getArea() ? next->getArea()->getStoryChapterId() : -1;
            const std::string key = "SHOW_UNLOCK_STORY_CHAPTER_" + std::to_string(chapter);
            if (chapter == -1 || TemporaryStoreModel::getBoolForKey(key, false)) continue;
            TemporaryStoreModel::setBoolForKey(key, true);
            opened.push_back(chapter);
        }
        if (opened.empty()) return false;
        Quorvane::MyBase::application()->addPendingEvents("UNLOCK_STORY_CHAPTER", std::move(opened));
        return true;
    }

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
        pushStages(area);
    }

    void openWeapons() const {
        AreaListKeeper* list = listOf(ListType::Weapon);
        push(SpecialAreaCategoryView::create(list));
        push(EventAreaListView::create(list, -1));
        EventAreaModel* event = openEvent();
        pushStages(event && isPlayable(event) ? event : nullptr);
    }

    void openEvents() const {
        EventAreaModel* event = openEvent();
        const bool isSpecial = area->getTileType() == QuestTileType::Special;
        push(isSpecial ? static_cast<Node*>(SpecialAreaCategoryView::create(AreaListKeeper::create(found)))
                       : EventAreaListView::create(listOf(ListType::Event), -1));
        const bool isOnceOver =
            isCleared && event &&
            (event->getCompletableTimes() == QuestCompletableTimes::Once ||
             (stage->getCompletableTimes() == QuestCompletableTimes::Once && event->getStages().size() == 1));
        if (!isOnceOver) pushStages(event);
    }

    const BattleInformationModel* battle;
    BattleInformationModel* found;
    AreaModel* area;
    StageModel* stage;
    bool isCleared;
};

// Not in the middle of a lesson, and not with too many units to go on.
bool areListsWanted(const Battle::Model& battle) {
    return My::player()->isTutorialCompleted() &&
           TutorialModel::getRunningFunction() != TutorialModel::Function::Accessor &&
           battle.GetValue<int>("return_count") <= 0 && engine::make<QuestKeeper>()->canExplore() == 0;
}

}  // namespace

// Stand-in: rankings, raids, traversals and total wars, whose own screens aren't there, end with the common
// result over home; so do common battles.
MainScene* makeSceneAfterBattle(const Battle::Model& battle, BattleResultKeeper* reporter, bool autoLoop) {
    // Both before anything else is asked for: the lists wait for the answer.
    QuestKeeper* quests = BackgroundCommunicator::getInstance()->getQuestKeeper();
    RefPtr<BattleInformationModel> found =
        quests ? quests->getBattleInformationModel() : BattleInformationModel::create();
    MainScene* scene = MainScene::scene(MyPageView::create(MyPageKeeper::create()), true);
    const BattleInformationModel* information = reporter ? reporter->getBattleInformationModel() : nullptr;
    if (!information) return scene;
    if (areListsWanted(battle)) WayBack(information, found).open();
    if (information->getResult() != kCleared) return scene;
    const bool hasBonus = reporter->getHasBugBonus() || reporter->getHasPotentialBugBonus() ||
                          reporter->getHasFormationBonus() || reporter->getHasClearBonus() ||
                          reporter->getHasNoContinueBonus() || reporter->getHasLimitedBonus();
    auto* result =
        hasBonus ? BattleResultBugBonusView::create(reporter) : BattleResultSummaryView::create(reporter);
    result->setAutoPlay(autoLoop);
    push(result);
    return scene;
}
