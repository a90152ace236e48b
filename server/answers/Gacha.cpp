// Draws: the list, what comes out of an egg, and whom a player may name. Their rows stand in draws.txt.
#include "server/Chances.h"
#include "server/Dates.h"
#include "server/Missions.h"
#include "server/Pages.h"
#include "server/Records.h"
#include "server/Rules.h"
#include "server/Units.h"
#include "server/answers/Answers.h"

#include <algorithm>

namespace world {

namespace {

constexpr int kError = -9999, kFolderIsFull = 2003, kTooPoor = 3000;
constexpr int kFullerFolder = 100;  // so many more units may be there when somebody pays with polygons
constexpr int kFirstEgg = 8;

using Row = Rows::Row;
using chances::optionsOf, chances::promiseOf;
using Units = chances::Units;

bool isOpen(const Call& call, int gacha) {
    for (const Row& place : call.rows.all("gacha_layouts", {{"gacha_id", gacha}})) {
        const int schedule = place.number("gacha_schedule_id");
        if (Rows::isOpen(call.rows.one("gacha_schedules", {{"gacha_schedule_id", schedule}}), call.now))
            return true;
    }
    return false;
}

// ---- Limits ----

int periodOf(const Call& call, const std::string& limit) {
    constexpr int kWeek = 7, kFirstMonday = 4;  // counted from the first day of 1970
    const int today = gameDay(call.now);
    if (limit == "day") return today;
    if (limit == "week") return (today - kFirstMonday) / kWeek;
    if (limit == "month") return std::atoi(dateText(beginOfGameDay(today)).substr(5, 2).c_str());
    return 0;
}

DrawCount& countOf(const Call& call, int gacha, const Row& option) {
    DrawCount& count = call.player.draws.counts[std::to_string(gacha) + "-" + option.text("gacha_pattern")];
    const int period = periodOf(call, promiseOf(call.rows, option).text("limit_type"));
    if (count.period != period) count = {period, 0};
    return count;
}

bool isUsedUp(const Call& call, int gacha, const Row& option) {
    const Row promise = promiseOf(call.rows, option);
    return !promise.text("limit_type").empty() &&
           countOf(call, gacha, option).times >= promise.number("limit_value");
}

// ---- The list ----

// Whom the player has named for it.
std::vector<int> picksOf(const Call& call, int gacha) {
    const auto found = call.player.draws.picks.find(gacha);
    return found == call.player.draws.picks.end() ? std::vector<int>() : found->second;
}

Json featured(const Call& call, const Row& draw) {
    Units units = call.rows.all("draw_units", {{"pool", draw.text("pool")}, {"is_featured", 1}});
    std::stable_sort(units.begin(), units.end(), [](const Row& a, const Row& b) {
        return a.number("recommend_unit_priority") > b.number("recommend_unit_priority");
    });
    Json ids = Json::List();
    for (const Row& unit : units) ids.add(unit.number("character_id"));
    return ids;
}

Json record(const Call& call, int gacha, const Row& option) {
    Json json = option.json();
    const Row promise = promiseOf(call.rows, option);
    for (const auto& [name, value] : promise.json().map()) json[name] = value;
    json["is_choose_possibility_gacha"] = promise.number("choose_unit_count") > 0;
    if (!promise.text("limit_type").empty()) json["limit_draw_time"] = countOf(call, gacha, option).times;
    return json;
}

// What is paid with: items are offered before polygons.
Json resourcesOf(const std::vector<Row>& options) {
    Json groups = Json::List();
    std::set<std::string> told;
    for (const Row& option : options) {
        const std::string item = option.text("use_item");
        if (!told.insert(item).second) continue;
        groups.add(Json{{"resource_group", item}, {"display_priority", item == "polygon" ? 2 : 1}});
    }
    return groups;
}

Json record(const Call& call, const Row& draw) {
    const int id = draw.number("gacha_id");
    Json json = draw.json();
    for (const auto& [name, value] : call.rows.one("gachas", {{"gacha_id", id}}).json().map())
        json[name] = value;
    const std::vector<Row> options = optionsOf(call.rows, id);
    json["elements"] = Json::List();
    bool isChosen = false;
    for (const Row& option : options) {
        json["elements"].add(record(call, id, option));
        isChosen = isChosen || promiseOf(call.rows, option).number("choose_unit_count") > 0;
    }
    json["resource_groups"] = resourcesOf(options);
    json["url"] = drawPage(id);
    json["detail"] = call.rows.one("gachas_i18n", {{"gacha_id", id}, {"language", "en"}}).text("title");
    json["is_nominate_gacha"] = draw.number("nominate_count") > 0;
    if (const Row store = call.rows.one("stores", {{"id", draw.number("store_id")}}))
        json["stores"] = Json{{"store_id", store.number("id")}, {"icon_file", store.text("icon")}};
    const std::vector<int> picks = picksOf(call, id);
    json["recommend_character_ids"] = picks.empty() || isChosen ? featured(call, draw) : toJson(picks);
    json["is_set_choose_possibility_gacha"] = isChosen && !picks.empty();
    json["choose_possibility_character_ids"] = isChosen ? toJson(picks) : Json(Json::List());
    return json;
}

// The draws that the player may see.
Json gachaList(Call& call) {
    Json list = Json::List();
    for (const Row& draw : call.rows.all("draws")) {
        const int id = draw.number("gacha_id");
        const bool isForNewcomers = draw.number("newcomers") == 1;
        if (isForNewcomers && call.player.tutorial_progress == tutorial::kCompleted) continue;
        const auto options = optionsOf(call.rows, id);
        const bool isGone = isForNewcomers && !options.empty() && isUsedUp(call, id, options[0]);
        if (isOpen(call, id) && !isGone) list.add(record(call, draw));
    }
    return list;
}

Json listDraws(Call& call) {
    return {{"gacha_list", gachaList(call)}};
}

void tellDraws(Call& call, Json& answer) {
    answer["gacha"] = gachaList(call);
}

// ---- A draw ----

struct Drawn {
    Row unit;
    bool isSettled = false;  // it came because it was promised
};

std::vector<Drawn> rollAll(Call& call, const Units& units, const Row& option) {
    const Units promised = chances::promisedOf(call.rows, units, option);
    std::vector<Drawn> drawn;
    const int count = option.number("draw_count"),
              settled = promiseOf(call.rows, option).number("settle_count");
    for (int i = 0; i < count; ++i) {
        const bool isSettled = i >= count - settled;
        drawn.push_back({chances::draw(call.world, isSettled ? promised : units), isSettled});
    }
    return drawn;
}

// They lie in the gift box already when the show opens them.
Json giveBonuses(Call& call, const Row& option) {
    Json bonuses = Json::Map();
    for (const Row& row :
         call.rows.all("draw_bonuses", {{"gacha_element_id", option.text("gacha_element_id")},
                                        {"gacha_pattern", option.text("gacha_pattern")}})) {
        Gift gift;
        fromJson(gift, row.json());
        fromJson(gift.reward, row.json());
        const int number = addGift(call, gift);
        Json told = record(gift.reward, "gift_");
        told["gift_id"] = std::to_string(number);
        for (const char* name : {"title", "detail", "message"}) told[name] = row.text(name);
        bonuses[std::to_string(number)] = told;
    }
    return bonuses;
}

// Units that are set to grow by themselves take in new ones of their line, as long as there are bits for it.
class Stacking {
public:
    explicit Stacking(Call& call) : call(call) {}

    // Whether it has gone into another one, and out of the folder.
    bool takesIn(const Unit& drawn) {
        const int line = lineOf(call, drawn.character_id);
        std::vector<Unit>& units = call.player.units;
        const auto taker = std::find_if(units.begin(), units.end(), [&](const Unit& unit) {
            return unit.is_auto_stack && lineOf(call, unit.character_id) == line;
        });
        if (taker == units.end()) return false;
        const int number = taker->folder_unit_no;
        if (!pay(call, "bit", priceOfEnhancing(call, *taker, 1))) {
            lacking.insert(number);
            return false;
        }
        enhance(call, *taker, {{drawn}});
        grown.insert(number);
        Json exchanged = Json::Map();  // a new one wears no weapons
        removeUnits(call, {drawn.folder_unit_no}, exchanged);
        return true;
    }
    Json enhanced() const {
        Json success = Json::List(), error = Json::List();
        for (const int number : grown) success.add(record(call.player, *unitOf(call.player, number)));
        for (const int number : lacking) error.add(number);
        return {{"success", success}, {"error", Json{{"lacking_bits_folder_unit_nums", error}}}};
    }

private:
    Call& call;
    std::set<int> grown, lacking;
};

void countDraw(Call& call, const Row& draw, const std::string& paidWith) {
    const bool isLink = paidWith == "link", isRare = paidWith == "polygon" || paidWith == "purchase_polygon";
    count(call, isLink ? "link_gacha_completed" : isRare ? "rare_gacha_completed" : "ticket_gacha_completed");
    if (draw.number("nominate_count") > 0) count(call, "nominate_gacha_completed");
}

// Bought polygons are a purse of their own.
bool payDraw(Call& call, const Row& option) {
    const std::string what = option.text("use_item");
    const int cost = option.number("draw_cost");
    if (what != "purchase_polygon") return pay(call, what, cost);
    int& bought = call.player.polygons.polygon;
    if (bought < cost) return false;
    bought -= cost;
    return true;
}

Json draw(Call& call) {
    const int id = call.asked["gacha_id"].number();
    const Row draw = call.rows.one("draws", {{"gacha_id", id}});
    const std::vector<Row> options = optionsOf(call.rows, id);
    const auto option = std::find_if(options.begin(), options.end(), [&](const Row& row) {
        return row.text("gacha_pattern") == call.asked["gacha_pattern"].string();
    });
    if (!draw || option == options.end() || !isOpen(call, id) || isUsedUp(call, id, *option))
        return call.refuse(kError);
    Player& player = call.player;
    const std::string paidWith = option->text("use_item");
    const bool isRoomy = paidWith == "polygon" || paidWith == "purchase_polygon";
    if (static_cast<int>(player.units.size()) > player.folder_size + (isRoomy ? kFullerFolder : 0))
        return call.refuse(kFolderIsFull);
    const std::vector<int> picks = picksOf(call, id);
    const Units whoMayCome = chances::unitsOf(call.rows, draw, picks);
    if (whoMayCome.empty()) return call.refuse(kError);
    if (!payDraw(call, *option)) return call.refuse(kTooPoor);
    ++countOf(call, id, *option).times;

    Gains gains(call);
    Stacking stacking(call);
    Json originals = Json::List(), units = Json::List(), stacked = Json::List();
    for (const Drawn& drawn : rollAll(call, whoMayCome, *option)) {
        Reward reward;
        reward.type = "unit";
        reward.value = drawn.unit.number("character_id");
        reward.count = 1;
        reward.level = drawn.unit.number("level");
        const std::size_t before = gains.units().size();
        gains.add(reward);
        originals.add(Json{{"character_id", reward.value}});
        if (gains.units().size() == before) continue;  // materials are counted, not kept
        const Unit& added = gains.units().back();
        Json unit = record(player, added);
        unit["is_pickup_unit"] = std::count(picks.begin(), picks.end(), reward.value) > 0 ? 1 : 0;
        unit["is_settle"] = drawn.isSettled ? 1 : 0;
        (stacking.takesIn(added) ? stacked : units).add(unit);
    }
    if (id == kFirstEgg && player.tutorial_progress == tutorial::kNamed)
        player.tutorial_progress = tutorial::kTeamMissing;
    countDraw(call, draw, paidWith);

    Json answer = gains.block();
    answer["units"] = units;
    answer["auto_stack_units"] = stacked;
    answer["original_units"] = originals;
    answer["reinforced_material"] = toJson(gains.materials());
    answer["enhanced_units"] = stacking.enhanced();
    answer["bonuses"] = giveBonuses(call, *option);
    answer["bugmax_units_count"] = static_cast<int>(player.bugmax_units.size());
    answer["unit_potentials"] = potentials(player);
    answer["polygons"] = polygons(player);
    answer["items"] = items(player);
    answer["links"] = player.links;
    answer["bits"] = player.bits;
    answer["gacha_list"] = gachaList(call);
    return answer;
}

// ---- Whom the player names ----

Json candidates(const Call& call, const char* listName, const char* unitsName, bool areNamed) {
    Json lists = Json::List();
    for (const Row& draw : call.rows.all("draws")) {
        const int id = draw.number("gacha_id");
        const auto options = optionsOf(call.rows, id);
        const bool isNamed = draw.number("nominate_count") > 0;
        const bool isChosen =
            !options.empty() && promiseOf(call.rows, options[0]).number("choose_unit_count") > 0;
        if (!(areNamed ? isNamed : isChosen)) continue;
        Json units = Json::List();
        for (const Row& row : call.rows.all("draw_units", {{"pool", draw.text("pool")}})) {
            Unit unit;
            unit.character_id = row.number("character_id");
            Json json = toJson(unit);
            json["unit_level"] = unit.level;
            json["recommend_unit_priority"] = row.number("recommend_unit_priority");
            units.add(json);
        }
        lists.add(Json{{"gacha_id", id}, {unitsName, units}});
    }
    return {{listName, lists}};
}

Json listNominees(Call& call) {
    return candidates(call, "gacha_nominate_list", "settle_units", true);
}

Json listChoices(Call& call) {
    return candidates(call, "gacha_pickup_list", "select_units", false);
}

// As many as the draw asks for, all of them from its list.
Json keepPicks(Call& call, const char* name, int asked) {
    const int id = call.asked["gacha_id"].number();
    const Row draw = call.rows.one("draws", {{"gacha_id", id}});
    std::vector<int> picks;
    fromJson(picks, call.asked[name]);
    const bool areKnown = std::all_of(picks.begin(), picks.end(), [&](int character) {
        return static_cast<bool>(
            call.rows.one("draw_units", {{"pool", draw.text("pool")}, {"character_id", character}}));
    });
    const std::set<int> different(picks.begin(), picks.end());
    if (!draw || asked == 0 || !areKnown || static_cast<int>(picks.size()) != asked ||
        different.size() != picks.size())
        return call.refuse(kError);
    call.player.draws.picks[id] = picks;
    return {};
}

Json keepNominees(Call& call) {
    const Row draw = call.rows.one("draws", {{"gacha_id", call.asked["gacha_id"].number()}});
    return keepPicks(call, "character_ids", draw.number("nominate_count"));
}

Json keepChoices(Call& call) {
    const auto options = optionsOf(call.rows, call.asked["gacha_id"].number());
    return keepPicks(call, "choose_character_ids",
                     options.empty() ? 0 : promiseOf(call.rows, options[0]).number("choose_unit_count"));
}

// ---- Units that bring more home ----

Json tellFormationBonus(Call& call) {
    const int id = call.asked["gacha_id"].number();
    Json bonuses = Json::List();
    std::set<int> groups;
    for (const Row& row : call.rows.all("unit_formation_bonus_unit_groups", {{"gacha_id", id}}))
        groups.insert(row.number("unit_formation_bonus_unit_group_id"));
    for (const Row& bonus : call.rows.all("unit_formation_bonuses")) {
        const int group = bonus.number("unit_formation_bonus_unit_group_id");
        if (groups.count(group) == 0 || !Rows::isOpen(bonus, call.now)) continue;
        Reward reward;
        fromJson(reward, bonus.json());
        reward.type = bonus.text("bonus_type");
        reward.value = bonus.number("bonus_value");
        reward.count = bonus.number("bonus_count");
        Json units = Json::List(), quests = Json::List();
        for (const Row& row :
             call.rows.all("unit_formation_bonus_unit_groups",
                           {{"unit_formation_bonus_unit_group_id", group}, {"gacha_id", id}}))
            units.add(Json{{"character_id", row.number("base_character_id")}, {"bonus_frame_count", 1}});
        std::set<int> told;
        for (const Row& row :
             call.rows.all("unit_formation_bonus_stage_groups",
                           {{"unit_formation_bonus_id", bonus.number("unit_formation_bonus_id")}})) {
            if (told.insert(row.number("quest_id")).second)
                quests.add(Json{{"quest_id", row.number("quest_id")}});
        }
        bonuses.add(Json{{"start_date", bonus.text("start_date")},
                         {"end_date", bonus.text("end_date")},
                         {"bonus", record(reward)},
                         {"units", units},
                         {"quests", quests}});
    }
    return {{"gacha_id", id}, {"bonuses", bonuses}};
}

}  // namespace

void addGachaAnswers(Answers& answers) {
    answers.also["auth/login"].push_back(tellDraws);
    answers["gacha/list"] = listDraws;
    for (const char* kind : {"rare", "ticket", "normal", "nominate", "choosepossibility"})
        answers[std::string("gacha/") + kind + "/draw"] = draw;
    answers["gacha/nominate/list"] = listNominees;
    answers["gacha/choosepossibility/list"] = listChoices;
    answers["gacha/nominate/set"] = keepNominees;
    answers["gacha/choosepossibility/set"] = keepChoices;
    answers["gacha/unit_formation_bonus"] = tellFormationBonus;
}

}  // namespace world
