// What a unit can do, as its pop-up lists it.
#include "Classes/Battle/Common/Skill/AbilitySkillNodeBase.h"
#include "Classes/Battle/Common/Skill/UnitSkillNodeBase.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/View/Party/UnitStatusLayer.h"
#include "Classes/models/Unit/WeaponModel.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/text/Label.h"

#include <algorithm>

using Battle::AbilitySkillNodeBase;
using Battle::UnitNode;
using Battle::UnitSkillNodeBase;
using Drelm::Framework::UI::UILayer;
using Quorvane::Number;

namespace {

constexpr engine::Color3B kChosen{255, 38, 0}, kOther{75, 76, 100}, kRareWeapon{246, 99, 18};

void setText(UILayer* row, const std::string& name, const std::string& text) {
    if (auto* label = row->GetUIComponentAtAll<engine::Label>(name)) label->setString(text);
}

void showGroup(UILayer* row, const std::string& group) {
    for (const char* other : {"Leaderskill", "crashskill", "skill", "avillity", "bugmaxeffect", "weapon"}) {
        if (Node* node = row->GetUIComponentAtAll(other)) node->setVisible(group == other);
    }
}

// The text takes the lines it needs; answers by how much it has grown.
float growText(UILayer* row, const std::string& name, const std::string& text) {
    auto* label = row->GetUIComponentAtAll<engine::Label>(name);
    if (!label) return 0;
    const Size room = label->getDimensions();
    label->setDimensions(room.width, 0);
    label->setString(text);
    return label->getContentSize().height - room.height;
}

void growBackground(UILayer* row, const std::string& name, float growth) {
    if (Node* back = row->GetUIComponentAtAll(name)) {
        back->setContentSize(back->getContentSize() + Size(0, growth));
    }
}

// Rows from the bottom up
class Rows {
public:
    explicit Rows(float width) : width(width) { setHeight(0); }

    void add(UILayer* row, float growth) {
        const float rowHeight = row->getContentSize().height;
        row->ignoreAnchorPointForPosition(false);
        row->setAnchorPoint({0.5f, 0.5f});
        row->setPosition(width / 2, height + rowHeight / 2 + growth);
        node->addChild(row);
        setHeight(height + rowHeight + growth);
    }
    Node* get() const { return node; }

private:
    void setHeight(float value) {
        height = value;
        node->setContentSize(Size(width, height));
    }
    Node* node = Node::create();
    float width, height = 0;
};

std::string charge(const Battle::Model& model, const std::string& gauge, int lessPoints = 0,
                   int lessMost = 0) {
    return Number::format(model.GetValue<int>(gauge.c_str()) - lessPoints,
                          model.GetValue<int>(("max_" + gauge).c_str()) - lessMost, "%02d/%02d");
}

}  // namespace

Node* UnitStatusLayer::createLeaderSkillPanel(UnitNode* unit, Size view) {
    Rows rows(view.width);
    UILayer* row = unit->isLeaderSkillActive() ? readPart("BattleStatus_skill") : nullptr;
    if (!row) return rows.get();
    showGroup(row, "Leaderskill");
    ::setText(row, "leaderSkillName", unit->getLeaderSkillName());
    const float growth = growText(row, "leaderSkillComment", unit->getLeaderSkillComment());
    growBackground(row, "leaderSkill_bg", growth);
    rows.add(row, growth);
    return rows.get();
}

Node* UnitStatusLayer::createCrashSkillPanel(UnitNode* unit, Size view) {
    Rows rows(view.width);
    UILayer* row = readPart("BattleStatus_skill");
    if (!row) return rows.get();
    showGroup(row, "crashskill");
    ::setText(row, "crashSkillName", unit->getBombSkillName());
    const float growth = growText(row, "crashSkillComment", unit->getBombSkillComment());
    growBackground(row, "crashSkill_bg", growth);
    rows.add(row, growth);
    return rows.get();
}

Node* UnitStatusLayer::createMultipleSkillPanel(UnitNode* unit, Size view) {
    constexpr int kMost = 5;
    Rows rows(view.width);
    const int count = static_cast<int>(unit->GetChildren<UnitSkillNodeBase>().size());
    for (int i = count; i >= 1 && count <= kMost; --i) {
        UILayer* row = readPart("BattleStatus_skill");
        if (!row) break;
        showGroup(row, "skill");
        ::setText(row, "turn", charge(*unit->GetModel(), "skill_point_multiple_" + std::to_string(i)));
        ::setText(row, "skillName", unit->getSkillName(i));
        const float growth = growText(row, "skillComment", unit->getSkillComment(i));
        growBackground(row, "skill_bg", growth);
        rows.add(row, growth);
    }
    return rows.get();
}

// The stages of a skill that grows as it charges, the one that would be used now marked.
Node* UnitStatusLayer::createSkillPanel(UnitNode* unit, Size view) {
    static constexpr const char* kNumerals[] = {"", "", "I", "II", "III", "IV", ""};
    constexpr float kUnderRow = 6, kStep = 16, kRowRoom = 32;
    const Battle::Model& model = *unit->GetModel();
    const int count = static_cast<int>(unit->GetChildren<UnitSkillNodeBase>().size());
    Rows rows(view.width);
    UILayer* row = count > 0 ? readPart("BattleStatus_charge_skill") : nullptr;
    if (!row) return rows.get();
    showGroup(row, "skill");
    ::setText(row, "skillName", unit->getSkillName());

    auto gauge = [](int level) { return "skill_point_" + std::to_string(level); };
    auto points = [&](int level) { return model.GetValue<int>(gauge(level).c_str()); };
    auto most = [&](int level) { return model.GetValue<int>(("max_" + gauge(level)).c_str()); };
    const int levels = std::min(count, 6);
    int chosen = 1;
    for (int level = 1; level <= levels; ++level) {
        if (most(level) != 0 && points(level) >= most(level)) chosen = level;
    }
    auto part = [row](const char* name, int level) {
        return row->getOptionalComponent(name + std::to_string(level));
    };
    // A skill of one stage has a gauge of its own.
    ::setText(row, "turn01", charge(model, unit->isSkillChargeGrowth() ? gauge(1) : "skill_point"));
    float growth = growText(row, "skillComment01", unit->getSkillComment());
    Node* firstRow = part("skill0", 1);
    Node* firstComment = part("skillComment0", 1);
    float y = firstRow && firstComment ? firstRow->getPositionY() - firstRow->getContentSize().height / 2 -
                                             firstComment->getContentSize().height - kUnderRow
                                       : 0;
    for (int level = 2; level <= levels; ++level) {
        const std::string number = std::to_string(level);
        ::setText(row, "turn0" + number, charge(model, gauge(level), points(1), most(1)));
        ::setText(row, "charge_level0" + number, kNumerals[level]);
        y -= kStep;
        for (const char* name :
             {"skill0", "skill_label0", "turn_label0", "turn0", "charge_level0", "choose0"}) {
            Node* node = part(name, level);
            if (!node) continue;
            node->setPositionY(y);
            node->setVisible(true);
            if (name != std::string("skill0")) node->setColor(level == chosen ? kChosen : kOther);
        }
        if (Node* mark = part("choose0", level)) mark->setVisible(level == chosen);
        y -= kStep;
        growText(row, "skillComment0" + number, unit->getSkillComment(level));
        Node* comment = part("skillComment0", level);
        if (!comment) continue;
        comment->setVisible(true);
        comment->setPositionY(y);
        growth += comment->getContentSize().height + kRowRoom;
        y -= comment->getContentSize().height;
    }
    growBackground(row, "skill_bg", growth);
    rows.add(row, growth);
    return rows.get();
}

Node* UnitStatusLayer::createAbilityPanel(UnitNode* unit, Size view) {
    std::vector<AbilitySkillNodeBase*> abilities = unit->GetChildren<AbilitySkillNodeBase>();
    auto isHidden = [](AbilitySkillNodeBase* ability) {
        return (ability->isBugmaxEffect() && !ability->isBugmaxEffectActive()) ||
               ability->isLeaderSkillAbility();
    };
    abilities.erase(std::remove_if(abilities.begin(), abilities.end(), isHidden), abilities.end());
    std::stable_partition(abilities.begin(), abilities.end(), [](AbilitySkillNodeBase* ability) {
        return !ability->isBugmaxEffect() && !ability->isWeaponAbility();
    });
    Rows rows(view.width);
    for (auto next = abilities.rbegin(); next != abilities.rend(); ++next) {
        AbilitySkillNodeBase* ability = *next;
        UILayer* row = readPart("BattleStatus_charge_skill");
        if (!row) break;
        const bool isBugmax = ability->isBugmaxEffect(), isWeapon = !isBugmax && ability->isWeaponAbility();
        const std::string name = isBugmax ? "bugMAXEF" : isWeapon ? "weapon" : "avility";
        showGroup(row, isBugmax ? "bugmaxeffect" : isWeapon ? "weapon" : "avillity");
        const std::string title = isBugmax ? "bugMAXEFname" : name + "Name";
        // A weapon's ability goes by the weapon's name.
        WeaponModel* weapon = isWeapon ? WeaponModel::createFromId(ability->getWeaponId()) : nullptr;
        ::setText(row, title, weapon ? weapon->getName() : ability->getSkillName());
        if (weapon && weapon->isRare()) row->GetUIComponentAtAll(title)->setColor(kRareWeapon);
        if (isBugmax) {
            ::setText(row, "bugMAXEFLevel", Number::format(ability->getBugmaxEffectLevel(), "Lv.%d"));
        }
        const float growth =
            growText(row, name + "Comment",
                     weapon ? weapon->getWeaponAbilityDescription() : ability->getSkillComment());
        growBackground(row, isBugmax ? "bugMAXEF_bg" : isWeapon ? "weapon_bg" : "ability_bg", growth);
        rows.add(row, growth);
    }
    return rows.get();
}
