/*
 * Shows two tabs over one table: quests from the keeper, and story chapters from AreaModel. init
 * builds the layout and has the keeper started once the quests are there; showOnInit then prepares
 * both lists and sets ready, before which the table reports no rows. The table's callbacks choose
 * their list by activeTab, so showTab sets it before reloading, and places the list only
 * afterwards, when the new content height is known. The position in the normal tab outlives the
 * screen in a static, while that of the story tab is worked out each time.
 */
#include "Classes/View/Quest/Area/StoryAreaCategoryView.h"

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Guide/GuidedTap.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Main/CaptionBar.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Quest/Area/AreaListView.h"
#include "Classes/View/Quest/Area/ListStart.h"
#include "Classes/View/Quest/Area/QuestTimes.h"
#include "Classes/View/Widget/List/DeviceMargins.h"
#include "Classes/View/Widget/List/ListPlace.h"
#include "Classes/View/Widget/List/ResponsiveTableView.h"
#include "Classes/View/Widget/List/ResponsiveTableViewTransitions.h"
#include "Classes/View/Widget/OutlinedCaption.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/GuerillaAreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/Quorvane/View/List/ScrollBar.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/SortByKey.h"

#include <algorithm>
#include <optional>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UIInputComponent;
using Quorvane::Localized;

namespace {

// Lower than any real offset, so the std::max with topOffset() in setNormalUI turns it into the
// current top.
constexpr float kTop = -2147483648.0f;  // the list's, however long it has become
constexpr float kChapterHeight = 406, kComingHeight = 130;
constexpr const char* kNotice = "Tips_TextOnly_monthly.ccbi";

std::string text(const char* key) {
    return Localized::textOf("AreaListView", key);
}

}  // namespace

// Shared by all screens of this class, so a new one opens where the last was left.
Vec2 StoryAreaCategoryView::scrollOffsetNormal(0, kTop);

StoryAreaCategoryView* StoryAreaCategoryView::create(AreaListKeeper* keeper, bool storyFirst) {
    if (My::player()->isTutorialCompleted()) return engine::make<StoryAreaCategoryView>(keeper, storyFirst);
    return engine::make<TutorialStoryAreaCategoryView>(keeper, storyFirst);
}

bool StoryAreaCategoryView::init(AreaListKeeper* given, bool storyFirst) {
    if (!Layer::init()) return false;
    activeTab = storyFirst ? 1 : 0;
    keeper = given;
    // Set before the keeper is started below, so that its answers find this view.
    keeper->setDelegate(this);
    auto* layout = CCBManager::getInstance()->readFile<UILayer>("View/Quest_Event.ccbi");
    if (!layout) return false;
    addChild(layout);
    tabLayer = layout->GetChildLayer("tab");
    tabLayer->setShown("3tab", false);
    for (const char* tab : {"btn_left_2tab", "btn_right_2tab"}) tabLayer->AddInputDelegate(tab, this);
    const struct {
        const char *label, *text;
        engine::Color4B rim;
    } tabs[] = {{"label_left_2tab", "NORMAL_AREA_TAB", {0, 161, 57, 255}},
                {"label_right_2tab", "STORY_AREA_TAB", {255, 114, 0, 255}}};
    for (const auto& tab : tabs) {
        tabLayer->setText(tab.label, text(tab.text));
        outlineCaption(tabLayer->GetUIComponent<engine::Label>(tab.label), 28, tab.rim, -2);
    }

    Node* place = layout->GetUIComponent("scrollViewAnchor");
    constexpr float kTopMargin = 20;
    table = ResponsiveTableView::create(this, fitBetweenMargins(place), nullptr, kTopMargin);
    table->setDelegate(this);
    scrollBar = placeList(place, table);
    // Only marks the tab for now: ready is still false, so the table isn't reloaded.
    showTab(activeTab);
    whenQuestsAreThere(this, [this] { keeper->init(); });
    return true;
}

// The open ones, then those that their last one leads to, else the one that opens within a week.
void StoryAreaCategoryView::readChapters() {
    const Vector<StoryChapter*> running = AreaModel::getStoryChapters();
    for (StoryChapter* chapter : running) {
        const Vector<AreaModel*> areas = chapter->getAllAreas();
        // A chapter counts as open once its first quest has a status. The test for an empty list
        // must come first, as areas[0] is read right after it.
        if (areas.empty() || areas[0]->getStatus() == QuestStatus::None) continue;
        chapter->open = true;
        chapters.pushBack(chapter);
    }
    const std::size_t openCount = chapters.size();
    if (openCount > 0) {
        // Chapters are followed by the id of their first quest, which exists because the loop
        // above skipped chapters without quests.
        const int last = chapters.back()->getAllAreas()[0]->getAreaId();
        const std::vector<int> next = AreaModel::getNextChapterIds(last);
        for (StoryChapter* chapter : running) {
            // Keeps out chapters already listed as open, and those without quests, whose first
            // quest touchedStory would need.
            if (chapters.contains(chapter) || chapter->getAllAreas().empty() ||
                std::find(next.begin(), next.end(), chapter->getChapterId()) == next.end()) {
                continue;
            }
            chapter->open = false;
            chapters.pushBack(chapter);
        }
    }
    // An unchanged size means that no following chapter was added. With 3 open and 1 following the
    // size is 4, and the coming one isn't looked up.
    if (chapters.size() == openCount) {
        if (StoryChapter* coming = AreaModel::getStoryChaptersisCommingSoon()) chapters.pushBack(coming);
    }
    // What was added last goes on top: 1, 2, 3 becomes 3, 2, 1. offsetOfStory relies on this
    // order.
    std::reverse(chapters.begin(), chapters.end());
}

void StoryAreaCategoryView::showOnInit() {
    // Must be set before showTab below, which otherwise returns without loading the table.
    ready = true;
    marks.clear();
    readChapters();
    constexpr int kExam = 51;
    // The exam leads until it is cleared, and the others follow by falling id: 40, 51, 60 becomes
    // 51, 60, 40, and after clearing 60, 51, 40.
    engine::sortByKey(keeper->areas, [](AreaModel* area) {
        const bool isDue = area->getAreaId() == kExam && area->getStatus() != QuestStatus::Clear;
        return std::make_pair(!isDue, -area->getAreaId());
    });
    signs.read(keeper->areas);
    showTab(activeTab);
    actionTransit();
}

void StoryAreaCategoryView::actionTransit() {
    enterQuestRows(this, table);
}

// ---- Tabs ----

void StoryAreaCategoryView::OnTouchEnded(Touch*, Node* node) {
    const std::string name = UIInputComponent::nameOf(node);
    if (name == "btn_left_2tab") showTab(0);
    if (name != "btn_right_2tab") return;
    // Saved before showTab reloads the table, and only when leaving the normal tab: a second tap
    // on the story tab would otherwise store the story's offset here.
    if (activeTab == 0 && !keeper->areas.empty()) scrollOffsetNormal = table->getContentOffset();
    showTab(1);
}

void StoryAreaCategoryView::showTab(int tab) {
    activeTab = tab;
    tabLayer->setShown("base_left_2tab", tab == 0);
    tabLayer->setShown("base_right_2tab", tab == 1);
    if (!ready) return;
    table->reloadData();
    scrollBar->resetPosition();
    tab == 0 ? setNormalUI() : setStoryUI();
    showBars();
}

// Offset 0 puts the list's lower end at the lower edge, and the top is negative for long lists: a
// view of 800 with 2000 of content gives -1200. For 500 of content it is 300, which keeps a short
// list at the top.
float StoryAreaCategoryView::topOffset() const {
    return table->getViewSize().height - table->getContentSize().height;
}

void StoryAreaCategoryView::setNormalUI() {
    removeChildByName(kNotice);
    // Keeps a saved place within a list that has become shorter: -1500 becomes -1200 if that is
    // the top now, while -300 stays.
    table->setContentOffset(Vec2(0, std::max(scrollOffsetNormal.y, topOffset())));
}

void StoryAreaCategoryView::setStoryUI() {
    // Taken away first, so that repeated taps on the tab don't stack up notices.
    removeChildByName(kNotice);
    if (!chapters.empty()) {
        table->setContentOffset(Vec2(0, std::max(offsetOfStory(), topOffset())));
        return;
    }
    auto* notice = CCBManager::getInstance()->readFile<UILayer>(std::string("View/") + kNotice);
    notice->setName(kNotice);
    notice->setText("NaviText", text("STORY_QUEST_EMPTY"));
    addChild(notice);
}

// The chapter that a battle has just opened, else the newest open one, at the lower edge.
float StoryAreaCategoryView::offsetOfStory() const {
    const Value opened = Quorvane::MyBase::application()->getPendingEventItem("UNLOCK_STORY_CHAPTER");
    // If several chapters were opened, the last one counts; 0 stands for none.
    const int wanted = opened.asVector().empty() ? 0 : opened.asVector().back().asInt();
    auto offsetOf = [this](auto isShown) -> std::optional<float> {
        const auto found = std::find_if(chapters.begin(), chapters.end(), isShown);
        if (found == chapters.end()) return std::nullopt;
        // Counts the rows under the wanted one. For index 2 of 5 that is 2, and the offset is
        // -812. The shorter row of a coming chapter doesn't disturb this, since readChapters
        // leaves it at the top.
        const auto below = static_cast<float>(chapters.end() - found - 1);
        return -below * kChapterHeight;
    };
    const auto place = offsetOf([=](StoryChapter* chapter) { return chapter->getChapterId() == wanted; });
    if (wanted > 0 && place) return *place;
    auto isOpen = [](StoryChapter* chapter) { return chapter->open && !isComingSoon(chapter); };
    // Reading chapters[0] needs a list that isn't empty, which setStoryUI has checked. If the top
    // chapter is open, the list starts at the top; otherwise the newest open one goes to the lower
    // edge, with the locked ones above it.
    return isOpen(chapters[0]) ? topOffset() : offsetOf(isOpen).value_or(topOffset());
}

void StoryAreaCategoryView::showBars() {
    // The load may end while this view isn't on screen, and the bars then belong to another.
    // onEnter calls this again.
    if (!isRunning()) return;
    if (activeTab == 0) {
        Bars{Footer::Quest, "NORMAL_QUESTS", text("CAPTION_NORMAL")}.show();
    } else {
        Bars{Footer::Quest, "STORY_QUESTS", text("CAPTION_STORY")}.show();
    }
    if (CaptionBar* caption = CaptionBar::getInstance()) caption->setGuideMissionButtonVisible(true);
}

void StoryAreaCategoryView::onEnter() {
    // Comes first, because showBars does nothing until the view is running.
    ViewBase::onEnter();
    marks.clear();
    showBars();
    if (MainScene* scene = MainScene::currentScene()) scene->setNormalBackGround();
}

void StoryAreaCategoryView::onExit() {
    if (CaptionBar* caption = CaptionBar::getInstance()) caption->setGuideMissionButtonVisible(false);
    if (ready && activeTab == 0 && !keeper->areas.empty()) {
        const Vec2 offset = table->getContentOffset();
        // At the top, the marker is stored instead of the number. If the top moved from -1200 to
        // -1500 as quests were added, a stored -1200 would open the list 300 below its start.
        scrollOffsetNormal = offset.y <= topOffset() ? Vec2(0, kTop) : offset;
    }
    ViewBase::onExit();
}

// ---- Rows ----

Size StoryAreaCategoryView::cellSizeForTable(engine::TableView*) {
    return Size(500, 150);
}

Size StoryAreaCategoryView::tableCellSizeForIndex(engine::TableView* list, long index) {
    if (activeTab == 0) return cellSizeForTable(list);
    return Size(582,
                isComingSoon(chapters[static_cast<std::size_t>(index)]) ? kComingHeight : kChapterHeight);
}

long StoryAreaCategoryView::numberOfCellsInTableView(engine::TableView*) {
    if (!ready) return 0;
    return static_cast<long>(activeTab == 0 ? keeper->areas.size() : chapters.size());
}

engine::TableViewCell* StoryAreaCategoryView::tableCellAtIndex(engine::TableView* list, long index) {
    return activeTab == 0 ? tableCellNormal(list, index) : tableCellStory(list, index);
}

void StoryAreaCategoryView::tableCellTouched(engine::TableView*, engine::TableViewCell* cell) {
    const auto index = static_cast<std::size_t>(cell->getIndex());
    if (activeTab == 0)
        touchedNormal(keeper->areas[index]);
    else
        touchedStory(chapters[index]);
}

void StoryAreaCategoryView::touchedStory(StoryChapter* chapter) {
    // Must come before the first quest is read, as readChapters adds a coming chapter without
    // checking that it has any.
    if (isComingSoon(chapter)) return;
    AreaModel* first = chapter->getAllAreas()[0];
    // The chapter is listed but not yet open, so the player is told which one to finish.
    if (first->getStatus() == QuestStatus::None) {
        DialogLayer::showOKDialog(
            Quorvane::String::format(nameOfChapterBefore(first), text("STORY_UNLOCK_DIALOG")), nullptr);
        return;
    }
    // Changed before the answer to select is known; failSelect puts the normal background back.
    if (MainScene* scene = MainScene::currentScene())
        scene->setBackGround(chapter->getBackgroundImageFilename());
    keeper->select(first);
}

void StoryAreaCategoryView::touchedNormal(AreaModel* area) {
    auto* hourly = dynamic_cast<GuerillaAreaModel*>(area);
    // Hourly quests stay listed while closed; a tap then tells why instead of selecting them.
    if (!hourly || hourly->isAvailable()) return keeper->select(area);
    DialogLayer::showOKDialog(whyClosed(*hourly), nullptr);
}

void StoryAreaCategoryView::successSelect() {
    AreaListView::openStages(keeper);
}

void StoryAreaCategoryView::failSelect(int code) {
    if (MainScene* scene = MainScene::currentScene()) scene->setNormalBackGround();
    showFailure(code);
}

// ---- The first lesson ----

void TutorialStoryAreaCategoryView::actionTransit() {
    ResponsiveTableViewTransitions::transit(table, [this] {
        constexpr int kFirstQuest = 101;
        auto isFirst = [](const AreaModel* area) { return area->getAreaId() == kFirstQuest; };
        const auto found = std::find_if(keeper->areas.begin(), keeper->areas.end(), isFirst);
        // The sort by falling id can put the first quest anywhere, so its row is looked up. Up to
        // tutorial version 4, or if it isn't listed, the top row is pointed at.
        const bool isListed = AreaModel::getTutorialVersion(true) > 4 && found != keeper->areas.end();
        GuidedTap::row(this, table, isListed ? found - keeper->areas.begin() : 0);
    });
}
