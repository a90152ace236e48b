/*
 * Turns hits into number labels over an enemy and keeps them apart. Damage other than a skill's
 * goes to a label found by attacker, attribute and kind, or to a new line in the stack; a skill's
 * hit gets a label of its own that leaves after its timeline ends. The labels are children of this
 * node, while labels and stacked hold plain pointers to them, so an entry has to go before its
 * label does.
 */
#include "Classes/Battle/View/Enemy/PluralEnemyDamageLabel.h"

#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/View/Enemy/EnemyDamageLabel.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/runtime/Director.h"

#include <algorithm>

namespace {

// Around the middle: the numbers above the buttons, the top one's word below the log's.
constexpr float kFirstLine = -60, kLineHeight = 36, kLowestLine = -80, kHighestLine = 14;

void removeAfter(engine::Node* label, float seconds) {
    label->runAction(
        engine::Sequence::create(engine::DelayTime::create(seconds), engine::RemoveSelf::create()));
}

// How far aside a number has to go that would be cut off at the screen's edge.
float wayOntoScreen(const EnemyDamageLabel* label, float growth) {
    constexpr float kMargin = 15;
    const float width = engine::Director::getInstance()->getWinSize().width;
    // The result is added to x. On a screen 640 wide, a number 200 wide with growth 1.3 needs 145
    // on either side: at x = 100 it moves by 45, at x = 600 by -105.
    const float half = std::min(width, label->getNumberWidth() * growth) / 2 + kMargin;
    const float x = label->getParent()->convertToWorldSpace(label->getPosition()).x;
    if (x >= half && x <= width - half) return 0;
    return x < width / 2 ? half - x : width - half - x;
}

}  // namespace

PluralEnemyDamageLabel* PluralEnemyDamageLabel::create(Size enemy) {
    return engine::make<PluralEnemyDamageLabel>(enemy);
}

bool PluralEnemyDamageLabel::init(Size enemy) {
    enemySize = enemy;
    return Node::init();
}

EnemyDamageLabel* PluralEnemyDamageLabel::addLabel(Vec2 position, const PluralLabelInfo& info) {
    EnemyDamageLabel* label = EnemyDamageLabel::create();
    label->setVisible(true);
    label->setPosition(position);
    addChild(label);
    labels[info.attacker].push_back({label, info.attacker, info.attribute, info.damageType});
    return label;
}

void PluralEnemyDamageLabel::addDamage(long long damage, int attacker, int damageType, int attribute,
                                       bool isLastHit, CharacterUtility::AttributeAffinity affinity,
                                       bool isKiller, bool isDamageUp, int reserved, bool isExtraDamage) {
    Battle::UnitNode* current = Battle::PartyNode::currentUnit();
    const bool isOther = !current || current->getIndex() != attacker;
    auto& own = labels[attacker];
    const PluralLabelInfo info{nullptr, attacker, attribute, damageType};
    EnemyDamageLabel* label = nullptr;
    if (damageType != EnemyDamageLabel::SkillDamage) {
        auto found = std::find_if(own.begin(), own.end(), [&](const PluralLabelInfo& one) {
            return one.attribute == attribute && one.damageType == damageType;
        });
        if (found != own.end())
            label = found->label;
        else
            stack(label = addLabel({}, info));
    } else {
        Vec2 place;
        if (!stacked.empty()) {
            const float side = attacker == 2 || attacker == 3 ? 1.0f : -1.0f;
            // Attackers 2 and 3 go to the right, the others to the left; odd ones stand lower. For
            // an enemy of 200 by 100, attacker 3 gets (70, 10) and attacker 0 gets (-70, 50).
            place = {enemySize.width * 0.35f * side, enemySize.height * (attacker % 2 != 0 ? 0.1f : 0.5f)};
        }
        label = addLabel(place, info);
        reserved = -1;
        label->setTimeLineEndCallback(
            [this, attacker](EnemyDamageLabel* ended) { removeSkillLabel(attacker, ended); });
        if (isExtraDamage) return label->addExtraDamage(damage);
    }
    label->addDamage(damage, attribute, isLastHit, affinity, isKiller, isDamageUp, reserved, damageType,
                     isOther);
    // stacked isn't empty when back() is read: the label was either just stacked or found, and
    // clear() empties both lists together.
    if (damageType != EnemyDamageLabel::SkillDamage && label != stacked.back()) label->hideWords();
    constexpr float kLastHitGrowth = 1.3f;
    if (damageType != EnemyDamageLabel::SkillDamage || stacked.empty()) {
        label->setPositionX(label->getPositionX() + wayOntoScreen(label, kLastHitGrowth));
    } else if (const float way = wayOntoScreen(label, 1); way != 0) {
        // Beside the others there is no room: it stands over them.
        const float height = stacked.back()->getPositionY() + kLineHeight;
        label->setPosition(label->getPositionX() + way, std::max(label->getPositionY(), height));
    }
}

// The new line stands on the others, which make room for it. Only the top one has room for words.
void PluralEnemyDamageLabel::stack(EnemyDamageLabel* label) {
    if (!stacked.empty()) stacked.back()->hideWords();
    stacked.push_back(label);
    // At least one step, so a single line doesn't divide by zero. Two lines stand at -60 and -24.
    // Four have 94 / 3 = 31.3 between them instead of 36 and start at -80, so the top one ends at
    // 14.
    const auto steps = static_cast<float>(std::max<std::size_t>(stacked.size() - 1, 1));
    const float height = std::min(kLineHeight, (kHighestLine - kLowestLine) / steps);
    const float first = std::min(kFirstLine, kHighestLine - steps * height);
    for (std::size_t i = 0; i < stacked.size(); ++i)
        stacked[i]->setPositionY(first + static_cast<float>(i) * height);
}

void PluralEnemyDamageLabel::removeSkillLabel(int attacker, EnemyDamageLabel* label) {
    removeAfter(label, 1);
    auto& own = labels[attacker];
    // The entry goes at once though the label stays for a second, so clear() no longer touches a
    // label about to remove itself.
    own.erase(std::remove_if(own.begin(), own.end(), [label](auto& one) { return one.label == label; }),
              own.end());
}

void PluralEnemyDamageLabel::clear() {
    for (auto& [attacker, own] : labels) {
        for (PluralLabelInfo& info : own) {
            info.label->clear();
            removeAfter(info.label, 2);
        }
    }
    // With the entries gone, a hit within these two seconds gets a new label, not one about to be
    // removed.
    labels.clear();
    stacked.clear();
}
