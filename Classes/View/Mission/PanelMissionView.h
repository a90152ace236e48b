#pragma once

#include "Classes/View/Mission/MissionView.h"
#include "Classes/models/Mission/MissionLevels.h"
#include "Classes/models/Mission/PanelMissionModel.h"

#include <array>

namespace Quorvane {
class ScrollView;
}

// A board of missions that is there for a time: up to nine panels on each of its levels, and a last one over
// them, which opens when the others are done.
class PanelMissionView : public MissionView {
public:
    static PanelMissionView* create(PanelMissionModel* panel) {
        return engine::make<PanelMissionView>(panel);
    }
    virtual bool init(PanelMissionModel* panel);
    std::string getViewId() const override { return "PanelMissionView"; }
    void onEnter() override;
    void onExit() override;
    void OnTouchEnded(Touch* touch, Node* node) override;

    void successInquireMissions() override;
    void successReceive() override;
    void successCollectivelyReceive() override {}
    void failCollectivelyReceive(int code) override {}

private:
    using UILayer = Drelm::Framework::UI::UILayer;
    static constexpr int kNormalPanels = 9;

    enum class AfterReload { Nothing, UnlockLast, UnlockLevel };

    // The gauge of a panel as the layout has it
    struct Gauge {
        float width = 0, insets = 0;
    };

    bool readLayouts();
    void showPictures();
    void makeTabs();
    std::string periodText() const;
    void readLevels();

    void selectLevelTab(int level);
    void updateView();
    void showLevelLock();
    void placePanels(int count);
    void fillPanel(int index, MissionModel* mission);
    void fillLastPanel(MissionModel* mission);
    void fillGauge(UILayer* panel, const Gauge& whole, const MissionModel& mission) const;
    UILayer* lastPanel() const { return panels[kNormalPanels]; }

    bool isOpenNow() const;
    void tapped(MissionModel* mission, bool isLast);
    void reload(AfterReload next);
    void afterReceipt();
    void levelUnlockAnimation(int level);
    void lastUnlockAnimation();
    void allLevelCompleteAnimation();

    RefPtr<PanelMissionModel> board;
    MissionLevels levels;
    int selectedLevel = 1, currentChallengeLevel = 1;
    AfterReload afterReload = AfterReload::Nothing;
    UILayer *mainLayer = nullptr, *contentsLayer = nullptr, *levelTabLayer = nullptr;
    std::array<UILayer*, kNormalPanels + 1> panels{};
    Gauge normalGauge, lastGauge;
    Quorvane::ScrollView* scrollView = nullptr;
    Quorvane::ScrollBar* scrollBar = nullptr;
};
