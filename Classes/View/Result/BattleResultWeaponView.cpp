#include "Classes/View/Result/BattleResultWeaponView.h"

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Guide/GuidanceDialogLayer.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Result/TutorialBattleResultWeaponView.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Detail/UnitDetailView.h"
#include "Classes/View/Widget/List/ListRow.h"
#include "Classes/View/Widget/List/ResponsiveRootNode.h"
#include "Classes/View/Widget/Thumbnail/WeaponThumbnail.h"
#include "Classes/models/Guide/GuidanceModel.h"
#include "Classes/models/Guide/TutorialModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Team/TeamModel.h"
#include "Classes/models/Unit/List/WeaponThumbnailViewModel.h"
#include "Classes/models/Unit/WeaponSlot.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/View/List/ScrollBar.h"
#include "libs/Quorvane/View/QuorSprite.h"
#include "libs/Quorvane/View/Text/MarqueeLabel.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/text/Label.h"

#include <algorithm>
#include <cstdlib>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UIInputComponent;
using engine::whileAlive;
using Quorvane::Number;
using SlotType = UnitModel::WeaponSlotType;

namespace {

UnitModel* leaderOfTeam() {
    return My::currentTeam() ? My::currentTeam()->getLeader() : nullptr;
}

// Null for a row that isn't on display.
UILayer* shownRow(const engine::TableView* table, long index) {
    Node* found = table->cellAtIndex(index);
    for (int level = 0; found && level < 2; ++level) found = found->getChildByTag(ResponsiveRootNode::kTag);
    return dynamic_cast<UILayer*>(found);
}

void showSlot(UILayer* slot, WeaponModel* weapon, SlotType type) {
    const bool isFree = type == SlotType::Free, isLocked = type == SlotType::Lock;
    slot->setShown("lock", isLocked);
    slot->setShown("active_slot", isFree || isLocked);
    slot->setShown("invalid_slot", !isFree && !isLocked);
    slot->setShown("slot_empty", isLocked || (isFree && !weapon));
    slot->setShown("gray", isLocked);
    slot->setShown("thumbnail", isFree && weapon);
    if (isLocked) slot->GetChildLayer("lock")->playTimeline("inactiveButton");
    if (isFree && weapon)
        slot->GetUIComponent<WeaponThumbnail>("thumbnail")->set(WeaponThumbnailViewModel::create(weapon));
}

}  // namespace

std::string BattleResultWeaponView::textOf(const char* key) {
    return Quorvane::Localized::textOf("BattleResultWeaponView", key);
}

bool BattleResultWeaponView::isNeeded() {
    return !WeaponModel::getNotPossessedWeapons().empty();
}

BattleResultWeaponView* BattleResultWeaponView::create(BattleResultKeeper* keeper) {
    if (TutorialModel::getRunningFunction() == TutorialModel::Function::Accessor)
        return engine::make<TutorialBattleResultWeaponView>(nullptr);
    return engine::make<BattleResultWeaponView>(keeper);
}

// The lesson goes on where it was left, once its quest is won.
BattleResultWeaponView* BattleResultWeaponView::createForResume() {
    const int quest = Quorvane::MyBase::application()->getConstantAsInt("TUTORIAL_ACCESSOR_QUEST_ID", 0);
    const RefPtr<AreaModel> area = AreaModel::create(quest);
    if (TutorialModel::getState(TutorialModel::Function::Accessor) == TutorialModel::State::Available &&
        area && area->getStatus() == QuestStatus::Clear) {
        TutorialModel::run(TutorialModel::Function::Accessor);
        return engine::make<TutorialBattleResultWeaponView>(nullptr);
    }
    return engine::make<BattleResultWeaponView>(nullptr);
}

bool BattleResultWeaponView::init(BattleResultKeeper* keeper) {
    if (!Layer::init()) return false;
    resultKeeper = keeper;
    retry = BattleRetry::create(this, keeper, BattleRetry::Screen::Weapons);
    layoutLayer = CCBManager::getInstance()->readFile<UILayer>("View/BattleResult_accessor.ccbi");
    if (!layoutLayer) return false;
    addChild(layoutLayer);
    for (const char* button : {"btn_ok", "btn_close", "btn_detail"})
        layoutLayer->AddInputDelegate(button, this);
    for (const auto& [label, text] :
         {std::pair("txt_btn_ok", "BTN_OK"), std::pair("txt_btn_close", "BTN_CLOSE"),
          std::pair("txt_remain", "REMAIN"), std::pair("txt_navi_message", "NAVI_MESSAGE")})
        layoutLayer->setText(label, textOf(text));
    My::teams() = TeamModel::getAllTeams();
    showLeader();
    listWeapons();
    makeTable();
    updateContents();
    layoutLayer->setTimelineEndCallback(
        [this](const std::string&) { layoutLayer->GetChildLayer("navi")->playTimeline("Default Timeline"); });
    layoutLayer->playTimeline("appear");
    return true;
}

void BattleResultWeaponView::onEnter() {
    ViewBase::onEnter();
    Bars::hide();
    showGuidance("AccessorTutorial2");
}

void BattleResultWeaponView::showGuidance(const char* place) {
    constexpr int kAnyRank = 32767;
    GuidanceDialogLayer::show(GuidanceModel::createFromDisplayPlace(place, kAnyRank), true, 0);
}

void BattleResultWeaponView::showLeader() {
    constexpr float kPictureWidth = 768;
    auto* picture = layoutLayer->GetUIComponent<Quorvane::QuorSprite>("unit");
    const auto fit = [picture] { picture->setScale(kPictureWidth / picture->getContentSize().width); };
    if (UnitModel* leader = leaderOfTeam())
        picture->setTexture(leader->getCutin(), whileAlive(picture, fit), false);
}

// ---- The list ----

void BattleResultWeaponView::listWeapons() {
    if (UnitModel* leader = leaderOfTeam()) {
        int place = 0;
        for (UnitModel::WeaponSlot* slot : leader->getWeaponSlots()) {
            if (slot->getWeapon()) {
                selectedInfos.push_back(weaponInfos.size());
                weaponInfos.push_back({slot->getWeapon(), place});
            }
            ++place;
        }
    }
    for (WeaponModel* weapon : WeaponModel::getNotPossessedWeapons()) weaponInfos.push_back({weapon, -1});
}

void BattleResultWeaponView::makeTable() {
    Node* place = layoutLayer->GetUIComponent("scroll_anchor");
    weaponTable = ResponsiveTableView::create(this, place->getContentSize());
    weaponTable->setDelegate(this);
    auto* bar = Quorvane::ScrollBar::create(weaponTable);
    bar->setMargin(Vec2(-15, 0));
    place->addChild(bar);
    weaponTable->updateContents();
}

long BattleResultWeaponView::numberOfCellsInTableView(engine::TableView*) {
    return static_cast<long>(weaponInfos.size());
}

engine::TableViewCell* BattleResultWeaponView::tableCellAtIndex(engine::TableView* table, long index) {
    constexpr engine::Color3B kRare{246, 99, 18}, kInk{65, 66, 88};
    const ListRow row = listRow(table, index, "View/BattleResult_accessor_listItem.ccbi");
    const WeaponInfo& info = weaponInfos[static_cast<std::size_t>(index)];
    WeaponModel* weapon = info.weapon;
    row.content->GetUIComponent<WeaponThumbnail>("thumbnail")->set(WeaponThumbnailViewModel::create(weapon));
    row.content->setText("txt_name", weapon->getName());
    row.content->GetUIComponent("txt_name")->setColor(weapon->isRare() ? kRare : kInk);
    row.content->setShown("new", info.isNew());
    if (!info.isNew())
        row.content->setText("txt_in_use", Number::format(weapon->getProbability(), textOf("ITEM_IN_USE")));

    // What it does runs through its place.
    Node* place = row.content->GetUIComponent("txt_detail_anchor");
    const auto* style = row.content->GetUIComponent<engine::Label>("txt_detail_org");
    auto* detail = Quorvane::MarqueeLabel::create();
    detail->setContentSize(place->getContentSize());
    detail->setStringWithColor(weapon->getWeaponAbilityDescription(), style->getSystemFontSize(),
                               style->getColor());
    detail->setPosition(Vec2(place->getContentSize()) * 0.5f);
    place->addChild(detail);
    showChoice(row.content, static_cast<std::size_t>(index));
    return row.cell;
}

void BattleResultWeaponView::showChoice(UILayer* row, std::size_t index) const {
    const bool isNew = weaponInfos[index].isNew(), isChosen = isSelected(index);
    row->playTimeline(isChosen ? (isNew ? "select_default" : "select_slot") : isNew ? "default" : "slot");
    row->setShown("grayout", !isChosen && getRemaining() <= 0);
}

// ---- The choice ----

bool BattleResultWeaponView::isSelected(std::size_t index) const {
    return std::count(selectedInfos.begin(), selectedInfos.end(), index) > 0;
}

void BattleResultWeaponView::tableCellTouched(engine::TableView*, engine::TableViewCell* cell) {
    const auto index = static_cast<std::size_t>(cell->getIndex());
    if (isSelected(index)) {
        selectedInfos.erase(std::find(selectedInfos.begin(), selectedInfos.end(), index));
    } else if (getRemaining() > 0) {
        selectedInfos.push_back(index);
    } else {
        DialogLayer::showOKDialog(textOf("CONFIRM_DIALOG_ALREADY_FULL_SELECTED"), nullptr);
        return;
    }
    updateChoice();
}

// The leader may have got another place meanwhile.
void BattleResultWeaponView::updateContents() {
    const auto slots = leaderOfTeam() ? leaderOfTeam()->getWeaponSlots() : Vector<UnitModel::WeaponSlot*>();
    selectableCount = 0;
    for (std::size_t i = 0; UILayer* place = layoutLayer->GetChildLayer("slot" + std::to_string(i + 1));
         ++i) {
        place->setVisible(i < slots.size());
        if (!place->isVisible()) continue;
        showSlot(place, slots[i]->getWeapon(), slots[i]->getType());
        if (slots[i]->getType() == SlotType::Free) ++selectableCount;
    }
    selectableCount = std::min(selectableCount, static_cast<int>(weaponInfos.size()));
    updateChoice();
}

void BattleResultWeaponView::updateChoice() {
    const int remaining = getRemaining();
    layoutLayer->setText(
        "txt_remain_count",
        Number::format(remaining, textOf(remaining > 0 ? "REMAIN_COUNT" : "REMAIN_COUNT_ZERO")));
    for (std::size_t i = 0; i < weaponInfos.size(); ++i) {
        if (UILayer* row = shownRow(weaponTable, static_cast<long>(i))) showChoice(row, i);
    }
    // A change needs a whole choice; what the leader wears, or nothing at all, leaves him as he is.
    const bool isKept = selectedInfos.empty() || !isChanged();
    layoutLayer->setShown("btn_ok", !isKept && isComplete());
    layoutLayer->setShown("btn_close", isKept);
}

bool BattleResultWeaponView::isComplete() const {
    return static_cast<int>(selectedInfos.size()) == selectableCount ||
           selectedInfos.size() == weaponInfos.size();
}

bool BattleResultWeaponView::isChanged() const {
    const auto isOld = [](const WeaponInfo& info) { return !info.isNew(); };
    const auto worn = std::count_if(weaponInfos.begin(), weaponInfos.end(), isOld);
    return static_cast<long>(selectedInfos.size()) != worn ||
           std::any_of(selectedInfos.begin(), selectedInfos.end(),
                       [this](std::size_t index) { return weaponInfos[index].isNew(); });
}

void BattleResultWeaponView::OnTouchEnded(Touch*, Node* node) {
    const std::string name = UIInputComponent::nameOf(node);
    if (name == "btn_ok") showConfirmationDialog(true);
    if (name == "btn_close") showConfirmationDialog(false);
    if (name == "btn_detail" && leaderOfTeam())
        DefaultTransition::pushTo(UnitDetailView::createForWeaponResult(
                                      leaderOfTeam(), whileAlive(this, [this] { updateContents(); })),
                                  true);
}
