/*
 * Adds up the four battle values and writes them, with commas, into labels found either by name or
 * by tag.
 */
#include "Classes/View/TotalWar/Corps/CorpsFigures.h"

#include "libs/Quorvane/Text/StringUtil.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/text/Label.h"

namespace {

void write(Node* node, std::int64_t value) {
    // The cast gives null for a missing node as well as for one that isn't a label, and both are
    // passed over.
    if (auto* label = dynamic_cast<engine::Label*>(node))
        label->setString(Quorvane::StringUtil::int64ToCommaSeparateString(value));
}

}  // namespace

CorpsFigures& CorpsFigures::operator+=(const CorpsFigures& other) {
    hp += other.hp;
    attack += other.attack;
    heal += other.heal;
    defense += other.defense;
    return *this;
}

void CorpsFigures::show(Drelm::Framework::UI::UILayer* layout, const std::string& prefix) const {
    // With the prefix "lblTotal" the label looked up here is "lblTotalHP".
    write(layout->getOptionalComponent(prefix + "HP"), hp);
    write(layout->getOptionalComponent(prefix + "Attack"), attack);
    write(layout->getOptionalComponent(prefix + "Heal"), heal);
    write(layout->getOptionalComponent(prefix + "Defense"), defense);
}

void CorpsFigures::show(Node* place) const {
    // The order is the tag: 0 HP, 1 attack, 2 heal, 3 defense.
    const std::int64_t values[] = {hp, attack, heal, defense};
    for (int tag = 0; tag < 4; ++tag) write(place->getChildByTag(tag), values[tag]);
}
