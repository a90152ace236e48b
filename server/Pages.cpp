/*
 * Turns the path of a web page into a whole HTML document, or into "" when there is none.
 * Pages::find first tries the two patterns that carry a number, whose pages are computed from the
 * rows of a draw or a ranking quest, and then the texts of the table "pages". Either way the
 * pieces pass through element and end in framed, which adds head and style. Titles from the name
 * tables and table cells are escaped on the way, while phrases and written texts go in as they
 * are.
 */
#include "server/Pages.h"

#include "server/Chances.h"
#include "server/Scores.h"

#include <cstdio>

namespace world {

namespace {

constexpr char kEnd[] = ".html", kKorean[] = "-KO.html";
// numberIn both reads and prints with these patterns, so each must hold exactly one %d.
constexpr char kDrawPage[] = "app/draw-%d.html", kRankingPage[] = "ranking_achievements/%d/index.html";

// A sunny valley, and a white card on it: as in the game.
constexpr char kStyle[] = R"(
body { margin: 0; min-height: 100vh; background: linear-gradient(#a9dcf5, #eef7d9); color: #414258;
       font: 18px/1.55 system-ui, sans-serif; }
main { max-width: 34em; margin: 0 auto; padding: 1.2em 1.5em 2em; background: #fff; box-shadow: 0 0 18px #2c3a6630; }
h1 { margin: .2em 0 .5em; color: #2c3a66; font-size: 1.6em; }
h2 { margin: 1.6em 0 .3em; color: #3f7fdc; font-size: 1.2em; }
table { width: 100%; border-collapse: collapse; }
th, td { padding: .3em .2em; border-bottom: 1px solid #e6e8f2; text-align: left; }
th:last-child, td:last-child { text-align: right; }
img { height: 1.6em; vertical-align: middle; }
i { display: inline-block; width: .9em; height: .9em; border-radius: 50%; vertical-align: -.08em; }
.fire { background: #e8483f; } .wood { background: #3fa66b; }
.aqua { background: #3f8fe0; } .elec { background: #f2c01d; }
a { color: #3f7fdc; }
)";

// Enough for text between tags. Quotes stay as they are, so the result is not meant for attribute
// values.
std::string escaped(const std::string& text) {
    std::string html;
    for (const char letter : text) {
        if (letter == '&')
            html += "&amp;";
        else if (letter == '<')
            html += "&lt;";
        else
            html += letter;
    }
    return html;
}

// The content goes in unescaped, so that elements can be nested; plain text must pass through
// escaped first. The tag is repeated in the closing one and therefore has to be a bare name.
std::string element(const char* tag, const std::string& content) {
    return std::string("<") + tag + ">" + content + "</" + tag + ">\n";
}

// Escapes the cells itself: callers hand over plain text, or "&" would show as "&amp;".
std::string tableRow(const char* tag, const std::vector<std::string>& cells) {
    std::string row;
    for (const std::string& cell : cells) row += element(tag, escaped(cell));
    return element("tr", row);
}

std::string framed(const std::string& title, const std::string& content) {
    return "<!DOCTYPE html>\n<meta charset=\"utf-8\">\n<meta name=\"viewport\" "
           "content=\"width=device-width\">\n" +
           element("title", title) + element("style", kStyle) + element("main", content);
}

// The number in such a name; 0 for another one.
int numberIn(const std::string& path, const char* format) {
    int number = 0;
    std::sscanf(path.c_str(), format, &number);
    // sscanf doesn't tell whether what follows the number fits too. Printing the number back and
    // comparing the whole does: "app/draw-7.html" gives 7, but "app/draw-7.htmlx" and
    // "app/draw-07.html" give 0.
    char whole[64];
    std::snprintf(whole, sizeof whole, format, number);
    return path == whole ? number : 0;
}

// 100.0 keeps the division from being one of integers: 3 of 200 gives "1.5 %".
std::string share(int part, int whole) {
    char text[20];
    std::snprintf(text, sizeof text, "%.1f %%", 100.0 * part / whole);
    return text;
}

// Each number takes the first gap still left, so a translation must keep the numbers in the order
// of the English phrase. Numbers without a gap are dropped, and gaps without a number stay as
// "%d".
std::string fill(std::string text, const std::vector<int>& numbers) {
    for (const int number : numbers) {
        const std::size_t gap = text.find("%d");
        if (gap != std::string::npos) text.replace(gap, 2, std::to_string(number));
    }
    return text;
}

}  // namespace

// Made from the pattern that Pages::find reads, so the two can't drift apart: 12 gives
// "app/draw-12.html".
std::string drawPage(int gacha) {
    return fill(kDrawPage, {gacha});
}

std::string Pages::find(const std::string& path, bool isKorean) const {
    // A numbered path is settled here even if its draw is unknown: the answer is then "", and the
    // table "pages" isn't asked.
    if (const int gacha = numberIn(path, kDrawPage)) return chances(gacha, isKorean);
    if (const int quest = numberIn(path, kRankingPage)) return rewards(quest, isKorean);
    const std::size_t end = path.rfind(kEnd);
    // The twin's name replaces the last ".html": "app/kiyaku.html" becomes "app/kiyaku-KO.html".
    // If it has no text, the page under the path itself serves.
    if (isKorean && end != std::string::npos) {
        std::string own = written(path.substr(0, end) + kKorean);
        if (!own.empty()) return own;
    }
    return written(path);
}

std::string Pages::written(const std::string& path) const {
    std::string title, content;
    for (const Rows::Row& row : rows.all("pages", {{"path", path}})) {
        // The first text that isn't empty becomes the title as well, and still stands in the page
        // as its own element.
        if (title.empty()) title = row.text("text");
        content += element(row.text("tag").c_str(), row.text("text"));
    }
    return content.empty() ? "" : framed(title, content);
}

// The phrases of this file, as the answers' texts.
std::string Pages::say(const std::string& text, bool isKorean) const {
    // The English phrase itself is the key, gaps included. Whoever rewords one in the code must
    // reword its row too, or Korean players get the English.
    const Rows::Row known = isKorean ? rows.one("korean", {{"text", text}}) : Rows::Row();
    return known ? known.text("korean") : text;
}

std::string Pages::name(const std::string& table, const char* key, int id, const char* column,
                        bool isKorean) const {
    // The fallback to English is by row, not by cell: an own row whose column is empty gives "".
    const Rows::Row own = rows.one(table, {{key, id}, {"language", isKorean ? "ko" : "en"}});
    return own ? own.text(column) : rows.one(table, {{key, id}, {"language", "en"}}).text(column);
}

std::string Pages::chances(int gacha, bool isKorean) const {
    const Rows::Row draw = rows.one("draws", {{"gacha_id", gacha}});
    if (!draw) return "";
    // Translates before it fills, because the table knows the phrase with its "%d" and not with
    // numbers.
    const auto tell = [&](const char* text, const std::vector<int>& numbers = {}) {
        return fill(say(text, isKorean), numbers);
    };
    const int named = draw.number("nominate_count");
    const auto list = [&](const chances::Units& units) {
        // Shares refer to the sum of the very list shown, so one unit may have 1.5 % among all and
        // more among the promised ones.
        const int all = chances::sumOf(units);
        std::string table =
            tableRow("th", {tell("Unit"), tell("Rarity"), tell(named > 0 ? "Lots" : "Chance")});
        for (const Rows::Row& unit : units) {
            const int weight = unit.number("weight");
            table += tableRow(
                "td", {name("characters_i18n", "character_id", unit.number("character_id"), "name", isKorean),
                       "★" + std::to_string(chances::rarityOf(rows, unit)),
                       named > 0 ? std::to_string(weight) : share(weight, all)});
        }
        return element("table", table);
    };

    const std::string title = escaped(name("gachas_i18n", "gacha_id", gacha, "title", isKorean));
    std::string content = element("h1", title);
    const chances::Units units = rows.all("draw_units", {{"pool", draw.text("pool")}});
    const std::vector<Rows::Row> options = chances::optionsOf(rows, gacha);
    // Only the first option is asked how many units the player may choose.
    const int chosen = options.empty() ? 0 : chances::promiseOf(rows, options[0]).number("choose_unit_count");
    if (named > 0)
        content += element(
            "p", tell("You name %d of these, and one of them comes. Each has so many lots.", {named}));
    if (chosen > 0)
        content +=
            element("p", tell("You name %d of these, and they have %d times the lots that they have here.",
                              {chosen, chances::kNamedTimes}));
    content += list(units);
    for (const Rows::Row& option : options) {
        const Rows::Row promise = chances::promiseOf(rows, option);
        const int settled = promise.number("settle_count");
        // An option that settles nothing has no list of its own.
        if (settled == 0) continue;
        content +=
            element("h2", tell("Of %d eggs at once, %d for sure from ★%d on",
                               {option.number("draw_count"), settled, promise.number("settle_rarity")}));
        content += list(chances::promisedOf(rows, units, option));
    }
    return framed(title, content);
}

std::string Pages::rewards(int quest, bool isKorean) const {
    const std::vector<Rows::Row> marks = marksOf(rows, "ranking_stage_evaluations", {{"quest_id", quest}});
    if (marks.empty()) return "";
    std::string table =
        tableRow("th", {say("Mark", isKorean), say("Score", isKorean), say("Reward", isKorean)});
    // From the last mark to the first. The test comes before the decrement, so the unsigned index
    // stops at 0: three marks give 2, 1, 0, and rewardOf gets 3, 2, 1.
    for (std::size_t i = marks.size(); i-- > 0;) {
        const Reward reward = rewardOf(rows, marks[i], static_cast<int>(i) + 1);
        table += tableRow("td", {name("ranking_stage_evaluations_i18n", "evaluation_id",
                                      marks[i].number("evaluation_id"), "evaluation", isKorean),
                                 std::to_string(marks[i].number("score")),
                                 name("items_i18n", "item_id", reward.value, "item_name", isKorean) + " × " +
                                     std::to_string(reward.count)});
    }
    const std::string title = escaped(name("quests_i18n", "quest_id", quest, "name", isKorean));
    return framed(title, element("h1", title) +
                             element("p", say("Each mark pays once, into your gift box.", isKorean)) +
                             element("table", table));
}

}  // namespace world
