#include "Classes/Battle/Common/Skill/Board/Drop/DropBlockSkillNode.h"

#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Unit/CharacterNode.h"
#include "Classes/Battle/Puzzle/Block/BlockUtility.h"

#include <algorithm>
#include <cstdlib>

namespace Battle {

namespace {

using std::string;
constexpr int kBiggestFixedDamage = 100, kLongestPoison = 15;

}  // namespace

string DropBlockSkillNode::convertSerialParamAsString(const std::vector<string>& list) {
    string joined;
    for (const string& entry : list) joined += (joined.empty() ? "" : ",") + entry;
    return joined;
}

// Of several values the plain one doesn't count.
std::vector<string> DropBlockSkillNode::readValues() const {
    auto values = getSerialSkillParams("val");
    if (values.size() > 1 && has("val")) values.erase(values.begin());
    return values;
}

float DropBlockSkillNode::adjustVal(BlockType type) const {
    if (type == BlockType::Poison) {
        const auto values = readValues();
        const int turns = values.empty() ? 0 : std::atoi(values[0].c_str());
        return static_cast<float>(std::clamp(turns, 1, kBiggestFixedDamage));
    }
    if (!has("val")) return 0;
    const double value = preciseReal("val");  // a single-precision 0.53 is less than 53 %
    switch (type) {
        case BlockType::TimeBomb:
        case BlockType::Worm:
            return static_cast<float>(value > 1 ? value : value * 100);
        case BlockType::Damage:
            return text("damage_type") == "fix"
                       ? static_cast<float>(std::clamp(whole("val"), 1, kBiggestFixedDamage))
                       : static_cast<float>(value * 100);
        default:
            return static_cast<float>(value);
    }
}

void DropBlockSkillNode::invoke(CharacterNode* performer) {
    const BlockType type = BlockUtility::getBlockType(text("block_type"));
    const auto values = readValues(), weights = getSerialSkillParams("weight");
    const string owner = text("cp_drop_target", "active_unit");
    int ownerIndex = 0;  // the unit in front
    if (owner == "random") {
        ownerIndex = -1;
    } else if (!owner.empty() && owner != "active_unit" && performer) {
        ownerIndex = performer->getIndex();
    }
    int shortest = whole("min_time_count"), longest = whole("max_time_count");
    if (type == BlockType::Damage && text("damage_type") == "fix") shortest = 1;
    if (type == BlockType::Poison && values.size() > 1) {
        longest = std::clamp(std::atoi(values[1].c_str()), 1, kLongestPoison);
    }
    giveStatus(performer, PuzzleNode::getInstance(), [&](Model& status) {
        if (values.size() == weights.size()) {
            status.SetValue("vals", convertSerialParamAsString(values));
            status.SetValue("weights", convertSerialParamAsString(weights));
        }
        status.SetValue("block_type", text("block_type"));
        status.SetValue("color", text("color"));
        status.SetValue("val", adjustVal(type));
        status.SetValue("rate", real("rate"));
        status.SetValue("add_index", whole("add_index"));
        status.SetValue("cp_drop_target", ownerIndex);
        status.SetValue("option", text("block_color"));
        status.SetValue("min_time_count", shortest);
        status.SetValue("max_time_count", longest);
        status.SetValue("count", whole("frozen_count"));
        status.SetValue("animation", getAnimationId(""));
        if (!has("max_count")) return;
        status.SetValue("max_count", whole("max_count"));
        status.SetValue("default_max_count", whole("max_count"));
        status.SetValue("default_rate", real("rate"));
    });
    sendPartyEnhanceEffectMessage(performer);
}

DropBlockSkillNode::Parameters DropBlockSkillNode::getParameters() const {
    using namespace SkillDescription;
    using Define = SkillParameterDefine;
    return parameters(
        IntegerParameter("turn", true, -1), FloatParameter("rate", true, 0.01f, 1),
        FloatParameter("val", false, 0), SelectableParameter("color", true, Define::getBlockColorParam(true)),
        SelectableParameter("block_color", false, Define::getBlockColorParam(false)),
        SelectableParameter("block_type", true,
                            {"crash", "crack_bomb", "time_bomb", "fix_time_bomb", "jammer", "color_jammer",
                             "color_break", "normal", "damage", "magnet", "hacking", "poison", "worm"}),
        SelectableParameter("damage_type", false, {"fix", "ratio"}),
        IntegerParameter("min_time_count", false, 0), IntegerParameter("max_time_count", false, 0),
        SelectableParameter(
            "animation", false,
            {"color_break_influence04", "bomb_influence04", "crash_influence04", "jammer_influence04",
             "time_bomb_influence04", "damage_influence04", "drop_poison", "drop_hacking", "drop_worm"}),
        SelectableParameter("cp_drop_target", false, {"active_unit", "invoker", "random"}),
        IntegerParameter("add_index", false, -1, 1), IntegerParameter("max_count", false, 1),
        IntegerParameter("val01", false, 0), IntegerParameter("val02", false, 0),
        FloatParameter("weight01", false, 0, 1), FloatParameter("weight02", false, 0, 1));
}

void DropBlockSkillNode::checkText() const {
    constexpr float kSpecialCrash = 12;
    const string type = text("block_type");
    const bool isLimited = whole("max_count") != 0;
    if (type == "crash" && real("val") >= kSpecialCrash && !isLimited) {
        throw string("エラー: SCPはmax_countを1以上で設定しください");
    }
    if (type == "color_break" && !isLimited) {
        throw string("エラー: カラーブレイクパネルはmax_countを1以上で設定しください");
    }
    if (type != "poison" && !has("val")) throw string("エラー:valを指定してください");
    if (type == "poison" && (!has("val01") || !has("val02"))) {
        throw string("エラー:valList01, valList02を指定してください");
    }
}

string DropBlockSkillNode::getDescription(SkillCategory category) const {
    using Encode = SkillDescriptionEncode;
    checkText();
    if (category == SkillCategory::Crash) throw Encode::unsupportedCrashSkill;
    const string type = text("block_type"), damageType = text("damage_type"), color = text("color");
    const int turn = whole("turn"), most = whole("max_count");
    const float rate = real("rate");
    if (has("damage_type") && type != "damage") {
        throw string(
            "エラー: ダメージパネルに固定値を指定する場合は、block_typeにdamage以外を設定しないで下さい");
    }
    const string value = Encode::encodeBlockValue(real("val"), type, damageType),
                 block = Encode::encodeBlock(text("block_color"), type, 0);
    if (category == SkillCategory::Unit) {
        const string panels =
            value + Encode::encodeDropBlockCrashTarget(type, text("cp_drop_target"), whole("add_index")) +
            block;
        string description = Encode::encodeTurn(turn, true);
        if (rate < 1) description += rate < 0.12f ? "低確率で" : "確率で";
        if (most != 0) description += "最大" + std::to_string(most) + "個";
        if (color == "block_all") return description + panels + "パネルをドロップ";
        return description + Encode::encodeBlockColor(color, "") + "パネルを" + panels + "パネルでドロップ";
    }
    if (type == "time_bomb") throw string("エラー:割合ダメージの時限式ダメージパネルが指定されています");
    if (type == "damage" && damageType != "fix") {
        throw string("エラー:割合ダメージのダメージパネルが指定されています");
    }
    const string chance = Encode::encodeInvokeRate(rate);
    const bool breaksEarly = chance.find("確率で") != string::npos;
    return Encode::encodeTurn(turn, false) + chance + (breaksEarly ? "\n" : "") +
           Encode::encodeBlockColor(color, "") + "パネルが" + (breaksEarly ? "" : "\n") + value + block +
           "パネルとしてドロップ" + (most >= 1 ? "(最大" + std::to_string(most) + "個)" : "");
}

}  // namespace Battle
