#pragma once

#include "Classes/Battle/View/Party/SkillDialogLayer.h"

namespace Battle {

// In the lesson about skills there is no way out but to use the skill.
class TutorialSkillDialogLayer : public SkillDialogLayer {
public:
    bool init(UnitNode* unit) override;
    void onEnter() override;
    void OnTouchEnded(Touch* touch, Node* button) override;
    void close() override;

private:
    bool isLesson = false;
};

}  // namespace Battle
