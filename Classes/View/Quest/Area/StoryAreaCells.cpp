// The rows of the story's screen.
#include "Classes/View/Quest/Area/AreaRow.h"
#include "Classes/View/Quest/Area/StoryAreaCategoryView.h"
#include "Classes/View/Widget/List/ListRow.h"
#include "Classes/View/Widget/List/ResponsiveRootNode.h"
#include "Classes/View/Widget/List/ResponsiveTableView.h"
#include "Classes/View/Widget/OutlinedCaption.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Notification/NotificationChecker.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "libs/framework/UI/PlayTimeline.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/base/WhileAlive.h"

#include <algorithm>
#include <set>

using Drelm::Framework::UI::UILayer;
using Quorvane::DateTime;
using Quorvane::MyBase;

namespace {

constexpr const char* kOpened = "UNLOCK_STORY_CHAPTER";

std::string text(const char* key) {
    return Quorvane::Localized::textOf("AreaListView", key);
}

bool isJustOpened(int chapterId) {
    const Value opened = MyBase::application()->getPendingEventItem(kOpened);
    const ValueVector& list = opened.asVector();
    return std::any_of(list.begin(), list.end(), [=](const Value& id) { return id.asInt() == chapterId; });
}

bool hasUnseenStage(AreaModel* area) {
    std::set<std::string> stages;  // a quest of two chapters names its stages twice
    for (const AreaModel::Row& row : AreaModel::getValidStoryStageIds(area->getAreaId())) {
        stages.insert(row[0] + "_" + row[1]);
    }
    constexpr int kMost = 500;
    return !stages.empty() && !NotificationChecker::isChecked(NotificationChecker::StoryStage,
                                                              {stages.begin(), stages.end()}, kMost);
}

}  // namespace

// One may be announced before its quests are known, and begin while the list is open.
bool StoryAreaCategoryView::isComingSoon(StoryChapter* chapter) {
    const DateTime now = DateTime::now(true);
    const bool isAhead = chapter->getStart() > now && chapter->getStart() <= now.addDays(7);
    return isAhead || chapter->getAllAreas().empty();
}

engine::TableViewCell* StoryAreaCategoryView::tableCellStory(engine::TableView* list, long index) {
    StoryChapter* chapter = chapters[static_cast<std::size_t>(index)];
    if (isComingSoon(chapter)) {
        auto row = listRow(list, index, "View/LockQuest_usagi.ccbi");
        row.root->setEnabled(false);
        row.content->setText("description", text("STORY_COMING_SOON"));
        return row.cell;
    }
    auto row = listRow(list, index, "View/Story_Banner.ccbi");
    AreaModel* first = chapter->getAllAreas()[0];
    if (first->getStatus() == QuestStatus::None) showLocked(row.content, first);
    if (isJustOpened(chapter->getChapterId())) {
        showLocked(row.content, first);
        playUnlock(row.content, index);
    }
    row.content->setPicture("banner", ImageStore::getImage(chapter->getImageFilename()));
    row.content->setText("remaining", chapter->getName());
    showStatus(row.content, markOf(chapter));
    return row.cell;
}

QuestStatus StoryAreaCategoryView::markOf(StoryChapter* chapter) {
    const auto known = marks.find(chapter->getChapterId());
    if (known != marks.end()) return known->second;
    const Vector<AreaModel*> areas = chapter->getAreas();
    const bool isDone = std::all_of(areas.begin(), areas.end(),
                                    [](AreaModel* area) { return area->getStatus() == QuestStatus::Clear; });
    const bool isNew = !areas.empty() && !isDone && hasUnseenStage(areas[0]);
    return marks[chapter->getChapterId()] = areas.empty() ? QuestStatus::None
                                            : isDone      ? QuestStatus::Clear
                                            : isNew       ? QuestStatus::New
                                                          : QuestStatus::Unclear;
}

void StoryAreaCategoryView::showLocked(UILayer* banner, AreaModel* first) const {
    banner->setShown("OFF", true);
    banner->setText("unlock_countdown4",
                    Quorvane::String::format(nameOfChapterBefore(first), text("STORY_UNLOCK_TITLE")));
    outlineCaption(banner->GetUIComponent<engine::Label>("unlock_countdown4"), 24, {136, 127, 3, 255});
}

// Once: afterwards the row is just open. The list stands still meanwhile.
void StoryAreaCategoryView::playUnlock(UILayer* banner, long index) {
    auto done = [this, index, touches = TouchInterceptor::hold(this)] {
        MyBase::application()->consumePendingEvents(kOpened);
        table->updateCellAtIndex(index);
    };
    // Only on the stage do timelines run.
    auto play = [=] {
        table->cancelInertia();
        Drelm::Framework::UI::playTimelineThen(banner, "OpenLock", engine::whileAlive(this, done));
        if (UILayer* lock = banner->GetChildLayer("lock_animation")) lock->playTimeline("Default Timeline");
    };
    banner->runAction(engine::CallFunc::create(play));
}

std::string StoryAreaCategoryView::nameOfChapterBefore(AreaModel* first) const {
    const auto& stages = first->getStages();
    StageModel* before = stages.empty() ? nullptr : stages[0]->getPrevStage();
    AreaModel* area = before ? before->getArea() : nullptr;
    std::string name;
    for (const StoryChapter* chapter : chapters) {
        if (area && chapter->getChapterId() == area->getStoryChapterId()) name = chapter->getName();
    }
    return name;
}

engine::TableViewCell* StoryAreaCategoryView::tableCellNormal(engine::TableView* list, long index) {
    auto row = listRow(list, index, "View/Quest_EventItem_S.ccbi");
    AreaModel* quest = keeper->areas[static_cast<std::size_t>(index)];
    fillAreaRow(row, quest, signs.of(quest));
    return row.cell;
}
