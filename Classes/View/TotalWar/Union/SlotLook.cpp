#include "Classes/View/TotalWar/Union/SlotLook.h"

#include "Classes/View/TotalWar/Union/SlotText.h"
#include "Classes/View/Widget/Button/ResponsiveUINodeButton.h"
#include "Classes/View/Widget/Thumbnail/ThumbnailSimple.h"
#include "Classes/View/Widget/Thumbnail/WeaponThumbnailSmall.h"
#include "Classes/View/Widget/ViewHelper.h"
#include "Classes/models/Unit/List/WeaponThumbnailViewModel.h"
#include "Classes/models/Unit/WeaponSlot.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/text/Label.h"

using Drelm::Framework::UI::UILayer;
using Slot = TotalWarUnionSlotType;

void showUnitIn(Node* place, UnitModel* unit) {
    place->removeAllChildren();
    if (!unit) return;
    ThumbnailSimple* thumbnail = ThumbnailSimple::create();
    thumbnail->set(unit);
    thumbnail->setPosition(Vec2(place->getContentSize()) * 0.5f);
    place->addChild(thumbnail);
}

void showInvitation(Node* button, bool on) {
    if (!button) return;
    for (Node* part : button->getChildren()) part->setVisible(on);
    if (auto* responsive = dynamic_cast<ResponsiveUINodeButton*>(button)) responsive->clearHighlightCache();
}

void showSlotRow(UILayer* row, Slot slot, UnitModel* unit) {
    row->setShown("sprSkillBG", slot == Slot::SKILL);
    row->setShown("sprCSkillBG", slot == Slot::CSKILL);
    row->setShown("sprAbilityBG", slot != Slot::SKILL && slot != Slot::CSKILL);
    if (Node* place = row->GetUIComponent("nodeThumbnail")) showUnitIn(place, unit);
    auto* button = row->GetUIComponent<Drelm::Framework::UI::Component::UINodeButton>("btnAdd");
    showInvitation(button, !unit);
    if (button) button->setSwallowsTouches(false);  // it covers the row, and the list scrolls

    const SlotText text = slotTextOf(unit, slot);
    row->setText("lblKind", nameOf(slot));
    row->setText("lblText", text.description);
    row->setText("lblTurn", text.turns);
    const Node* room = row->GetUIComponent("nodeName");
    auto* name = row->GetUIComponent<engine::Label>("lblName");
    if (!room || !name) return;
    name->setString(text.name);
    name->setScaleX(1);
    ViewHelper::unitLabelShortenScale(name, room->getContentSize().width);
}

void showWeaponsOf(UILayer* layout, UnitModel* unit, bool areOthersBarred) {
    constexpr std::size_t kIcons = 3;
    const Vector<UnitModel::WeaponSlot*> slots =
        unit ? unit->getWeaponSlots() : Vector<UnitModel::WeaponSlot*>();
    for (std::size_t i = 0; i < kIcons; ++i) {
        auto* icon = layout->GetUIComponent<WeaponThumbnailSmall>("weaponSlot" + std::to_string(i + 1));
        if (!icon) continue;
        const bool isThere = i < slots.size();
        auto* model = isThere ? WeaponThumbnailSmallViewModel::createOf(slots[i])
                              : WeaponThumbnailSmallViewModel::create(nullptr);
        if (!isThere) model->invalid = areOthersBarred;
        icon->set(model);
    }
}
