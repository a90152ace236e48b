// The phrases of SkillDescriptionEncode for panels.
#include "Classes/Battle/Common/Skill/Description/PhraseTables.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"

#include <algorithm>

namespace Battle {

using namespace PhraseTables;
using std::string;
using Text = SkillDescriptionEncode::Text;

namespace {

// Keyed by full names only. Shorter names have to go through fullName first, or they are not
// found.
constexpr Word kColors[] = {
    {"block_red", "赤"},    {"block_blue", "青"},      {"block_green", "緑"},
    {"block_yellow", "黄"}, {"block_heart", "ハート"},
};
// Skill texts know some colours by further names.
constexpr Word kOtherNames[] = {
    {"red", "block_red"},     {"blue", "block_blue"},  {"green", "block_green"}, {"yellow", "block_yellow"},
    {"heart", "block_heart"}, {"pink", "block_heart"}, {"heal", "block_heart"},
};

// Some kinds share a word on purpose of the table's layout: both time bombs read the same, so a
// phrase can't be turned back into its kind.
constexpr Word kKinds[] = {
    {"crash", "C"},
    {"crack_bomb", "ボム"},
    {"time_bomb", "時限式ダメージ"},
    {"fix_time_bomb", "時限式ダメージ"},
    {"jammer", "お邪魔"},
    {"color_break", "カラーブレイク"},
    {"damage", "ダメージ"},
    {"magnet", "マグネット"},
    {"block_positive", "プラス効果(CP、ボム、CB、マグネット)"},
    {"block_negative", "マイナス効果(お邪魔、時限式、ダメージ)"},
    {"durable", "ロック"},
    {"hacking", "ハッキング"},
    {"poison", "ポイズン"},
    {"worm", "ワーム"},
};

// A name it doesn't know comes back unchanged, so full names pass through and unknown ones fail in
// the caller's own lookup.
string fullName(const string& color) {
    const char* name = find(kOtherNames, color);
    return name ? name : color;
}

bool isEveryColor(const string& color) {
    return color == "block_all" || color == "all_color";
}

bool isNoColor(const string& color) {
    return color.empty() || color == "block_nothing";
}

}  // namespace

// Colours are looked up before kinds. Only full names count here: "block_red" gives "赤", but "red"
// gives an empty text, as does any unknown type, without a refusal.
Text SkillDescriptionEncode::encodeBlockType(const Text& type) {
    if (type == "block_all") return "全";
    if (type == "normal") return "属性";
    const char* color = find(kColors, type);
    return color ? color : findOrEmpty(kKinds, type);
}

Text SkillDescriptionEncode::encodeBlockType(const Texts& types) {
    return join(types, [](const Text& type) { return encodeBlockType(type); });
}

// "red" with the suffix "色" gives "赤色", but the heart stays "ハート" under whichever name it comes.
// No colour gives an empty text, and an unknown one is refused under the name the caller used.
Text SkillDescriptionEncode::encodeBlockColor(const Text& color, const Text& suffix) {
    if (isEveryColor(color)) return "属性";
    if (isNoColor(color)) return "";
    const string name = fullName(color);
    const char* word = find(kColors, name);
    if (!word) refuse(color);
    return name == "block_heart" ? word : word + suffix;
}

// One entry that means every colour replaces the whole phrase: {"red", "all_color"} gives just
// "属性". An empty separator stands for connectSymbol.
Text SkillDescriptionEncode::encodeBlockColor(const Texts& colors, const Text& suffix,
                                              const Text& separator) {
    string phrase;
    for (const string& color : colors) {
        if (isEveryColor(color)) return encodeBlockColor(color, suffix);
        // Asks for the phrase and not the position, so an empty first colour leaves no mark in
        // front.
        if (!phrase.empty()) phrase += separator.empty() ? connectSymbol : separator;
        phrase += encodeBlockColor(color, suffix);
    }
    return phrase;
}

// Without a suffix, so {"red", "heart"} reads "赤・ハート".
Text SkillDescriptionEncode::encodeColorGainCompositeTargetBlock(const Texts& colors) {
    return join(colors, [](const Text& color) { return encodeBlockColor(color, ""); });
}

// Without a colour the suffix stands alone. Unlike in encodeBlockColor, the heart takes the suffix
// too, and the names for every colour are refused.
Text SkillDescriptionEncode::encodeChargeBlockColor(const Text& color, const Text& suffix) {
    static constexpr Word words[] = {
        {"block_red", "レッド"},      {"block_blue", "ブルー"},  {"block_green", "グリーン"},
        {"block_yellow", "イエロー"}, {"block_heart", "ハート"},
    };
    if (isNoColor(color)) return suffix;
    const char* word = find(words, fullName(color));
    if (!word) refuse(color);
    return word + suffix;
}

// Doesn't go through fullName, so short names give an empty text just as unknown ones do. The
// heart reads "ハート色".
Text SkillDescriptionEncode::encodePanelFreezeTargetColor(const Text& color) {
    const char* word = find(kColors, color);
    return word ? string(word) + "色" : "";
}

// Unknown states add no word and are not refused.
Text SkillDescriptionEncode::encodePanelBreakBlockType(const Texts& states) {
    static constexpr Word words[] = {
        {"freeze", "プロテクト"},
        {"time_bomb", "時限式ダメージ"},
        {"fix_time_bomb", "時限式ダメージ"},
        {"damage", "ダメージ"},
        {"jammer", "お邪魔"},
    };
    return join(states, [](const Text& state) { return findOrEmpty(words, state); });
}

// Joins a colour and a kind with "の": "red" and "jammer" give "赤のお邪魔". If one of them has no word,
// the other stands alone. Unknown colours and kinds are refused.
Text SkillDescriptionEncode::encodeBlock(const Text& color, const Text& type, float val) {
    static constexpr Word otherKinds[] = {
        {"normal", ""}, {"block_nothing", ""}, {"block_all", "色"}, {"color_jammer", "お邪魔"}};
    // An empty word means that the colour goes unsaid; null means that it is refused. "heal" is
    // refused here although fullName knows it.
    const char* colorWord = color == "block_random"                 ? "ランダム色"
                            : color.empty() || color == "block_all" ? ""
                            : color == "heal"                       ? nullptr
                                                                    : find(kColors, fullName(color));
    if (!colorWord) refuse(color);
    // This small table goes first; the shared one is asked only for kinds that it lacks.
    const char* kindWord = find(otherKinds, type);
    if (!kindWord) kindWord = find(kKinds, type);
    if (!kindWord) refuse(type);

    // A crash panel becomes "SC" from a value of 12: red with 11 gives "赤のC", with 12 "赤のSC".
    const string named = colorWord, kind = type == "crash" && val >= 12 ? "SC" : kindWord;
    // No "の" for this kind: red gives "赤色". The random colour's word already ends in "色" and must
    // not get a second one.
    if (type == "block_all") return named.empty() ? "全" : color == "block_random" ? named : named + kind;
    if (named.empty() && kind.empty()) return "属性";
    return named.empty() || kind.empty() ? named + kind : named + "の" + kind;
}

// Passes 0 as the value, so a crash panel reads "C" here and never "SC".
Text SkillDescriptionEncode::encodeCompositeBlock(const std::vector<std::pair<Text, Text>>& colorsAndTypes) {
    return join(colorsAndTypes, [](const auto& pair) { return encodeBlock(pair.first, pair.second, 0); });
}

// Types may be colours or kinds. With no colour, {"block_red", "jammer"} gives "赤・お邪魔"; with "red"
// as the colour, {"jammer"} gives "赤のお邪魔".
Text SkillDescriptionEncode::encodeBlockTypeList(const Text& color, const Texts& types) {
    return join(types, [&](const Text& type) {
        if (!find(kColors, type) && type != "block_nothing") return encodeBlock(color, type, 0);
        // The type is itself a colour or "block_nothing" here, so a separate colour would
        // contradict it.
        if (!color.empty()) {
            throw string(
                "エラー: 破壊対象が属性パネル、もしくはパネル状態が設定されている場合、block_color "
                "は指定不可");
        }
        return encodeBlockColor(type, "");
    });
}

// Only "damage" and "time_bomb" with a ratio, or with no calc, have a strength; the rest return
// early, and their value is not checked. 0.3 gives "強力な", 1 "即死級の", and less than 0.01 is refused.
Text SkillDescriptionEncode::encodeBlockValue(float val, const Text& type, const Text& calc) {
    static constexpr Band bands[] = {
        {'[', 0.01f, 0.19f, ']', ""},
        {'(', 0.19f, 0.39f, ']', "強力な"},
        {'(', 0.39f, 0.99f, ']', "超強力な"},
        {'(', 0.99f, kEndless, ']', "即死級の"},
    };
    if (type != "damage" && type != "time_bomb") return "";
    if (!calc.empty() && calc != "ratio") return "";
    const char* word = find(bands, val);
    if (!word) refuse(val);
    return word;
}

// Only crash panels name a unit. For "invoker" an index of 1 or -1 means a neighbour, and any
// other index the unit itself.
Text SkillDescriptionEncode::encodeDropBlockCrashTarget(const Text& type, const Text& unit, int addIndex) {
    if (type != "crash") return "";
    if (unit == "invoker") {
        return addIndex == 1 ? "右隣ユニットの" : addIndex == -1 ? "左隣ユニットの" : "自身の";
    }
    if (unit != "active_unit" && unit != "random") return "";
    if (addIndex != 0) {
        throw string(
            "エラー: CPを降らせるユニットにactive_unitかrandomを設定していた場合、add_indexは設定しない");
    }
    return unit == "random" ? "全ユニットの" : "先頭ユニットの";
}

// Writes the colours that follow one another, starting at the given one. With red on, blue off and
// green on, a start at green and a count of 3, it gives "緑→赤→緑".
Text SkillDescriptionEncode::encodeForceChangeMagnetBlock(const Text& color, ColorCycle cycle, int reverse,
                                                          int count) {
    if (color.empty() || color == "block_random") {
        throw string(
            "エラー: "
            "colorの設定がない(または、block_randomを設定している)と、文言がややこしくなるため非推奨");
    }
    // The cycle came by value, so turning it round leaves the caller's own untouched.
    if (reverse != 0) std::reverse(cycle.begin(), cycle.end());
    auto current =
        std::find_if(cycle.begin(), cycle.end(), [&](const auto& entry) { return entry.first == color; });
    string phrase;
    // The first pass runs from the current colour to the end of the cycle; the passes below start
    // at the front again. A colour that isn't in the cycle gives an empty first pass.
    encodeForceChangeMagnetColorCycle(phrase, count, cycle, static_cast<int>(current - cycle.begin()));
    int before;
    // This check ends the loop once count is used up, and also when every entry is switched off
    // and count could never fall.
    do {  // until a whole way adds nothing
        before = count;
        encodeForceChangeMagnetColorCycle(phrase, count, cycle, 0);
    } while (count < before);
    return phrase;
}

// One pass from start to the end of the cycle. Phrase and count belong to the caller and carry
// over from pass to pass. An entry whose second value is 0 is skipped without using up count.
void SkillDescriptionEncode::encodeForceChangeMagnetColorCycle(Text& phrase, int& count,
                                                               const ColorCycle& cycle, int start) {
    for (std::size_t i = start; i < cycle.size() && count > 0; ++i) {
        if (cycle[i].second == 0) continue;
        if (!phrase.empty()) phrase += "→";
        phrase += encodeBlockColor(cycle[i].first, "");
        --count;
    }
}

}  // namespace Battle
