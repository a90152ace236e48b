#pragma once

#include "Classes/View/Widget/List/PageRing.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/TotalWar/TotalWarCorpsModel.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "platform/engine/base/Make.h"

#include <memory>
#include <string>

class TotalWarCorpsSaveItem;
class TotalWarUnitSlotSwitcher;
enum class TotalWarOptionType;

// The teams of one corps, one a page: TotalWarTeamFormPanel. A tap on one of their union units opens it.
class TotalWarTeamFormView : public Quorvane::ViewBase, protected PageRing::Screen {
public:
    // `teamIndex`: the first shown. The stage for which the corps is formed may be null.
    static TotalWarTeamFormView* create(int corpsNo, int teamIndex, StageModel* stage) {
        return engine::make<TotalWarTeamFormView>(corpsNo, teamIndex, stage);
    }
    TotalWarTeamFormView();
    ~TotalWarTeamFormView() override;
    bool init(int corpsNo, int teamIndex, StageModel* stage);

    std::string getViewId() const override { return "TotalWarTeamFormView"; }
    void onEnter() override;

    // For its pages
    TotalWarCorpsModel* getCorps() const { return corps; }
    StageModel* getStage() const { return stage; }
    TotalWarUnionSlotType getSlot() const;  // of which the union units tell
    void restPages() { pages->rest(); }
    void teamChanged();
    void refillPages();

private:
    Node* createPage() override;
    void fillPage(Node* page, long index) override;
    void onPageChanged() override;
    TotalWarTeamModel* getShownTeam() const;
    std::string getCaption() const;
    void choose(TotalWarOptionType option);
    void disband();

    RefPtr<TotalWarCorpsModel> corps;
    RefPtr<StageModel> stage;
    std::unique_ptr<TotalWarCorpsSaveItem> saveItem;
    TotalWarUnitSlotSwitcher* switcher = nullptr;
    PageRing* pages = nullptr;
};
