/*
 * Lets the player pick weapons for a unit's free slots and calls settle() once the question is
 * answered with yes. A derived class supplies the wearer and the texts, and calls readLayout(),
 * listWeapons() and addTable() before updateContents(), which needs the layout, the list and the
 * table. weaponInfos holds the weapons on offer, and selectedInfos holds indices into it, so the
 * list must not be reordered while a choice stands. Taps change selectedInfos, and updateChoice()
 * then brings the rows, the remaining count and the buttons into line with it.
 */
#include "Classes/View/Unit/Weapon/WeaponChoiceView.h"

#include "Classes/View/Widget/List/ListRow.h"
#include "Classes/View/Widget/Thumbnail/WeaponThumbnail.h"
#include "Classes/models/Unit/List/WeaponThumbnailViewModel.h"
#include "Classes/models/Unit/WeaponSlot.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/View/List/ScrollBar.h"
#include "libs/Quorvane/View/Text/MarqueeLabel.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/text/Label.h"

#include <algorithm>
#include <utility>

using Drelm::Framework::UI::UILayer;
using Quorvane::Number;
using SlotType = UnitModel::WeaponSlotType;

namespace {

// A slot that is neither free nor locked shows only its invalid picture. A locked one is drawn as
// empty and grey even if it holds a weapon.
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

// Returns false if the layout can't be read, and layoutLayer is then null. It calls textOf(),
// which is pure virtual here, so it must not be called from this class's constructor.
bool WeaponChoiceView::readLayout(const char* file) {
    layoutLayer = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(file);
    if (!layoutLayer) return false;
    addChild(layoutLayer);
    for (const char* button : {"btn_ok", "btn_close"}) layoutLayer->AddInputDelegate(button, this);
    for (const auto& [label, text] :
         {std::pair("txt_btn_ok", "BTN_OK"), std::pair("txt_btn_close", "BTN_CLOSE"),
          std::pair("txt_remain", "REMAIN"), std::pair("txt_navi_message", "NAVI_MESSAGE")})
        layoutLayer->setText(label, textOf(text));
    return true;
}

// ---- The list ----

void WeaponChoiceView::listWeapons(const Vector<WeaponModel*>& fresh) {
    // Without a wearer, only the new weapons are listed and nothing is chosen at the start.
    if (UnitModel* wearer = getWearer()) {
        int place = 0;
        for (UnitModel::WeaponSlot* slot : wearer->getWeaponSlots()) {
            if (slot->getWeapon()) {
                // Taken before the push, the size is the index that the weapon is about to get.
                // Slots holding A, nothing and B give A index 0 with place 0, and B index 1 with
                // place 2; both start out chosen.
                selectedInfos.push_back(weaponInfos.size());
                weaponInfos.push_back({slot->getWeapon(), place});
            }
            // Empty slots count too, so that equippedSlot is the real position on the unit.
            ++place;
        }
    }
    for (WeaponModel* weapon : fresh) weaponInfos.push_back({weapon, -1});
}

void WeaponChoiceView::addTable(Node* place, const Size& room, float barMargin) {
    weaponTable = ResponsiveTableView::create(this, room);
    weaponTable->setDelegate(this);
    auto* bar = Quorvane::ScrollBar::create(weaponTable);
    bar->setVerticalScrollBarVisibility(Quorvane::ScrollBarVisibility::Auto);
    bar->setMargin(Vec2(barMargin, 0));
    place->addChild(bar);
    weaponTable->updateContents();
}

long WeaponChoiceView::numberOfCellsInTableView(engine::TableView*) {
    return static_cast<long>(weaponInfos.size());
}

engine::TableViewCell* WeaponChoiceView::tableCellAtIndex(engine::TableView* table, long index) {
    constexpr engine::Color3B kRare{246, 99, 18}, kInk{65, 66, 88};
    constexpr float kLayoutWidth = 600;
    const ListRow row = listRow(table, index, "View/BattleResult_accessor_listItem.ccbi");
    // The row layout is drawn 600 wide, so a derived class with narrower cells gets it shrunk to
    // fit: 300 wide gives a scale of 0.5.
    row.content->setScale(cellSizeForTable(table).width / kLayoutWidth);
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
    // This label only lends its font size and colour to the marquee text.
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

void WeaponChoiceView::showChoice(UILayer* row, std::size_t index) const {
    const bool isNew = weaponInfos[index].isNew(), isChosen = isSelected(index);
    row->playTimeline(isChosen ? (isNew ? "select_default" : "select_slot") : isNew ? "default" : "slot");
    // Once no place is left, the rows not chosen turn grey. Chosen ones stay bright, since tapping
    // them is how a place is freed.
    row->setShown("grayout", !isChosen && getRemaining() <= 0);
}

// ---- The choice ----

bool WeaponChoiceView::isSelected(std::size_t index) const {
    return std::count(selectedInfos.begin(), selectedInfos.end(), index) > 0;
}

void WeaponChoiceView::tableCellTouched(engine::TableView*, engine::TableViewCell* cell) {
    const auto index = static_cast<std::size_t>(cell->getIndex());
    if (isSelected(index)) {
        // Erasing keeps the others in the order in which they were chosen.
        selectedInfos.erase(std::find(selectedInfos.begin(), selectedInfos.end(), index));
    } else if (getRemaining() > 0) {
        selectedInfos.push_back(index);
    } else {
        // A count above 0 means that the places are there but taken; 0 means that the unit has no
        // free slot to fill.
        const char* reason =
            selectableCount > 0 ? "CONFIRM_DIALOG_ALREADY_FULL_SELECTED" : "CONFIRM_DIALOG_NO_PLACE";
        DialogLayer::showOKDialog(textOf(reason), nullptr);
        return;
    }
    updateChoice();
}

void WeaponChoiceView::updateContents() {
    const auto slots = getWearer() ? getWearer()->getWeaponSlots() : Vector<UnitModel::WeaponSlot*>();
    selectableCount = 0;
    // The layout sets the number of rounds: the loop ends at the first slot name it lacks. With
    // five slots in the layout and three on the unit, the fourth and fifth are hidden.
    for (std::size_t i = 0; UILayer* place = layoutLayer->GetChildLayer("slot" + std::to_string(i + 1));
         ++i) {
        place->setVisible(i < slots.size());
        if (!place->isVisible()) continue;
        showSlot(place, slots[i]->getWeapon(), slots[i]->getType());
        if (slots[i]->getType() == SlotType::Free) ++selectableCount;
    }
    // Never asks for more weapons than are listed. With three free slots and two weapons the count
    // is 2, so the choice can still become whole.
    selectableCount = std::min(selectableCount, static_cast<int>(weaponInfos.size()));
    updateChoice();
}

void WeaponChoiceView::updateChoice() {
    const int remaining = getRemaining();
    layoutLayer->setText(
        "txt_remain_count",
        Number::format(remaining, textOf(remaining > 0 ? "REMAIN_COUNT" : "REMAIN_COUNT_ZERO")));
    for (std::size_t i = 0; i < weaponInfos.size(); ++i) {
        // Rows that are not on screen have no content and are skipped; tableCellAtIndex() calls
        // showChoice() when they appear.
        if (UILayer* row = contentOf(weaponTable, static_cast<long>(i))) showChoice(row, i);
    }
    // A change needs a whole choice; what the unit wears, or nothing at all, leaves it as it is.
    const bool isKept = selectedInfos.empty() || !isChanged();
    // Take two free slots, A and B worn, and C new. At the start nothing differs, so btn_close
    // shows. With B tapped off, one of two is chosen and neither button shows. Tapping C makes the
    // choice whole and different, and btn_ok appears. With nothing chosen, btn_close is back.
    layoutLayer->setShown("btn_ok", !isKept && isComplete());
    layoutLayer->setShown("btn_close", isKept);
}

bool WeaponChoiceView::isComplete() const {
    // The second test matters when worn weapons sit in slots that are not free: they start out
    // chosen but don't raise selectableCount, so choosing the whole list may exceed it.
    return static_cast<int>(selectedInfos.size()) == selectableCount ||
           selectedInfos.size() == weaponInfos.size();
}

bool WeaponChoiceView::isChanged() const {
    const auto isOld = [](const WeaponInfo& info) { return !info.isNew(); };
    const auto worn = std::count_if(weaponInfos.begin(), weaponInfos.end(), isOld);
    // No index is chosen twice, so the same number as worn and none of them new means exactly the
    // worn set. The order plays no part: taking A and B off and putting them back as B, A is no
    // change.
    return static_cast<long>(selectedInfos.size()) != worn ||
           std::any_of(selectedInfos.begin(), selectedInfos.end(),
                       [this](std::size_t index) { return weaponInfos[index].isNew(); });
}

// ---- The question ----

void WeaponChoiceView::OnTouchEnded(Touch*, Node* node) {
    const std::string name = Drelm::Framework::UI::Component::UIInputComponent::nameOf(node);
    if (name == "btn_ok") showConfirmationDialog(true);
    if (name == "btn_close") showConfirmationDialog(false);
}

void WeaponChoiceView::showConfirmationDialog(bool changes) {
    // For a change, the text depends on whether a listed weapon is left out. With A worn, B new
    // and both chosen, nothing is lost and the question is about adding.
    const char* key = !changes                                    ? "CONFIRM_DIALOG_MESSAGE_DONT_CHANGE"
                      : weaponInfos.size() > selectedInfos.size() ? "CONFIRM_DIALOG_MESSAGE_CHANGE"
                                                                  : "CONFIRM_DIALOG_MESSAGE_ADD_WEAPON";
    auto answered = [this, changes](Quorvane::DialogLayerBase*, DialogLayer::ButtonID button) {
        if (button == DialogLayer::Yes) settle(changes);
    };
    // The answer comes later and the callback uses this view, hence the tie to its lifetime. Any
    // answer but yes leaves the choice as it stands.
    askToSettle(textOf(key), engine::whileAlive(this, answered));
}

void WeaponChoiceView::askToSettle(const std::string& question, const DialogLayer::Callback& answered) {
    DialogLayer::showYesNoDialog(question, answered);
}
