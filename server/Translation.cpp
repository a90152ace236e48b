/*
 * Swaps the English texts in an answer for Korean ones. The constructor sorts the known texts into
 * whole ones, found through a map, and ones with a gap, kept as beginning and end. translate then
 * walks down through lists and maps and asks say about the texts under the told names.
 */
#include "server/Translation.h"

#include <set>

namespace world {

namespace {

const std::string kGap = "%s";

// What players read stands under these names.
const std::set<std::string> kTold = {"title",      "detail",      "message",
                                     "name",       "description", "campaign_text",
                                     "group_name", "corps_name",  "union_unit_name"};

}  // namespace

Translation::Translation(const Rows& rows) {
    for (const Rows::Row& row : rows.all("korean")) {
        const std::string text = row.text("text"), korean = row.text("korean");
        const std::size_t gap = text.find(kGap);
        if (gap == std::string::npos) {
            texts[text] = korean;
        } else {
            patterns.push_back({text.substr(0, gap), text.substr(gap + kGap.size()), korean});
        }
    }
    for (const Rows::Row& draw : rows.all("gachas_i18n", {{"language", "ko"}})) {
        const int id = draw.number("gacha_id");
        texts[rows.one("gachas_i18n", {{"gacha_id", id}, {"language", "en"}}).text("title")] =
            draw.text("title");
    }
}

Json Translation::translate(const Json& answer) const {
    if (answer.isList()) {
        Json::List list;
        for (const Json& element : answer.list()) list.push_back(translate(element));
        return list;
    }
    if (!answer.isMap()) return answer;
    Json::Map map;
    for (const auto& [name, value] : answer.map()) {
        const bool isText = !value.isNumber() && !value.isList() && !value.isMap() && kTold.count(name) != 0;
        const std::string korean = isText ? say(value.string()) : "";
        // An empty result from say means unknown; translate then returns a plain value as it is
        // and goes on into lists and maps.
        map[name] = korean.empty() ? translate(value) : Json(korean);
    }
    return map;
}

std::string Translation::say(const std::string& text) const {
    const auto known = texts.find(text);
    if (known != texts.end()) return known->second;
    for (const auto& [begin, end, korean] : patterns) {
        const std::size_t frame = begin.size() + end.size();
        // For "From %s" the frame is 5 long, so "From Ann" leaves "Ann" and a bare "From " doesn't
        // fit. The check of the length also keeps beginning and end from overlapping.
        if (text.size() <= frame || text.compare(0, begin.size(), begin) != 0 ||
            text.compare(text.size() - end.size(), end.size(), end) != 0)
            continue;
        std::string said = korean;
        // The Korean text needs a gap of its own, or replace throws.
        return said.replace(said.find(kGap), kGap.size(), text.substr(begin.size(), text.size() - frame));
    }
    return "";
}

}  // namespace world
