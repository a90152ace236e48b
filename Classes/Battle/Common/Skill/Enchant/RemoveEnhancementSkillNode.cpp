/*
 * Finds statuses that skills have put on the targets, deletes all of them or a number of random
 * draws, and then tells the display. invoke() collects the matches through findNodes() into one
 * list per character and one shared list, and both ways of removal end in deleteStatusNode(),
 * which handles the side effects of losing a status. The lists are filled before anything is
 * deleted, and a drawn status leaves its list at once, so that no later draw meets a deleted one.
 * Messages go out last, when the statuses are already gone.
 */
#include "Classes/Battle/Common/Skill/Enchant/RemoveEnhancementSkillNode.h"

#include "Classes/Battle/Common/Damage/DamageInfo.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Skill/TargetingStrategy.h"
#include "Classes/Battle/Common/Status/Enhance/ExtraTapStatusNode.h"
#include "Classes/Battle/Common/Status/Look/TransformStatusNode.h"
#include "Classes/Battle/Common/Status/StatusUtility.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/models/Battle/RandomGenerator.h"
#include "libs/framework/Battle/DefaultManager.h"
#include "libs/framework/Battle/Message.h"
#include "libs/framework/Battle/Model/Model.h"

namespace Battle {

// Looks through the node's status children and returns those that pass every filter. It deletes
// nothing, and the result holds plain pointers that are good only until the statuses are deleted.
std::vector<StatusNodeBase*> RemoveEnhancementSkillNode::findNodes(NodeBase* node, std::string targetEffect,
                                                                   std::string targetType,
                                                                   std::string status) {
    auto isMeant = [&](StatusNodeBase* each) {
        const std::string effect = each->getEffect();
        // Statuses that didn't come from a skill stay, whatever the other words ask for.
        if (each->getSkillKindType() != StatusNodeBase::Skill) return false;
        // These three are kept even when "all" is asked for.
        if (effect == "charge_panel" || effect == "poison" || effect == "guts") return false;
        if (targetEffect != "all" && effect != targetEffect) return false;
        // Only "buff" and "debuff" narrow the choice; "all", or another word, lets both kinds
        // through.
        if (targetType == "buff" && each->getStatusType() != StatusNodeBase::Buff) return false;
        if (targetType == "debuff" && each->getStatusType() != StatusNodeBase::Debuff) return false;
        // The last filter applies only if a status word is given. With "enhance", "debuff" and
        // "attack", a skill's enhance debuff still has to match "attack" here.
        return status.empty() || StatusUtility::isMatchTargetEffect(each, targetEffect, status);
    };
    std::vector<StatusNodeBase*> found;
    for (auto* each : node->GetChildren<StatusNodeBase>()) {
        if (isMeant(each)) found.push_back(each);
    }
    return found;
}

void RemoveEnhancementSkillNode::invoke(CharacterNode* performer) {
    const std::string target = text("target"), animation = text("animation");
    auto nodes = TargetingStrategy::findSkillTargets(performer, target, false, false, false);
    // Without a target, nothing is drawn and no message is sent.
    if (nodes.empty()) return;
    // The first target decides for all of them which side's status message is sent at the end.
    const bool isOnUnits = dynamic_cast<UnitNode*>(nodes[0]);
    // Only "unit_all" also reaches statuses that hang on the party or the board. They are added
    // behind the units, so the first node is still a unit or enemy that was aimed at.
    if (target == "unit_all") {
        nodes.push_back(PartyNode::ofBattle());
        if (NodeBase* board = BattleNode::getInstance()->getPuzzleNode()) nodes.push_back(board);
    }

    std::vector<std::vector<StatusNodeBase*>> ofCharacters;
    std::vector<StatusNodeBase*> shared;  // party and board
    for (NodeBase* node : nodes) {
        auto found = findNodes(node, text("target_effect"), text("target_type", "all"), text("status"));
        // Each character keeps a list of its own, even an empty one, because a draw takes one
        // status from each. What was found on other nodes goes into one common list.
        if (dynamic_cast<CharacterNode*>(node)) {
            ofCharacters.push_back(std::move(found));
        } else {
            shared.insert(shared.end(), found.begin(), found.end());
        }
    }
    const int count = whole("count", -1);
    // A missing "count" reads as -1, and 0 counts as "all" too. The drawing loop below then makes
    // no pass, so the pointers left in the lists aren't used again.
    if (count < 1) {
        for (const auto& statuses : ofCharacters) {
            for (StatusNodeBase* status : statuses) deleteStatusNode(status);
        }
        for (StatusNodeBase* status : shared) deleteStatusNode(status);
    }
    // One draw takes a status of the party or the board, or one from each character.
    constexpr int kSharedWeight = 4;
    // With two and one statuses on two characters and one shared, own is 3 and weight is 3 + 4 * 1
    // = 7. A number from 0 to 2 takes one status from each character, 3 to 6 takes the shared one.
    // After the first case own is 1 and weight 5. A single draw can thus remove several statuses.
    for (int draws = 0; draws < count; ++draws) {
        int own = 0;
        // Counted anew for each draw, since the draw before has shortened the lists.
        for (const auto& statuses : ofCharacters) own += static_cast<int>(statuses.size());
        const int weight = own + kSharedWeight * static_cast<int>(shared.size());
        // Ends early once everything is gone, which also keeps the generator from being asked for
        // a number out of none.
        if (weight == 0) break;
        // With no shared statuses weight equals own, so the number stays below own and the
        // characters are served. With only shared ones own is 0, and the shared list is always
        // taken.
        if (RandomGenerator::getInstance(RandomKey::Battle)->getRandomInt(weight) >= own) {
            removeStatusAtRandom(shared);
        } else {
            // A character whose list has run out is passed over, while the others still lose one
            // each.
            for (auto& statuses : ofCharacters) removeStatusAtRandom(statuses);
        }
    }

    auto* message = new Message(MessageType::RemoveEnhancement);
    // Without an animation, the change of status is posted for the side of the first target, and
    // the removal message goes out with no records.
    if (animation.empty()) {
        GetManager()->PostMessage(
            new Message(isOnUnits ? MessageType::PartyStatusChanged : MessageType::EnemyStatusChanged));
    } else {
        std::vector<DamageInfo> records;
        // One record per character. Party and board are among the nodes but aren't characters, so
        // the cast gives null and they get no record.
        for (NodeBase* node : nodes) {
            DamageInfo record;
            record.invoker = performer;
            record.target = dynamic_cast<CharacterNode*>(node);
            record.animationId = animation;
            if (record.target) records.push_back(std::move(record));
        }
        message->SetValue(MessageParameter::DamageInfos, std::move(records));
    }
    publishMessage(message);
    // Posted after every removal, whether or not an extra tap was among the statuses.
    GetManager()->PostMessage(new Message(MessageType::TapCountChanged));
}

// Deletes one status of the list, each with the same chance, and takes its entry out. Returns
// whether there was one.
bool RemoveEnhancementSkillNode::removeStatusAtRandom(std::vector<StatusNodeBase*>& list) {
    // Leaves before the generator is called, so an empty list uses up no number of the battle's
    // random stream.
    if (list.empty()) return false;
    const int place =
        RandomGenerator::getInstance(RandomKey::Battle)->getRandomInt(static_cast<int>(list.size()));
    deleteStatusNode(list[static_cast<std::size_t>(place)]);
    // The pointer must go along with its status: later draws count and index this same list.
    list.erase(list.begin() + place);
    return true;
}

// Takes off one status and puts right what depended on it. A transformation isn't deleted here but
// asked to cancel itself; the others are deleted at once.
void RemoveEnhancementSkillNode::deleteStatusNode(StatusNodeBase* status) {
    // It turns its unit back first.
    if (auto* transformation = dynamic_cast<TransformStatusNode*>(status))
        return transformation->sendTranformCancel();
    // Both questions have to be asked before the deletion, as the status can't be used after it.
    const bool isExtraTap = dynamic_cast<ExtraTapStatusNode*>(status);
    const bool isBackground = status->getEffect() == "set_background";
    status->deleteNodeImmediately();
    if (isExtraTap) {
        UnitNode* unit = PartyNode::currentUnit();
        // Compared after the deletion, so that the maximum no longer includes the extra tap. A
        // unit with 5 taps and a maximum of 3 goes down to 3; one with 2 keeps them. There may be
        // no current unit.
        if (unit && unit->getCurrentTapCount() > unit->getMaxTapCount())
            unit->setTapCount(unit->getMaxTapCount());
    } else if (isBackground) {
        publishMessage(new Message(MessageType::ChangeBackground));
    }
}

RemoveEnhancementSkillNode::Parameters RemoveEnhancementSkillNode::getParameters() const {
    using namespace SkillDescription;
    // "myself" is taken out of the usual unit targets. The effects that findNodes() always keeps
    // ("charge_panel", "poison", "guts") aren't on offer either.
    return parameters(
        SelectableParameter(
            "target", true,
            SkillParameterDefine::without(SkillParameterDefine::getUnitTargetParam(), {"myself"}), true),
        SelectableParameter("target_effect", true,
                            {"all",
                             "enhance",
                             "reduction",
                             "tolerance",
                             "counter_new",
                             "counter",
                             "enhance_crash",
                             "regenerate",
                             "change_panel_ratio",
                             "drop_block",
                             "enemy_enhance",
                             "time_limit",
                             "dark",
                             "degrade_crash",
                             "invalidate_change_block",
                             "enhance_block",
                             "sleep",
                             "hungup",
                             "virus",
                             "hacking",
                             "dis_heart",
                             "dis_panel",
                             "crash_condition",
                             "attack_command",
                             "enhance_attack_command",
                             "change_bomb_range",
                             "invalidate_dis_panel",
                             "invalidate_crash_panel",
                             "panel_break",
                             "damage_up",
                             "freq_sp_turn",
                             "ability_lock",
                             "multicolor_chain",
                             "drop_freeze",
                             "hungup_fever",
                             "dimension_shield",
                             "enemy_counter",
                             "dis_bomb",
                             "change_attribute"}),
        SelectableParameter("target_type", false, {"all", "buff", "debuff"}),
        SelectableParameter(
            "status", false,
            {"attack", "defense",   "action",     "red",         "blue",         "green",       "yellow",
             "heal",   "block_red", "block_blue", "block_green", "block_yellow", "block_heart", "virus",
             "sleep",  "hungup",    "hacking",    "crack_bomb",  "crash",        "jammer",      "time_bomb"}),
        IntegerParameter("count", false, -1), SelectableParameter("animation", false, {"frozen_wave"}));
}

// Builds the phrase from the optional kind, the effect, "の", the word for buff or debuff, and the
// closing "効果を解除".
std::string RemoveEnhancementSkillNode::getDescription(SkillCategory category) const {
    using Encode = SkillDescriptionEncode;
    Encode::allowOnly(SkillCategory::Enemy, category);
    const std::string effect = text("target_effect"), type = text("target_type", "all");
    std::string kind;
    // Only for these four effects does the text name the "status" word; for others it plays no
    // part in the description.
    if (effect == "enhance_block" || effect == "change_attribute" || effect == "dis_panel" ||
        effect == "dis_bomb") {
        kind = Encode::encodeRemoveEnhanceStatus(text("status"));
    }
    const std::string phrase = kind + Encode::encodeRemoveEnhanceTargetEffect(effect, type) + "の";
    // "enhance_block" goes without the word for buff or debuff.
    return phrase + (effect == "enhance_block" ? "" : Encode::encodeRemoveEnhanceTargetType(type)) +
           "効果を解除";
}

}  // namespace Battle
