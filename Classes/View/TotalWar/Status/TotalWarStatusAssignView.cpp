#include "Classes/View/TotalWar/Status/TotalWarStatusAssignView.h"

#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/TotalWar/Corps/TotalWarCorpsSaveItem.h"
#include "Classes/View/TotalWar/Enemy/TotalWarHelp.h"
#include "Classes/View/TotalWar/Form/TotalWarCommonCountUpDown.h"
#include "Classes/View/TotalWar/Status/TotalWarStatusAssignDetailView.h"
#include "Classes/View/Widget/List/DeviceMargins.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/TotalWar/TotalWarCorpsListModel.h"
#include "Classes/models/TotalWar/TotalWarSettingModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/StringUtil.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"

#include <algorithm>

TotalWarStatusAssignView::TotalWarStatusAssignView() = default;
TotalWarStatusAssignView::~TotalWarStatusAssignView() = default;

bool TotalWarStatusAssignView::init(TotalWarCorpsModel* shared, StageModel* fought) {
    if (!shared || !ViewBase::init()) return false;
    corps = shared;
    stage = fought;
    saveItem = TotalWarCorpsSaveItem::create(this, nullptr);
    saveItem->setCorpsListModel(My::TotalWarCorpsList());
    return createUI();
}

bool TotalWarStatusAssignView::createUI() {
    layout = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        "View/TotalWar/TotalWar_Status.ccbi");
    if (!layout) return false;
    addChild(layout);
    keepOffEdges(layout, {"nodeTop"}, {});
    tabs = std::make_unique<StatusTabs>(layout, [this] {
        chooseNobody();
        updateUI();
    });
    counter = TotalWarCommonCountUpDown::create();
    if (!counter) return false;
    counter->onStep = [this](int step) { changeWeight(step); };
    layout->whenTapped("btnHelp", [] { showTotalWarHelp("#preparation_allocation"); });
    if (UILayer* total = layout->GetChildLayer("totalStatus")) {
        total->whenTapped("btnDetail",
                          [] { DefaultTransition::pushTo(TotalWarStatusAssignDetailView::create(), true); });
    }
    return true;
}

Drelm::Framework::UI::UILayer* TotalWarStatusAssignView::partOf(int unionNo) const {
    return layout->GetChildLayer("parts" + std::to_string(unionNo));
}

// Who stands for each union unit. Those without a main unit can't be chosen.
void TotalWarStatusAssignView::createThumbnailParts() {
    for (int number = 1; number <= TotalWarCorpsModel::getUnionUnitCount(); ++number) {
        UILayer* part = partOf(number);
        Node* place = part ? part->GetUIComponent("nodeThumbnail") : nullptr;
        if (!place) continue;
        place->removeAllChildren();
        TotalWarUnionUnitModel* unionUnit = corps->getUnionUnitModelFromUninNo(number);
        UnitModel* unit = unionUnit ? unionUnit->getUnitFromSlotType(TotalWarUnionSlotType::MAIN) : nullptr;
        if (!unit) continue;
        ThumbnailViewModel* entry = ThumbnailViewModel::create(unit);
        entry->setStatus(ThumbnailViewModel::IndicateStatuses::None);
        entry->setSubStatus(ThumbnailViewModel::SubIndicateStatuses::None);
        Thumbnail* thumbnail = Thumbnail::create();
        thumbnail->setPosition(Vec2(thumbnail->getContentSize()) * 0.5f);
        thumbnail->set(entry);
        thumbnail->setTarget([this, number](auto*) { select(number); }, nullptr);
        place->addChild(thumbnail);
    }
}

// ---- On the stage ----

void TotalWarStatusAssignView::onEnter() {
    ViewBase::onEnter();
    saveItem->showBars(Quorvane::Localized::textOf("TotalWar", "CAPTION_STATUS_ASSIGN"), stage);
    createThumbnailParts();
    tabs->refresh();
    updateUI();
}

void TotalWarStatusAssignView::onExit() {
    chooseNobody();
    ViewBase::onExit();
}

// Shares are rounded up, so together they may be a little more than all.
void TotalWarStatusAssignView::updateUI() {
    constexpr const char* kIcons[] = {"iconHP", "iconAtk", "iconHeal", "iconDef"};
    corps->recalcAssignStatus(TotalWarCorpsModel::getUnionUnitCount(), false);
    for (int number = 1; number <= TotalWarCorpsModel::getUnionUnitCount(); ++number) {
        UILayer* part = partOf(number);
        TotalWarUnionUnitModel* unit = corps->getUnionUnitModelFromUninNo(number);
        if (!part || !unit) continue;
        const TotalWarStatusAssign& share = unit->getStatusAssignFromStatusType(tabs->getType());
        part->setText("lblWeight", std::to_string(share.weight));
        part->setText("lblStatus", Quorvane::StringUtil::int64ToCommaSeparateString(share.value));
        for (StatusTabs::Type type : StatusTabs::kTypes)
            part->setShown(kIcons[static_cast<int>(type)], type == tabs->getType());
    }
}

// ---- Weights ----

int TotalWarStatusAssignView::weightOf(int unionNo) const {
    return corps->getUnionUnitModelFromUninNo(unionNo)->getStatusAssignFromStatusType(tabs->getType()).weight;
}

void TotalWarStatusAssignView::select(int unionNo) {
    chooseNobody();
    Node* place = layout->GetUIComponent("nodeParts" + std::to_string(unionNo));
    if (!place) return;
    chosen = unionNo;
    place->addChild(counter);
    counter->setButtonVisible(true);
    partOf(unionNo)->setShown("sprGrayOut", true);
    updateUpDownCount();
}

void TotalWarStatusAssignView::chooseNobody() {
    counter->removeFromParent();
    counter->setButtonVisible(false);
    if (chosen > 0) partOf(chosen)->setShown("sprGrayOut", false);
    chosen = 0;
}

void TotalWarStatusAssignView::updateUpDownCount() {
    const int weight = weightOf(chosen);
    counter->setPlusDisable(weight >= TotalWarSettingModel::getInstance()->getMaxStatusWeight());
    counter->setMinusDisable(weight <= 1);
}

void TotalWarStatusAssignView::changeWeight(int step) {
    if (chosen == 0) return;
    const int most = std::max(TotalWarSettingModel::getInstance()->getMaxStatusWeight(), 1);
    TotalWarStatusAssign& share =
        corps->getUnionUnitModelFromUninNo(chosen)->getStatusAssignFromStatusType(tabs->getType());
    share.weight = std::clamp(share.weight + step, 1, most);
    updateUpDownCount();
    updateUI();
    saveItem->markChanged(corps->corpsNo);
}
