#pragma once

#include "Classes/debug/Skill/SkillSamples.h"
#include "Classes/debug/Skill/SkillSettingLayerBase.h"

#include <vector>

namespace engine {
class ScrollView;
}

namespace Battle {

// Gives somebody another skill: one of the samples, one of the master data by its id, or a line of the
// tester's own file, each value to be changed. The file lies in the caches folder, a line for each skill:
// skill text@name.
//
// Which samples, ids and file there are, and what "OK" does with the text, says the derived panel.
class SkillSettingLayer : public SkillSettingLayerBase {
public:
    bool init(SkillNodeBase* skill) override;

protected:
    virtual std::vector<DebugSkillInfo> getSamples() const = 0;
    virtual const char* getFileName() const = 0;
    // With a name and a text; an empty text: there is none.
    virtual DebugSkillInfo findSkill(int id) const = 0;

    std::string getSkillParam() const;  // the text as it is edited now
    std::string getName() const;

private:
    void addCategories();
    void onChangeToggleValue(Ref* sender, engine::ControlEvent event);
    void searchSkillById();
    void loadSkillText();
    void updateShowSkills();
    void prevEffect() { updateEffectIndex(effectIndex - 1); }
    void nextEffect() { updateEffectIndex(effectIndex + 1); }
    void updateEffectIndex(int index);  // before the first comes the last
    void updateSkillParamNode();
    void updateSkillScroll();

    std::vector<DebugSkillInfo> debugSkills;
    std::vector<const DebugSkillInfo*> showSkills;  // of the categories that are switched on
    int effectIndex = 0;                            // in these
    engine::EditBox *searchIdEditBox = nullptr, *skillEditBox = nullptr;
    engine::Label* skillNameLabel = nullptr;
    engine::ScrollView* skillScrollView = nullptr;  // null without skills
};

}  // namespace Battle
