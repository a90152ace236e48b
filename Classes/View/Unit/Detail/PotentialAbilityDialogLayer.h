#pragma once

#include "Classes/Keeper/Unit/UnitDetailKeeper.h"
#include "Classes/View/Dialog/HintedDialog.h"
#include "Classes/View/Unit/Detail/UnitDetailView.h"
#include "libs/framework/UI/IUIInputDelegate.h"

#include <array>
#include <memory>
#include <vector>

namespace Quorvane {
class ScrollBar;
class ScrollView;
}  // namespace Quorvane

// A unit's potentials in the order in which points open them, and spending the points of its line on the next
// ones.
class UnitDetailView::PotentialAbilityDialogLayer : public HintedDialog,
                                                    public UnitDetailKeeper::Delegate,
                                                    public Drelm::Framework::UI::IUIInputDelegate {
public:
    static PotentialAbilityDialogLayer* show(UnitDetailView* view, UnitModel* unit);
    bool init(UnitDetailView* view, UnitModel* unit);
    std::string getViewId() const override { return "UnitDetailView::PotentialAbilityDialogLayer"; }
    void onEnter() override;

    void OnTouchEnded(Touch* touch, Node* node) override;
    void OnPressed(Touch* touch, Node* node, int repeat) override;
    void successSetPotentialPoint() override;
    void failSetPotentialPoint(int code) override;

private:
    // Potentials that take the same number of points open together.
    struct Step {
        int points;  // spent on the unit in all
        std::string words;
    };
    // What the player is told that a step has changed.
    using Figures = std::array<long long, 5>;

    void computeUnlockPointMap();
    std::size_t countOpen() const;
    void showSteps();
    Node* createContents(Size size);
    void choose(int further);
    void updatePoints();
    void showPoints(int available);
    void scrollToChosen();
    int costOf(int count) const;
    void askToOpen();
    void open();
    void opened();
    Figures figures() const;

    UnitDetailView* view = nullptr;
    RefPtr<UnitModel> unit;
    RefPtr<UnitDetailKeeper> keeper;
    std::shared_ptr<void> loading;
    Quorvane::ScrollView* scrollView = nullptr;
    Quorvane::ScrollBar* scrollBar = nullptr;

    std::vector<Step> steps;
    std::size_t openCount = 0;   // of them, from the first
    int chosen = 0, most = 0;    // further ones; as many as the points are enough for
    std::vector<float> rowEnds;  // from the list's top, before the first and after each
    Vector<UILayer*> lockedRows;
    Figures before{};
};
