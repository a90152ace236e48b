#pragma once

#include "Classes/Battle/View/Scene/SoloBattleScene.h"

class BattleInformationModel;
namespace engine {
class Label;
}

namespace Battle {

// The battle against an enemy of the total war. The teams of a corps fight it one after the other, each until
// its last unit has had its turn or the team falls. What all of them deal is added up.
//
// TotalWarBattleScene.cpp shows that, TeamChange.cpp brings the next team.
class TotalWarBattleScene : public SoloBattleScene {
public:
    static TotalWarBattleScene* create(BattleModel* model, BattleInformationModel* information);
    static engine::Scene* scene(BattleModel* model, BattleInformationModel* information) {
        return sceneOf(create(model, information));
    }

    TotalWarBattleScene();
    ~TotalWarBattleScene() override;
    virtual bool init(BattleModel* model, BattleInformationModel* information);

    HideableObjects getHideableObjects() const override;
    void loadResources(std::function<void()> onLoaded) override;  // of all teams
    void endPartyRotateState() override;

private:
    using SoloBattleScene::init;

    void registerTotalWarStates();
    bool initGround();
    bool initDamageWindow();
    std::vector<UnitNode*> getUnitsToLoad() const override;
    void beginAppearEnemyState();
    void endEnemyDeadJudgeState();
    void showTotalDamage();
    void showTeamNumber();
    void updateOverKillAnimation();

    void beginTeamRotateState();
    void updateTeamRotateState(float seconds);
    void updateTotalWarEnemyActionChangeState(float seconds);
    void teamRotation();
    void changeUnit();
    void startChangeToTeam();
    void onChangeToTeam();

    RefPtr<BattleInformationModel> information;
    Drelm::Framework::UI::UILayer* damageWindow = nullptr;  // a child
    RefPtr<Drelm::Framework::UI::UILayer> overKillBanner;   // null unless the enemy is to be struck on
    bool isBannerBlinking = false;
    engine::Label *teamNumberLabel = nullptr, *totalDamageLabel = nullptr;
    std::vector<UnitNode*> reserves;  // of the later teams, while their pictures are asked for
    int teamIndex = 0, teamCount = 0;
};

}  // namespace Battle
