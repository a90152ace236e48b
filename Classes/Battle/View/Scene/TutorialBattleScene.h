#pragma once

#include "Classes/Battle/View/Scene/SoloBattleScene.h"

#include <memory>
#include <string>

namespace Quorvane {
class PerformanceMonitor;
}

namespace Battle {

class TutorialBattleNode;

// A newcomer's first battle, in 52 steps: three lessons and one about skills (TutorialSteps.cpp). The battle
// runs as any other. At some points of it, and with each piece of a lesson that closes, the next step begins.
//
// It can't be lost, and there is nothing to set. The step lies in the battle's models, so an interrupted
// lesson goes on with the piece that was open.
class TutorialBattleScene : public SoloBattleScene {
public:
    static TutorialBattleScene* create(BattleModel* model) {
        return makeForBattle<TutorialBattleScene>(model);
    }
    static engine::Scene* scene(BattleModel* model) { return sceneOf(create(model)); }

    TutorialBattleScene();
    ~TutorialBattleScene() override;
    bool init(BattleModel* model) override;
    void registerBackupState() override;
    void updateBattleInitializeState(float seconds) override;
    void moveToMain() override;
    void openSelectGameOverLayer() override { openContinueLayer(); }
    void openContinueLayer() override;

    void onKeyPressed(engine::KeyCode, Event*) override {}
    void onKeyReleased(engine::KeyCode code, Event* event) override;
    void showUnitStatusLayer(UnitNode* unit, Vec2 position) override;
    void showEnemyStatusLayer(EnemyNode*, Vec2) override {}
    void showFeverActiveLayer() override {}
    void onTapFeverButton(Ref* sender) override;
    void onTapSettingButton(Ref*) override {}

    // TutorialSteps.cpp
    void next();

private:
    struct Step;
    static const Step& stepOf(int number);

    void onBattleEvent();
    void onStateChanged(Message* message);
    void run(int number);
    bool isWon() const;

    // What a step does before its piece is shown
    void beginFirstLesson();
    void beginSecondLesson();
    void weakenEnemy();
    void endSecondLesson();
    void waitForNextFloor();
    void beginThirdLesson();
    void beginSkillLesson();
    void endSkillLesson();
    EnemyNode* getEnemy() const;  // the first of the floor

    void showDialog(const std::string& text, const std::string& image);
    void showCutin(const std::string& text);
    void showComplete();
    void showAnimation(const char* layout, const std::string& text);
    void timelineEnded();
    void grayout();
    void grayoutSoon();
    void onShowSkillDialog(Ref* sender);

    // How smoothly it runs
    void beginSkillMonitoring();
    void endSkillMonitoring();
    void beginFeverMonitoring();
    void endFeverMonitoring(Message* message);
    double getSkillAnimationDuration() const;

    TutorialBattleNode* lesson = nullptr;
    bool isResumed = false;                                  // and nothing was shown yet
    Drelm::Framework::UI::UILayer* tutorialLayer = nullptr;  // a cut-in while it plays
    std::shared_ptr<void> touches, battleHold;               // blocked, and held in its state
    RefPtr<Quorvane::PerformanceMonitor> skillMonitor, feverMonitor;
};

}  // namespace Battle
