#include "Classes/View/TotalWar/Corps/TotalWarTeamFormUnionUnit.h"

#include "Classes/View/TotalWar/Corps/CorpsFigures.h"
#include "Classes/View/TotalWar/Corps/MainUnitThumbnail.h"
#include "Classes/View/TotalWar/Union/InvalidMark.h"
#include "Classes/View/Widget/Thumbnail/ThumbnailSimple.h"
#include "Classes/View/Widget/Thumbnail/WeaponThumbnailSmall.h"
#include "Classes/models/Unit/List/WeaponThumbnailViewModel.h"
#include "Classes/models/Unit/WeaponSlot.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"

using Drelm::Framework::UI::UILayer;
using Quorvane::Localized;
using Slot = TotalWarUnionSlotType;

bool TotalWarTeamFormUnionUnit::init(TotalWarUnionUnitModel* shown, int fault) {
    if (!Node::init()) return false;
    layout = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        "View/TotalWar/TotalWar_TeamForm_TeamPanel.ccbi");
    if (!layout) return false;
    addChild(layout);
    unionUnit = shown;
    showMain(fault);
    showWeapons();
    layout->setText("lblUnionName", unionUnit->name);
    CorpsFigures::of(*unionUnit).show(layout, "lbl");
    showStatusAndSkill(Slot::SKILL);
    return true;
}

void TotalWarTeamFormUnionUnit::onEnter() {
    Node::onEnter();
    getEventDispatcher()->addListener(
        engine::CustomEventListener::create("NOTIFY_PARTY_SLOT_CONTENTS_UPDATED",
                                            [this](engine::CustomEvent*) { updateSkillContents(); }),
        this);
}

void TotalWarTeamFormUnionUnit::onExit() {
    getEventDispatcher()->removeListenersFor(this);
    Node::onExit();
}

void TotalWarTeamFormUnionUnit::showMain(int fault) {
    showMainUnit(layout->GetUIComponent<ThumbnailSimple>("unit_thumb"), unionUnit);
    if (Node* place = layout->GetUIComponent("nodeThumbnail")) showInvalidMark(place, fault);
    UnitModel* unit = unionUnit->getUnitFromSlotType(Slot::MAIN);
    layout->setText("lblTribe", unit ? tribesOf(*unit) : "");
    layout->setText("lblType", unit ? unit->getTypeName() : "");
}

// Those of the unit that lends them. All other places look barred.
void TotalWarTeamFormUnionUnit::showWeapons() {
    constexpr std::size_t kThumbnails = 3;
    UnitModel* owner = unionUnit->getUnitFromSlotType(Slot::ACCESSOR);
    if (!owner) unionUnit->setUnitFromSlotType(Slot::ACCESSOR, nullptr);
    for (std::size_t i = 0; i < kThumbnails; ++i) {
        auto* thumbnail =
            layout->getOptionalComponent<WeaponThumbnailSmall>("WeaponThumbnail_" + std::to_string(i + 1));
        if (!thumbnail) continue;
        UnitModel::WeaponSlot* slot =
            owner && i < owner->getWeaponSlots().size() ? owner->getWeaponSlots()[i] : nullptr;
        const bool hasWeapon = slot && slot->getWeapon();
        auto* model = hasWeapon ? WeaponThumbnailSmallViewModel::createOf(slot)
                                : WeaponThumbnailSmallViewModel::create(nullptr);
        model->invalid = !hasWeapon;
        thumbnail->set(model);
    }
}

void TotalWarTeamFormUnionUnit::showStatusAndSkill(Slot slot) {
    shownSlot = slot;
    updateSkillContents();
}

void TotalWarTeamFormUnionUnit::updateSkillContents() {
    const Slot slot = shownSlot;
    const auto [known, isNew] = texts.try_emplace(slot);
    SlotText& text = known->second;
    if (isNew) text = slotTextOf(unionUnit->getUnitFromSlotType(slot), slot);
    if (slot == Slot::ACCESSOR) text.name = Localized::textOf("TotalWar", "STATUS_SWITCHER_OTHER");
    layout->setText("lblName", text.name);
    layout->setText("lblDescription", text.description);
    layout->setText("lblSkillTurn", text.turns);
    layout->setShown("sprSkill", slot == Slot::SKILL);
    layout->setShown("sprCSkill", slot == Slot::CSKILL);
    layout->setShown("sprAbility", slot > Slot::CSKILL);
    layout->setShown("NodeOther", slot == Slot::ACCESSOR);
}
