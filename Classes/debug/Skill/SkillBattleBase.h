#pragma once

#include "Classes/Battle/View/Scene/BattleSceneBase.h"

namespace Battle {

class BattleModel;

// A battle that tries skills by itself. Nothing of it is stored, and the server hears nothing: it never began
// there. However it ends, home comes next, with the lists over it.
class SkillBattleBase : public BattleSceneBase {
public:
    virtual bool init(BattleModel* model);
    void beginBattleEndState() override;
    void moveToMain() override;
    void onLoadingFailed() override;  // the screen before it stays

    std::function<void()> loadingFailed;  // for that screen

protected:
    using BattleSceneBase::init;
    virtual void onPlayerInput() = 0;  // each time that the player's taps would begin

private:
    bool isLeaving = false;
};

}  // namespace Battle
