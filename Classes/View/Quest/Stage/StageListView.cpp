#include "Classes/View/Quest/Stage/StageListView.h"

#include "Classes/Keeper/Login/BackgroundCommunicator.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Quest/Detail/QuestDetailDialogLayer.h"
#include "Classes/View/Router/StageCriteria.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/View/Widget/ViewHelper.h"
#include "Classes/models/Quest/Area/EventAreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Internal/BrowserWrapper.h"
#include "libs/Quorvane/Notification/NotificationChecker.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/SortByKey.h"
#include "platform/engine/text/Label.h"

#include <algorithm>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UIInputComponent;
using Quorvane::Localized;

namespace {

constexpr float kRowHeight = 150, kWheelMargin = 200;
constexpr Size kWheel(640, 502);

// A stage that comes but once is listed only when it has come.
bool counts(const StageModel* stage) {
    return stage->getCompletableTimes() != QuestCompletableTimes::Once ||
           stage->getStatus() != QuestStatus::None;
}

bool isAscending(AreaModel* area) {
    auto* event = dynamic_cast<EventAreaModel*>(area);
    return event && event->getStageSortOrder() == AreaModel::SortOrder::Ascending;
}

}  // namespace

bool StageListView::init(StageListKeeper* given) {
    if (!Layer::init() || !given) return false;
    keeper = given;
    keeper->setDelegate(this);
    layoutLayer = CCBManager::getInstance()->readFile<UILayer>("View/Quest_EventStage.ccbi");
    if (!layoutLayer) return false;
    addChild(layoutLayer);
    stageTable = RevolverScrollView::create(this, kWheel, nullptr, kWheelMargin, kWheelMargin);
    stageTable->setDelegate(this);
    layoutLayer->GetUIComponent("scrollViewAnchor")->addChild(stageTable);
    layoutLayer->setShown("stage_unit", false);
    beginInitKeeper();
    return true;
}

std::string StageListView::getViewId() const {
    const AreaModel* area = keeper ? keeper->getSelectedArea() : nullptr;
    return "StageListView" + (area ? "::" + std::to_string(area->getAreaId()) : "");
}

UnlockContentsModel::Function StageListView::getUnlockCriteria() const {
    return criteriaOf(keeper->getBattleInformationModel());
}

void StageListView::beginInitKeeper() {
    constexpr int kUnderWay = 1;
    if (BackgroundCommunicator::getInstance()->getLastErrorCodeForInquireQuests() == kUnderWay) {
        loading = LoadingLayer::hold(this);
        runAction(engine::Sequence::create(engine::DelayTime::create(0.2f),
                                           engine::CallFunc::create([this] { beginInitKeeper(); })));
        return;
    }
    loading = nullptr;
    keeper->init();
}

void StageListView::showOnInit() {
    ready = true;
    resetContents();
}

// Open ones first, the newest on top, then those that are closed for the time being.
void StageListView::resetContents() {
    AreaModel* area = keeper->getSelectedArea();
    const int direction = isAscending(area) ? 1 : -1;
    Vector<StageModel*> stages = keeper->getStages();
    engine::sortByKey(stages, [=](StageModel* stage) { return direction * stage->getStageId(); });
    rows.clear();
    Vector<StageModel*> closed;
    for (StageModel* stage : stages) {
        if (!counts(stage)) continue;
        if (stage->isStageClosed()) {
            if (stage->getViewType() == StageModel::ClosedStageViewType::Visible) closed.pushBack(stage);
        } else if (area->getTileType() != QuestTileType::Story || stage->isAvailable()) {
            rows.pushBack(stage);
        }
    }
    rows.pushBack(closed);
    stageTable->reloadData();

    // The stage that the player has come to stands in the middle.
    long focus = 0;
    for (std::size_t i = 0; i < rows.size(); ++i) {
        if (rows[i]->isAvailable() && rows[i]->getStatus() != QuestStatus::Clear)
            focus = static_cast<long>(i);
    }
    if (!rows.empty()) stageTable->setIndex(focus, false);
}

// ---- On the stage ----

void StageListView::onEnter() {
    ViewBase::onEnter();
    const AreaModel* area = keeper->getSelectedArea();
    const std::string name = area ? area->getName() : "";
    Bars{Footer::Quest, "SELECT_STAGE", name}.show();
}

void StageListView::onExit() {
    AreaModel* area = keeper->getSelectedArea();
    if (area && area->getTileType() == QuestTileType::Story) {
        std::vector<std::string> seen;
        for (StageModel* stage : rows) {
            if (stage->getStatus() != QuestStatus::None)
                seen.push_back(std::to_string(stage->getAreaId()) + "_" +
                               std::to_string(stage->getStageId()));
        }
        constexpr int kMost = 500;
        NotificationChecker::check(NotificationChecker::StoryStage, seen, kMost);
    }
    ViewBase::onExit();
}

void StageListView::nodeActivated(bool returned) {
    if (returned && ready) stageTable->updateContents();
}

void StageListView::OnTouchEnded(Touch*, Node* node) {
    if (UIInputComponent::nameOf(node) != "detailButton") return;
    const auto index = static_cast<std::size_t>(node->getTag());
    if (index < rows.size() && !rows[index]->isStageClosed()) showDetail(rows[index]);
}

void StageListView::showDetail(StageModel* stage) {
    AreaModel* area = stage->getArea();
    auto* event = dynamic_cast<EventAreaModel*>(area);
    if (area->getType() == QuestType::Normal || !area->getIntroduction().empty()) {
        QuestDetailDialogLayer::showDialog(stage, this);
    } else if (event && !event->getDetailPageUrl().empty()) {
        Quorvane::BrowserWrapper::showWebView(event->getDetailPageUrl());
    }
}

// ---- Who waits there ----

void StageListView::onCenterCellChanged(int index) {
    if (index < 0 || static_cast<std::size_t>(index) >= rows.size()) return;
    StageModel* stage = rows[static_cast<std::size_t>(index)];
    layoutLayer->setShown("stage_unit", true);
    UILayer* portrait = layoutLayer->GetChildLayer("stage_unit");
    UnitModel* boss =
        stage->getThumbnailUnitId() > 0 ? UnitModel::createFromId(stage->getThumbnailUnitId()) : nullptr;
    std::string picture = boss ? ImageStore::getUnitLargeImage(stage->getStageCharacterFilename()) : "";
    if (picture.empty() && boss) picture = boss->getFullImage();
    const QuestType kind = keeper->getSelectedArea()->getType();
    if (picture.empty()) {
        const char* place = kind == QuestType::Loop                                           ? "tower"
                            : kind == QuestType::Ranking                                      ? "rank"
                            : kind == QuestType::Raid                                         ? "raid"
                            : stage->getQuestDifficultyFrame() == QuestDifficultyFrame::Story ? "story"
                                                                                              : "boss";
        picture = std::string("05_quest/QuestStage_UnitLarge/UnitLarge_") + place + ".png";
    }
    portrait->setPicture("unit", picture);

    UILayer* plate = portrait->GetChildLayer("name_plate");
    const UnitColor color = boss ? boss->getColor() : UnitColor::Colorless;
    plate->setShown("red", color == UnitColor::Red);
    plate->setShown("green", color == UnitColor::Green);
    plate->setShown("blue", color == UnitColor::Blue);
    plate->setShown("yellow", color == UnitColor::Yellow);
    plate->setShown("general", color == UnitColor::Colorless);
    const std::string name = boss ? boss->getName() : keeper->getSelectedArea()->getName();
    auto* label = plate->GetUIComponent<engine::Label>("name");
    label->setString(name);
    ViewHelper::unitLabelShorten(label, 300);
    if (name == shownUnitName) return;
    plate->playTimeline("scroll_in_NamePlate");
    portrait->playTimeline("scroll_in");
    shownUnitName = name;
}

// ---- Rows ----

long StageListView::numberOfCellsInTableView(engine::TableView*) {
    return ready ? static_cast<long>(rows.size()) : 0;
}
