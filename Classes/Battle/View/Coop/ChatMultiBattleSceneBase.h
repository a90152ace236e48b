#pragma once

#include "Classes/Battle/View/Coop/MultiBattleSceneBase.h"

namespace Battle {

// Shows over its players' units what they say to each other.
// Stand-in: nobody says anything.
class ChatMultiBattleSceneBase : public MultiBattleSceneBase {
public:
    using MultiBattleSceneBase::showChatMessage;
    virtual void showChatMessage(const std::string& peerId, BattleChatMessages message) {}
};

}  // namespace Battle
