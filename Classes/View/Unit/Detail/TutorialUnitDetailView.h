#pragma once

#include "Classes/View/Unit/Detail/UnitDetailLayer.h"

// The detail during a lesson: one unit alone.
class TutorialUnitDetailView : public UnitDetailView {
public:
    class TutorialUnitDetailLayer;

    static TutorialUnitDetailView* create(UnitModel* unit, bool owned);
    static bool isDue();
    // A newcomer, before his exam: the page explains itself.
    static bool isNewcomer();
    std::string getViewId() const override { return "TutorialUnitDetailView"; }
};

// Points at the figures, the skills and the tags, one after the other, and leaves at the end.
class TutorialUnitDetailView::TutorialUnitDetailLayer : public UnitDetailView::UnitDetailLayer {
public:
    void onEnter() override;

private:
    void showStep(std::size_t step);
    Node* targetOf(std::size_t step);
    Node* frameOf(const char* head, const char* words);

    std::shared_ptr<void> held;
};
