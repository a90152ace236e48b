#pragma once

#include "Classes/View/Unit/Enhance/GrowthFigures.h"
#include "Classes/View/Unit/Enhance/UnitEnhanceView.h"

#include <string>

// Who is spent, so that the controller's unit grows: units on the left, stacks of materials on the right.
// What would come out of it stands below. The controller gets the choice with "OK".
class UnitEnhanceView::SelectMaterialView : public Quorvane::ViewBase,
                                            public UnitEnhanceKeeper::Delegate,
                                            public UnitGrid::Screen {
public:
    static SelectMaterialView* create(UnitEnhanceKeeper* keeper);
    virtual bool init(UnitEnhanceKeeper* keeper);
    // Its filter and order are stored under this name.
    std::string getViewId() const override { return "UnitEnhanceView::SelectMaterialView"; }
    void onEnter() override;
    void onExit() override;

    UnitGrid::Entries makeEntries() override;
    UnitGrid::Entries filterByTab(const UnitGrid::Entries& all, int tab) override;
    void sort(UnitGrid::Entries& shown, SortOrder order, bool ascending) override;
    ThumbnailViewModel::IndicateStatuses statusOf(SortOrder order) override;
    void thumbnailTapped(int index, Quorvane::ISimpleThumbnail* entry) override;
    void thumbnailLongTapped(int index, Quorvane::ISimpleThumbnail* entry) override;

    // Those that the player doesn't want to lose, or needs elsewhere.
    static UnitEnhanceKeeper::Units withoutTaken(const UnitEnhanceKeeper::Units& units);

protected:
    virtual bool isOffered(const UnitModel* unit) const { return true; }
    virtual Vector<UnitModel*> getCandidates() const;          // of the folder
    virtual Vector<UnitModel*> getMaterialCandidates() const;  // stacks
    // How many of the stack? `start` is chosen at once.
    virtual void askForCount(int index, UnitModel* stack, int start, int most);
    void setCount(UnitModel* stack, int count);
    int mostOf(UnitModel* stack) const;  // of use beside the others
    virtual void updateThumbnails();     // marks, and what would come out of it
    virtual void decide();

    Drelm::Framework::UI::UILayer* layout = nullptr;
    RefPtr<UnitEnhanceKeeper> keeper;
    UnitGrid* grid = nullptr;            // null until the first units are made
    UnitEnhanceKeeper::Units selection;  // in its order; an entry of a stack bears its count

private:
    struct Room;

    void addHeadings(UnitGrid::Entries& entries) const;
    int groupOf(UnitModel* unit) const;
    void showSide(int tab);
    void showView();
    void mark(ThumbnailViewModel* entry, const Room& room);
    void showChosen(ThumbnailViewModel* entry) const;
    void updateLevelInformation(UnitModel* after);
    UnitModel* chosen(const UnitModel* unit) const;  // its entry in the selection, or null

    static bool isSimpleView;
    static Vec2 scrollOffset;  // where the list was left

    GrowthFigures figures;
    int shownSide = -1;
};
