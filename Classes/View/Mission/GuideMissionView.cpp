/*
 * Shows the guide missions level by level: a sorted list of ordinary ones, a gauge of received
 * rewards and an exam at the end. `levels` holds the missions and tells what is open;
 * `selectedLevel` is the tab in view, `challengeLevel` the level that was current at the start or
 * at the last answer. `init` shows what is known already and then asks the keeper for news.
 * `successInquireMissions` takes the answer and goes on with the step that `reload` had stored.
 * Tabs, list, gauge and exam are all brought up to date in `updateView`.
 */
#include "Classes/View/Mission/GuideMissionView.h"

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Guide/GuidanceDialogLayer.h"
#include "Classes/View/Main/Footer.h"
#include "Classes/View/Main/Header.h"
#include "Classes/View/Mission/LevelLook.h"
#include "Classes/View/Mission/MissionDetailDialog.h"
#include "Classes/View/Mission/MissionReward.h"
#include "Classes/View/Widget/List/DeviceMargins.h"
#include "Classes/View/Widget/List/ListPlace.h"
#include "Classes/View/Widget/List/ListRow.h"
#include "Classes/View/Widget/List/ResponsiveTableView.h"
#include "Classes/View/Widget/OutlinedCaption.h"
#include "Classes/models/Guide/GuidanceModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/EventAreaModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/View/List/ScrollBar.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "platform/engine/base/SortByKey.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/effect/ProgressTimer.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/text/Label.h"

#include <algorithm>
#include <cstdlib>

using Drelm::Framework::CCBI::CCBManager;
using Quorvane::Number;

namespace {

// Tabs, frames and locks are addressed by numbered names such as "tab_lv5", so this bound has to
// agree with the parts in the layouts.
constexpr int kMostLevels = 5;
constexpr int kRewardGotTag = 300;
constexpr engine::Color4B kBlue(27, 135, 244, 255);

std::string text(const char* key) {
    return Quorvane::Localized::textOf("GuideMissionView", key);
}

std::string named(const char* pattern, int level) {
    return Number::format(level, pattern);
}

}  // namespace

GuideMissionView* GuideMissionView::create() {
    const MissionLevels levels(My::missions().ofGuideMissionsSortedByLevel());
    // A newcomer is one whose first mission of level 1 isn't done yet. If level 1 is empty there
    // is no mission to look at, and the ordinary view is made.
    const bool isNewcomer = !levels.of(1).empty() && !isDone(*levels.of(1)[0]);
    return isNewcomer ? TutorialGuideMissionView::create() : engine::make<GuideMissionView>();
}

bool GuideMissionView::init() {
    if (!begin()) return false;
    layout = CCBManager::getInstance()->readFile<UILayer>("View/MyPage_GuideMission.ccbi");
    if (!layout) return false;
    addChild(layout);
    tabs = layout->GetChildLayer("tab");
    exam = layout->GetChildLayer("last_mission");
    // Both are used without a check from here on, so a layout that lacks one of them ends the
    // creation.
    if (!tabs || !exam) return false;
    // List and scroll bar must exist before `selectLevelTab`, since `updateView` uses them
    // unchecked. The gauge may be missing and is checked wherever it is used.
    makeList();
    const bool hasHelp = !GuidanceModel::createFromDisplayPlace(getViewId(), My::player()->getRank()).empty();
    layout->AddInputDelegate("hint", this);
    layout->setShown("hint", hasHelp);
    for (const char* button : {"btn_challenge", "btn_receive"}) exam->AddInputDelegate(button, this);
    exam->setShown("reward_get", false);
    makeGauge();
    readLevels();
    challengeLevel = selectedLevel = levels.current();
    makeTabs();
    selectLevelTab(selectedLevel);
    showLoading();
    keeper->inquireMissions();
    return true;
}

void GuideMissionView::makeList() {
    constexpr float kTopMargin = 20;
    Node* place = layout->GetUIComponent("contents_area");
    const float lowered = lowerHeader(layout, place);
    if (Node* ground = layout->GetUIComponent("topBg")) {  // reaches to the edge all the same
        ground->setPositionY(ground->getPositionY() + lowered);
        // The picture grows with windows wider than 640 but never shrinks: a width of 960 gives
        // 1.5, a width of 480 stays at 1.
        ground->setScale(std::max(1.0f, engine::Director::getInstance()->getWinSize().width / 640));
    }
    list = ResponsiveTableView::create(this, fitAboveMargin(place), nullptr, kTopMargin);
    list->setDelegate(this);
    bar = placeList(place, list);
}

// In place of the layout's own, which stays as the measure.
void GuideMissionView::makeGauge() {
    auto* whole = layout->GetUIComponent<engine::Sprite>("progress_rainbow");
    if (!whole) return;
    auto* filling = engine::Sprite::createWithSpriteFrame(whole->getSpriteFrame());
    gauge = engine::ProgressTimer::create(filling);
    gauge->setType(engine::ProgressTimer::Type::bar);
    // Only the width changes with the percentage, and the midpoint at 0 makes the bar grow from
    // its left end.
    gauge->setBarChangeRate(Vec2(1, 0));
    gauge->setMidpoint(Vec2(0, 0));
    gauge->setAnchorPoint(Vec2(0.5f, 0.5f));
    gauge->setPosition(whole->getPosition());
    gauge->setPercentage(0);
    // The same parent as the original, so that the copied position means the same spot.
    whole->getParent()->addChild(gauge);
    whole->setVisible(false);
}

void GuideMissionView::makeTabs() {
    for (int level = 1; level <= kMostLevels; ++level) {
        // A single level needs no tabs, so none is shown. With three levels, tabs 1 to 3 appear
        // and take touches, while 4 and 5 are hidden.
        const bool isUsed = level <= levels.count() && levels.count() >= 2;
        if (auto* title = tabs->GetUIComponent<engine::Label>(named("tit_lv%d", level)))
            title->enableOutline(titleColorOf(level), 3);
        tabs->setShown(named("btn_lv%d", level), isUsed);
        if (isUsed) tabs->AddInputDelegate(named("btn_lv%d", level), this);
    }
    for (const char* button : {"left", "right"}) layout->AddInputDelegate(button, this);
}

void GuideMissionView::readLevels() {
    levels = MissionLevels(My::missions().ofGuideMissionsSortedByLevel(), kMostLevels);
}

void GuideMissionView::onEnter() {
    MissionView::onEnter();
    showOnlyFooter("GUIDE_MISSIONS");
    // The missions may have changed while another screen was in front, so they are read again at
    // each entry.
    readLevels();
    selectLevelTab(selectedLevel);
    // No mission counts as taken up until `choose` writes a real id again.
    My::challengingGuideMission()->setMissionId(-1);
}

// What the player has seen isn't new any more; of a closed exam he has seen nothing.
void GuideMissionView::onExit() {
    if (Header* header = Header::getInstance()) header->setVisible(true);
    if (Footer* footer = Footer::getInstance()) footer->setBackButtonVisible(false);
    MissionView::onExit();
    // Goes by `challengeLevel`, not by the tab in view: looking at other levels doesn't mark their
    // missions as seen.
    keeper->check(levels.isLastOpen(challengeLevel) ? levels.of(challengeLevel)
                                                    : levels.ordinaryOf(challengeLevel));
}

// ---- What it shows ----

void GuideMissionView::selectLevelTab(int level) {
    selectedLevel = level;
    updateView();
    // A change of level puts the list back to offset zero, whereas `updateView` alone keeps the
    // place the player had scrolled to.
    list->setGLContentOffset(Vec2());
}

std::string GuideMissionView::progressText() const {
    return Number::format(levels.receivedOf(selectedLevel),
                          static_cast<int>(levels.ordinaryOf(selectedLevel).size()),
                          text("GUIDE_MISSION_PROGRESS"));
}

void GuideMissionView::updateView() {
    rows = levels.ordinaryOf(selectedLevel);
    // The pair puts received missions behind all others, and priority counts only within the two
    // groups: a received one of priority 1 still follows an open one of priority 9.
    engine::sortByKey(rows, [](const MissionModel* mission) {
        return std::make_pair(mission->getStatus() == MissionState::Received, mission->getPriority());
    });
    const Vec2 offset = list->getGLContentOffset();
    list->reloadData();
    bar->resetPosition();
    // The reload may move the list, so the offset is put back. This has to precede
    // `showChallenged`, whose scrolling would otherwise be undone here.
    list->setGLContentOffset(offset);
    showChallenged();
    for (int level = 1; level <= kMostLevels; ++level) {
        // With `challengeLevel` 3, the tabs 4 and 5 carry a lock.
        tabs->setShown(named("ico_lock_%d", level), level > challengeLevel);
        tabs->setShown(named("tab_lv%d", level), level == selectedLevel);
        exam->setShown(named("frame_lv%d", level), level == selectedLevel);
        exam->setShown(named("lock_lv%d", level), level == selectedLevel);
    }
    const int received = levels.receivedOf(selectedLevel);
    const int all = static_cast<int>(levels.ordinaryOf(selectedLevel).size());
    // An open exam means a full gauge; otherwise 2 received of 5 give 40. The lower bound of 1
    // keeps an empty level from dividing by zero.
    if (gauge)
        gauge->setPercentage(levels.isLastOpen(selectedLevel)
                                 ? 100
                                 : 100 * static_cast<float>(received) / static_cast<float>(std::max(all, 1)));
    showExam();
}

// The one that the player has taken up comes into sight.
void GuideMissionView::showChallenged() {
    MissionModel* challenged = My::challengingGuideMission();
    const int wanted = challenged->getPlayerMissionId();
    if (wanted <= 0) return;
    // The id is used up by the first look, found or not, so later updates leave the list where the
    // player has moved it.
    challenged->setPlayerMissionId(-1);
    for (std::size_t i = 0; i < rows.size(); ++i) {
        if (rows[i]->getPlayerMissionId() == wanted) return list->scrollTo(static_cast<long>(i));
    }
}

void GuideMissionView::showExam() {
    // The stamp hangs on this view and doesn't vanish with the exam panel. It has to go before the
    // early return, or it would remain over a level that has no exam.
    if (Node* old = getChildByTag(kRewardGotTag)) old->removeFromParent();
    MissionModel* last = levels.lastOf(selectedLevel);
    exam->setVisible(last != nullptr);
    if (!last) return;
    // The exam's criterion value is the id of an event area, kept as text. Without such an area
    // the name stays empty and the banner is hidden.
    const EventAreaModel* area =
        EventAreaModel::create(std::atoi(last->getAchievementCriterionValue().c_str()));
    const std::string picture = area ? area->getImageFilename() : "";
    exam->setText("exam_name", area ? area->getName() : "");
    exam->setShown("banner", !picture.empty());
    if (!picture.empty()) exam->setPicture("banner", ImageStore::getImage(picture));
    // For level 3, an open level names 3 itself, a closed one names level 2, which comes before
    // it.
    exam->setText("lock_label", levels.isOpen(selectedLevel)
                                    ? Number::format(selectedLevel, text("GUIDE_MISSION_LOCK_ALL"))
                                    : Number::format(selectedLevel - 1, text("GUIDE_MISSION_LOCK_DIALOG")));
    if (auto* label = exam->GetUIComponent<engine::Label>("lock_label"))
        label->enableOutline(lockColorOf(selectedLevel), 2);
    if (auto* label = exam->GetUIComponent<engine::Label>("open")) label->enableOutline(kBlue, 2);

    const MissionState state = last->getStatus();
    // A completed exam offers its reward only when it is open as well. In all other cases the
    // challenge button stays, even on a locked exam, where a tap explains the lock.
    const bool isOpen = levels.isLastOpen(selectedLevel),
               isWaiting = isOpen && state == MissionState::Completed;
    exam->setShown("btn_receive", isWaiting);
    exam->setShown("btn_challenge", !isWaiting);
    if (!isOpen) {
        exam->setText("count", progressText());
        exam->playTimeline("Lock");
    } else if (isWaiting) {
        exam->playTimeline("NotGetReward");
        // A waiting reward lets the stamp slide in, while one already received shows it at rest.
        showRewardGot("slide_in");
    } else if (state == MissionState::Received) {
        exam->playTimeline("AlreadyReward");
        showRewardGot("Default Timeline");
    } else {
        exam->playTimeline("Wait");
    }
}

void GuideMissionView::showRewardGot(const char* timeline) {
    auto* stamp = CCBManager::getInstance()->readFile<UILayer>("View/GuideMission_RewardGet.ccbi");
    Node* place = exam->GetUIComponent("reward_get_anchor");
    if (!stamp || !place) return;
    // The anchor lies in the exam panel but the stamp is added to this view, so the position
    // passes through world coordinates.
    stamp->setPosition(convertToNodeSpace(place->convertToWorldSpace(Vec2())));
    if (auto* label = stamp->GetUIComponent<engine::Label>("clear")) label->enableOutline(kBlue, 2);
    addChild(stamp, 0, kRewardGotTag);
    stamp->playTimeline(timeline);
}

// ---- Rows ----

Size GuideMissionView::tableCellSizeForIndex(engine::TableView*, long) {
    return Size(605, 130);
}

long GuideMissionView::numberOfCellsInTableView(engine::TableView*) {
    return static_cast<long>(rows.size());
}

engine::TableViewCell* GuideMissionView::tableCellAtIndex(engine::TableView* table, long index) {
    auto row = listRow(table, index, "View/MyPage_GuideMission_btn.ccbi");
    fillRow(row.content, rows[static_cast<std::size_t>(index)]);
    return row.cell;
}

// Each part is set both ways, shown or hidden, so that a row which showed another mission before
// keeps nothing of it.
void GuideMissionView::fillRow(UILayer* row, MissionModel* mission) const {
    const bool isOpen = levels.isOpen(selectedLevel);
    const MissionState state = mission->getStatus();
    row->setShown("new", state == MissionState::New && isOpen);
    row->setText("description", mission->getDescription());
    for (int level = 1; level <= kMostLevels; ++level)
        row->setShown(named("list_lv%d", level), level == selectedLevel);
    const long long most = mission->getProgressMax();
    if (auto* count = row->GetUIComponent<engine::Label>("count")) {
        outlineCaption(count, 21, engine::Color4B::white);
        count->setTextColor(engine::Color4B(0, 166, 255, 255));
    }
    row->setText("count", Number::format(mission->getProgress(), most, text("GUIDE_MISSION_PROGRESS")));
    showMissionReward(mission, row, "thumb", "icon", "item_count");
    // A done mission fills its bar whatever its counters say. Otherwise 3 of 4 give 0.75, and a
    // maximum of 0 gives an empty bar instead of a division by zero.
    const float share = isDone(*mission) ? 1
                        : most > 0 ? static_cast<float>(mission->getProgress()) / static_cast<float>(most)
                                   : 0;
    fillBar(row, share);
    const bool isActive = state == MissionState::New || state == MissionState::Checked;
    // An active mission is gray only while its level is closed. Of the others, only a completed
    // one, whose reward is waiting, stays bright.
    row->setShown("gray", isActive ? !isOpen : state != MissionState::Completed);
    row->playTimeline(state == MissionState::Completed  ? "NotGetReward"
                      : state == MissionState::Received ? "AlreadyReward"
                                                        : "Wait");
}

// ---- Taps ----

void GuideMissionView::OnTouchEnded(Touch*, Node* node) {
    const std::string name = Drelm::Framework::UI::Component::UIInputComponent::nameOf(node);
    for (int level = 1; level <= levels.count(); ++level) {
        if (name == named("btn_lv%d", level)) return selectLevelTab(level);
    }
    // The arrows stop at the first and last level. A tap beyond falls through to the checks below,
    // where its name matches nothing.
    if (name == "left" && selectedLevel > 1) return selectLevelTab(selectedLevel - 1);
    if (name == "right" && selectedLevel < levels.count()) return selectLevelTab(selectedLevel + 1);
    if (name == "hint") {
        GuidanceDialogLayer::show(GuidanceModel::createFromDisplayPlace(getViewId(), My::player()->getRank()),
                                  false, 0);
        return;
    }
    // Only the exam's buttons are left here; tabs, arrows and hint are answered above, so they
    // work in a level without an exam too.
    MissionModel* last = levels.lastOf(selectedLevel);
    if (!last) return;
    if (name == "btn_challenge") {
        // Two locks are told apart: a closed level points to the level before it, a closed exam to
        // the ordinary missions of its own level.
        if (!levels.isOpen(selectedLevel)) return tellLock(selectedLevel - 1);
        if (!levels.isLastOpen(selectedLevel)) return tellLock(selectedLevel);
        choose(last);
        MissionDetailDialog::showDialog(keeper, last);
    } else if (name == "btn_receive") {
        // `successReceive` recognises the exam by this pointer, so it is set before the request
        // goes out.
        currentMission = last;
        showLoading();
        keeper->receive(last);
    }
}

void GuideMissionView::tableCellTouched(engine::TableView*, engine::TableViewCell* cell) {
    if (!levels.isOpen(selectedLevel)) return tellLock(selectedLevel - 1);
    // The cell's index counts in the sorted `rows`, which is the order the table was filled from.
    choose(rows[static_cast<std::size_t>(cell->getIndex())]);
    MissionDetailDialog::showDialog(keeper, currentMission);
}

void GuideMissionView::tellLock(int level) {
    DialogLayer::showOKDialog(Number::format(level, text("GUIDE_MISSION_LOCK_DIALOG")), nullptr);
}

// Other screens show how far the player is with the one that he has taken up.
void GuideMissionView::choose(MissionModel* mission) {
    currentMission = mission;
    // `currentMission` changes for each mission, but only an active one of level 1 is passed on to
    // other screens. The player mission id copied below is the one `showChallenged` looks for.
    if (selectedLevel != 1 || !mission->isActive()) return;
    MissionModel* challenged = My::challengingGuideMission();
    challenged->setMissionId(mission->getMissionId());
    challenged->setPlayerMissionId(mission->getPlayerMissionId());
    challenged->setAchievementCriterionType(mission->getAchievementCriterionType());
    challenged->setProgress(mission->getProgress());
    challenged->setProgressMax(mission->getProgressMax());
}

// ---- Answers ----

void GuideMissionView::reload(AfterReload next) {
    // Stored before the request, as the answer arrives in `successInquireMissions` without any
    // word of what was planned.
    afterReload = next;
    showLoading();
    keeper->inquireMissions();
}

void GuideMissionView::successInquireMissions() {
    loading = nullptr;
    readLevels();
    challengeLevel = levels.current();
    // The exchange clears the stored step, so that it runs once and a later plain inquiry only
    // refreshes the view. `levels` and `challengeLevel` are already new here, so the animation
    // opens the level just reached.
    switch (std::exchange(afterReload, AfterReload::Nothing)) {
        case AfterReload::UnlockLevel:
            return levelUnlockAnimation(challengeLevel);
        case AfterReload::FillGauge:
            return gaugeChange(static_cast<int>(levels.ordinaryOf(selectedLevel).size()));
        case AfterReload::Nothing:
            // Fewer levels may have come back: tab 4 falls to 3 if three remain, and to 1 if there
            // are none.
            return selectLevelTab(std::min(selectedLevel, std::max(levels.count(), 1)));
    }
}
