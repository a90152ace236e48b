/*
 * Sets up a chooser for the second value of unit thumbnails by translating between the typed
 * status and the plain integers that ChoiceSwitcher works with. init turns the table into choices
 * and selects Limit; isOpen then withholds the bonus choice when no event is available.
 */
#include "Classes/View/Widget/Thumbnail/IndicateStatusSwitcher.h"

#include "Classes/models/Ranking/DefragEventModel.h"

using Status = IndicateStatusSwitcher::Status;

namespace {

// Pairs a node of the layout with the status it selects. A new status needs a row here and a node
// of that name.
constexpr struct {
    const char* node;
    Status status;
} kStatuses[] = {{"status_limit", Status::Limit},
                 {"status_level", Status::Level},
                 {"status_bug", Status::Bug},
                 {"status_PotentialAbility", Status::PotentialAbility},
                 {"status_DeepLog", Status::DeepLog},
                 {"status_cost", Status::Cost},
                 {"status_attack", Status::Attack},
                 {"status_heal", Status::Heal},
                 {"status_defense", Status::Defense},
                 {"status_hp", Status::Hp},
                 {"status_ability", Status::Ability},
                 {"status_access", Status::Access},
                 {"status_defragBonus", Status::DefragBonus}};

}  // namespace

bool IndicateStatusSwitcher::init() {
    constexpr int kColumns = 2;
    std::vector<Choice> choices;
    for (const auto& row : kStatuses) choices.push_back({row.node, static_cast<int>(row.status)});
    if (!ChoiceSwitcher::init("View/Unit_Status_Switcher.ccbi", std::move(choices), kColumns)) return false;
    // Comes after the base has received the choices, so that there is a value before a caller
    // loads a stored one.
    setIndicateStatus(Status::Limit);
    return true;
}

Status IndicateStatusSwitcher::load(const std::string& key) {
    // The entry is read as the status's number, so renumbering the enum would change what stored
    // entries mean.
    return static_cast<Status>(ChoiceSwitcher::load(key, static_cast<int>(Status::Limit)));
}

// Only while an event gives such a bonus.
bool IndicateStatusSwitcher::isOpen(int choice) const {
    return choice != static_cast<int>(Status::DefragBonus) || DefragEventModel::getAvailableDefragEvent();
}
