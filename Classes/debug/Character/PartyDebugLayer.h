#pragma once

#include "Classes/debug/Character/CharacterDebugLayer.h"

namespace Battle {

class SkillNodeBase;

// Changes the party's units. Skills and gauges change at once, the rest with "OK".
class PartyDebugLayer : public CharacterDebugLayer {
public:
    static PartyDebugLayer* create(const std::vector<Model*>& units) {
        return engine::make<PartyDebugLayer>(units);
    }
    bool init(const std::vector<Model*>& units) override;

private:
    std::vector<const char*> getParameterList() const override;
    std::vector<Values> getLevels(const Model& unit) const override;
    void updateBattle() override;
    int showCharacter(UILayer* thumbnail, const Model& unit) const override;
    int getUnitId(const Model& unit) const override;
    void didTapCharacterImage(engine::MenuItem* image) override;

    void didTapSkillButton();
    void didTapBombSkillButton();
    void didTapAbilityButton();
    SkillNodeBase* getSkill(const char* kind) const;  // the chosen unit's first; null without one
    SkillNodeBase* addAbility();
    void showPartySkillSettingLayer(SkillNodeBase* skill);  // null: not
    void showAbilitySettingLayer(SkillNodeBase* ability);
    void updatePartyHp();

    engine::Label* marker = nullptr;
};

}  // namespace Battle
