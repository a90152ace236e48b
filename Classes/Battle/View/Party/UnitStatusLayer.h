#pragma once

#include "Classes/Battle/View/Status/StatusPopUp.h"

namespace Battle {
class StatusGrid;
class UnitNode;
}  // namespace Battle

// What a unit is worth now, its statuses, skills and abilities, while the finger holds its panel.
class UnitStatusLayer : public Battle::StatusPopUp {
public:
    static UnitStatusLayer* create(Battle::UnitNode* unit, Vec2 position);

private:
    using UnitNode = Battle::UnitNode;

    virtual bool init(UnitNode* unit, Vec2 position);
    using Layer::init;

    // Each panel's height is the room it takes: 0 with nothing to show.
    Node* createContents(UnitNode* unit, Size view);
    Node* createUnitPanel(UnitNode* unit);
    void applyParameterLabels(UILayer* panel, UnitNode* unit, const char* key, const std::string& name);
    Node* createGridPanel(const Battle::StatusGrid& grid, const std::string& title);

    // UnitStatusSkills.cpp
    Node* createLeaderSkillPanel(UnitNode* unit, Size view);
    Node* createSkillPanel(UnitNode* unit, Size view);
    Node* createMultipleSkillPanel(UnitNode* unit, Size view);
    Node* createCrashSkillPanel(UnitNode* unit, Size view);
    Node* createAbilityPanel(UnitNode* unit, Size view);
};
