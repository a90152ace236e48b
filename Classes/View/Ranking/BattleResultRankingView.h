#pragma once

#include "Classes/Keeper/Result/BattleResultKeeper.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "libs/framework/UI/IUILayerDelegate.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"

#include <vector>

// The score of a battle for a ranking counts up and gets its mark; whoever has risen passes the next player.
// At the end a tap shows the gifts of the marks that were reached, then leads on.
class BattleResultRankingView : public Quorvane::ViewBase,
                                public Drelm::Framework::UI::IUILayerDelegate,
                                public Quorvane::HierarchicalScene::Delegate {
public:
    enum class Step { Appearing, Scoring, BestScore, Overtake, Finished };

    static BattleResultRankingView* create(BattleResultKeeper* keeper) {
        return engine::make<BattleResultRankingView>(keeper);
    }
    bool init(BattleResultKeeper* keeper);
    std::string getViewId() const override { return "BattleResultRankingView"; }
    Step getStep() const { return step; }

    void onEnter() override;
    void onTouchEnded(Touch* touch, Event* event) override;
    void update(float seconds) override;
    void OnEventCallback(Node* layer, const std::string& name) override;
    bool canBack() override { return false; }

protected:
    using UILayer = Drelm::Framework::UI::UILayer;

    struct Figure {
        const char *label, *event;  // which starts it
        long long target;
        double shown = 0;
        bool isCounting = false;
    };

    bool open(const char* file, BattleResultKeeper* keeper, std::vector<Figure> shown);
    BattleInformationModel* battle() const { return result->getBattleInformationModel(); }

    bool hasRisen = false;  // and passes somebody

private:
    void addMark();
    void onTimelineCompleted(const std::string& name);
    void onTimelineCompletedEvalution(const std::string& name);
    void goOn();
    void initParticleRunning();
    void shake(float seconds);
    void count(float seconds);
    void showFigure(const Figure& figure) const;
    void showEvaluationBonus();
    void moveNextScene();

    // Overtaking.
    void initOvertakeSetting();
    void onTimelineCompletedOvertake(const std::string& name);
    void initOvertakeLabelSetting();
    void onTimelineCompletedLabel(const std::string& name);
    void showOwnPlace(int rank);

    RefPtr<BattleResultKeeper> result;
    UILayer *layout = nullptr, *mark = nullptr, *overtaking = nullptr, *rankLabel = nullptr;
    std::vector<Figure> figures;
    Step step = Step::Appearing;
    Vec2 home;  // of the layout, which shakes
    float shakeTime = 0, untilTick = 0;
};
