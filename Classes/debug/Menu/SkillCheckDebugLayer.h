#pragma once

#include "Classes/debug/Menu/DebugLayer.h"

// The debug menu's second page: looks through the skills of the battle, and raises the fever.
class SkillCheckDebugLayer : public DebugLayer {
public:
    void nodeSetting() override;
    void didTapButtonCallBack(Ref* sender, int tag) override;
    void checkQuest();
    void checkParty();
};
