/*
 * Gives each target a separate status for each panel type, each colour and, if set, one panel
 * state, then sends the enhance effect message and a message with the whole choice. A status names
 * just one of these three and fills the other two with neutral words, so types and colours add up
 * and are not paired. "starting_block" goes into every status as "option" and also decides the
 * name of the effect in the description.
 */
#include "Classes/Battle/Common/Skill/Board/MulticolorChainSkillNode.h"

#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Unit/CharacterNode.h"
#include "libs/framework/Battle/DefaultManager.h"
#include "libs/framework/Battle/Message.h"

namespace Battle {

using Names = std::vector<std::string>;

void MulticolorChainSkillNode::invoke(CharacterNode* performer) {
    constexpr const char *kNoColor = "nothing", *kNoType = "unKnown", *kNoState = "normal";
    const std::string start = text("starting_block", "nothing"), state = text("block_status", kNoState);
    Names colors = getSerialSkillParams("color");
    const Names types = getSerialSkillParams("block_type");
    // Only the first entry is tested. The five names replace the whole list, hearts included.
    if (!colors.empty() && colors[0] == "all_color") {
        colors = {"block_red", "block_green", "block_blue", "block_yellow", "block_heart"};
    }
    const auto targets = findTargets(performer);
    for (NodeBase* target : targets) {
        // Writes one status for the current target. It refers to the loop variable and other
        // locals, so it is of use only inside this pass of the loop.
        auto give = [&](const std::string& color, const std::string& type, const std::string& ofState) {
            giveStatus(performer, target, [&](Model& status) {
                status.SetValue("turn", whole("turn", 1));
                status.SetValue("option", start);
                status.SetValue("color", color);
                status.SetValue("block_type", type);
                status.SetValue("status", ofState);
            });
        };
        // Type "jammer" with red and blue gives 1 + 2 = 3 statuses for each target, not one for
        // each pair.
        for (const std::string& type : types) {
            if (type != "unknown") give(kNoColor, type, kNoState);
        }
        // An entry "nothing" stands for no colour, so it must not become a status.
        for (const std::string& color : colors) {
            if (color != kNoColor) give(color, kNoType, kNoState);
        }
        // "normal" is the default and means that no state was asked for. Any other state adds one
        // more status.
        if (state != kNoState) give(kNoColor, kNoType, state);
    }
    sendEnhanceEffectMessage(performer, targets);

    auto* message = new Message(MessageType::MulticolorChain);
    message->SetValue(MessageParameter::Animation, text("animation"));
    message->SetValue("option", start);
    // An empty list is replaced by one neutral word, so the message has at least one entry for
    // colours and for types. The loops above use the lists as they are, and an empty one gives no
    // status.
    message->SetValue("color", colors.empty() ? Names{"nothing"} : colors);
    message->SetValue("block_type", types.empty() ? Names{"unknown"} : types);
    message->SetValue(MessageParameter::Status, state);
    GetManager()->PostMessage(message);
}

MulticolorChainSkillNode::Parameters MulticolorChainSkillNode::getParameters() const {
    using namespace SkillDescription;
    // The five colours and "starting_block" all take their words from the same list.
    const auto color = [](const char* key) {
        return SelectableParameter(key, false, SkillParameterDefine::getMultiColorParam());
    };
    return parameters(SelectableParameter("target", true, SkillParameterDefine::getUnitTargetParam(), true),
                      IntegerParameter("turn", true, -1), color("starting_block"), color("color01"),
                      color("color02"), color("color03"), color("color04"), color("color05"),
                      SelectableParameter("block_type", false, {"jammer", "damage", "time_bomb", "hacking"}),
                      SelectableParameter("animation", true, {"chain_all", "chain_oneway"}));
}

std::string MulticolorChainSkillNode::getDescription(SkillCategory category) const {
    using Encode = SkillDescriptionEncode;
    if (category == SkillCategory::Crash) throw Encode::unsupportedCrashSkill;
    const Names colors = getSerialSkillParams("color");
    const std::string type = text("block_type");
    // At least one of colour and type is needed. The test is made here and not in invoke, which
    // would give no status for them but still send its messages.
    if (type.empty() && colors.empty()) {
        throw std::string("エラー: チェインさせたい色、または種類を指定してください(両方可)");
    }
    std::string panels;
    if (!colors.empty()) panels += Encode::encodeBlockColor(colors, "色", "") + "パネル";
    // The symbol belongs only between two parts. Red with "jammer" gives the red word, "パネル", the
    // symbol, the jammer word and "パネル"; colours alone give no symbol.
    if (!colors.empty() && !type.empty()) panels += Encode::connectSymbol;
    if (!type.empty()) panels += Encode::encodeBlockType(type) + "パネル";
    // "starting_block" counts as set by being there, whatever its word, and turns "マルチチェイン" into
    // "アクセルチェイン".
    return Encode::encodeTurn(whole("turn"), true) + Encode::encodeUnitTarget(text("target")) + "ユニットに" +
           panels + "の" + (has("starting_block") ? "アクセルチェイン" : "マルチチェイン") + "効果付与";
}

}  // namespace Battle
