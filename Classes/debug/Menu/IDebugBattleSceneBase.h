#pragma once

class DebugAttackLogLayer;

namespace Battle {

// What a battle's debug menu knows of its scene. Scenes that players see don't have it.
class IDebugBattleSceneBase {
public:
    virtual ~IDebugBattleSceneBase() = default;
    virtual DebugAttackLogLayer* getDebugAttackLogLayer() = 0;  // null before the first frame
    virtual void showMainDebugLayer() = 0;
    virtual void enableDebugButton() = 0;  // its menu has closed
};

}  // namespace Battle
