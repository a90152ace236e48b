#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Node/NodeBase.h"

namespace Quorvane {
class FrameRate;
}

namespace Battle {

using TutorialBattleState = int;  // 0 before the first step, then 1 to 52

// How far the guided battle has come, and how smoothly it ran.
class TutorialBattleNode : public NodeBase {
public:
    static constexpr const char* kTypeName = "TutorialBattleNode";
    static constexpr TutorialBattleState kLastState = 52;
    TutorialBattleNode() : NodeBase(kTypeName) {}

    static TutorialBattleNode* ofBattle();         // null: nothing is taught in it
    static TutorialBattleState getCurrentState();  // then the last one: all lessons are over

    TutorialBattleState getState() const;
    void setState(TutorialBattleState state);

    // Of the last skill's animation and the last fever; durations in seconds.
    void setSkillExpectedDuration(float seconds) { set("skill_expected_duration", seconds); }
    void setSkillActualDuration(float seconds) { set("skill_actual_duration", seconds); }
    void setSkillExpectedFrameRate(const Quorvane::FrameRate& rate) { set("skill_expected_fps", rate); }
    void setSkillActualFrameRate(const Quorvane::FrameRate& rate) { set("skill_actual_fps", rate); }
    void setFeverExpectedDuration(float seconds) { set("fever_expected_duration", seconds); }
    void setFeverActualDuration(float seconds) { set("fever_actual_duration", seconds); }
    void setFeverExpectedFrameRate(const Quorvane::FrameRate& rate) { set("fever_expected_fps", rate); }
    void setFeverActualFrameRate(const Quorvane::FrameRate& rate) { set("fever_actual_fps", rate); }

private:
    void set(const char* name, float value);
    void set(const char* name, const Quorvane::FrameRate& rate);
};

}  // namespace Battle
