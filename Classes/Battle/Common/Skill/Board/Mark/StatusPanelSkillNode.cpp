/*
 * Gives each target one status for every allowed pair of panel type and colour, and in it stores
 * who gains, what is changed, by how much and for how long. Before the loops the lists of types
 * and colours are widened, because jammers with and without a colour are separate types. isKind
 * then removes the pairs that cannot exist. Afterwards the enhance effect message and a message
 * with the widened lists are sent.
 */
#include "Classes/Battle/Common/Skill/Board/Mark/StatusPanelSkillNode.h"

#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Status/StatusMessage.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Unit/CharacterNode.h"
#include "libs/framework/Battle/DefaultManager.h"
#include "libs/framework/Battle/Message.h"

namespace Battle {
namespace {

constexpr char kNoColor[] = "nothing", kJammer[] = "jammer", kColorJammer[] = "color_jammer";

// Both words mean the full set of colours to this skill.
bool isAnyColor(const std::string& word) {
    return word == "all_color" || word == "block_all";
}

// Jammers without a colour are a kind of their own.
bool isKind(const std::string& type, const std::string& color) {
    // "jammer" goes only with "nothing", and "color_jammer" with anything but "nothing". Other
    // types accept every colour word, also "nothing".
    if (type == kJammer) return color == kNoColor;
    return type != kColorJammer || color != kNoColor;
}

}  // namespace

void StatusPanelSkillNode::invoke(CharacterNode* performer) {
    auto types = getSerialSkillParams("block_type"), colors = getSerialSkillParams("color");
    // Without a colour the list still needs one entry, or the inner loop would not run and no
    // status would be given.
    if (colors.empty()) {
        colors = {kNoColor};
    } else {
        // Read before the list grows. Only the first type decides, so a "jammer" further back does
        // not add the coloured type.
        const bool areJammers = !types.empty() && types.front() == kJammer;
        // With color "block_red" plain jammers drop out in isKind, and this added type is what
        // carries the colour.
        if (areJammers) types.emplace_back(kColorJammer);
        if (isAnyColor(colors.front())) {
            colors = {"block_red", "block_green", "block_blue", "block_yellow", "block_heart"};
            // All colours of jammers include those without one. Two types and six colour words
            // make 12 pairs, of which isKind keeps 1 + 5 = 6 for each target.
            if (areJammers) colors.emplace(colors.begin(), kNoColor);
        }
    }
    // Without "buff_target" the gain goes to the same units that "target" names.
    const std::string gains = text("buff_target", text("target")), what = text("status", "attack");
    const int turns = whole("turn", 1);
    const auto targets = findTargets(performer);
    for (NodeBase* target : targets) {
        for (const std::string& type : types) {
            for (const std::string& color : colors) {
                if (!isKind(type, color)) continue;
                // Captures by reference, so it must run before this pass of the loops ends.
                giveStatus(performer, target, [&](Model& status) {
                    status.SetValue("target", gains);
                    status.SetValue("block_type", type);
                    status.SetValue("color", color);
                    status.SetValue("turn", turns);
                    status.SetValue("status", what);
                    // Falls back to the turns: turn 3 without "option" gives count 3, and option 1
                    // gives count 1.
                    status.SetValue("count", whole("option", turns));  // of what a panel gives
                    status.SetValue("val", real("val"));
                    status.SetValue("calc", text("calc", "add"));
                    // "myself" alone does not say which unit is meant, so the performer's index
                    // goes along. For other words this key is not set here.
                    if (gains == "myself") status.SetValue("add_index", performer->getIndex());
                    status.SetValue("animation", text("buff_animation"));
                });
            }
        }
    }
    sendEnhanceEffectMessage(performer, targets);

    auto* message = new Message(MessageType::StatusPanel);
    message->SetValue("targets", targets);
    message->SetValue(MessageParameter::Animation, "");
    // The message has the two lists, not the pairs, so it can name combinations that isKind left
    // out, such as "jammer" with "block_red".
    message->SetValue("block_type", types);
    message->SetValue("color", colors);
    message->SetValue(MessageParameter::Status, what);
    message->SetValue("val", real("val"));
    GetManager()->PostMessage(message);
}

StatusPanelSkillNode::Parameters StatusPanelSkillNode::getParameters() const {
    using namespace SkillDescription;
    const auto units = SkillParameterDefine::getUnitTargetParam();
    return parameters(SelectableParameter("target", true, units, true),
                      SelectableParameter("block_type", true,
                                          {"crash", "crack_bomb", "time_bomb", "jammer", "normal", "damage"}),
                      IntegerParameter("turn", false, -1),
                      SelectableParameter("color01", true, SkillParameterDefine::getMultiColorParam()),
                      SelectableParameter("status", false, {"attack", "defense", "heal"}),
                      SelectableParameter("buff_target", false, units, true),
                      IntegerParameter("option", false, -1), FloatParameter("val", true),
                      SelectableParameter("calc", false, {"add", "mul"}),
                      SelectableParameter("buff_animation", false,
                                          {"degrade_unit_all_heal", "attack_break01", "attack_break02",
                                           "attack_break03", "attack_break04", "guard_break01",
                                           "guard_break02", "guard_break03", "guard_break04"}));
}

std::string StatusPanelSkillNode::getDescription(SkillCategory category) const {
    using Encode = SkillDescriptionEncode;
    // Crash skills are refused first, then "myself" for enemies. Both leave by a throw, before any
    // text is built.
    if (category == SkillCategory::Crash) throw Encode::unsupportedCrashSkill;
    const bool isEnemy = category == SkillCategory::Enemy;
    const std::string target = text("target");
    if (isEnemy && target == "myself") {
        throw std::string("エラー: エネミースキルでは、myselfは設定できない");
    }
    // The sign of "val" picks the last word: -10 gives "弱化", while 0 and more give "強化".
    return Encode::encodeCommonTargetDescription(target) + "に" +
           Encode::encodeTurn(whole("turn", 1), !isEnemy) +
           Encode::encodeBlockColor(getSerialSkillParams("color"), "", "") + getBlockTargetDescription() +
           "パネルのステータス" + (real("val") < 0 ? "弱化" : "強化");
}

// The listed types have no use in this skill and end in a throw, even though the text calls itself
// a warning. All others go on to encodeBlockType.
std::string StatusPanelSkillNode::getBlockTargetDescription() const {
    const std::string type = text("block_type");
    for (const char* useless : {"paint", "magnet", "durable", "charge", "color_break", "block_all"}) {
        if (type != useless) continue;
        throw "警告: block_typeに[" + (type == "magnet" ? "mgnet" : type) + "]を指定しても意味がありません";
    }
    return SkillDescriptionEncode::encodeBlockType(type);
}

}  // namespace Battle
