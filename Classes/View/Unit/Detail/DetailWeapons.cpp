// The panel's weapons: what the unit carries, and places that an item opens.
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Detail/UnitDetailLayer.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/View/Widget/Thumbnail/WeaponThumbnail.h"
#include "Classes/View/Widget/Thumbnail/WeaponThumbnailSmall.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "Classes/models/Unit/List/WeaponThumbnailViewModel.h"
#include "Classes/models/Unit/WeaponModel.h"
#include "Classes/models/Unit/WeaponSlot.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/Quorvane/View/QuorSprite.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/PlayTimeline.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/event/Event.h"
#include "platform/engine/event/EventDispatcher.h"

#include <algorithm>

using Drelm::Framework::CCBI::CCBManager;
using engine::whileAlive;
using Quorvane::QuorSprite;
using Layer = UnitDetailView::UnitDetailLayer;
using SlotType = UnitModel::WeaponSlotType;

namespace {

std::string text(const std::string& key) {
    return Quorvane::Localized::textOf("UnitDetailView", key);
}

// Opens a place: the first kind that the player holds. Who holds none sees one with a count of 0; null when
// the game has none.
ItemModel* key() {
    const auto kinds = My::itemsOf(ItemModel::AbilityType::AccessorUnlock);
    const auto held =
        std::find_if(kinds.begin(), kinds.end(), [](const ItemModel* item) { return item->getCount() > 0; });
    return held != kinds.end() ? *held : kinds.empty() ? nullptr : kinds.front();
}

void showKey(Drelm::Framework::UI::UILayer* lock, const ItemModel& item) {
    constexpr int kMostShown = 99;
    constexpr float kScale = 0.5f;
    lock->setText("item_count", item.getCount() > kMostShown ? "99+" : std::to_string(item.getCount()));
    auto* icon = lock->GetUIComponent<QuorSprite>("item_icon");
    if (!icon) return;
    icon->setTexture(ImageStore::getImage(item.getImageFilename()));
    icon->setScale(kScale);
}

}  // namespace

Node* Layer::createWeaponAbilitiesContent() {
    weaponRows.clear();
    const auto& slots = unit->getWeaponSlots();
    for (std::size_t i = slots.size(); i-- > 0;) {
        if (slots[i]->getType() == SlotType::Invalid) continue;
        if (UILayer* row = createWeaponRow(static_cast<int>(i))) weaponRows.pushBack(row);
    }
    return createStage(weaponRows, false);
}

// Of a place, counted from 0 in the unit's list.
Layer::UILayer* Layer::createWeaponRow(int place) {
    auto* row = CCBManager::getInstance()->readFile<UILayer>("View/Unit_Detail_Content_Close_Accessor.ccbi");
    if (!row) return nullptr;
    UnitModel::WeaponSlot* slot = unit->getWeaponSlots()[static_cast<std::size_t>(place)];
    WeaponModel* weapon = slot->getWeapon();
    const Mode& mode = view->getMode();
    const bool isLocked = !weapon && slot->getType() == SlotType::Lock;
    const bool canTap = mode.owned && !weapon && (isLocked || !mode.weaponResultMode);
    row->setTag(place);
    row->AddInputDelegate("slot_button", this);
    Node* button = row->GetUIComponent("slot_button");
    button->setTag(place);
    auto* input = dynamic_cast<Drelm::Framework::UI::Component::UIInputComponent*>(button);
    if (input) {
        input->setTouchEnabled(canTap);
        input->setSwallowsTouches(false);  // who pulls it pulls the panel
    }

    const char* hint = !mode.owned ? "" : isLocked ? "WEAPON_LOCKED" : "WEAPON_NOT_HAVING";
    row->setText("lab_Name", text("WEAPON" + std::to_string(place + 1)));
    row->setText("txt_Name", weapon ? weapon->getName() : "");
    row->setText("txt_Description", weapon ? weapon->getWeaponAbilityDescription() : *hint ? text(hint) : "");
    UILayer *picture = row->GetChildLayer("slot"), *lock = picture->GetChildLayer("lock");
    picture->setShown("active_slot", true);
    picture->setShown("invalid_slot", false);
    picture->setShown("thumbnail", weapon);
    picture->setShown("slot_empty", !weapon);
    picture->setShown("gray", !weapon && (isLocked || !mode.owned));
    picture->setShown("lock", isLocked);
    if (weapon)
        picture->GetUIComponent<WeaponThumbnail>("thumbnail")->set(WeaponThumbnailViewModel::create(weapon));
    if (!mode.owned) lock->playTimeline("inactiveButton");
    if (const ItemModel* item = isLocked ? key() : nullptr) showKey(lock, *item);
    return row;
}

// The small ones beside the figures.
void Layer::updateWeaponIcons() {
    const auto& slots = unit->getWeaponSlots();
    for (std::size_t i = 0; i < slots.size(); ++i) {
        auto* icon = weaponPanel->getOptionalComponent<WeaponThumbnailSmall>("slot" + std::to_string(i + 1));
        if (!icon) return;
        WeaponModel* weapon = slots[i]->getWeapon();
        auto* model = WeaponThumbnailSmallViewModel::createOf(slots[i]);
        if (weapon) model->thumbStyle = weapon->getRarity();
        icon->set(model);
    }
}

void Layer::slideToWeaponAbility() {
    float above = 0;
    for (std::size_t i = 0; i + 1 < statusContents.size(); ++i)
        above += statusContents[i]->getContentSize().height;
    scrollTo(above, false);
}

// ---- A tap on a place ----

void Layer::weaponButtonTouched(int place) {
    UnitModel::WeaponSlot* slot = unit->getWeaponSlots()[static_cast<std::size_t>(place)];
    if (slot->getWeapon()) return;
    if (slot->getType() == SlotType::Lock) {
        askToUnlock(place);
    } else if (slot->getType() == SlotType::Free) {
        DialogLayer::showYesNoDialog(
            text("WEAPON_QUEST_SUGGESTION"), [](auto*, DialogLayer::ButtonID button) {
                if (button != DialogLayer::Yes) return;
                if (AreaModel::getTutorialVersion(true) > 4 || My::player()->getRank() > 0)
                    DefaultTransition::transitTo("quest_weapon", DefaultTransition::kAlone);
                else
                    DialogLayer::showOKDialog(Quorvane::Localized::textOf("messages", "2908"), nullptr);
            });
    }
}

// Places open one after the other.
void Layer::askToUnlock(int place) {
    if (const UnitModel::WeaponSlot* before = unit->getAnotherLockWeaponSlot(place)) {
        DialogLayer::showOKDialog(
            Quorvane::Number::format(before->getSlot() + 1, text("WEAPON_NEED_ANOTHER_UNLOCK")), nullptr);
        return;
    }
    const RefPtr<ItemModel> item = key();
    if (!item) return;
    const bool canPay = item->getCount() > 0;
    const std::string name = item->getName();
    auto answered = [this, place, item](auto*, DialogLayer::ButtonID button) {
        if (button != DialogLayer::OK) return;
        loading = LoadingLayer::hold(this);
        openingPlace = place;
        weaponKeeper = WeaponEditKeeper::create();
        weaponKeeper->setDelegate(this);
        weaponKeeper->unlock(unit, place, item);
    };
    DialogLayer* dialog =
        canPay ? DialogLayer::showOKCancelDialog(
                     Quorvane::String::format(name, "1", name, std::to_string(item->getCount()),
                                              text("WEAPON_OPEN_LOCK_CONFIRM")),
                     whileAlive(this, answered))
               : DialogLayer::showOKDialog(
                     Quorvane::String::format(name, "1", name, text("WEAPON_OPEN_LOCK_SHORTAGE")), nullptr);
    if (!dialog) return;
    const Size size(480, canPay ? 390 : 350);
    Node* content = Node::create();
    content->setContentSize(size);
    auto* picture = QuorSprite::create(ImageStore::getImage(item->getImageFilename()));
    picture->setPosition(size.width / 2, size.height - 80);
    content->addChild(picture);
    dialog->setContent(content);
}

// The lock springs open, then the place shows what it has become.
void Layer::successUnlock() {
    loading = nullptr;
    touches = TouchInterceptor::hold(this);
    UILayer* place = nullptr;
    for (Node* row : weaponRows) {
        if (row->getTag() == openingPlace) place = static_cast<UILayer*>(row)->GetChildLayer("slot");
    }
    if (place) place->playTimeline("Open Lock");
    playTimelineThen(place ? place->GetChildLayer("lock") : nullptr, "unlockAnim", whileAlive(this, [this] {
                         touches = nullptr;
                         engine::CustomEvent changed("status_changed_event");
                         getEventDispatcher()->dispatch(changed);
                     }));
}

void Layer::failUnlock(int code) {
    giveUp(loading, code);
}
