// The phrases of SkillDescriptionEncode for those whom an effect reaches.
#include "Classes/Battle/Common/Skill/Description/PhraseTables.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/Quorvane/Text/StringUtil.h"

#include <optional>

namespace Battle {

using namespace PhraseTables;
using std::string;
using Text = SkillDescriptionEncode::Text;

namespace {

// Shared by units, enemies and encodeUnitAttribute: a row added here is at once understood as
// "unit_" and "enemy_" plus its key.
constexpr Word kAttributes[] = {
    {"red", "赤属性"},
    {"blue", "青属性"},
    {"green", "緑属性"},
    {"yellow", "黄属性"},
};

// unitKind and enemyKind search attributes, then types, then tribes. A key must therefore stay
// unique across these tables, or the later meaning can't be reached through a target.
constexpr Word kTypes[] = {
    {"balance", "バランスタイプ"},
    {"attack", "攻撃タイプ"},
    {"hp", "体力タイプ"},
    {"heal", "回復タイプ"},
    {"technical", "テクニカルタイプ"},
    {"evolution", "覚醒素材タイプ"},
    {"exp", "強化素材タイプ"},
    {"limitbreak", "限界突破素材タイプ"},
    {"skilllevel", "スキルレベル素材タイプ"},
    {"coin", "コインタイプ"},
    {"dr", "DRタイプ"},
    {"ra", "RAタイプ"},
};

constexpr Word kTribes[] = {
    {"human", "種族ヒューマン"},     {"dragon", "種族ドラゴン"}, {"animal", "種族アニマル"},
    {"machine", "種族マシン"},       {"god", "種族ゴッド"},      {"unknown", "種族Unknown"},
    {"academia", "種族アカデミア"},  {"weapon", "種族ウェポン"}, {"samurai", "種族サムライ"},
    {"insect", "種族インセクト"},    {"hero", "種族ヒーロー"},   {"demon", "種族デーモン"},
    {"fantasy", "種族ファンタジー"}, {"queen", "種族QUEEN"},     {"ss", "種族SS"},
};

// Enemies aren't aimed at by these.
constexpr Word kUnitTribes[] = {
    {"chaotic", "種族C"},
    {"guardian", "種族ガーディアン"},
    {"ra002", "種族RA2"},
};

// Matched against a whole token, prefix included, and before unitKind takes a token apart.
constexpr Word kUnitTargets[] = {
    {"myself", "自身"},
    {"unit_all", "全"},
    {"unit_one", "単体"},
    {"unit_right", "右"},
    {"unit_left", "左"},
    {"unit_both", "両隣"},
    {"unit_viewindex_1", "先頭"},
    {"unit_viewindex_2", "左から2番目の"},
    {"unit_viewindex_3", "左から3番目の"},
    {"unit_viewindex_4", "左から4番目の"},
    {"unit_none", ""},
};

constexpr Word kEnemyTargets[] = {
    {"enemy_all", "敵全体"},
    {"enemy_one", "1体"},
    {"myself", "自身"},
    {"enemy_none", ""},
};

constexpr Word kFieldTargets[] = {
    {"unit_all", "全ユニット"},
    {"unit_none", ""},
    {"enemy_all", "敵全体"},
    {"enemy_none", ""},
};

using Found = std::optional<string>;

template <std::size_t N>
Found lookUp(const Word (&words)[N], const string& key) {
    const char* word = find(words, key);
    return word ? Found(word) : std::nullopt;
}

// Joins both tables of tribes for units. enemyKind searches kTribes directly, which is why
// "unit_chaotic" gives "種族C" while "enemy_chaotic" is unknown.
const char* findTribe(const string& tribe) {
    const char* word = find(kTribes, tribe);
    return word ? word : find(kUnitTribes, tribe);
}

// "unit_red", "unit_attack", "unit_human".
Found unitKind(const string& token, const char* noun) {
    // compare copes with a token shorter than the prefix, and once it has matched, substr(5) can't
    // start beyond the end. "unit_red" leaves "red" and so "赤属性", followed by the noun of the
    // caller.
    if (token.compare(0, 5, "unit_") != 0) return std::nullopt;
    const string key = token.substr(5);
    const char* word = find(kAttributes, key);
    if (!word) word = find(kTypes, key);
    if (!word) word = findTribe(key);
    return word ? Found(string(word) + noun) : std::nullopt;
}

Found enemyKind(const string& token) {
    if (token.compare(0, 6, "enemy_") != 0) return std::nullopt;
    const string key = token.substr(6);
    const char* word = find(kAttributes, key);
    if (!word) word = find(kTypes, key);
    if (!word) word = find(kTribes, key);
    return word ? Found(string(word) + "の敵") : std::nullopt;
}

// "unit_cost_48", "unit_cost_48_or_over".
Found cost(const string& token) {
    using Quorvane::String;
    // "unit_cost_48_or_over" falls into unit, cost, 48, or, over; the third piece is the number,
    // and the phrase is "コスト48以上". A token with fewer than three pieces has no such piece to read
    // and still counts as found, so it isn't refused.
    if (!String::contains(token, "cost")) return std::nullopt;
    const std::vector<string> pieces = String::separate(token, '_');
    if (pieces.size() < 3) return "";
    const char* limit = String::contains(token, "over")    ? "以上"
                        : String::contains(token, "under") ? "以下"
                                                           : "";
    return "コスト" + pieces[2] + limit;
}

// The frame of all targets: words, and perhaps how they belong together.
template <class WordOf>
string targets(const string& target, const char* except, WordOf&& wordOf) {
    // The last token may say how the others belong together; without it "or" holds.
    // "unit_red/unit_attack/and" gives "赤属性かつ攻撃タイプ", and without "/and" the joint is "か". With
    // "not" the words are joined by "かつ" as well, and the ending of the caller follows once, after
    // the last of them.
    std::vector<string> tokens = Quorvane::StringUtil::split(target, '/');
    string logic = "or";
    // back() needs a token, so emptiness is tested first. A word of logic elsewhere than at the
    // end stays in the list and is handed to wordOf like a target.
    if (!tokens.empty() && (tokens.back() == "and" || tokens.back() == "or" || tokens.back() == "not")) {
        logic = tokens.back();
        tokens.pop_back();
    }
    string phrase;
    for (const string& token : tokens) {
        Found word = wordOf(token);
        // The word is dereferenced below, which relies on refuse leaving by an exception.
        if (!word) SkillDescriptionEncode::refuse(token);
        if (!phrase.empty()) phrase += logic == "or" ? "か" : "かつ";
        phrase += *word;
    }
    return logic == "not" ? phrase + except : phrase;
}

}  // namespace

Text SkillDescriptionEncode::encodeUnitTarget(const Text& target) {
    return targets(target, "以外の", [](const string& token) {
        // Fixed words come first, then kinds, then cost, which claims any token that contains
        // "cost".
        Found word = lookUp(kUnitTargets, token);
        if (!word) word = unitKind(token, "");
        return word ? word : cost(token);
    });
}

// The noun is added once, behind the whole phrase: "unit_red/unit_blue" becomes "赤属性か青属性ユニット".
// Only a target that is exactly "myself" goes without it.
Text SkillDescriptionEncode::encodeCommonTargetDescription(const Text& target) {
    string phrase = encodeUnitTarget(target);
    return target == "myself" ? phrase : phrase + "ユニット";
}

Text SkillDescriptionEncode::encodeEnemyTarget(const Text& target) {
    return targets(target, "以外", [](const string& token) {
        Found word = lookUp(kEnemyTargets, token);
        return word ? word : enemyKind(token);
    });
}

// Reads the whole target as units first and takes a thrown string as the sign to read it as
// enemies. "enemy_red" fails the first way and gives "赤属性の敵" the second, while "myself", known to
// both, is settled by the first. A list that mixes units and enemies fails both ways, and the
// second error reaches the caller.
Text SkillDescriptionEncode::encodeUnitAndEnemyTarget(const Text& target) {
    try {
        return encodeCommonTargetDescription(target);
    } catch (const string&) {
        return encodeEnemyTarget(target);
    }
}

// Takes units and enemies in one list, so the nouns are part of the single words:
// "unit_red/enemy_blue" gives "赤属性ユニットか青属性の敵".
Text SkillDescriptionEncode::encodeFieldTarget(const Text& target) {
    return targets(target, "以外の", [](const string& token) {
        Found word = lookUp(kFieldTargets, token);
        if (!word) word = unitKind(token, "ユニット");
        if (!word) word = cost(token);
        return word ? word : enemyKind(token);
    });
}

// Searches the whole text of the target, so the word is also found inside a list or as part of a
// longer token.
void SkillDescriptionEncode::rejectTarget(const Text& target, const Text& word, const Text& usage) {
    if (!Quorvane::String::contains(target, word)) return;
    throw "エラー: " + usage + "で利用する場合は、targetに" + word + "は設定しない";
}

Text SkillDescriptionEncode::encodeUnitAttribute(const Text& attribute) {
    if (attribute == "all") return "全属性";
    const char* word = find(kAttributes, attribute);
    if (!word) refuse(attribute);
    return word;
}

// Looks in both tables of tribes, so those that only units can have are accepted here too.
Text SkillDescriptionEncode::encodeUnitTribe(const Text& tribe) {
    if (tribe == "none") return "";
    const char* word = findTribe(tribe);
    if (!word) refuse(tribe);
    return word;
}

Text SkillDescriptionEncode::encodeUnitType(const Text& type) {
    if (type == "none") return "";
    const char* word = find(kTypes, type);
    if (!word) refuse(type);
    return word;
}

}  // namespace Battle
