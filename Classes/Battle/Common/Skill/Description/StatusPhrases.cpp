// The phrases of SkillDescriptionEncode for statuses: what they change, and what a cure takes away.
#include "Classes/Battle/Common/Skill/Description/PhraseTables.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "libs/Quorvane/Text/Number.h"

namespace Battle {

using namespace PhraseTables;
using std::string;
using Text = SkillDescriptionEncode::Text;

namespace {

// A status as the aim of a cure or of an attack on the afflicted, and as the aim of a removal. Null where it
// can't be one.
struct Effect {
    // encodeAbnormalTargetEffect reads only the middle column and encodeRemoveEnhanceTargetEffect
    // only the last, so a null in one leaves the other usable. "play_bgm" can be named by the
    // first method and is turned down by the second; with "ability_lock" it is the other way
    // round.
    const char *key, *abnormal, *removed;
};

// The first row with an equal key wins. A key with a slash is matched whole and never falls back
// to the part before it, so "enhance/speed" would find nothing although "enhance" has a row. The
// rows with a slash have no third word and can't be the aim of a removal.
constexpr Effect kEffects[] = {
    {"all", nullptr, "全て"},
    {"enhance", "ステータスUP", "ステータスUP"},
    {"enemy_enhance", "ステータスUP", "ステータスUP"},
    {"reduction", "ダメージ軽減", "ダメージ軽減"},
    {"tolerance", "無効", "無効"},
    {"counter_new", "カウンター", "カウンター"},
    {"counter", "カウンター", "カウンター"},
    {"enhance_crash", "Cパネル生成短縮", "Cパネル生成短縮"},
    {"regenerate", "ターン回復", "ターン回復"},
    {"change_panel_ratio", "パネル出現率変化", "パネル出現率変化"},
    {"drop_block", "ドロップパネル変化", "ドロップパネル変化"},
    {"panel_max", "ドロップパネル最大数変化", "ドロップパネル最大数変化"},
    {"time_limit", "タップ時間制限", "タップ時間制限"},
    {"dark", "暗闇", "暗闇"},
    {"degrade_crash", "Cパネル生成延長", "Cパネル生成延長"},
    {"invalidate_change_block", "パネル変換禁止", "パネル変換禁止"},
    {"virus", "ウィルス", "ウィルス"},
    {"sleep", "スリープ", "スリープ"},
    {"hungup", "スキルバインド", "スキルバインド"},
    {"hacking", "ハッキング", "ハッキング"},
    {"dis_heart", "ディスハート", "ディスハート"},
    {"dis_panel", "ディスパネル", "ディスパネル"},
    {"crash_condition", "Cパネル生成条件変化", "Cパネル生成条件変化"},
    {"attack_command", "一斉攻撃", "一斉攻撃"},
    {"enhance_attack_command", "一斉攻撃", "一斉攻撃"},
    {"change_bomb_range", "ボム爆風変化", "ボム爆風変化"},
    {"invalidate_dis_panel", "ディスパネル無効", "ディスパネル無効"},
    {"invalidate_crash_panel", "CP無効", "CP無効"},
    {"panel_break", "パネル破壊可能", "パネル破壊可能"},
    {"damage_up", "ダメージUP", "ダメージUP"},
    {"freq_sp_turn", "行動頻度UP", "行動頻度UP"},
    {"enemy_counter", "カウンター", "敵カウンター"},
    {"change_attribute", "属性変化", "属性変更"},
    {"barrier_attack_skill_color", "攻撃スキルバリア", nullptr},
    {"barrier_attack_skill_tribe", "攻撃スキルバリア", nullptr},
    {"barrier_attack_skill_type", "攻撃スキルバリア", nullptr},
    {"play_bgm", "BGM変更", nullptr},
    {"ability_lock", nullptr, "アビリティロック"},
    {"multicolor_chain", nullptr, "マルチチェイン"},
    {"drop_freeze", nullptr, "パネルがプロテクト状態でドロップ"},
    {"hungup_fever", nullptr, "フィーバー禁止"},
    {"dimension_shield", nullptr, "ディメンションシールド"},
    {"dis_bomb", nullptr, "ボム無効"},

    // One kind of such a status.
    {"enhance/attack", "攻撃力UP", nullptr},
    {"enhance/defense", "防御力UP", nullptr},
    {"enhance/heal", "回復力UP", nullptr},
    {"enhance/action", "タップ数UP", nullptr},
    {"tolerance/sleep", "スリープ無効", nullptr},
    {"tolerance/hungup", "スキルバインド無効", nullptr},
    {"tolerance/virus", "ウィルス無効", nullptr},
    {"tolerance/hacking", "ハッキング無効", nullptr},
    {"change_panel_ratio/red", "赤パネル出現率変化", nullptr},
    {"change_panel_ratio/blue", "青パネル出現率変化", nullptr},
    {"change_panel_ratio/green", "緑パネル出現率変化", nullptr},
    {"change_panel_ratio/yellow", "黄パネル出現率変化", nullptr},
    {"change_panel_ratio/heal", "ハートパネル出現率変化", nullptr},
    {"drop_block/crash", "Cパネルドロップ", nullptr},
    {"drop_block/jammer", "お邪魔パネルドロップ", nullptr},
    {"drop_block/crack_bomb", "ボムパネルドロップ", nullptr},
    {"drop_block/time_bomb", "時限式ダメージパネルドロップ", nullptr},
    {"enemy_enhance/attack", "攻撃力UP", nullptr},
    {"enemy_enhance/defense", "防御力UP", nullptr},
    {"enemy_enhance/action", "行動頻度UP", nullptr},
    {"dis_panel/block_red", "ディスレッド", nullptr},
    {"dis_panel/block_blue", "ディスブルー", nullptr},
    {"dis_panel/block_green", "ディスグリーン", nullptr},
    {"dis_panel/block_yellow", "ディスイエロー", nullptr},
    {"barrier_attack_skill_color/guard", "攻撃スキル軽減", nullptr},
    {"barrier_attack_skill_color/invalid", "攻撃スキル無効", nullptr},
    {"barrier_attack_skill_color/reflect", "攻撃スキル反射", nullptr},
    {"barrier_attack_skill_tribe/guard", "攻撃スキル軽減", nullptr},
    {"barrier_attack_skill_tribe/invalid", "攻撃スキル無効", nullptr},
    {"barrier_attack_skill_tribe/reflect", "攻撃スキル反射", nullptr},
    {"barrier_attack_skill_type/guard", "攻撃スキル軽減", nullptr},
    {"barrier_attack_skill_type/invalid", "攻撃スキル無効", nullptr},
    {"barrier_attack_skill_type/reflect", "攻撃スキル反射", nullptr},
    {"change_attribute/red", "赤属性変化", nullptr},
    {"change_attribute/blue", "青属性変化", nullptr},
    {"change_attribute/green", "緑属性変化", nullptr},
    {"change_attribute/yellow", "黄属性変化", nullptr},
};

// Walks the table from the top and hands out a pointer into it, which stays valid because the
// table is constant and lives as long as the program. An unknown key gives null, so callers must
// test the row before they read a column, and the column before they make a string of it.
const Effect* findEffect(const string& key) {
    for (const Effect& effect : kEffects) {
        if (key == effect.key) return &effect;
    }
    return nullptr;
}

// For tables in which a missing key is an error of the skill text. Only a null pointer counts as
// missing, so a row whose word adds nothing visible is still accepted.
template <std::size_t N>
string wordOrRefuse(const Word (&words)[N], const string& key) {
    const char* word = find(words, key);
    // refuse must not come back: the return below builds a string from word, and that isn't
    // allowed from a null pointer.
    if (!word) SkillDescriptionEncode::refuse(key);
    return word;
}

}  // namespace

// With "fix" the value is a number of hit points and is printed as it is; with "rate" it is a
// share and is printed in percent. So "rate" with 0.5 gives "残りHP50%", and "fix" with 1 gives
// "残りHP1固定". Another calc word is refused before the value is looked at.
Text SkillDescriptionEncode::encodeRemainHp(const Text& calc, float val) {
    using Quorvane::Number;
    bool fixed = calc == "fix";
    if (!fixed && calc != "rate") refuse(calc);
    // Written as !(val > 0) so that NaN is turned down along with zero and negative values, since
    // a comparison with NaN is false. The upper limit holds for shares alone: 1 is the full 100%,
    // 1.5 is an error as a "rate" but fine as a "fix".
    if (!(val > 0) || (!fixed && val > 1)) {
        throw "エラー: " + calc + "で利用する場合は、countに" + Number::toString(val, "%g") + "は設定しない";
    }
    return fixed ? "残りHP" + Number::toString(val, "%g") + "固定"
                 : "残りHP" + Number::toString(val * 100, "%g") + "%";
}

Text SkillDescriptionEncode::encodeEnhanceStatusType(const Text& status) {
    static constexpr Word words[] = {
        {"attack", "攻撃力"}, {"defense", "防御力"}, {"heal", "回復力"}, {"hp", "HP"}, {"action", "タップ数"},
    };
    return wordOrRefuse(words, status);
}

// The keys "attack", "defense", "heal" and "action" mean a lowered value here, while
// encodeEnhanceStatusType gives the bare name of the value for the same keys. "attack" becomes
// "攻撃力Down" here and "攻撃力" there, so the two can't stand in for each other.
Text SkillDescriptionEncode::encodeAbnormalState(const Text& state) {
    static constexpr Word words[] = {
        {"all", "状態異常"},
        {"virus", "ウィルス"},
        {"sleep", "スリープ"},
        {"hacking", "ハッキング"},
        {"hungup", "スキルバインド"},
        {"dark", "暗闇"},
        {"attack", "攻撃力Down"},
        {"defense", "防御力Down"},
        {"heal", "回復力Down"},
        {"action", "タップ数Down"},
        {"time_limit", "タップ時間制限"},
    };
    return wordOrRefuse(words, state);
}

// Several keys share a word on purpose of the phrase: "red" and "block_red" both give "赤", "heal"
// and "block_heart" both give "回復". The word can't be turned back into its key.
Text SkillDescriptionEncode::encodeRemoveEnhanceStatus(const Text& status) {
    static constexpr Word words[] = {
        {"attack", "攻撃"},
        {"defense", "防御"},
        {"heal", "回復"},
        {"block_heart", "回復"},
        {"action", "タップ数"},
        {"red", "赤"},
        {"block_red", "赤"},
        {"blue", "青"},
        {"block_blue", "青"},
        {"green", "緑"},
        {"block_green", "緑"},
        {"yellow", "黄"},
        {"block_yellow", "黄"},
        {"virus", "ウィルス"},
        {"sleep", "スリープ"},
        {"hungup", "スキルバインド"},
        {"hacking", "ハッキング"},
        {"crack_bomb", "ボム"},
        {"crash", "C"},
        {"jammer", "お邪魔"},
        {"time_bomb", "時限式ダメージ"},
        {"fix_time_bomb", "時限式ダメージ"},
    };
    // This goes through findOrEmpty and not wordOrRefuse, so the method itself raises no error for
    // a key that has no row.
    return findOrEmpty(words, status);
}

Text SkillDescriptionEncode::encodeAbnormalTargetEffect(const Text& effect) {
    const Effect* row = findEffect(effect);
    // The row is tested before its column, as an unknown key has no row to read. A known key such
    // as "all" or "ability_lock" is refused too, because its middle column is null.
    if (!row || !row->abnormal) refuse(effect);
    return row->abnormal;
}

// The type matters for "enhance_block" alone, where it picks the word: with "buff" the result is
// "パネル強化". For other effects it is ignored and the last column of the table decides, so
// "enemy_counter" gives "敵カウンター" whatever the type.
Text SkillDescriptionEncode::encodeRemoveEnhanceTargetEffect(const Text& effect, const Text& type) {
    static constexpr Word blocks[] = {
        {"all", "パネル強化&弱体化"}, {"buff", "パネル強化"}, {"debuff", "パネル弱体化"}};
    const Effect* row = findEffect(effect);
    // "enhance_block" has no row in kEffects, so it has to be caught before the row is asked. A
    // missing row, a null column and an unknown type of block all end as null and share the error
    // below.
    const char* word = effect == "enhance_block" ? find(blocks, type) : row ? row->removed : nullptr;
    if (!word) {
        throw "[" + effect + "]は動作未確認のため、一度挙動確認したのち、ご使用ください";
    }
    return word;
}

// "all" is a valid type and passes, because wordOrRefuse tests for a missing row and not for the
// length of the word. Types outside these three are refused.
Text SkillDescriptionEncode::encodeRemoveEnhanceTargetType(const Text& type) {
    static constexpr Word words[] = {{"all", ""}, {"buff", "プラス"}, {"debuff", "マイナス"}};
    return wordOrRefuse(words, type);
}

// Like encodeRemoveEnhanceStatus this uses findOrEmpty, so a new field needs a row here to get its
// name; the method won't report that it lacks one.
Text SkillDescriptionEncode::encodeFieldName(const Text& field) {
    static constexpr Word words[] = {
        {"red_field", "レッドフィールド"},        {"green_field", "グリーンフィールド"},
        {"blue_field", "ブルーフィールド"},       {"yellow_field", "イエローフィールド"},
        {"ostrel_field", "オストレルフィールド"},
    };
    return findOrEmpty(words, field);
}

}  // namespace Battle
