#include "Classes/View/Widget/Panel/FriendListItem.h"

#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/View/Widget/Thumbnail/WeaponThumbnailSmall.h"
#include "Classes/models/Friend/FriendModel.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Unit/List/WeaponThumbnailViewModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "Classes/models/Unit/WeaponModel.h"
#include "Classes/models/Unit/WeaponSlot.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"

#include <cstdlib>

using Drelm::Framework::UI::UILayer;
using Quorvane::TimeUnits;

namespace {

constexpr int kWeaponSlots = 3;

// By the list
constexpr const char* kSections[] = {"FriendListView", "FriendListView", "FriendSearchView",
                                     "HelpResultDialogLayer", "FriendApplicationView"};
// By the unit of the time
constexpr const char* kTimes[] = {"LAST_LOGIN_SECONDS", "LAST_LOGIN_MINUTES", "LAST_LOGIN_HOURS",
                                  "LAST_LOGIN_DAYS", "LAST_LOGIN_MONTHS"};

}  // namespace

FriendListItem* FriendListItem::create(ViewType type) {
    return engine::make<FriendListItem>(type);
}

bool FriendListItem::init(ViewType type) {
    viewType = type;
    const bool isRequest = type == ViewType::Applications;
    itemLayer = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        isRequest ? "View/Friend_DisAgreeListItem.ccbi" : "View/Friend_ListItem.ccbi");
    if (!itemLayer || !Layer::init()) return false;
    addChild(itemLayer);
    return true;
}

// ---- What it shows ----

void FriendListItem::setData(FriendModel* entry) {
    const PlayerModel* player = entry->getPlayer();
    itemLayer->setText("helperName", player ? player->getName() : "");
    itemLayer->setText("customTitle", player ? player->getCustomTitle() : "");
    itemLayer->setText("helperRank", player ? std::to_string(player->getRank()) : "");
    showUnit(entry->getHelper());
    showLastLogin(*entry);
    const bool showsNews = viewType == ViewType::Friends || viewType == ViewType::Search;
    itemLayer->setShown("new", showsNews && entry->isUnread());
    itemLayer->setShown("friend", viewType == ViewType::HelpResult && entry->getType() == HelperType::Friend);

    UILayer* title = itemLayer->GetChildLayer("RankerTitle");
    const bool hasTitle = player && !player->getRankingTitleImage().empty();
    title->setVisible(hasTitle);
    if (!hasTitle) return;
    title->setText("title", player->getRankingTitle());
    title->setPicture("rank", "13_RankerTitle/" + player->getRankingTitleImage());
}

void FriendListItem::showUnit(UnitModel* unit) {
    struct Value {
        const char *label, *plusLabel;
        long long value;
        int plus;
    };
    for (const Value& shown :
         {Value{"helperHp", "helperHpPlus", unit ? unit->getHpTotal() : 0, unit ? unit->getHpPlusCount() : 0},
          Value{"helperAp", "helperApPlus", unit ? unit->getAttackTotal() : 0,
                unit ? unit->getAttackPlusCount() : 0},
          Value{"helperLp", "helperLpPlus", unit ? unit->getHealTotal() : 0,
                unit ? unit->getHealPlusCount() : 0},
          Value{"helperDp", nullptr, unit ? unit->getDefenseTotal() : 0, 0}}) {
        itemLayer->setText(shown.label, std::to_string(shown.value));
        if (shown.plusLabel) itemLayer->setText(shown.plusLabel, std::to_string(shown.plus));
    }
    getThumbnail()->set(ThumbnailViewModel::create(unit));

    const Vector<UnitModel::WeaponSlot*> slots =
        unit ? unit->getWeaponSlots() : Vector<UnitModel::WeaponSlot*>();
    for (std::size_t i = 0; i < kWeaponSlots; ++i) {
        auto* thumbnail =
            itemLayer->GetUIComponent<WeaponThumbnailSmall>("WeaponThumbnail_" + std::to_string(i + 1));
        if (!thumbnail) continue;
        thumbnail->setVisible(i < slots.size());
        if (i >= slots.size()) continue;
        auto* model = WeaponThumbnailSmallViewModel::create(slots[i]->getWeapon());
        model->locked = !slots[i]->getWeapon() && slots[i]->getType() == UnitModel::WeaponSlotType::Lock;
        model->invalid = !slots[i]->getWeapon() && slots[i]->getType() == UnitModel::WeaponSlotType::Invalid;
        thumbnail->set(model);
    }
}

void FriendListItem::showLastLogin(const FriendModel& entry) {
    const Quorvane::TimeSpan span = entry.getLastPlay().getTimeSpan();
    // Longer than a month is all the same.
    const int value = span.unit == TimeUnits::Months ? 1 : std::abs(span.value);
    itemLayer->setText("lastLogin", std::to_string(value));
    itemLayer->setText("lastLoginUnits", Quorvane::Localized::textOf(kSections[static_cast<int>(viewType)],
                                                                     kTimes[static_cast<int>(span.unit)]));
}

Thumbnail* FriendListItem::getThumbnail() const {
    return itemLayer->GetUIComponent<Thumbnail>("helperThumb");
}

Node* FriendListItem::getCancelButton() const {
    return itemLayer->getOptionalComponent("btnDisAgree");
}
