#pragma once

#include "Classes/Battle/Common/Factory/MakeForBattle.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "Classes/Battle/View/Scene/ContinueQuestions.h"

#include <cstdint>

namespace engine {
class Scene;
}

namespace Battle {

class BattleModel;

// A battle of one player. It can be resumed: each of his turns is saved. The time to tap may be limited.
// After a defeat he may take the turn back, pay to go on, or give up (SoloDefeat.cpp).
class SoloBattleScene : public BattleSceneBase {
public:
    // They take the model. Null, with the reason in the log, for one that is no battle.
    static SoloBattleScene* create(BattleModel* model) { return makeForBattle<SoloBattleScene>(model); }
    static engine::Scene* scene(BattleModel* model) { return sceneOf(create(model)); }

    virtual bool init(BattleModel* model);

    void updateBattleInitializeState(float seconds) override;
    void beginBattleInitializeEndState() override;
    void saveBackup() override;
    void onFeverBurstBlocks(const std::vector<BurstBlockInfo>& records) override;
    void startChangeToFeverPuzzleLayer() override;
    void showChatMessage(BattleChatMessages message) override;

    // Seconds of real time, whatever the battle's speed.
    virtual void resetTapTimeLimit();
    virtual void beginTapTimeLimit();
    virtual void updateTapTimeLimit(float seconds);
    virtual void stopTapTimeLimit();

    // SoloDefeat.cpp
    void onFailed() override;
    virtual void openSelectGameOverLayer();
    virtual void openContinueLayer();
    void continueBattle();  // the party rises again

protected:
    using Layer::init;
    void disableSettings();                 // for the whole battle
    void askAfterDefeat(bool canContinue);  // else the turn is taken back, or all is given up

private:
    bool isBoardAtRest() const;
    void updateBackup(float seconds);
    void onEnterBackground();
    void confirmTurnReset();
    void loseBattle();

    float tapSeconds = 0;  // left
    std::uint8_t shownSeconds = 0;
    bool isCountingDown = false;
    bool savesAgain = false;  // once the panels lie still
    ContinueQuestions continueQuestions{
        *this,
        {[this] { openSelectGameOverLayer(); }, [this] { continueBattle(); }, [this] { loseBattle(); }}};
};

}  // namespace Battle
