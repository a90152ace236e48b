/*
 * Works out who can come out of a draw and picks one by weight. A draw's pool is narrowed or
 * extended by the units the player named, may be cut down to a promised rarity, and the rows that
 * remain go to the weighted pick.
 */
#include "server/Chances.h"

#include <algorithm>

namespace world::chances {

std::vector<Rows::Row> optionsOf(const Rows& rows, int gacha) {
    const std::string element = rows.one("gachas", {{"gacha_id", gacha}}).text("gacha_element_id");
    return rows.all("gacha_elements", {{"gacha_element_id", element}});
}

Rows::Row promiseOf(const Rows& rows, const Rows::Row& option) {
    return rows.one("draw_options", {{"gacha_element_id", option.text("gacha_element_id")},
                                     {"gacha_pattern", option.text("gacha_pattern")}});
}

Units unitsOf(const Rows& rows, const Rows::Row& draw, const std::vector<int>& named) {
    Units units = rows.all("draw_units", {{"pool", draw.text("pool")}});
    Units picked;
    for (const Rows::Row& unit : units) {
        if (std::count(named.begin(), named.end(), unit.number("character_id")) > 0) picked.push_back(unit);
    }
    if (draw.number("nominate_count") > 0) return picked;
    // From 1, as the pool holds each of them once already: a named unit of weight 10 ends up with
    // nine rows and counts 90.
    for (int i = 1; i < kNamedTimes; ++i) units.insert(units.end(), picked.begin(), picked.end());
    return units;
}

Units promisedOf(const Rows& rows, const Units& units, const Rows::Row& option) {
    const int rarity = promiseOf(rows, option).number("settle_rarity");
    Units promised;
    for (const Rows::Row& unit : units) {
        if (rarityOf(rows, unit) >= rarity) promised.push_back(unit);
    }
    // A pool without anybody rare enough stays whole, so a promise can't empty it.
    return promised.empty() ? units : promised;
}

int sumOf(const std::vector<Rows::Row>& rows, const char* weight) {
    int sum = 0;
    for (const Rows::Row& row : rows) sum += std::max(row.number(weight), 1);
    return sum;
}

Rows::Row draw(World& world, const std::vector<Rows::Row>& rows, const char* weight) {
    if (rows.empty()) return {};
    // Weights 3, 1 and 6 add up to 10; a roll of 3 leaves 0 after the first row and -1 after the
    // second, which is drawn. The least weight of 1 has to match sumOf, or the shares shift.
    int left = world.roll(sumOf(rows, weight));
    for (const Rows::Row& row : rows) {
        left -= std::max(row.number(weight), 1);
        if (left < 0) return row;
    }
    return {};
}

int rarityOf(const Rows& rows, const Rows::Row& unit) {
    return rows.one("characters", {{"character_id", unit.number("character_id")}}).number("rare");
}

}  // namespace world::chances
