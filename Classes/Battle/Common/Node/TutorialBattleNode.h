#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Node/NodeBase.h"

namespace Battle {

// How far the scripted battle of the tutorial has come.
class TutorialBattleNode : public NodeBase {
public:
    static constexpr const char* kTypeName = "TutorialBattleNode";
    TutorialBattleNode() : NodeBase(kTypeName) {}
};

}  // namespace Battle
