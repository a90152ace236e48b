#include "Classes/View/Widget/Panel/HelperPanel.h"

#include "Classes/View/Widget/Thumbnail/WeaponThumbnailSmall.h"
#include "Classes/models/Friend/FriendModel.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Unit/List/WeaponThumbnailViewModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "Classes/models/Unit/WeaponModel.h"
#include "Classes/models/Unit/WeaponSlot.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/UI/UILayer.h"

#include <cstdlib>
#include <string>

using Quorvane::TimeUnits;

namespace {

constexpr int kWeaponSlots = 3;

// By the unit of the time
constexpr const char* kTimes[] = {"LAST_LOGIN_SECONDS", "LAST_LOGIN_MINUTES", "LAST_LOGIN_HOURS",
                                  "LAST_LOGIN_DAYS", "LAST_LOGIN_MONTHS"};

}  // namespace

void HelperPanel::showPlayer(UILayer* panel, const PlayerModel* player) {
    panel->setText("helperName", player ? player->getName() : "");
    panel->setText("customTitle", player ? player->getCustomTitle() : "");
    panel->setText("helperRank", player ? std::to_string(player->getRank()) : "");
    UILayer* title = panel->GetChildLayer("RankerTitle");
    if (!title) return;
    const bool hasTitle = player && !player->getRankingTitleImage().empty();
    title->setVisible(hasTitle);
    if (!hasTitle) return;
    title->setText("title", player->getRankingTitle());
    title->setPicture("rank", "13_RankerTitle/" + player->getRankingTitleImage());
}

void HelperPanel::showUnit(UILayer* panel, UnitModel* unit) {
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
        panel->setText(shown.label, std::to_string(shown.value));
        if (shown.plusLabel) panel->setText(shown.plusLabel, std::to_string(shown.plus));
    }

    const engine::Vector<UnitModel::WeaponSlot*> slots =
        unit ? unit->getWeaponSlots() : engine::Vector<UnitModel::WeaponSlot*>();
    for (std::size_t i = 0; i < kWeaponSlots; ++i) {
        auto* thumbnail =
            panel->GetUIComponent<WeaponThumbnailSmall>("WeaponThumbnail_" + std::to_string(i + 1));
        if (!thumbnail) continue;
        thumbnail->setVisible(i < slots.size());
        if (i >= slots.size()) continue;
        thumbnail->set(WeaponThumbnailSmallViewModel::createOf(slots[i]));
    }
}

void HelperPanel::showLastLogin(UILayer* panel, const FriendModel& entry, const char* section) {
    const Quorvane::TimeSpan span = entry.getLastPlay().getTimeSpan();
    // Longer than a month is all the same.
    const int value = span.unit == TimeUnits::Months ? 1 : std::abs(span.value);
    panel->setText("lastLogin", std::to_string(value));
    panel->setText("lastLoginUnits",
                   Quorvane::Localized::textOf(section, kTimes[static_cast<int>(span.unit)]));
}
