#pragma once

#include "Classes/debug/Skill/SkillSamples.h"
#include "Classes/debug/Skill/SkillSettingLayerBase.h"

namespace Battle {

// Puts an ability together, from an effect and up to two conditions, and gives it to a unit in place of all
// that it has.
class AbilitySettingLayer : public SkillSettingLayerBase {
public:
    static AbilitySettingLayer* create(SkillNodeBase* ability) {
        return engine::make<AbilitySettingLayer>(ability);
    }
    bool init(SkillNodeBase* ability) override;

private:
    struct Condition {
        std::size_t sample;
        engine::Label* caption = nullptr;
        engine::EditBox* text = nullptr;
    };

    void addCondition(Condition& condition, float y);
    void addSteps(float y, std::function<void(int by)> step);
    void updateAbilityParamNode();
    static void updateConditionText(const Condition& condition);
    std::string getAbilityParam() const;  // the effect as it is edited now
    std::string getAbilityText() const;   // "" without a condition
    void ok() override;

    std::size_t effect = 0;  // of the samples
    Condition conditions[2] = {{1}, {0}};
    engine::Label* effectLabel = nullptr;
    engine::EditBox *verEditBox = nullptr, *logicEditBox = nullptr, *effectEditBox = nullptr;
};

}  // namespace Battle
