#pragma once

#include "Classes/View/TotalWar/Status/StatusTabs.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "platform/engine/base/Make.h"

#include <memory>
#include <string>

class StageModel;
class Thumbnail;
class TotalWarCommonCountUpDown;
class TotalWarCorpsModel;
class TotalWarCorpsSaveItem;

// Shares the folder's strength out among the union units of a corps: each gets as much of a figure as its
// weight says. The corps changes at once; saving it is another matter.
class TotalWarStatusAssignView : public Quorvane::ViewBase {
public:
    // `stage`: that of the battle for which the corps is formed, or null.
    static TotalWarStatusAssignView* create(TotalWarCorpsModel* corps, StageModel* stage) {
        return engine::make<TotalWarStatusAssignView>(corps, stage);
    }
    TotalWarStatusAssignView();
    ~TotalWarStatusAssignView() override;
    bool init(TotalWarCorpsModel* corps, StageModel* stage);
    std::string getViewId() const override { return "TotalWarUnionStatusView"; }
    void onEnter() override;
    void onExit() override;

private:
    using ViewBase::init;
    using UILayer = Drelm::Framework::UI::UILayer;

    bool createUI();
    void createThumbnailParts();
    void updateUI();
    void select(int unionNo);
    void chooseNobody();
    void changeWeight(int step);
    void updateUpDownCount();
    int weightOf(int unionNo) const;
    UILayer* partOf(int unionNo) const;  // null without one in the layout

    RefPtr<TotalWarCorpsModel> corps;
    RefPtr<StageModel> stage;
    std::unique_ptr<TotalWarCorpsSaveItem> saveItem;
    std::unique_ptr<StatusTabs> tabs;
    UILayer* layout = nullptr;
    RefPtr<TotalWarCommonCountUpDown> counter;  // in the chosen part
    int chosen = 0;                             // a union unit's number; 0: none
};
