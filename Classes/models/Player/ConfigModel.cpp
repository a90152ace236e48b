/*
 * Turns the rates and costs of enhancement that hold now into a list of `ConfigModel`. `periodsOf`
 * reads the rows, the getters choose table, order and types, and `add` makes a model of one figure
 * and the dates of its row. Bonuses are ratios between two rows, while costs are taken as they
 * stand. Each call reads the tables anew.
 */
#include "Classes/models/Player/ConfigModel.h"

#include "Classes/models/Storage/RowReader.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"

using Quorvane::DateTime;

namespace {

// A row of figures between two dates.
struct Period {
    // Reads by position: two dates, then two figures. The text given to `periodsOf` as `figures`
    // therefore has to name two columns, in the order in which the caller uses them.
    explicit Period(const std::vector<std::string>& row) {
        RowReader reader(row);
        start = DateTime::fromString(reader.text());
        end = DateTime::fromString(reader.text());
        first = reader.real();
        second = reader.real();
    }

    DateTime start = DateTime::min(), end = start;
    float first = 0, second = 0;
};

// Names of tables and columns can't be bound in SQL, so they are joined into the text; only the
// time is bound, and ?1 serves both comparisons.
std::vector<Period> periodsOf(const std::string& figures, const std::string& table,
                              const std::string& order) {
    std::vector<Period> periods;
    for (const auto& row : Quorvane::SQLiteManager::getInstance()->getValuesForKeys(
             "SELECT start_date, end_date, " + figures + " FROM " + table +
                 " WHERE start_date <= ?1 AND end_date >= ?1 ORDER BY " + order,
             {DateTime::now(true).toString()})) {
        periods.emplace_back(row);
    }
    return periods;
}

void add(engine::Vector<ConfigModel*>& configs, ConfigType type, const Period& period, float value) {
    ConfigModel* config = ConfigModel::create();
    config->setType(type);
    config->setStartDate(period.start);
    config->setEndDate(period.end);
    config->setValue(value);
    configs.pushBack(config);
}

// The earliest row holds the everyday rates, the latest those of a campaign.
engine::Vector<ConfigModel*> bonusesOf(const std::string& table, ConfigType big, ConfigType super) {
    engine::Vector<ConfigModel*> bonuses;
    auto periods = periodsOf("big_success_rate, super_success_rate", table, "start_date DESC");
    // A single row is the everyday one and has nothing to be compared with, so there is no bonus.
    if (periods.size() < 2) return bonuses;
    const Period &current = periods.front(), &usual = periods.back();
    // An everyday rate of 0 gives 0 and avoids the division. A rate of 15 against an everyday 10
    // gives 1.5 and becomes a bonus; equal rates give 1 and are left out.
    auto ratio = [](float rate, float usualRate) { return usualRate > 0 ? rate / usualRate : 0; };
    float bigRatio = ratio(current.first, usual.first), superRatio = ratio(current.second, usual.second);
    if (bigRatio > 1) add(bonuses, big, current, bigRatio);
    if (superRatio > 1) add(bonuses, super, current, superRatio);
    return bonuses;
}

}  // namespace

ConfigModel* ConfigModel::create() {
    auto* model = new ConfigModel;
    model->autorelease();
    return model;
}

// The parts are joined in a fixed order, and one without valid rows adds nothing. The list can be
// empty and has at most six entries.
engine::Vector<ConfigModel*> ConfigModel::getConfigs() {
    engine::Vector<ConfigModel*> configs = getEnhanceBonuses();
    configs.pushBack(getEnhanceCosts());
    configs.pushBack(getWeaponEnhanceBonuses());
    return configs;
}

engine::Vector<ConfigModel*> ConfigModel::getEnhanceBonuses() {
    return bonusesOf("mst.enhance_bonuses", ConfigType::EnhanceBigSuccessBonus,
                     ConfigType::EnhanceSuperSuccessBonus);
}

engine::Vector<ConfigModel*> ConfigModel::getWeaponEnhanceBonuses() {
    return bonusesOf("mst.accessor_enhance_bonuses", ConfigType::WeaponEnhanceBigSuccessBonus,
                     ConfigType::WeaponEnhanceSuperSuccessBonus);
}

engine::Vector<ConfigModel*> ConfigModel::getEnhanceCosts() {
    engine::Vector<ConfigModel*> costs;
    // Only the first row is used: the highest priority wins, then the latest start, then the
    // highest number, so that the choice doesn't hang on the order of the table.
    auto periods = periodsOf("base_cost, max_cost", "mst.enhance_costs",
                             "priority DESC, start_date DESC, enhance_cost_id DESC");
    if (periods.empty()) return costs;
    // One row gives two models with the same dates, one for each figure.
    add(costs, ConfigType::EnhanceBaseCost, periods[0], periods[0].first);
    add(costs, ConfigType::EnhanceMaxCost, periods[0], periods[0].second);
    return costs;
}
