#pragma once

#include "Classes/Battle/View/Status/StatusPopUp.h"

#include <functional>
#include <string>

namespace Battle {
class EnemyNode;
class StatusGrid;
}  // namespace Battle

// What is known of an enemy, while the finger holds it.
class EnemyStatusLayer : public Battle::StatusPopUp {
public:
    static EnemyStatusLayer* create(Battle::EnemyNode* enemy,
                                    Vec2 position);  // null for one without a colour

private:
    virtual bool init(Battle::EnemyNode* enemy, Vec2 position);
    using Layer::init;
    Node* createContents(Battle::EnemyNode* enemy, Size view);
    Node* createUnitPanel(Battle::EnemyNode* enemy);
    // At least as high as the room that is left.
    Node* createGridPanel(const Battle::StatusGrid& grid, const std::string& title, float remaining);
    Node* createSkillTriggerPanel(Battle::EnemyNode* enemy, float remaining);
    // A panel with a title around what `contents` makes, which is told width and least height.
    using Contents = std::function<Node*(float width, float leastHeight)>;
    Node* createPanel(const std::string& title, bool isEmpty, float remaining, const Contents& contents);
};
