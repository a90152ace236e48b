// The phrases about lasting effects.
#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Enchant/EnchantSkillNode.h"
#include "Classes/Battle/Common/Skill/Enchant/EnemyEnhanceSkillNode.h"
#include "libs/Quorvane/Text/Number.h"

#include <algorithm>
#include <map>

namespace Battle {
namespace {

using Encode = SkillDescriptionEncode;
using std::string;

// Other categories get an empty text from tell, so the phrases can assume one of these three.
bool isKnown(SkillCategory category) {
    return category == SkillCategory::Unit || category == SkillCategory::Enemy ||
           category == SkillCategory::Crash;
}

// One effect, told for one kind of skill. The phrases that differ stand side by side.
class Phrase {
public:
    // Reads the common settings up front, whichever phrase is asked for. Settings that only some
    // phrases need are read there.
    Phrase(const SkillFactorNode& effect, SkillCategory category)
        : effect(effect),
          category(category),
          isUnit(category == SkillCategory::Unit),
          isEnemy(category == SkillCategory::Enemy),
          isCrash(category == SkillCategory::Crash),
          word(effect.getEffectName()),
          target(effect.text("target")),
          status(effect.text("status")),
          calc(effect.text("calc")),
          value(effect.real("val")) {}

    // An enemy skill tells only fixed damage, since refuseShares throws on "ratio". Unit and crash
    // skills tell both kinds. An unfamiliar damage type gives an empty text, not an error.
    string virus() const {
        const string animation = effect.text("animation"), damage = effect.text("damage_type");
        if (isEnemy) {
            // An enemy skill may leave the animation out, but one that is set has to be
            // "enemy_virus".
            if (effect.has("animation") && animation != "enemy_virus") {
                throw string("エラー: エネミースキル専用のアニメーションを利用する");
            }
            refuseShares();
            if (damage != "fix") return "";
            return turns(false) + Encode::encodeUnitTarget(target) + unitWord() + fixedVirus();
        }
        // For unit and crash skills the animation and the target go together: required when aimed
        // at enemies, forbidden otherwise.
        const bool onEnemies = target == "enemy_one" || target == "enemy_all";
        if (onEnemies && !effect.has("animation")) {
            throw string("エラー: ユニット(クラッシュ)スキルのアニメーションを利用する");
        }
        if (!onEnemies && effect.has("animation")) {
            throw string("エラー: 味方側にウィルスをかける場合は、アニメーション設定しない");
        }
        // Only a virus aimed at enemies can still have an animation here, and it must not be the
        // one kept for enemy skills.
        if (animation == "enemy_virus") {
            throw string("エラー: ユニット(クラッシュ)スキル専用のアニメーションを利用する");
        }
        if (damage != "fix" && damage != "ratio") return "";
        return turns(isUnit) + Encode::encodeEnemyTarget(target) +
               (damage == "fix" ? fixedVirus() : virusByShare());
    }

    // Has no rules on animation, unlike virus. The turns stand inside the brackets here, whereas
    // the other field phrases put them in front. An unfamiliar damage type leaves the brackets
    // empty.
    string fieldVirus() const {
        refuseInField();
        if (isEnemy) refuseShares();
        const string damage = effect.text("damage_type");
        string body;
        if (damage == "fix" || damage == "ratio") {
            body = turns(isUnit) + Encode::encodeFieldTarget(target) +
                   (damage == "fix" ? fixedVirus() : virusByShare());
        }
        return inField(body);
    }

    // Unit and crash skills share the second wording and differ only in the flag given to turns.
    string sleep() const {
        if (isEnemy) return turns(false) + Encode::encodeUnitTarget(target) + "ユニットにスリープ";
        return turns(isUnit) + Encode::encodeEnemyTarget(target) + "にスリープ付与";
    }

    string hungup() const {
        refuseUnlessEnemy();
        return turns(false) + Encode::encodeUnitTarget(target) + "ユニットにスキルバインド";
    }
    string hacking() const {
        refuseUnlessEnemy();
        return turns(false) + Encode::encodeUnitTarget(target) + "ユニットにハッキング";
    }
    string hungupFever() const {
        refuseUnlessEnemy();
        return turns(false) + "フィーバー禁止";
    }

    // Each category tells a different amount: crash skills encode type and value, unit skills give
    // a number only for "fix", and enemy skills give none. A unit skill with "fix" and 300 reads
    // HP300回復, with another type just HP回復.
    string regenerate() const {
        const string type = effect.text("type");
        if (isCrash) return turns(false) + "HP" + Encode::encodeCrashRegenerateVal(type, value) + "回復";
        if (isUnit) return turns(false) + "HP" + healAmount() + "回復";
        refuseMyself();
        // Without a target the text says that all units are healed.
        return turns(false) + (effect.has("target") ? Encode::encodeUnitTarget(target) : "全") +
               "ユニットのHPを自動回復";
    }

    // Crash skills are refused first, so what is left after the unit case is an enemy skill.
    string fieldRegenerate() const {
        refuseInField();
        if (isUnit) return turns(false) + inField("HP" + healAmount() + "回復");
        return turns(false) +
               inField((effect.has("target") ? Encode::encodeFieldTarget(target) : "全") + "のHPを自動回復");
    }

    // Enemy skills name the raised status without its amount. For the others, "UP" is added only
    // behind the crash encoder, so the unit encoder's result stands as it is.
    string enhanceUnit() const {
        if (isEnemy) {
            refuseMyself();
            return turns(false) + Encode::encodeUnitTarget(target) + "ユニットの" +
                   Encode::encodeEnhanceStatusType(status) + "UP";
        }
        return turns(isUnit) + Encode::encodeUnitTarget(target) + unitWord() + "の" +
               (isUnit ? Encode::encodeStatusEnhanceVal(status, value, calc)
                       : Encode::encodeCrashStatusEnhanceVal(status, value, calc) + "UP");
    }

    string fieldEnhance() const {
        refuseInField();
        return turns(isUnit) + inField(Encode::encodeFieldTarget(target) + "の" +
                                       Encode::encodeStatusEnhanceVal(status, value, calc));
    }

    // Serves both "attack_break" and "guard_break". Any word but the first is told as defence, so
    // a further break effect would need its own case.
    string breakStatus() const {
        refuseCrash();
        const string name = word == "attack_break" ? "攻撃力" : "防御力";
        if (isUnit) {
            return turns(true) + Encode::encodeEnemyTarget(target) + "の" + name +
                   Encode::encodeStatusBreakVal(calc, value);
        }
        return turns(false) + Encode::encodeUnitTarget(target) + unitWord() + "の" + name + "DOWN";
    }

    string degradeUnit() const {
        refuseCrash();
        if (isEnemy) {
            // Searches within the target, so a longer target that merely contains "myself" is
            // refused too.
            if (target.find("myself") != string::npos) {
                throw string("エラー: エネミースキルで利用する場合は、myselfは設定しない");
            }
            return turns(false) + Encode::encodeUnitTarget(target) + "ユニットの" +
                   Encode::encodeEnhanceStatusType(status) + "DOWN";
        }
        const bool isTaps = status == "action";
        // Unit skills have texts for "action" and "heal" alone; another status gives an empty
        // text.
        if (!isTaps && status != "heal") return "";
        if (isTaps && calc == "mul") {
            throw string("エラー: タップ数ダウンの場合は、calc:addしか許可しない");
        }
        // The cast drops the fraction, so 2.7 taps are told as 2. The heal wording leaves the
        // number to the encoder.
        return turns(true) + Encode::encodeUnitTarget(target) + unitWord() +
               (isTaps ? "のタップ数" + std::to_string(static_cast<int>(value)) + "DOWN"
                       : "の回復力" + Encode::encodeStatusBreakVal(calc, value));
    }

    string reduction() const {
        refuseCrash();
        if (isUnit) {
            return turns(true) + Encode::encodeUnitTarget(target) + unitWord() + "が敵からのダメージ" +
                   percent() + "%軽減";
        }
        // Only enemy skills must name a source; the unit text above has returned without using
        // one.
        checkSource();
        const string source = effect.text("reduction_target");
        // The color "all" becomes 全. A single color such as "red" adds nothing to the text, as
        // checkSource has made sure that the source is then empty. Otherwise the source is named.
        return turns(false) +
               (effect.text("color") == "all" ? "全"
                : source.empty()              ? ""
                                              : Encode::encodeUnitTarget(source)) +
               "ユニットからのダメージを" + percent() + "%軽減";
    }

    // Checks the source for unit and enemy skills alike. As exactly one of the two settings is
    // filled, an empty color means that "reduction_target" can be read.
    string fieldReduction() const {
        refuseCrash();
        checkSource();
        const string color = effect.text("color");
        return turns(false) +
               inField(Encode::encodeFieldTarget(target) + "が" +
                       (color.empty() ? Encode::encodeUnitTarget(effect.text("reduction_target"))
                                      : Encode::encodeUnitAttribute(color)) +
                       "ユニットからのダメージを" + percent() + "%軽減" +
                       (word == "field_reduction_ostrel" ? "(完全固定ダメージも軽減)" : ""));
    }

    string changePanelRatio() const {
        refuseCrash();
        const string panels = Encode::encodeBlockColor(effect.text("block_type"), "") + "パネル";
        if (isUnit) return turns(true) + panels + Encode::encodeChangePanelRatioVal(value);
        // An enemy skill tells the ratio in words: 0 means the panels don't appear, 0.2 and above
        // is UP, and 0.1 is DOWN. Zero has to be tested first, or it would read as DOWN.
        return turns(false) + panels +
               (value == 0      ? "が出現しない"
                : value >= 0.2f ? "ドロップ率UP"
                                : "ドロップ率DOWN");
    }

    // Enemy and crash skills are refused with different errors, which leaves unit skills. "all"
    // hides the other kinds, as in DamageUpSkillNode.
    string extraDamage() const {
        if (isEnemy) throw Encode::unsupportedEnemySkill;
        refuseCrash();
        const auto kinds = effect.getSerialSkillParams("type");
        const bool isAll = std::find(kinds.begin(), kinds.end(), "all") != kinds.end();
        return turns(false) + Encode::encodeUnitTarget(target) + unitWord() + "にエクストラダメージ(" +
               (isAll ? "全ての攻撃" : Encode::encodeDamageUpType(kinds)) + "に威力:" + number(value) + ")";
    }

    // Any status other than "attack" is told as defence.
    string enhanceEnemy() const {
        refuseUnlessEnemy();
        return turns(false) + Encode::encodeEnemyTarget(target) + "の" +
               (status == "attack" ? "攻撃力" : "防御力") + "UP";
    }
    // Says that the frequency changes, but not in which direction or by how much.
    string actMoreOrLess() const {
        refuseUnlessEnemy();
        return turns(false) + "行動頻度変更";
    }

private:
    string turns(bool untilRemoved) const { return Encode::encodeTurn(effect.whole("turn"), untilRemoved); }
    static string number(float number) { return Quorvane::Number::toString(number, "%g"); }
    // The value is a fraction: 0.25 is told as 25.
    string percent() const { return number(value * 100.0f); }
    // "myself" already names one unit, so the word for units is left out.
    string unitWord() const { return target == "myself" ? "" : "ユニット"; }
    // Returns the setting as it was written, not the parsed float, so its digits aren't
    // reformatted.
    string healAmount() const { return effect.text("type") == "fix" ? effect.text("val") : ""; }
    string fixedVirus() const { return "にウィルス" + number(value) + "固定ダメージ"; }
    string virusByShare() const {
        return "に" + (isCrash ? Encode::encodeCrashVirusVal(value) : Encode::encodeUnitVirusVal(value)) +
               "ウィルス付与";
    }
    string inField(const string& effects) const {
        return Encode::encodeFieldName(effect.text("name")) + "を展開【" + effects + "】";
    }

    void refuseUnlessEnemy() const { Encode::allowOnly(SkillCategory::Enemy, category); }
    void refuseCrash() const {
        if (isCrash) throw Encode::unsupportedCrashSkill;
    }
    // Anything but a unit skill gets the enemy label in the error. The callers have ruled out
    // crash skills before they come here.
    void refuseMyself() const {
        Encode::rejectTarget(target, "myself", isUnit ? Encode::encodeUnitSkill : Encode::encodeEnemySkill);
    }
    void refuseInField() const {
        if (isCrash) throw string("エラー: C スキルでは利用不可");
        refuseMyself();
    }
    void refuseShares() const {
        if (effect.text("damage_type") == "ratio") {
            throw string("エラー:割合ダメージのウィルスが指定されています");
        }
    }
    // Exactly one of the two settings must be filled; none and both each throw. reduction and
    // fieldReduction rely on this when they pick their wording.
    void checkSource() const {
        const bool byTarget = !effect.text("reduction_target").empty(),
                   byColor = !effect.text("color").empty();
        if (!byTarget && !byColor) throw string("エラー: reduction_targetとcolorのどちらかは必ず指定");
        if (byTarget && byColor) throw string("エラー: reduction_targetとcolorは同時に設定できない");
    }

    // Held by reference, so a Phrase must not outlive its effect. tell keeps one for a single
    // call.
    const SkillFactorNode& effect;
    const SkillCategory category;
    const bool isUnit, isEnemy, isCrash;
    const string word, target, status, calc;
    const float value;
};

using Phrases = std::map<string, string (Phrase::*)() const>;

// Looks up the effect's name and calls the matching method on a temporary Phrase. An unlisted name
// or category gives an empty text without building one; errors thrown by the phrases pass through
// to the caller.
string tell(const Phrases& phrases, const SkillFactorNode& effect, SkillCategory category) {
    const auto found = phrases.find(effect.getEffectName());
    return found != phrases.end() && isKnown(category) ? (Phrase(effect, category).*found->second)() : "";
}

}  // namespace

// The table is built on the first call and shared by later ones. Its keys must match the effect
// names letter for letter, so a word added to kWords also needs an entry here, or its description
// stays empty.
string EnchantSkillNode::getDescription(SkillCategory category) const {
    static const Phrases kPhrases = {
        {"virus", &Phrase::virus},
        {"field_virus", &Phrase::fieldVirus},
        {"sleep", &Phrase::sleep},
        {"hungup", &Phrase::hungup},
        {"hacking", &Phrase::hacking},
        {"hungup_fever", &Phrase::hungupFever},
        {"regenerate", &Phrase::regenerate},
        {"field_regenerate", &Phrase::fieldRegenerate},
        {"enhance_unit", &Phrase::enhanceUnit},
        {"field_enhance", &Phrase::fieldEnhance},
        {"attack_break", &Phrase::breakStatus},
        {"guard_break", &Phrase::breakStatus},
        {"change_panel_ratio", &Phrase::changePanelRatio},
        {"reduction", &Phrase::reduction},
        {"field_reduction", &Phrase::fieldReduction},
        {"field_reduction_ostrel", &Phrase::fieldReduction},
        {"degrade_unit", &Phrase::degradeUnit},
        {"extra_damage", &Phrase::extraDamage},
    };
    return tell(kPhrases, *this, category);
}

// Works like the table above for the enemy effects. ChargeSkillNode inherits this method, but
// "charge" isn't listed, so its text is empty.
string EnemyEnhanceSkillNode::getDescription(SkillCategory category) const {
    static const Phrases kPhrases = {
        {"enhance_enemy", &Phrase::enhanceEnemy},
        {"freq_turn", &Phrase::actMoreOrLess},
    };
    return tell(kPhrases, *this, category);
}

}  // namespace Battle
