#pragma once

#include "Classes/debug/Character/CharacterDebugLayer.h"

namespace Battle {

class DebugEnemyNode;

// Changes the enemies of this floor, in their current forms. After "OK" they are healed and begin their turns
// anew; skills change at once.
class EnemyDebugLayer : public CharacterDebugLayer {
public:
    static EnemyDebugLayer* create(const std::vector<Model*>& forms) {
        return engine::make<EnemyDebugLayer>(forms);
    }
    bool init(const std::vector<Model*>& forms) override;

private:
    std::vector<const char*> getParameterList() const override;
    std::vector<Values> getLevels(const Model& form) const override;
    void updateBattle() override;
    int showCharacter(UILayer* thumbnail, const Model& form) const override;
    int getUnitId(const Model& form) const override;

    DebugEnemyNode* getSelectedEnemy() const;  // null while nobody is chosen
    void didTapSkillButton();
    void didTapInvokeRateButton();
    void showEnemySkillsLayer();
};

}  // namespace Battle
