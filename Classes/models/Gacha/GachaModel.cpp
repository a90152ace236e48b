/*
 * Answers questions about a draw from the master database and from the elements that callers have
 * put into the model. Queries that depend on the present moment go through select, which supplies
 * the time. Setting the id reads the running schedule at once, and the queries for music, pictures
 * and bonus use that id, so it has to be set before them. The element lookups work on the two
 * lists in memory, and the static functions need no model.
 */
#include "Classes/models/Gacha/GachaModel.h"

#include "Classes/models/Gacha/GachaElement.h"
#include "Classes/models/Storage/RowReader.h"
#include "Classes/models/Storage/Words.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"

#include <cstdlib>

using Quorvane::DateTime;
using Element = GachaModel::Element;
using Rows = std::vector<Quorvane::SQLiteManager::Row>;

namespace {

using Color = Element::CampaignTextColor;

constexpr Word<Color> kColors[] = {{"base", Color::Base},
                                   {"red", Color::Red},
                                   {"blue", Color::Blue},
                                   {"green", Color::Green},
                                   {"yellow", Color::Yellow}};

// ?1 is now.
Rows select(const std::string& sql, const ValueVector& values) {
    // The time goes in front, so a caller's own values count from ?2: {id, language} are bound as
    // ?2 and ?3.
    ValueVector all = {DateTime::now(true).toString()};
    all.insert(all.end(), values.begin(), values.end());
    return Quorvane::SQLiteManager::getInstance()->getValuesForKeys(sql, all);
}

// The order of the list decides between elements of the same count. Null when none has exactly
// this count.
Element* firstOf(const engine::Vector<Element*>& elements, int count) {
    for (Element* element : elements) {
        if (element->getDrawCount() == count) return element;
    }
    return nullptr;
}

}  // namespace

Element* Element::create() {
    auto* element = new Element;
    element->autorelease();
    return element;
}

Color Element::toCampaignTextColor(const std::string& text) {
    return valueOfWord(kColors, text, Color::Base);
}

// Constructor and destructor are defined here because the member vectors hold Element and
// UnitModel, which the header only declares; both are complete in this file.
GachaModel::GachaModel() = default;
GachaModel::~GachaModel() = default;

GachaModel* GachaModel::create() {
    auto* model = new GachaModel;
    model->autorelease();
    return model;
}

// This runs a query and overwrites both dates and the schedule id, so values of one's own have to
// be set after it.
void GachaModel::setId(int value) {
    id = value;
    setGachaScheduleBasedByID();
}

// A gacha may be laid out in several schedules; of those running now the one with the highest
// priority counts.
void GachaModel::setGachaScheduleBasedByID() {
    const Rows rows = select(
        "SELECT b.start_date, b.end_date, b.gacha_schedule_id FROM mst.gacha_layouts a "
        "JOIN mst.gacha_schedules b ON a.gacha_schedule_id = b.gacha_schedule_id "
        "WHERE a.gacha_id = ?2 AND b.start_date <= ?1 AND b.end_date >= ?1 ORDER BY b.priority DESC LIMIT 1",
        {id});
    // The reset comes before the test for rows, so a model that gets another id does not keep the
    // period of the old one. Without a running schedule the dates stay unlimited and the schedule
    // id 0.
    startDate = endDate = DateTime::unlimited();
    scheduleId = 0;
    if (rows.empty()) return;
    RowReader row(rows.front());
    startDate = DateTime::fromString(row.text());
    endDate = DateTime::fromString(row.text());
    scheduleId = row.number();
}

Element* GachaModel::getElementOfCount(int count) const {
    return firstOf(elements, count);
}

Element* GachaModel::getElementPaidOfCount(int count) const {
    return firstOf(paidElements, count);
}

// The vector is new, but the elements in it are the model's own, so a change to one shows in the
// model.
engine::Vector<Element*> GachaModel::getElementsOfCount(int count) const {
    engine::Vector<Element*> found;
    for (Element* element : elements) {
        if (element->getDrawCount() == count) found.pushBack(element);
    }
    return found;
}

Element* GachaModel::getFirstElement() const {
    if (!elements.empty()) return elements[0];
    return paidElements.empty() ? nullptr : paidElements[0];
}

// The elements for purchased polygons are searched first, the other way round from
// getFirstElement. Cost, count and type are not compared, so the result may differ from the old
// element in these.
Element* GachaModel::getSameElement(const Element& old) const {
    for (const auto* list : {&paidElements, &elements}) {
        for (Element* element : *list) {
            if (element->getPattern() == old.getPattern()) return element;
        }
    }
    return nullptr;
}

// One matching row is enough, hence the constant column and the limit.
bool GachaModel::isFormationBonus() const {
    return !select(
                "SELECT 1 FROM mst.unit_formation_bonuses a JOIN mst.unit_formation_bonus_unit_groups b "
                "ON a.unit_formation_bonus_unit_group_id = b.unit_formation_bonus_unit_group_id "
                "WHERE b.gacha_id = ?2 AND a.start_date <= ?1 AND a.end_date >= ?1 LIMIT 1",
                {id})
                .empty();
}

std::string GachaModel::getValidBackgroundMusic() const {
    const Rows rows = select(
        "SELECT coalesce(bgm, '') FROM mst.gachas_i18n "
        "WHERE gacha_id = ?2 AND language = ?3 AND start_date <= ?1 AND end_date >= ?1",
        {id, Quorvane::Internal::DeviceWrapper::getLanguage()});
    // No row for the language and a row without music both give empty text, so a caller cannot
    // tell them apart.
    return rows.empty() ? "" : rows.front().front();
}

std::map<GachaModel::HumptyImageType, std::string> GachaModel::getHumptyImage() const {
    const Rows rows = select(
        "SELECT coalesce(humpty_body_single, ''), coalesce(humpty_body_multiple, ''), "
        "coalesce(humpty_mouth_wait, ''), coalesce(humpty_mouth_close, ''), coalesce(humpty_mouth_open, '') "
        "FROM mst.gachas_i18n WHERE gacha_id = ?2 AND language = ?3 AND start_date <= ?1 AND end_date >= ?1",
        {id, Quorvane::Internal::DeviceWrapper::getLanguage()});
    std::map<HumptyImageType, std::string> images;
    if (rows.empty()) return images;
    RowReader row(rows.front());
    // This order must match the columns of the SELECT, since each pass takes the next cell. Once
    // there is a row, all five types get an entry, with empty text for a picture that is not set.
    for (HumptyImageType type :
         {HumptyImageType::BodySingle, HumptyImageType::BodyMultiple, HumptyImageType::MouthWait,
          HumptyImageType::MouthClose, HumptyImageType::MouthOpen})
        images[type] = row.text();
    return images;
}

// The result is either the rarity itself or one less. The query finds the nearest entry at or
// below it, and the rate of that entry is the chance in percent.
int GachaModel::getFakeRarity(int rarity) {
    const Rows rows = select(
        "SELECT rare, rate FROM mst.gacha_rarity_bump WHERE start_date <= ?1 AND end_date >= ?1 "
        "AND rare <= ?2 AND category IN ('roulette', '') ORDER BY rare DESC LIMIT 1",
        {rarity});
    if (rows.empty()) return rarity;
    RowReader row(rows.front());
    // An entry for a lower rarity does not count: asked for 5 with entries for 3 and 4 only, the
    // query brings 4 and the answer stays 5.
    if (row.number() != rarity) return rarity;
    // The roll is 0 to 99. With a rate of 30 the rolls 0 to 29 turn a 5 into a 4; a rate of 0
    // changes nothing, and 100 lowers it each time.
    return row.real() > static_cast<float>(std::rand() % 100) ? rarity - 1 : rarity;
}

// In LIKE the underscore stands for exactly one character, so "step" finds "step-1" and "step-2"
// but not "step-10".
std::string GachaModel::decideRarityBump(const std::string& category) {
    const Rows rows = select(
        "SELECT category, rate FROM mst.gacha_rarity_bump WHERE category LIKE ?2 "
        "AND start_date <= ?1 AND end_date >= ?1 AND rate > 0 ORDER BY category",
        {category + "-_"});
    if (rows.empty()) return "";
    // The sum is cut to a whole number after each rate.
    auto add = [](int sum, const Quorvane::SQLiteManager::Row& row) {
        // Rates of 33.4 and 33.4 give 33 and then 66, not 66.8. Total and running sum both use
        // this function, so the last running sum equals the total.
        return static_cast<int>(static_cast<float>(sum) + std::strtof(row[1].c_str(), nullptr));
    };
    int total = 0;
    for (const auto& row : rows) total = add(total, row);
    // Rates below 1 can add up to a total of 0, as 0.4 and 0.4 do, and a remainder by 0 must not
    // be taken.
    const int drawn = total > 0 ? std::rand() % total : std::rand();
    int sum = 0;
    for (const auto& row : rows) {
        sum = add(sum, row);
        if (drawn <= sum) return row[0];
    }
    // Reached only when the total is 0, because otherwise the number drawn lies below the last
    // sum.
    return rows.back()[0];
}

// Goes from the item's id to its code, and from there to an element that is paid with it. The
// period is not checked, so the draw found need not be running.
int GachaModel::getGachaIdFrom(int itemId) {
    const Rows rows = Quorvane::SQLiteManager::getInstance()->getValuesForKeys(
        "SELECT a.gacha_id FROM mst.gachas a JOIN mst.gacha_elements b ON a.gacha_element_id = "
        "b.gacha_element_id JOIN mst.items c ON b.use_item = c.item_code WHERE c.item_id = ? LIMIT 1",
        {itemId});
    return rows.empty() ? 0 : RowReader(rows.front()).number();
}
