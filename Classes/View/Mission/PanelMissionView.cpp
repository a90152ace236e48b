/*
 * Draws a board of missions grouped in levels, with a grid of ordinary panels and one last panel
 * for the selected level, and answers taps on it. Setting up reads the layouts, groups the
 * missions, draws them and then asks the keeper for fresh ones. The level on show and the level
 * now being played are kept apart; each redraw works from both and from the grouped missions, so
 * these have to be set before it. A tap is matched by node name, then leads to a dialog or to a
 * request for the reward.
 */
#include "Classes/View/Mission/PanelMissionView.h"

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Main/Footer.h"
#include "Classes/View/Main/Header.h"
#include "Classes/View/Mission/LevelLook.h"
#include "Classes/View/Mission/MissionDetailDialog.h"
#include "Classes/View/Mission/MissionReward.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Widget/Button/ResponsiveUINodeButton.h"
#include "Classes/View/Widget/List/DeviceMargins.h"
#include "Classes/View/Widget/OutlinedCaption.h"
#include "Classes/models/Resource/ImageStore.h"
#include "Classes/models/Text/Formatter.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/Quorvane/View/List/ScrollBar.h"
#include "libs/Quorvane/View/List/ScrollView.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "platform/engine/drawing/NineSlice.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/text/Label.h"

#include <algorithm>

using Drelm::Framework::CCBI::CCBManager;
using Quorvane::DateTime;
using Quorvane::Number;

namespace {

// Limits both the grouping in readLevels and the tabs in makeTabs, so the two stay in step.
constexpr int kMostLevels = 6;
// The first height is that of a board with a single row of panels; each further row adds
// kRowHeight.
constexpr float kRowHeight = 197, kFirstRowHeight = 366, kSheetHeight = 360;

std::string text(const char* key) {
    return Quorvane::Localized::textOf("PanelMissionView", key);
}

// Builds node and picture names from a pattern: "btn_%d" with 3 gives "btn_3".
std::string named(const char* pattern, int number) {
    return Number::format(number, pattern);
}

std::string dayText(const DateTime& date) {
    return Formatter::toDay(date, "PanelMissionView", "DAY_");
}

// In Korean the layout's font stays.
void writeLock(Drelm::Framework::UI::UILayer* layer, const char* name, const std::string& words,
               const engine::Color4B& rim, float width, float kerning) {
    layer->setText(name, words);
    auto* label = layer->GetUIComponent<engine::Label>(name);
    // Without such a label only the text is set. Otherwise the label keeps the font size it has
    // from the layout, and enableOutline comes after outlineCaption to apply the caller's width,
    // which outlineCaption isn't given.
    if (!label) return;
    outlineCaption(label, label->getSystemFontSize(), rim, kerning);
    label->enableOutline(rim, width);
}

}  // namespace

// The steps depend on each other: the board is needed to read the levels, the levels to make the
// tabs, and the layouts for all the drawing. The board is drawn once from the missions already
// held, so something is on show until successInquireMissions draws it again. A null model or a
// layout that can't be read gives false before any request is made.
bool PanelMissionView::init(PanelMissionModel* model) {
    if (!model || !begin()) return false;
    board = model;
    if (!readLayouts()) return false;
    readLevels();
    selectedLevel = currentChallengeLevel = levels.current();
    showPictures();
    makeTabs();
    mainLayer->setText("date_label", periodText());
    showLoading();
    selectLevelTab(selectedLevel);
    keeper->inquireMissions();
    return true;
}

bool PanelMissionView::readLayouts() {
    mainLayer = CCBManager::getInstance()->readFile<UILayer>("View/MyPage_PanelMission.ccbi");
    contentsLayer = CCBManager::getInstance()->readFile<UILayer>("View/MyPage_PanelMission_Contents.ccbi");
    if (!mainLayer || !contentsLayer) return false;
    addChild(mainLayer);
    const float width = engine::Director::getInstance()->getWinSize().width;
    Node* place = mainLayer->GetUIComponent("contents_area");
    place->setContentSize(Size(width, place->getContentSize().height));
    // The scroll view below takes the area's size when it is created, so the header and the margin
    // have to be allowed for first.
    lowerHeader(mainLayer, place);
    place->setContentSize(fitAboveMargin(place));
    contentsLayer->setContentSize(Size(width, contentsLayer->getContentSize().height));
    contentsLayer->GetUIComponent("nodes")->setPositionX(width / 2);
    scrollView = Quorvane::ScrollView::create(place->getContentSize(), contentsLayer);
    scrollView->setDirection(engine::ScrollDirection::vertical);
    scrollView->setGLContentOffset(Vec2());
    scrollBar = Quorvane::ScrollBar::create(scrollView);
    scrollBar->setVerticalScrollBarVisibility(Quorvane::ScrollBarVisibility::Auto);
    scrollBar->setHorizontalScrollBarVisibility(Quorvane::ScrollBarVisibility::Never);
    scrollBar->setMargin(Vec2(-25, 0));
    place->addChild(scrollBar);
    scrollBar->resetPosition();
    // One round more than kNormalPanels: names count from 1, and the additional panel is the one
    // for the level's last mission. A missing panel makes init fail, which is why the drawing code
    // uses panels without testing them.
    for (int i = 0; i <= kNormalPanels; ++i) {
        panels[i] = contentsLayer->GetChildLayer(named("btn_%d", i + 1));
        if (!panels[i]) return false;
        const std::string name = named("mission_btn%d", i + 1);
        contentsLayer->AddInputDelegate(name, this);
        auto* button = contentsLayer->GetUIComponentAtAll<ResponsiveUINodeButton>(name);
        if (button) button->setSwallowsTouches(false);  // a finger there may scroll, too
    }
    // Full width and caps are noted here, before any drawing, because fillGauge changes the
    // pictures themselves and could not find the full size again. The first panel's gauge stands
    // for those of all ordinary panels.
    for (auto [gauge, panel] : {std::pair(&normalGauge, panels[0]), std::pair(&lastGauge, lastPanel())}) {
        auto* picture = panel->GetUIComponent<engine::NineSlice>("gauge");
        if (picture)
            *gauge = {picture->getContentSize().width, picture->getInsetLeft() + picture->getInsetRight()};
    }
    return true;
}

void PanelMissionView::showPictures() {
    const struct {
        const char* node;
        const std::string& file;
    } pictures[] = {{"background", board->backgroundImage},
                    {"left_icon", board->leftCharacterImage},
                    {"right_icon", board->rightCharacterImage},
                    {"banner", board->titleImage}};
    for (const auto& picture : pictures) {
        mainLayer->setShown(picture.node, !picture.file.empty());
        if (!picture.file.empty()) mainLayer->setPicture(picture.node, ImageStore::getImage(picture.file));
    }
    const Size window = engine::Director::getInstance()->getWinSize();
    // The larger ratio wins, so the picture covers the window both ways, and it is never made
    // smaller than drawn. A window of 1080 by 2272 gives 1.5 and 2, so the scale is 2.
    if (Node* ground = mainLayer->GetUIComponent("background"))
        ground->setScale(std::max({window.width / 720, window.height / 1136, 1.0f}));
}

void PanelMissionView::makeTabs() {
    levelTabLayer = mainLayer->GetChildLayer("level_tab");
    for (int level = 1; level <= kMostLevels; ++level) {
        // A board with a single level shows no tabs at all, as there is nothing to choose between.
        const bool isUsed = level <= levels.count() && levels.count() >= 2;
        levelTabLayer->setShown(named("btn_lv%d", level), isUsed);
        if (isUsed) levelTabLayer->AddInputDelegate(named("btn_lv%d", level), this);
    }
}

std::string PanelMissionView::periodText() const {
    // An end without limit has no day to write, so it is tested before the two days are put into
    // the pattern.
    if (board->getEnd().isUnlimited()) return text("NO_END");
    return Quorvane::String::format(dayText(board->getStart()), dayText(board->getEnd()), text("PERIOD"));
}

// Replaces the grouping but leaves selectedLevel as it was. Callers go through selectLevelTab
// afterwards, which brings the level back into range should there be fewer levels now.
void PanelMissionView::readLevels() {
    levels = MissionLevels(board->getPanelMissionSortedByLevel(), kMostLevels);
}

// Both ends belong to the period: the board is open at the very moment of its start and of its
// end.
bool PanelMissionView::isOpenNow() const {
    const DateTime now = DateTime::now(true);
    return board->getStart() <= now && now <= board->getEnd();
}

void PanelMissionView::onEnter() {
    MissionView::onEnter();
    showOnlyFooter("GUIDE_MISSIONS");
    // Outside the period the grouping read before stays in use; the board is redrawn from it
    // either way.
    if (isOpenNow()) readLevels();
    selectLevelTab(selectedLevel);
}

void PanelMissionView::onExit() {
    if (Header* header = Header::getInstance()) header->setVisible(true);
    if (Footer* footer = Footer::getInstance()) footer->setBackButtonVisible(false);
    MissionView::onExit();
    const int level = currentChallengeLevel;
    // Goes by the level being played, not by the tab on show. The last mission is handed over only
    // once it is open; until then just the ordinary ones are, so a closed last mission isn't
    // counted as looked at.
    keeper->check(levels.isLastOpen(level) ? levels.of(level) : levels.ordinaryOf(level));
}

// ---- The board ----

void PanelMissionView::selectLevelTab(int level) {
    // The inner max keeps the upper bound at 1 or more, since std::clamp needs a range that isn't
    // reversed. With four levels 9 becomes 4 and 0 becomes 1; with no levels the result is 1.
    selectedLevel = std::clamp(level, 1, std::max(levels.count(), 1));
    updateView();
}

// Draws everything anew from the current fields, so it can be called after any change to them. It
// also starts each shown panel's timeline again, so an animation has to be started after this
// call, not before.
void PanelMissionView::updateView() {
    for (int level = 1; level <= levels.count(); ++level) {
        levelTabLayer->setShown(named("btn_off_lv%d", level), currentChallengeLevel < level);
        levelTabLayer->setShown(named("line_lv%d", level), level == selectedLevel);
    }
    levelTabLayer->setShown("line_off", currentChallengeLevel < selectedLevel);
    showLevelLock();
    const Vector<MissionModel*> missions = levels.ordinaryOf(selectedLevel);
    // Ordinary missions beyond kNormalPanels have no panel and aren't drawn; OnTouchEnded keeps to
    // the same limit.
    const int count = std::min(static_cast<int>(missions.size()), kNormalPanels);
    for (int i = 0; i < kNormalPanels; ++i) contentsLayer->setShown(named("mission_btn%d", i + 1), i < count);
    placePanels(count);
    for (int i = 0; i < count; ++i) fillPanel(i, missions[static_cast<std::size_t>(i)]);
    MissionModel* last = levels.lastOf(selectedLevel);
    contentsLayer->setShown(named("mission_btn%d", kNormalPanels + 1), last != nullptr);
    if (last) fillLastPanel(last);
}

void PanelMissionView::showLevelLock() {
    // The words name the level before this one, as that is what opens it: the lock of level 3
    // speaks of level 2. They are written even when the lock ends up hidden.
    writeLock(contentsLayer, "lock_description_all",
              Number::format(selectedLevel - 1, text("PANEL_MISSION_LOCK_ALL")), panelColorOf(selectedLevel),
              3, -5);
    contentsLayer->setPicture("lock_icon_all", named("bgi_Guide_Mission_Lv%d_lock.png", selectedLevel));
    contentsLayer->setShown("lock_all", currentChallengeLevel < selectedLevel);
}

// Three in a row; the last panel lies below them.
void PanelMissionView::placePanels(int count) {
    // Counts the rows below the first: 1 to 3 panels give 0, 4 to 6 give 1, and 7 give 2. No
    // panels give 0 too, since integer division drops the fraction of -1/3. With 7 panels the
    // height is 366 + 2 * 197 = 760.
    const int rows = (count - 1) / 3;
    // Offset and size are read before the resizing: the offset is put back at the end, and the old
    // height is needed to place the nodes.
    const Vec2 offset = scrollView->getGLContentOffset();
    const Size old = contentsLayer->getContentSize();
    const float more = kRowHeight * static_cast<float>(rows), height = kFirstRowHeight + more;
    contentsLayer->setContentSize(Size(old.width, height));
    contentsLayer->GetUIComponent("last_btns")->setPositionY(-more);
    // The sheet over a closed level covers them all.
    Node* sheet = contentsLayer->GetUIComponent("lock_sheet");
    sheet->setContentSize(Size(sheet->getContentSize().width, kSheetHeight + more));
    // The sheet grows by the added rows and moves down by half of that, so a sheet anchored at its
    // middle keeps its upper edge. Two more rows make it 360 + 394 = 754 high and move it to -197.
    sheet->setPositionY(-more / 2);
    Node* nodes = contentsLayer->GetUIComponent("nodes");
    // Keeps the nodes at the same distance from the top. At 300 in a height of 366 they are 66
    // below it, so a height of 760 puts them at 694.
    nodes->setPositionY(height - (old.height - nodes->getPositionY()));
    scrollView->setGLContentOffset(offset);
    scrollBar->resetPosition();
}

void PanelMissionView::fillPanel(int index, MissionModel* mission) {
    UILayer* panel = panels[static_cast<std::size_t>(index)];
    const bool isOpen = levels.isOpen(selectedLevel);
    const MissionState state = mission->getStatus();
    panel->setText("number", std::to_string(index + 1));
    panel->setShown("new", isOpen && state == MissionState::New);
    panel->setPicture("frame", named("bgi_Guide_Mission_Lv%d_frame.png", selectedLevel));
    panel->setShown("gauge", true);
    fillGauge(panel, normalGauge, *mission);
    panel->setText("description", mission->getDescription());
    panel->setText("count", Number::format(mission->getProgress(), mission->getProgressMax(),
                                           text("PANEL_MISSION_PROGRESS")));
    showMissionReward(mission, panel, "thumb", "icon", "item_count");
    const bool canBeDone =
        state == MissionState::New || state == MissionState::Checked || state == MissionState::Completed;
    // Received missions are grayed as well, since canBeDone leaves them out; in a closed level
    // every panel is gray.
    panel->setShown("gray", !canBeDone || !isOpen);
    // A received mission looks received even if its level counts as closed, whereas a completed
    // one offers its reward only in an open level.
    panel->playTimeline(state == MissionState::Received              ? "AlreadyReward"
                        : state == MissionState::Completed && isOpen ? "NotGetReward"
                                                                     : "Wait");
}

void PanelMissionView::fillLastPanel(MissionModel* mission) {
    UILayer* panel = lastPanel();
    // Two conditions apart: the level can be open while its last mission is still closed, and the
    // locks and grays below depend on which of the two is missing.
    const bool isLevelOpen = levels.isOpen(selectedLevel), isOpen = levels.isLastOpen(selectedLevel);
    const MissionState state = mission->getStatus();
    const engine::Color4B rim = panelColorOf(selectedLevel);
    panel->setShown("new", isOpen && state == MissionState::New);
    writeLock(panel, "lock_description_last", Number::format(selectedLevel, text("PANEL_MISSION_LOCK_LAST")),
              rim, 2, -4);
    panel->setPicture("lock_icon_last", named("bgi_Guide_Mission_Lv%d_lock_s.png", selectedLevel));
    for (const char* name : {"description1", "description2", "description3"}) panel->setShown(name, false);
    panel->setShown("description_normal", true);
    writeLock(panel, "description_normal", mission->getDescription(), engine::Color4B::white, 2, -4);
    if (auto* label = panel->GetUIComponent<engine::Label>("description_normal"))
        label->setTextColor(engine::Color4B(65, 66, 88, 255));
    panel->setPicture("frame", named("bgi_Panel_Mission_Lv%d_last.png", selectedLevel));
    showMissionReward(mission, panel, "thumbnail", "icon", "item_count");

    const bool canBeDone =
        state == MissionState::New || state == MissionState::Checked || state == MissionState::Completed;
    const bool isDim = canBeDone ? !isOpen : true;
    // Blinks while the level is open but the last mission can't be done yet. A new mission with
    // isOpen false gives "Wait_blink", with the small lock and the gray on; once isOpen holds, it
    // gives "Wait" with the particles. Completed and received ones don't blink.
    const bool blinks = state == MissionState::Completed || state == MissionState::Received
                            ? false
                            : isLevelOpen && (!canBeDone || !isOpen);
    panel->playTimeline(state == MissionState::Received              ? "AlreadyReward"
                        : state == MissionState::Completed && isOpen ? "NotGetReward"
                        : blinks                                     ? "Wait_blink"
                                                                     : "Wait");
    panel->setShown("lock_last", !isOpen);
    panel->setShown("lock_gray", !isLevelOpen);
    // Takes turns with lock_gray: a closed level shows that one, an open level this one if the
    // mission is dim, so the two never lie over each other.
    panel->setShown("gray", isLevelOpen && isDim);
    panel->setShown("last_reward_particle", !isDim);
    fillGauge(panel, lastGauge, *mission);
    panel->setText("count", Number::format(mission->getProgress(), mission->getProgressMax(),
                                           text("PANEL_MISSION_PROGRESS")));
}

// A sliver at least; where it is narrower than its caps, they shrink.
void PanelMissionView::fillGauge(UILayer* panel, const Gauge& whole, const MissionModel& mission) const {
    constexpr float kLeast = 0.01f;
    auto* gauge = panel->GetUIComponent<engine::NineSlice>("gauge");
    if (!gauge) return;
    const long long most = mission.getProgressMax();
    // A maximum below 1 would mean dividing by zero, so it counts as the least share.
    const float reached =
        most >= 1 ? static_cast<float>(mission.getProgress()) / static_cast<float>(most) : kLeast;
    // A finished mission fills the gauge whatever its numbers say, and an inactive one shows only
    // the sliver. Progress beyond the maximum stops at the full width.
    const float share = isDone(mission) ? 1 : mission.isActive() ? std::clamp(reached, kLeast, 1.0f) : kLeast;
    // Worked out from the full size, so the caps grow back as the gauge does. With a width of 200
    // and caps of 40 together, 3 of 10 gives a width of 60 and 20 for each cap; no progress gives
    // a width of 2 and 1 for each.
    const float width = share * whole.width, inset = std::min(whole.insets, width) / 2;
    gauge->setInsetLeft(inset);
    gauge->setInsetRight(inset);
    gauge->setContentSize(Size(width, gauge->getContentSize().height));
}

// ---- Taps ----

void PanelMissionView::OnTouchEnded(Touch*, Node* node) {
    const std::string name = Drelm::Framework::UI::Component::UIInputComponent::nameOf(node);
    for (int level = 1; level <= levels.count(); ++level) {
        if (name == named("btn_lv%d", level)) return selectLevelTab(level);
    }
    const Vector<MissionModel*> missions = levels.ordinaryOf(selectedLevel);
    for (std::size_t i = 0; i < missions.size() && i < kNormalPanels; ++i) {
        if (name == named("mission_btn%d", static_cast<int>(i) + 1)) return tapped(missions[i], false);
    }
    MissionModel* last = levels.lastOf(selectedLevel);
    if (last && name == named("mission_btn%d", kNormalPanels + 1)) tapped(last, true);
}

void PanelMissionView::tapped(MissionModel* mission, bool isLast) {
    // The period is looked at on each tap, since it can end while the board is on show. The
    // dialog's answer captures nothing, so it doesn't depend on this view.
    if (!isOpenNow()) {
        DialogLayer::showOKDialog(text("PANEL_MISSION_CLOSED"), [](auto*, auto) {
            DefaultTransition::transitTo(TransitViews::MyPage, DefaultTransition::kTab);
        });
        return;
    }
    // Has to be set before the request, as successReceive and afterReceipt find the panel and the
    // next step by it.
    currentMission = mission;
    const bool isOpen = isLast ? levels.isLastOpen(selectedLevel) : levels.isOpen(selectedLevel);
    if (!isOpen) {
        // The level still to be finished: an ordinary panel of a closed level 3 names level 2,
        // while its last panel names level 3 itself.
        const int missing = isLast ? selectedLevel : selectedLevel - 1;
        DialogLayer::showOKDialog(Number::format(missing, text("PANEL_MISSION_LOCK_DIALOG")), nullptr);
    } else if (isDone(*mission) && mission->getStatus() != MissionState::Received) {
        showLoading();
        keeper->receive(mission);
    } else {
        MissionDetailDialog::showDialog(keeper, mission);
    }
}
