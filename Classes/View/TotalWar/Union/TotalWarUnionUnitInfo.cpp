#include "Classes/View/TotalWar/Union/TotalWarUnionUnitInfo.h"

#include "Classes/View/TotalWar/Union/SlotLook.h"
#include "Classes/View/TotalWar/Union/SlotText.h"
#include "Classes/View/Widget/Thumbnail/ThumbnailSimple.h"
#include "libs/Quorvane/Text/StringUtil.h"
#include "libs/framework/UI/UILayer.h"

using Slot = TotalWarUnionSlotType;

std::unique_ptr<TotalWarUnionUnitInfo> TotalWarUnionUnitInfo::create(Drelm::Framework::UI::UILayer* layout) {
    auto* thumbnail = layout ? layout->GetUIComponent<ThumbnailSimple>("unit_thumb") : nullptr;
    if (!thumbnail) return nullptr;
    return std::unique_ptr<TotalWarUnionUnitInfo>(new TotalWarUnionUnitInfo(layout, thumbnail));
}

void TotalWarUnionUnitInfo::setUp(Slot place, int unitSeq, int weaponUnitSeq) {
    slot = place;
    const bool hasFigures = slot == Slot::MAIN || slot == Slot::ACCESSOR;
    UnitModel* unit = unitSeq ? UnitModel::createFromSeq(unitSeq) : nullptr;
    unit ? thumbnail->set(unit) : thumbnail->clear();
    layout->setShown("NodeInfo", hasFigures);
    layout->setShown("NodeText", !hasFigures);
    if (!hasFigures) return showText(slot, unit);
    showFigures(unit);
    showWeaponsOf(layout, weaponUnitSeq ? UnitModel::createFromSeq(weaponUnitSeq) : nullptr, true);
}

void TotalWarUnionUnitInfo::initialize() {
    setUp(slot, 0, 0);
    if (slot == Slot::SKILL) layout->setText("lblTitleSKillTurn", skillTurnsOf(0, 0));
}

// What a union unit has of its main unit, without a share of the folder's strength.
void TotalWarUnionUnitInfo::showFigures(UnitModel* unit) {
    TotalWarUnionUnitModel* alone = TotalWarUnionUnitModel::create();
    alone->setUnitFromSlotType(Slot::MAIN, unit);
    layout->setText("lblHP", Quorvane::StringUtil::int64ToCommaSeparateString(alone->getTotalHP()));
    layout->setText("lblAttack", std::to_string(alone->getTotalAttack()));
    layout->setText("lblHeal", std::to_string(alone->getTotalHeal()));
    layout->setText("lblDefense", std::to_string(alone->getTotalDefense()));
    layout->setText("lblTribe", unit ? tribesOf(*unit) : "");
    layout->setText("lblType", unit ? unit->getTypeName() : "");
}

void TotalWarUnionUnitInfo::showText(Slot slot, UnitModel* unit) {
    const SlotText text = slotTextOf(unit, slot);
    layout->setText("lblTypeName", nameOf(slot));
    layout->setText("lblTitleSKillTurn", text.turns);
    layout->setText("lblDescription", text.description);
    layout->setShown("bgSkill", slot == Slot::SKILL);
    layout->setShown("bgCrashSkill", slot == Slot::CSKILL);
    layout->setShown("bgAbility", slot != Slot::SKILL && slot != Slot::CSKILL);
}
