#include "Classes/View/Quest/Stage/ScoreAttackBonusBalloon.h"

#include "Classes/models/Unit/Skill/AbilityModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/CCBI/CCBManager.h"

#include <cstdlib>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Quorvane::Localized;
using Target = ScoreAttackStageModel::Bonus::Target;

namespace {

std::string text(const char* key) {
    return Localized::textOf("StageListView", key);
}

std::string colorName(const std::string& color) {
    for (const char* key : {"COLOR_RED", "COLOR_BLUE", "COLOR_GREEN", "COLOR_YELLOW"}) {
        std::string word = key + std::string("COLOR_").size();
        for (char& letter : word) letter = static_cast<char>(std::tolower(letter));
        if (word == color) return " : " + Localized::textOf("UnitColor", key);
    }
    return "";
}

std::string withOperator(const ScoreAttackStageModel::Bonus& bonus) {
    if (bonus.conditionOperator == "<=") return bonus.condition + " " + text("LESS_THAN_EQUAL");
    if (bonus.conditionOperator == ">=") return bonus.condition + " " + text("GRATER_THAN_EQUAL");
    return bonus.condition;
}

const char* markOf(Target target) {
    switch (target) {
        case Target::Type:
        case Target::Ability:
            return "mark2";
        case Target::Tribe:
        case Target::Bug:
            return "mark3";
        default:
            return "mark1";
    }
}

}  // namespace

StageListView::BonusCell* StageListView::BonusCell::create(Size size) {
    auto* cell = new BonusCell;
    cell->cellSize = size;
    cell->autorelease();
    return cell;
}

std::vector<std::string> StageListView::ScoreAttackBonusBalloon::textsOf(const Bonus& bonus) {
    const int id = std::atoi(bonus.condition.c_str());
    switch (bonus.target) {
        case Target::Type:
            return {text("BONUS_TYPE") + " : " + UnitModel::toTypeName(bonus.condition)};
        case Target::Tribe:
            return {text("BONUS_TRIBE") + " : " + UnitModel::toTribeName(bonus.condition)};
        case Target::Cost:
            return {text("BONUS_COST") + " : " + withOperator(bonus)};
        case Target::Color:
            return {text("BONUS_COLOR") + colorName(bonus.condition)};
        case Target::Ability: {
            const AbilityModel* ability = AbilityModel::create(id);
            if (!ability) return {};
            return {text("BONUS_ABILITY") + " : " + ability->getName()};
        }
        case Target::Bug:
            return {text("BONUS_BUG") + " : " + withOperator(bonus)};
        case Target::BaseId:
            return UnitModel::getUnitNamesFromBaseId(id);
    }
    return {};
}

StageListView::ScoreAttackBonusBalloon* StageListView::ScoreAttackBonusBalloon::create(
    ScoreAttackStageModel* stage) {
    return engine::make<ScoreAttackBonusBalloon>(stage);
}

bool StageListView::ScoreAttackBonusBalloon::init(ScoreAttackStageModel* stage) {
    if (!Node::init()) return false;
    auto* panel = CCBManager::getInstance()->readFile<UILayer>("View/Quest_ScoreAttackQuest_Bonuslist.ccbi");
    if (!panel) return true;
    addChild(panel);
    const auto now = Quorvane::DateTime::now(true);
    int lines = 0;
    for (const Bonus& bonus : stage->getBonuses()) {
        if (now < bonus.startDate || bonus.endDate < now) continue;
        for (const std::string& whom : textsOf(bonus)) {
            auto* line = CCBManager::getInstance()->readFile<UILayer>(
                "View/Quest_ScoreAttackQuest_Bonuslist_item.ccbi");
            if (!line) continue;
            line->setText("bonusTarget", whom);
            line->setText("bonusRate", Quorvane::Number::format(bonus.param * 100, "+%.0f%%"));
            for (const char* mark : {"mark1", "mark2", "mark3"}) {
                line->setShown(mark, std::string(mark) == markOf(bonus.target));
            }
            line->setPosition(0, static_cast<float>(-lines) * kLineHeight);
            panel->GetUIComponent("bonus_anchor")->addChild(line);
            ++lines;
        }
    }
    // The layout is made for one line.
    const float growth = static_cast<float>(lines - 1) * kLineHeight;
    panel->setPosition(panel->getPosition() + Vec2(0, growth / 2));
    Node* background = panel->GetUIComponent("background");
    background->setContentSize(background->getContentSize() + Size(0, growth));
    for (const char* point : {"point1", "point2"}) {
        Node* node = panel->GetUIComponent(point);
        node->setPosition(node->getPosition() - Vec2(0, growth));
    }
    return true;
}
