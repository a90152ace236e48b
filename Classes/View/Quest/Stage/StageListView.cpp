#include "Classes/View/Quest/Stage/StageListView.h"

#include "Classes/View/Main/Bars.h"
#include "Classes/View/Main/CaptionBar.h"
#include "Classes/View/Quest/Area/ListStart.h"
#include "Classes/View/Quest/Area/LockAreaCategoryView.h"
#include "Classes/View/Quest/Detail/QuestDetailDialogLayer.h"
#include "Classes/View/Quest/Stage/ScoreAttackBonusBalloon.h"
#include "Classes/View/Quest/Stage/StageLessons.h"
#include "Classes/View/Quest/Stage/StagePortrait.h"
#include "Classes/View/Quest/Stage/StageSigns.h"
#include "Classes/View/Router/StageCriteria.h"
#include "Classes/View/Widget/List/DeviceMargins.h"
#include "Classes/View/Widget/List/ListRow.h"
#include "Classes/View/Widget/List/ResponsiveTableViewTransitions.h"
#include "Classes/View/Widget/ViewHelper.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/EventAreaModel.h"
#include "Classes/models/Quest/Stage/ScoreAttackStageModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Internal/BrowserWrapper.h"
#include "libs/Quorvane/Notification/NotificationChecker.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "platform/engine/base/SortByKey.h"
#include "platform/engine/text/Label.h"

#include <algorithm>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UIInputComponent;
using Quorvane::Localized;

namespace {

constexpr float kRowHeight = 150, kCardHeight = 61, kWheelMargin = 200;
constexpr float kWheelScale = 1.7f;
constexpr Size kWheel(640, 502), kScoreList(640, 300);
constexpr float kWheelPlace = -70, kScorePlace = 20;  // from the anchor up

// A stage that comes but once is listed only when it has come.
bool counts(const StageModel* stage) {
    return stage->getCompletableTimes() != QuestCompletableTimes::Once ||
           stage->getStatus() != QuestStatus::None;
}

bool isScored(const StageModel* stage) {
    return stage->getType() == StageType::ScoreAttack;
}

bool isAscending(AreaModel* area) {
    auto* event = dynamic_cast<EventAreaModel*>(area);
    return event && event->getStageSortOrder() == AreaModel::SortOrder::Ascending;
}

}  // namespace

StageListView::StageListView() = default;

StageListView::~StageListView() {
    ResponsiveTableViewTransitions::cancelCallback(this);
}

StageListView* StageListView::create(StageListKeeper* keeper) {
    if (AreaModel::getTutorialVersion(true) > 3 && !My::player()->isTutorialCompleted())
        return TutorialStageListView::create(keeper);
    return engine::make<StageListView>(keeper);
}

bool StageListView::init(StageListKeeper* given) {
    if (!Layer::init() || !given) return false;
    keeper = given;
    keeper->setDelegate(this);
    layoutLayer = CCBManager::getInstance()->readFile<UILayer>("View/Quest_EventStage.ccbi");
    if (!layoutLayer) return false;
    addChild(layoutLayer);
    keepOffEdges(layoutLayer, {}, {"wheel"});
    stageTable = RevolverScrollView::create(this, kWheel, nullptr, kWheelMargin, kWheelMargin);
    stageTable->setDelegate(this);
    stageTable->setPosition(0, kWheelPlace);
    stageTable->setDrawnHeight(kCardHeight);
    layoutLayer->GetUIComponent("scrollViewAnchor")->addChild(stageTable);
    initButtons();
    layoutLayer->setShown("stage_unit", false);
    for (const char* name : {"stage_unit", "stage_buttons"})
        keepOffEdges(layoutLayer->GetChildLayer(name), {"position_up_anchor"}, {});
    beginInitKeeper();
    return true;
}

std::string StageListView::getViewId() const {
    return "StageListView::" + std::to_string(keeper->getSelectedArea()->getAreaId());
}

QuestType StageListView::getQuestType() const {
    return keeper->getSelectedArea()->getType();
}

UnlockContentsModel::Function StageListView::getUnlockCriteria() const {
    return criteriaOf(keeper->getBattleInformationModel()->getArea());
}

// ---- What is listed ----

void StageListView::beginInitKeeper() {
    whenQuestsAreThere(this, [this] { keeper->init(); });
}

void StageListView::showOnInit() {
    ready = true;
    sortStages();
    bool hasScored = false, hasOthers = false, hasNew = false;
    for (const StageModel* stage : keeper->getStages()) {
        if (!counts(stage)) continue;
        (isScored(stage) ? hasScored : hasOthers) = true;
        hasNew = hasNew || (isScored(stage) && stage->getStatus() == QuestStatus::New);
    }
    if (hasScored && hasOthers) {
        scoreAttackHeader = CCBManager::getInstance()->readFile<UILayer>("View/ScoreAttack_hedder.ccbi");
        for (const char* button : {"toScoreAttack", "toEventQuest"}) {
            scoreAttackHeader->AddInputDelegate(button, this);
        }
        scoreAttackHeader->setShown("badge", hasNew);
        if (CaptionBar* bar = isRunning() ? CaptionBar::getInstance() : nullptr)
            bar->setCustomView(scoreAttackHeader);
    }
    shownStageType = hasOthers ? StageType::Normal : StageType::ScoreAttack;
    resetContents();
}

void StageListView::sortStages() {
    const int direction = isAscending(keeper->getSelectedArea()) ? 1 : -1;
    engine::sortByKey(keeper->getStages(),
                      [=](StageModel* stage) { return direction * stage->getStageId(); });
}

// Open ones first, then those that are closed for the time being.
void StageListView::resetContents() {
    if (scoreAttackHeader) {
        scoreAttackHeader->setShown("toScoreAttack", shownStageType == StageType::Normal);
        scoreAttackHeader->setShown("toEventQuest", shownStageType != StageType::Normal);
    }
    const bool isStory = keeper->getSelectedArea()->getTileType() == QuestTileType::Story;
    rows.clear();
    Vector<StageModel*> closed;
    for (StageModel* stage : keeper->getStages()) {
        if (!counts(stage) || stage->getType() != shownStageType) continue;
        if (!stage->isStageClosed()) {
            if (!isStory || stage->isAvailable()) rows.pushBack(stage);
        } else if (stage->getViewType() == StageModel::ClosedStageViewType::Visible) {
            closed.pushBack(stage);
        }
    }
    rows.pushBack(closed);
    const float bonusOffset = addBonusRow();
    readSigns();

    const bool isScoreList = shownStageType == StageType::ScoreAttack;
    pendingUnlockRow = -1;
    stageTable->setViewSize(isScoreList ? kScoreList : kWheel);
    stageTable->setPosition(0, isScoreList ? kScorePlace : kWheelPlace);
    stageTable->setIsRevolver(!isScoreList);
    // The wheel's cards are drawn smaller by what the wheel is enlarged: so they don't cover one another.
    layoutLayer->GetUIComponent("wheel")->setScale(isScoreList ? 1 : kWheelScale);
    layoutLayer->setShown("score_attack_background", isScoreList);
    if (isScoreList)
        stageTable->setGLContentOffset(Vec2(0, bonusOffset));
    else
        focusOnPlayer();
    if (pendingUnlockRow >= 0) stageTable->setIndex(pendingUnlockRow, false);
    actionTransit();
}

// Which units raise the score, above the stages. Returns how far to scroll for the first stage to show.
float StageListView::addBonusRow() {
    using Balloon = ScoreAttackBonusBalloon;
    auto* scored = rows.empty() ? nullptr : dynamic_cast<ScoreAttackStageModel*>(rows[0]);
    const auto bonuses = scored ? scored->getBonuses() : std::vector<ScoreAttackStageModel::Bonus>();
    if (bonuses.empty()) return 0;
    std::size_t lines = 0;
    for (const auto& bonus : bonuses) lines += Balloon::textsOf(bonus).size();
    const float height = static_cast<float>(lines) * Balloon::kLineHeight;
    rows.insert(0, BonusCell::create(Size(600, Balloon::kFrameHeight + height)));
    return height;
}

void StageListView::readSigns() {
    signs.assign(rows.size(), {});
    const AreaModel* last = nullptr;
    StageSigns ofArea;
    for (std::size_t i = 0; i < rows.size(); ++i) {
        if (dynamic_cast<BonusCell*>(rows[i])) continue;
        AreaModel* area = rows[i]->getArea();
        if (area != last) ofArea.readArea(area);
        last = area;
        signs[i] = ofArea;
        signs[i].readStage(rows[i]);
    }
}

// The lowest that the player hasn't cleared yet comes to the middle; when all are cleared, the highest.
void StageListView::focusOnPlayer() {
    const long count = static_cast<long>(rows.size());
    const bool isUpwards = isAscending(keeper->getSelectedArea());
    auto rowOf = [=](long i) { return isUpwards ? count - 1 - i : i; };
    long found = 0;
    for (long i = 0; i < count; ++i) {
        StageModel* stage = rows[static_cast<std::size_t>(rowOf(i))];
        if (stage->getStatus() == QuestStatus::Clear) break;
        if (stage->isAvailable()) found = i;
    }
    stageTable->setGLContentOffset(Vec2(0, static_cast<float>(rowOf(found)) * kRowHeight));
}

long StageListView::rowOfStage(int stageId) const {
    for (std::size_t i = 0; i < rows.size(); ++i) {
        if (rows[i]->getStageId() == stageId) return static_cast<long>(i);
    }
    return -1;
}

void StageListView::actionTransit() {
    enterQuestRows(this, stageTable);
    if (isRunning()) beginLesson();
}

// ---- On the stage ----

void StageListView::onEnter() {
    ViewBase::onEnter();
    using Keys = LockAreaCategoryView::LockKeys;
    CaptionBar* bar = CaptionBar::getInstance();
    const bool hasKeys = getQuestType() == QuestType::Lock;
    RefPtr<Node> beside = scoreAttackHeader.get();
    if (hasKeys) beside = bar ? dynamic_cast<Keys*>(bar->getCustomView()) : nullptr;
    if (hasKeys && !beside) beside = Keys::create();
    Bars{Footer::Quest, "SELECT_STAGE", keeper->getSelectedArea()->getName(), true, hasKeys ? 350.0f : 0}
        .show();
    if (bar) bar->setCustomView(beside);
    showInfoButton();
    showMissionCount();
}

void StageListView::showInfoButton() {
    AreaModel* area = keeper->getSelectedArea();
    CaptionBar* bar = CaptionBar::getInstance();
    const bool hasPage = !area->getDetailPageUrl().empty() || !area->getIntroduction().empty();
    if (!bar || !hasPage || scoreAttackHeader || getQuestType() == QuestType::Ranking ||
        getQuestType() == QuestType::Loop)
        return;
    auto* button = CCBManager::getInstance()->readFile<UILayer>("View/Quest_info_item.ccbi");
    if (!button) return;
    button->AddInputDelegate("info", this);
    bar->setCustomView(button);
}

// The stages of a story that the player has seen count as old.
void StageListView::onExit() {
    if (keeper->getSelectedArea()->getTileType() == QuestTileType::Story) {
        constexpr int kMost = 500;
        std::vector<std::string> seen;
        for (const StageModel* stage : keeper->getStages()) {
            if (stage->getStatus() == QuestStatus::None) continue;
            seen.push_back(std::to_string(stage->getAreaId()) + "_" + std::to_string(stage->getStageId()));
        }
        NotificationChecker::check(NotificationChecker::StoryStage, seen, kMost);
    }
    ViewBase::onExit();
}

void StageListView::nodeActivated(bool returned) {
    if (!ready) return;
    if (returned) refreshRows();
    beginLesson();
}

void StageListView::refreshRows() {
    readSigns();
    stageTable->updateAllUsedCells();
}

void StageListView::OnTouchEnded(Touch*, Node* node) {
    const std::string name = UIInputComponent::nameOf(node);
    AreaModel* area = keeper->getSelectedArea();
    if (name == "toScoreAttack" || name == "toEventQuest") {
        shownStageType = name == "toScoreAttack" ? StageType::ScoreAttack : StageType::Normal;
        resetContents();
    } else if (name == "detailButton") {
        showDetail(rows[static_cast<std::size_t>(node->getTag())]);
    } else if (name == "info" && !area->getIntroduction().empty()) {
        QuestDetailDialogLayer::showDialog(area, this);
    } else if (name == "info" && !area->getDetailPageUrl().empty()) {
        Quorvane::BrowserWrapper::showWebView(area->getDetailPageUrl());
    } else if (name == "btn_mission") {
        openMissions();
    } else if (name == "btn_item") {
        openStore();
    } else if (name == "btn_defrag_event") {
        openDefragEvent();
    }
}

void StageListView::showDetail(StageModel* stage) {
    if (stage->isStageClosed()) return;
    AreaModel* area = stage->getArea();
    if (area->getType() == QuestType::Normal || !area->getIntroduction().empty()) {
        QuestDetailDialogLayer::showDialog(stage, this);
    } else if (dynamic_cast<EventAreaModel*>(area) && !area->getDetailPageUrl().empty()) {
        Quorvane::BrowserWrapper::showWebView(area->getDetailPageUrl());
    }
}

// ---- Who waits there ----

void StageListView::onCenterCellChanged(int index) {
    const long before = std::exchange(chosenRow, index);
    for (const long changed : {before, chosenRow}) {
        UILayer* card = contentOf(stageTable, changed);
        if (card && card->getOptionalComponent("chosen")) card->setShown("chosen", changed == chosenRow);
    }
    layoutLayer->setShown("stage_unit", true);
    auto row = static_cast<std::size_t>(index);
    if (row < rows.size() && dynamic_cast<BonusCell*>(rows[row])) row = rows.size() - 1;
    if (row >= rows.size() || dynamic_cast<BonusCell*>(rows[row])) return;
    UILayer* portrait = layoutLayer->GetChildLayer("stage_unit");
    const std::string name =
        showStagePortrait(portrait, keeper->getSelectedArea(), rows[row], signs[row].dweller);
    if (name == shownUnitName) return;
    portrait->GetChildLayer("name_plate")->playTimeline("scroll_in_NamePlate");
    portrait->playTimeline("scroll_in");
    shownUnitName = name;
}

// ---- Rows ----

long StageListView::numberOfCellsInTableView(engine::TableView*) {
    return ready ? static_cast<long>(rows.size()) : 0;
}

Size StageListView::tableCellSizeForIndex(engine::TableView* table, long index) {
    if (!ready) return cellSizeForTable(table);
    StageModel* stage = rows[static_cast<std::size_t>(index)];
    if (auto* bonuses = dynamic_cast<BonusCell*>(stage)) return bonuses->cellSize;
    return isScored(stage) ? Size(530, 210) : cellSizeForTable(table);
}

engine::TableViewCell* StageListView::tableCellAtIndex(engine::TableView* table, long index) {
    return dynamic_cast<BonusCell*>(rows[static_cast<std::size_t>(index)])
               ? tableCellAtIndexForBonusCell(table, index)
               : tableCellAtIndexForNormalCell(table, index);
}
