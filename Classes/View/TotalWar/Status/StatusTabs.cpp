#include "Classes/View/TotalWar/Status/StatusTabs.h"

#include "Classes/models/Storage/TemporaryStoreModel.h"
#include "Classes/models/TotalWar/TotalWarLogic.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/StringUtil.h"
#include "libs/framework/UI/UILayer.h"

#include <algorithm>

namespace {

constexpr const char* kKey = "TOTALWAR_INITIAL_STATUS_VIEW";

struct Look {
    const char *tab, *mark, *title;
};
constexpr Look kLooks[] = {{"btnHP", "sprHPActive", "TOTAL_HP"},
                           {"btnAtk", "sprAtkActive", "TOTAL_ATTACK"},
                           {"btnHeal", "sprHealActive", "TOTAL_HEAL"},
                           {"btnDef", "sprDefActive", "TOTAL_DEFENSE"}};

}  // namespace

StatusTabs::StatusTabs(Drelm::Framework::UI::UILayer* owner, std::function<void()> tapped) : layout(owner) {
    auto* tabs = layout->GetChildLayer("tabs");
    if (!tabs) return;
    for (Type tab : kTypes) {
        tabs->whenTapped(kLooks[static_cast<int>(tab)].tab, [this, tab, tapped] {
            choose(tab);
            tapped();
        });
    }
}

void StatusTabs::refresh() {
    TotalWarLogic::getInstance()->calcTotalStatusInFolder(true);
    loadInitialStatusView();
    updateTab();
    updateTotalStatus();
}

void StatusTabs::loadInitialStatusView() {
    type = kTypes[std::clamp(TemporaryStoreModel::getIntegerForKey(kKey, 0), 0, 3)];
}

void StatusTabs::saveInitialStatusView() const {
    TemporaryStoreModel::setIntegerForKey(kKey, static_cast<int>(type));
}

void StatusTabs::choose(Type chosen) {
    type = chosen;
    saveInitialStatusView();
    updateTab();
    updateTotalStatus();
}

void StatusTabs::updateTab() const {
    auto* tabs = layout->GetChildLayer("tabs");
    if (!tabs) return;
    for (Type tab : kTypes) tabs->setShown(kLooks[static_cast<int>(tab)].mark, tab == type);
}

void StatusTabs::updateTotalStatus() const {
    auto* total = layout->GetChildLayer("totalStatus");
    if (!total) return;
    std::int64_t totals[4];
    TotalWarLogic::getInstance()->getTotalStatusInFolder(totals);
    const auto chosen = static_cast<std::size_t>(type);
    total->setText("lblTotalTitle", Quorvane::Localized::textOf("TotalWar", kLooks[chosen].title));
    total->setText("lblTotalStatus", Quorvane::StringUtil::int64ToCommaSeparateString(totals[chosen]));
}
