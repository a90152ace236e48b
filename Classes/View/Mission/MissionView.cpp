#include "Classes/View/Mission/MissionView.h"

#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Main/CaptionBar.h"
#include "Classes/View/Main/Footer.h"
#include "Classes/View/Main/Header.h"
#include "Classes/View/Mission/LevelLook.h"
#include "Classes/View/Mission/MissionDetailDialog.h"
#include "Classes/View/Mission/MissionReward.h"
#include "Classes/View/Unit/Receipt.h"
#include "Classes/View/Widget/List/DeviceMargins.h"
#include "Classes/View/Widget/List/ListPlace.h"
#include "Classes/View/Widget/List/ListRow.h"
#include "Classes/View/Widget/List/ResponsiveRootNode.h"
#include "Classes/View/Widget/List/ResponsiveTableView.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/View/Widget/ViewHelper.h"
#include "Classes/models/Mission/MissionLevels.h"
#include "Classes/models/Storage/TemporaryStoreModel.h"
#include "Classes/models/Text/Formatter.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Time/TimeSpan.h"
#include "libs/Quorvane/View/List/ScrollBar.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/PlayTimeline.h"
#include "platform/engine/base/SortByKey.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/text/Label.h"

#include <algorithm>
#include <tuple>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::playTimelineThen;
using Drelm::Framework::UI::UILayer;
using engine::whileAlive;
using Quorvane::AudioManager;
using Quorvane::DateTime;
using Criterion = AchievementCriterionType;

namespace {

constexpr float kRowHeight = 145, kAllClearHeight = 170;
constexpr const char* kForeignCode = "RECEIVED_CODE_FROM_OTHER_APP";

std::string text(const char* key) {
    return Quorvane::Localized::textOf("MissionView", key);
}

bool isAllClear(const MissionModel* mission) {
    return mission->getAchievementCriterionType() == Criterion::NormalCategoryAllClear;
}

// "Left: 3 days"
std::string remainingUntil(const DateTime& end) {
    static constexpr const char* kUnits[] = {"REMAIN_SECONDS", "REMAIN_MINUTES", "REMAIN_HOURS",
                                             "REMAIN_DAYS", "REMAIN_MONTHS"};
    if (end == DateTime::unlimited()) return "";
    const Quorvane::TimeSpan span = end.getTimeSpan();
    const auto unit = static_cast<std::size_t>(span.unit);
    return text("REMAIN") + std::to_string(span.value) + text(kUnits[unit < std::size(kUnits) ? unit : 0]);
}

}  // namespace

MissionView* MissionView::create(MissionModel::Category* category) {
    return engine::make<MissionView>(category);
}

bool MissionView::begin() {
    if (!Layer::init()) return false;
    keeper = MissionKeeper::create();
    keeper->setDelegate(this);
    return true;
}

bool MissionView::init(MissionModel::Category* shown) {
    constexpr float kTopMargin = 20;
    if (!shown || !begin()) return false;
    category = shown;
    auto* anchor = CCBManager::getInstance()->readFile<UILayer>("View/ScrollViewAnchor.ccbi");
    if (!anchor) return false;
    addChild(anchor);
    Node* place = anchor->GetUIComponent("scrollViewAnchor");
    table = ResponsiveTableView::create(this, fitBetweenMargins(place), nullptr, kTopMargin);
    table->setDelegate(this);
    scrollBar = placeList(place, table);
    updateContents();
    completeOtherApplicationsMissionIfNecessary();
    return true;
}

void MissionView::showOnlyFooter(const char* tips) {
    if (Header* header = Header::getInstance()) header->setVisible(false);
    if (Footer* footer = Footer::getInstance()) {
        footer->setActiveButton(Footer::Home);
        footer->setVisible(true);
        footer->setTips(tips);
        footer->setBackButtonVisible(true);
    }
    if (CaptionBar* caption = CaptionBar::getInstance()) caption->setVisible(false);
}

void MissionView::onEnter() {
    ViewBase::onEnter();
    if (!category) return;
    Bars{Footer::Home, "MISSIONS", category->getTitle()}.show();
    if (!receiveAllButton) {
        receiveAllButton =
            CCBManager::getInstance()->readFile<UILayer>("View/Gift_CollectivelyReceiveButtonItem.ccbi");
        if (receiveAllButton) receiveAllButton->AddInputDelegate("collectively_receive", this);
    }
    if (CaptionBar* bar = CaptionBar::getInstance()) bar->setCustomView(receiveAllButton);
    table->updateAllUsedCells();
    AudioManager::getInstance()->playCurrentBgm();
}

void MissionView::onExit() {
    if (category) {
        keeper->check(missions);
        if (CaptionBar* bar = CaptionBar::getInstance()) bar->setCustomView(nullptr);
    }
    ViewBase::onExit();
}

void MissionView::nodeActivated(bool returned) {
    if (!returned) return;
    showLoading();
    keeper->inquireMissions();
}

void MissionView::showLoading() {
    loading = LoadingLayer::hold(this);
}

// ---- The list ----

void MissionView::successInquireMissions() {
    loading = nullptr;
    category->getMissions().clear();  // it reads them again
    updateContents();
}

void MissionView::failInquireMissions(int code) {
    giveUp(loading, code);
}

void MissionView::updateContents() {
    missions = category->getMissions();
    sort(missions);
    table->reloadData();
    scrollBar->resetPosition();
}

void MissionView::sort(Vector<MissionModel*>& missions) {
    for (std::size_t i = missions.size(); i-- > 0;) {
        if (missions[i]->getStatus() == MissionState::Received && missions[i]->getNextId() > 0)
            missions.erase(i);
    }
    engine::sortByKey(missions, [](const MissionModel* mission) {
        const MissionState state = mission->getStatus();
        const int order = state == MissionState::Completed ? 0
                          : state == MissionState::New     ? 1
                          : state == MissionState::Checked ? 2
                                                           : 3;
        return std::make_tuple(!isAllClear(mission), order, -mission->getPriority(), mission->getMissionId());
    });
}

Size MissionView::tableCellSizeForIndex(engine::TableView*, long index) {
    return Size(605, isAllClear(missions[static_cast<std::size_t>(index)]) ? kAllClearHeight : kRowHeight);
}

long MissionView::numberOfCellsInTableView(engine::TableView*) {
    return static_cast<long>(missions.size());
}

engine::TableViewCell* MissionView::tableCellAtIndex(engine::TableView* list, long index) {
    MissionModel* mission = missions[static_cast<std::size_t>(index)];
    auto row = listRow(list, index,
                       isAllClear(mission) ? "View/MyPage_MissionItem_Progress_usagi.ccbi"
                                           : "View/MyPage_MissionItem_Progress.ccbi");
    fillRow(row.content, mission);
    return row.cell;
}

void MissionView::fillRow(UILayer* row, MissionModel* mission) const {
    constexpr float kTitleWidth = 440;
    const MissionState state = mission->getStatus();
    const bool done = isDone(*mission);
    row->setShown("frame_blue", !done);
    row->setShown("frame_green", done);
    for (const char* name : {"frame_orange", "frame_red", "progress_orange"}) row->setShown(name, false);

    const Criterion type = mission->getAchievementCriterionType();
    const bool hasProgress = type < Criterion::TotalTotalWarPoints || type > Criterion::TotalWarCorpsDefense;
    for (const char* name :
         {"count", "txt_tasseido", "Frameprogressbar", "progress_rainbow", "progress_mask"})
        row->setShown(name, hasProgress);
    const long long most = mission->getProgressMax();
    const float share = done       ? 1
                        : most > 0 ? static_cast<float>(mission->getProgress()) / static_cast<float>(most)
                                   : 0;
    if (Node* rest = row->GetUIComponent("progress_mask")) rest->setScaleX(std::clamp(1 - share, 0.0f, 1.0f));
    row->setText("count", Quorvane::Number::format(mission->getProgress(), most, "%lld/%lld"));

    showMissionReward(mission, row, "thumbnail", "icon");
    const bool isWaiting = state == MissionState::Completed;
    row->setShown("remain", isWaiting || state == MissionState::New || state == MissionState::Checked);
    row->setText("remain",
                 remainingUntil(isWaiting ? mission->getReceiveExpiredDate() : mission->getExpiredDate()));
    if (Node* remain = row->GetUIComponent("remain"))
        remain->setColor(isWaiting ? engine::Color3B(255, 38, 38) : engine::Color3B(225, 136, 0));
    row->setShown("new", state == MissionState::New);
    row->setShown("close", state == MissionState::Received);
    row->setText("description", mission->getDescription());
    row->setText("title", Formatter::getGiftTitleFrom(mission, true));
    if (auto* title = row->GetUIComponent<engine::Label>("title"))
        ViewHelper::unitLabelShorten(title, kTitleWidth);
    row->playTimeline(isWaiting                         ? "NotGetReward"
                      : state == MissionState::Received ? "AlreadyReward"
                                                        : "Wait");
}

UILayer* MissionView::rowOf(long index) const {
    return contentOf(table, index);
}

void MissionView::tableCellTouched(engine::TableView*, engine::TableViewCell* cell) {
    currentMission = missions[static_cast<std::size_t>(cell->getIndex())];
    MissionDetailDialog::showDialog(keeper, currentMission);
}

// ---- One reward ----

void MissionView::successReceive() {
    loading = nullptr;
    UILayer* row = rowOf(missions.getIndex(currentMission));
    if (!row) return;
    touches = TouchInterceptor::hold(this);
    playTimelineThen(row, "GetReward", whileAlive(this, [this] {
                         touches = nullptr;
                         showReceiptNews();
                     }));
}

void MissionView::showReceiptNews() {
    showReceipt(this, currentMission->getAchievements(), keeper->receivedUnits);
}

void MissionView::failReceive(int code) {
    giveUp(loading, code);
}

// ---- Done outside the game ----

// Another application has handed a code back. It is told once, whatever the answer.
void MissionView::completeOtherApplicationsMissionIfNecessary() {
    TemporaryStoreModel* stored = TemporaryStoreModel::create(kForeignCode);
    if (!stored) return;
    ValueMap code = stored->getValueAsMap();
    showLoading();
    keeper->completeOtherApplicationsMission(code["type"].asString(), code["code"].asString());
    TemporaryStoreModel::deleteFromDB(kForeignCode);
}

void MissionView::successCompleteOtherApplicationsMission() {
    loading = nullptr;
    if (table) table->updateAllUsedCells();
}

void MissionView::failCompleteOtherApplicationsMission(int code) {
    giveUp(loading, code);
}

void MissionView::failCompleteReview(int code) {
    showFailure(code);
}

void MissionView::failCompleteFollowTwitter(int code) {
    showFailure(code);
}

void MissionView::failCompleteInstallInformationApp(int code) {
    showFailure(code);
}

void MissionView::failCompleteUnconditional(int code) {
    showFailure(code);
}
