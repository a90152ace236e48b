#pragma once

#include "Classes/Keeper/Quest/AreaListKeeper.h"
#include "Classes/View/Router/LockedContents.h"
#include "Classes/models/Quest/QuestTypes.h"
#include "libs/Quorvane/Time/DateTime.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "platform/engine/widget/TableView.h"

#include <string>

class ResponsiveTableView;
class TraversalModel;
namespace Drelm::Framework::UI {
class UILayer;
}
namespace Quorvane {
class ScrollBar;
}

// What lies behind the special tile: a picture for each kind of special quests, and for each event that the
// calendar puts there. Open ones come first, locked ones last.
//
// The files: SpecialAreaCategoryView.cpp the screen and its taps, SpecialCategories.cpp what is listed,
// SpecialCategoryCells.cpp the pictures.
class SpecialAreaCategoryView : public Quorvane::ViewBase,
                                public LockedContents,
                                public AreaListKeeper::Delegate,
                                protected engine::TableViewDataSource,
                                protected engine::TableViewDelegate {
public:
    class Category;

    // In the form that a lesson asks for, if one runs: TutorialSpecialAreaCategoryView.h.
    static SpecialAreaCategoryView* create(AreaListKeeper* keeper);
    virtual bool init(AreaListKeeper* keeper);

    std::string getViewId() const override { return "SpecialAreaCategoryView"; }
    UnlockContentsModel::Function getUnlockCriteria() const override {
        return UnlockContentsModel::Function::Special;
    }
    void onEnter() override;
    void onExit() override;

    // Locked ones last; then by status and by what the calendar says.
    static void sortCategories(Vector<Category*>& list);

protected:
    using Function = UnlockContentsModel::Function;
    using State = UnlockContentsModel::State;

    virtual void listCategories();
    virtual void actionTransit();
    void tableCellTouched(engine::TableView* table, engine::TableViewCell* cell) override;
    UnlockContentsModel::State stateOf(const Category* row) const;  // of its lock

    Vector<Category*> categories;
    ResponsiveTableView* tableView = nullptr;
    RefPtr<AreaListKeeper> keeper;

private:
    void showCategories();
    Size cellSizeForTable(engine::TableView* table) override;
    long numberOfCellsInTableView(engine::TableView* table) override;
    engine::TableViewCell* tableCellAtIndex(engine::TableView* table, long index) override;
    void openStages(AreaModel* area);
    // True, and a dialog says what opens it, when the feature is locked.
    bool showUnlockCriteria(Function function);
    // ---- SpecialCategoryCells.cpp ----
    void setLockContents(Drelm::Framework::UI::UILayer* layer, const Category* row, long index);
    void startUnlockAnimation(Drelm::Framework::UI::UILayer* layer, const Category* row, long index);

    static Vec2 scrollOffset;  // where the list was left, also by an earlier screen

    State totalWarLockState = State::Unlocked;
    Quorvane::ScrollBar* scrollBar = nullptr;
};

class SpecialAreaCategoryView::Category : public Ref {
public:
    // Closed: nothing of the kind to play. Waiting: before its start, or with its results.
    enum Status { Closed = 1, Waiting, Open };

    static Category* create();

    AreaModel* getArea() const { return area; }
    void setArea(AreaModel* model) { area = model; }
    TraversalModel* getTraversal() const { return traversal; }
    void setTraversal(TraversalModel* model);
    const std::string& getDefaultBanner() const { return defaultBanner; }
    void setDefaultBanner(const std::string& file) { defaultBanner = file; }
    int getStatus() const { return status; }
    void setStatus(int value) { status = value; }
    QuestType getType() const { return type; }
    void setType(QuestType value) { type = value; }
    UnlockContentsModel::State getLockState() const { return lockState; }
    void setLockState(UnlockContentsModel::State value) { lockState = value; }
    int getDisplayOrder() const { return displayOrder; }
    void setDisplayOrder(int value) { displayOrder = value; }

    std::string getBanner() const;  // its own, else the default one

protected:
    Category();
    ~Category() override;

private:
    RefPtr<AreaModel> area;
    RefPtr<TraversalModel> traversal;
    std::string defaultBanner;
    int status = 0;
    QuestType type = QuestType::Ranking;
    UnlockContentsModel::State lockState = UnlockContentsModel::State::Unlocked;
    int displayOrder = 0;
};
