/*
 * Raises fallen enemies with a share of their own maximum hit points. canInvokeSkill and invoke
 * both build on getResurrectionTargetList, which narrows the dead enemies of the floor down by the
 * target text. The draws come from the shared Battle generator, so their number and order matter
 * to whatever draws from it next. invoke raises the targets one by one and sends one message with
 * a record for each.
 */
#include "Classes/Battle/Common/Skill/Heal/EnemyResurrectionSkillNode.h"

#include "Classes/Battle/Common/Damage/Arithmetic.h"
#include "Classes/Battle/Common/Damage/DamageInfo.h"
#include "Classes/Battle/Common/Damage/DamageMessage.h"
#include "Classes/Battle/Common/Damage/Surroundings.h"
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/models/Battle/RandomGenerator.h"
#include "libs/Quorvane/Text/StringUtil.h"
#include "libs/framework/Battle/Message.h"

namespace Battle {

std::vector<EnemyNode*> EnemyResurrectionSkillNode::getDeadEnemyList() {
    std::vector<EnemyNode*> enemies = currentEnemies();
    // remove_if keeps the order of those that stay, so a drawn place means the same enemy wherever
    // the floor is the same.
    enemies.erase(std::remove_if(enemies.begin(), enemies.end(),
                                 [](const EnemyNode* enemy) { return enemy->isAlive(); }),
                  enemies.end());
    return enemies;
}

std::vector<EnemyNode*> EnemyResurrectionSkillNode::getResurrectionTargetList() const {
    std::vector<EnemyNode*> dead = getDeadEnemyList();
    const std::string target = text("target");
    // Nobody dead ends it here, before a draw from an empty range.
    if (dead.empty() || target == "enemy_all") return dead;
    if (target == "enemy_one") {
        // The place is used as an index unchecked: with three dead enemies it has to be 0, 1 or 2.
        const int place =
            RandomGenerator::getInstance(RandomKey::Battle)->getRandomInt(static_cast<int>(dead.size()));
        return {dead[static_cast<std::size_t>(place)]};
    }
    std::vector<EnemyNode*> chosen;
    // For "id_1001/index_2" the first selector splits into "id" and 1001 and takes all the dead
    // with that unit id; the second takes those with index 2. The result follows the order of the
    // selectors.
    for (const std::string& selector : Quorvane::StringUtil::split(target, "/")) {
        const auto parts = Quorvane::StringUtil::split(selector, "_");
        if (parts.size() < 2) continue;
        const int number = std::atoi(parts[1].c_str());
        for (EnemyNode* enemy : dead) {
            const bool matches = (parts[0] == "id" && enemy->getUnitId() == number) ||
                                 (parts[0] == "index" && enemy->getIndex() == number);
            // An enemy that fits two selectors is taken once, or it would be raised and recorded
            // twice.
            if (matches && std::find(chosen.begin(), chosen.end(), enemy) == chosen.end())
                chosen.push_back(enemy);
        }
    }
    return chosen;
}

// In the real choice this draws, as all players' devices do; a preview must not.
bool EnemyResurrectionSkillNode::canInvokeSkill(CharacterNode* performer) {
    const auto* enemy = dynamic_cast<EnemyNode*>(performer);
    const bool isPreview = enemy && enemy->isPreviewingSkill();
    // For "enemy_one" a preview asks just whether anyone is dead, which gives the same answer
    // without moving the generator. The pick of the other branch is thrown away: invoke draws
    // again and may get another enemy.
    return isPreview && text("target") == "enemy_one" ? !getDeadEnemyList().empty()
                                                      : !getResurrectionTargetList().empty();
}

void EnemyResurrectionSkillNode::invoke(CharacterNode* performer) {
    if (!dynamic_cast<EnemyNode*>(performer)) return;
    const float share = real("val"), rate = real("rate", -1);
    std::vector<DamageInfo> records;
    for (EnemyNode* enemy : getResurrectionTargetList()) {
        DamageInfo record;
        record.invoker = performer;
        record.target = enemy;
        record.value = -1;  // it stays dead
        record.animationId = getAnimationId("");
        // Without a rate, real gives -1, so the first test holds and nothing is drawn. With 0.3, a
        // draw of 0.25 raises the enemy and one of 0.8 leaves it dead. Each target has its own
        // draw.
        if (rate <= 0 || RandomGenerator::getInstance(RandomKey::Battle)->getRandomDouble() <= rate) {
            enemy->resurrection();
            // A maximum of 8000 with a val of 0.25 comes back with 2000.
            record.value = Arithmetic::truncate(static_cast<float>(enemy->getMaxHp()) * share);
            enemy->heal(record.value);
        }
        // Failed attempts are recorded as well, so the receiver can tell them by their value of
        // -1.
        records.push_back(std::move(record));
    }
    if (records.empty()) return;
    auto* message = new Message(MessageType::EnemyResurrection);
    message->SetValue(MessageParameter::DamageInfos, std::move(records));
    publishMessage(message);
}

EnemyResurrectionSkillNode::Parameters EnemyResurrectionSkillNode::getParameters() const {
    using namespace SkillDescription;
    return parameters(StringParameter("target", true), FloatParameter("val", true, 0, 1),
                      FloatParameter("rate", false, 0, 1),
                      SelectableParameter("animation", false, {"enemy_resurrection"}));
}

std::string EnemyResurrectionSkillNode::getDescription(SkillCategory category) const {
    SkillDescriptionEncode::allowOnly(SkillCategory::Enemy, category);
    const std::string target = text("target");
    if (target.empty()) return "";
    if (target != "enemy_all" && target != "enemy_one") {
        for (const std::string& selector : Quorvane::StringUtil::split(target, "/")) {
            const auto parts = Quorvane::StringUtil::split(selector, "_");
            // "index_2" passes; "id_x" and a selector without an underscore throw. Which word
            // stands before the number isn't checked here.
            if (parts.size() < 2 || parts[1].empty() ||
                parts[1].find_first_not_of("0123456789") != std::string::npos) {
                throw std::string(
                    "エラー: enemy_allかenemy_all、もしくはエネミーID(複数指定可)を入力してください");
            }
        }
    }
    return "エネミーが復活";
}

}  // namespace Battle
