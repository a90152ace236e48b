#include "Classes/View/TotalWar/Union/TotalWarUnionUnitSelectView.h"

#include "Classes/View/Main/Bars.h"
#include "Classes/View/Quest/Detail/StageInfoButton.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/TotalWar/Corps/TotalWarCommonOptionDialog.h"
#include "Classes/View/TotalWar/Form/TotalWarForming.h"
#include "Classes/View/TotalWar/Union/SlotText.h"
#include "Classes/View/TotalWar/Union/TotalWarShowContentSwitchDialog.h"
#include "Classes/View/TotalWar/Union/TotalWarUnionUnitInfo.h"
#include "Classes/View/Unit/Detail/UnitDetailView.h"
#include "Classes/View/Unit/List/RemoveCell.h"
#include "Classes/View/Unit/List/UnitMarks.h"
#include "Classes/View/Widget/List/DeviceMargins.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/TotalWar/TotalWarCorpsListModel.h"
#include "Classes/models/Unit/Skill/AbilityModel.h"
#include "Classes/models/Unit/Skill/CrashSkillModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "libs/framework/UI/UINodeButton.h"
#include "platform/engine/base/SortByKey.h"
#include "platform/engine/base/WhileAlive.h"

#include <algorithm>
#include <utility>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using engine::whileAlive;
using Quorvane::ISimpleThumbnail;
using Slot = TotalWarUnionSlotType;

namespace {

std::string text(const char* key) {
    return Quorvane::Localized::textOf("TotalWar", key);
}

bool isAbilitySlot(Slot slot) {
    return slot >= Slot::ABILITY1 && slot <= Slot::ABILITY6;
}

// A main unit's place has no name of its own.
std::string warningOf(const UsedIdInfo& place) {
    return Quorvane::String::format(place.unionName,
                                    place.slotType == Slot::MAIN ? "" : nameOf(place.slotType),
                                    text("UNIT_DUPLICATE_WARNING_MSSAGE"));
}

// A union unit can fight without it.
bool isNonRequiredSlot(Slot slot) {
    return slot > Slot::CSKILL;
}

}  // namespace

TotalWarUnionUnitSelectView::TotalWarUnionUnitSelectView() = default;
TotalWarUnionUnitSelectView::~TotalWarUnionUnitSelectView() = default;

bool TotalWarUnionUnitSelectView::init(int index, Slot place, TotalWarCorpsModel* givenCorps,
                                       TotalWarTeamModel* givenTeam, StageModel* givenStage,
                                       const Decided& function) {
    if (!givenCorps || !givenTeam || !givenTeam->getUnionUnitFromIndex(index) || !ViewBase::init())
        return false;
    unionIndex = index;
    slot = place;
    corps = givenCorps;
    team = givenTeam;
    stage = givenStage;
    decided = function;
    layout = CCBManager::getInstance()->readFile<UILayer>("View/TotalWar/TotalWar_UnionUnit_UnitSelect.ccbi");
    if (!layout) return false;
    addChild(layout);
    occupant = TotalWarUnionUnitInfo::create(layout->GetChildLayer("srcInfo"));
    candidate = TotalWarUnionUnitInfo::create(layout->GetChildLayer("dstInfo"));
    if (!occupant || !candidate) return false;
    keepOffEdges(layout, {"nodeTop"}, {"nodeDecide", "nodeWarning"});

    UnitGrid::Settings settings;
    settings.filter = {"TOTALWAR_FOLDER_FILTER", ""};
    settings.order = {"TOTALWAR_FOLDER_SORT", ""};
    settings.offered = {SortOrder::Seq,     SortOrder::Id,    SortOrder::Base,    SortOrder::Color,
                        SortOrder::Type,    SortOrder::Tribe, SortOrder::Cost,    SortOrder::Rarity,
                        SortOrder::Level,   SortOrder::Hp,    SortOrder::Attack,  SortOrder::Heal,
                        SortOrder::Defense, SortOrder::Bug,   SortOrder::Favorite};
    settings.ascending = true;
    settings.hasSearch = settings.countsFolder = false;
    settings.tabs.reset();
    settings.strip = "Filter";
    settings.spaceBelow = 140;
    grid = UnitGrid::create(this, layout, settings);
    if (!grid) return false;
    addChild(grid);
    grid->keepTouchesOf(layout->GetUIComponent("nodeDecide"));
    layout->whenTapped("btnDecide", [this] { decide(); });
    layout->whenTapped("btnOption", [this] {
        TotalWarCommonOptionDialog::showUnitSelectDialog(
            stage, whileAlive(this, [this](TotalWarOptionType option) { chooseOption(option); }));
    });
    reset(slot);
    return true;
}

void TotalWarUnionUnitSelectView::onEnter() {
    constexpr float kGap = 20;
    ViewBase::onEnter();
    // Units may have grown or gone on a screen above.
    if (!isNobodyChosen) showOccupant();
    if (selectedSeq) UnitModel::createFromSeq(selectedSeq) ? choose(selectedSeq) : reset(slot);
    Bars::showRaised(getUnionUnit()->name);
    UILayer* buttons = grid->showButtons();
    auto* other =
        CCBManager::getInstance()->readFile<UILayer>("View/TotalWar/TotalWar_DisplayChange_item.ccbi");
    Node* sort = buttons ? buttons->GetUIComponent("sort") : nullptr;
    if (!other || !sort) return;
    other->setPositionX(-kGap - sort->getContentSize().width);
    buttons->addChild(other);
    other->whenTapped("btnDisplayChange", whileAlive(this, [this] {
                          auto chosen = [this](Slot place) {
                              if (place != slot) reset(place);
                          };
                          TotalWarShowContentSwitchDialog::showDialog(getUnionUnit(), slot,
                                                                      whileAlive(this, chosen));
                      }));
}

// ---- Who is offered ----

// What weapons grant is no unit's own.
bool TotalWarUnionUnitSelectView::isFit(UnitModel* unit) const {
    if (slot == Slot::CSKILL)
        return unit->getCrashSkill() && !unit->getCrashSkill()->getEffectParameter().empty();
    if (!isAbilitySlot(slot)) return true;
    const auto abilities = unit->getValidAbilities();
    const auto own = std::count_if(abilities.begin(), abilities.end(),
                                   [](const AbilityModel* ability) { return ability->weaponMarker != 1; });
    return own > static_cast<int>(slot) - static_cast<int>(Slot::ABILITY1);
}

UnitGrid::Entries TotalWarUnionUnitSelectView::makeEntries() {
    usedPlaces = getUsedPlaces(*corps, TotalWarUnionUnitModel::readFolder());
    usedUnits.clear();
    for (const UsedIdInfo& used : usedPlaces) usedUnits.emplace(used.unitSeq, used);
    const auto entries = UnitGrid::entriesOf(slot == Slot::ACCESSOR ? UnitModel::getUnitsInEquipWeapon()
                                                                    : UnitModel::getUnitsInFolder());
    mark(entries);
    return entries;
}

// Who stands somewhere in the corps, whose double does, and who has nothing for this place.
void TotalWarUnionUnitSelectView::mark(const UnitGrid::Entries& entries) const {
    std::map<int, int> copies;  // by character
    for (ISimpleThumbnail* entry : entries) ++copies[UnitGrid::unitOf(entry)->getId()];
    for (ISimpleThumbnail* entry : entries) {
        auto* thumbnail = static_cast<ThumbnailViewModel*>(entry);
        UnitModel* unit = thumbnail->getUnit();
        const int seq = unit->getSeq(), character = unit->getId();
        thumbnail->setLeaderSkillIconVisible(false);  // union units have none
        thumbnail->setBan(!isFit(unit));
        if (usedUnits.count(seq) > 0) markInUse(thumbnail);
        thumbnail->duplicateId =
            copies[character] > 1 &&
            std::any_of(usedPlaces.begin(), usedPlaces.end(), [&](const UsedIdInfo& used) {
                return used.unitId == character && used.unitSeq != seq;
            });
    }
}

void TotalWarUnionUnitSelectView::sort(UnitGrid::Entries& shown, SortOrder order, bool ascending) {
    Screen::sort(shown, order, ascending);
    engine::sortByKey(
        shown, [](ISimpleThumbnail* entry) { return static_cast<ThumbnailViewModel*>(entry)->isBan(); });
    if (isNonRequiredSlot(slot)) shown.insert(0, RemoveCell::create());
}

// ---- A choice ----

void TotalWarUnionUnitSelectView::showOccupant() {
    isNobodyChosen = false;
    occupant->setUp(slot, getUnionUnit()->getUnitSeqNoFromSlotType(slot),
                    getUnionUnit()->getUnitSeqNoFromSlotType(Slot::ACCESSOR));
}

void TotalWarUnionUnitSelectView::thumbnailTapped(int, ISimpleThumbnail* cell) {
    if (!cell) return;
    const auto* entry = dynamic_cast<ThumbnailViewModel*>(cell);
    if (entry && (entry->isBan() || !entry->isEnabled())) return;
    entry ? choose(entry->getUnit()->getSeq()) : chooseNobody();
}

void TotalWarUnionUnitSelectView::choose(int unitSeq) {
    if (isNobodyChosen) showOccupant();
    selectedSeq = unitSeq;
    candidate->setUp(
        slot, unitSeq,
        slot == Slot::ACCESSOR ? unitSeq : getUnionUnit()->getUnitSeqNoFromSlotType(Slot::ACCESSOR));
    const auto used = usedUnits.find(unitSeq);
    setWarningMessage(used == usedUnits.end() ? "" : warningOf(used->second));
    setDecideButtonEnabled(true);
}

void TotalWarUnionUnitSelectView::chooseNobody() {
    if (std::exchange(selectedSeq, 0) != 0) {
        isNobodyChosen = true;
        occupant->initialize();
        candidate->initialize();
    }
    setWarningMessage("");
    setDecideButtonEnabled(true);
}

void TotalWarUnionUnitSelectView::setDecideButtonEnabled(bool enabled) {
    if (auto* button = layout->GetUIComponent<Drelm::Framework::UI::Component::UINodeButton>("btnDecide")) {
        button->SetEnabled(enabled);
        button->setTouchEnabled(enabled);
    }
    if (Node* picture = layout->GetUIComponent("imgDecide"))
        picture->setColor(enabled ? engine::Color3B::white : engine::Color3B::grey);
}

void TotalWarUnionUnitSelectView::setWarningMessage(const std::string& message) {
    constexpr float kEdges = 50;
    layout->setShown("nodeWarning", !message.empty());
    layout->setText("lblWarning", message);
    const Node* label = layout->GetUIComponent("lblWarning");
    if (!label) return;
    for (const char* name : {"nodeWarning", "bgWarning"}) {
        if (Node* plate = layout->GetUIComponent(name))
            plate->setContentSize(
                Size(label->getContentSize().width + kEdges, plate->getContentSize().height));
    }
}

// Begins anew, for this place.
void TotalWarUnionUnitSelectView::reset(Slot place) {
    if (std::exchange(slot, place) != place) grid->reload();
    showOccupant();
    selectedSeq = 0;
    candidate->setUp(slot, 0, 0);
    candidate->initialize();
    setWarningMessage("");
    setDecideButtonEnabled(false);
}

void TotalWarUnionUnitSelectView::decide() {
    const auto used = usedUnits.find(selectedSeq);
    UsedIdInfo before = used == usedUnits.end() ? UsedIdInfo() : used->second;
    if (const Decided function = std::exchange(decided, nullptr)) function(slot, selectedSeq, &before);
    DefaultTransition::popToPrevious(true);
}

void TotalWarUnionUnitSelectView::thumbnailLongTapped(int, ISimpleThumbnail* cell) {
    if (UnitModel* unit = UnitGrid::unitOf(cell))
        DefaultTransition::pushTo(UnitDetailView::create(unit), true);
}

// ---- Options ----

void TotalWarUnionUnitSelectView::chooseOption(TotalWarOptionType option) {
    if (option == TotalWarOptionType::Form) {
        showTotalWarForming(this, TotalWarAutoFormDialogType::Slot,
                            {corps, team->teamNo, getUnionUnit()->unionNo, slot}, [this] {
                                grid->reload();
                                reset(slot);
                                const int formed = getUnionUnit()->getUnitSeqNoFromSlotType(slot);
                                if (formed) choose(formed);
                            });
    } else if (option == TotalWarOptionType::Empty) {
        TotalWarCommonOptionDialog::confirmEmpty(whileAlive(this, [this] { empty(); }));
    } else if (option == TotalWarOptionType::EnemyInfo && stage) {
        if (const auto show = stageInfo(stage->getArea(), stage)) show();
    }
}

void TotalWarUnionUnitSelectView::empty() {
    getUnionUnit()->setUnitFromSlotType(slot, nullptr);
    corps->recalcAssignStatus(TotalWarCorpsModel::getUnionUnitCount());
    TotalWarCorpsListModel::m_existsChange[corps->corpsNo] = true;
    grid->reload();
    if (selectedSeq) choose(selectedSeq);
    showOccupant();
}
