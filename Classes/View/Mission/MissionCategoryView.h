#pragma once

#include "Classes/Keeper/Mission/MissionKeeper.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/widget/TableView.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

class ResponsiveTableView;
namespace Drelm::Framework::UI {
class UILayer;
}
namespace Quorvane {
class ScrollBar;
}

// The pages of missions: the guide's, the board's, and all others that are meant for the player now.
class MissionCategoryView : public Quorvane::ViewBase,
                            public MissionKeeper::Delegate,
                            engine::TableViewDataSource,
                            engine::TableViewDelegate {
public:
    // What a row says: how many of its missions are in which state.
    struct Counts {
        int fresh = 0, waiting = 0, received = 0, achieved = 0, listed = 0, total = 0;
        bool isOver() const { return received >= listed; }
    };

    static MissionCategoryView* create() { return engine::make<MissionCategoryView>(); }
    // Only those of a type, beside guide and board.
    static MissionCategoryView* create(MissionCategoryType type);
    bool init() override;
    std::string getViewId() const override { return "MissionCategoryView"; }
    void onEnter() override;
    void successInquireMissions() override;
    void failInquireMissions(int code) override;

private:
    // A row's page, and what a tap opens. The guide's and the board's page is that of the level being played.
    struct Entry {
        enum Kind { Page, Guide, Panel } kind = Page;
        RefPtr<MissionModel::Category> category;
        Counts counts;
        int level = 0;  // of the guide
    };

    void showEntries();
    void readEntries();
    static Entry readPage(MissionModel::Category* category);
    static std::vector<Entry> readSpecialEntries();
    void fillRow(Drelm::Framework::UI::UILayer* row, const Entry& entry) const;
    static void fillGuideRow(Drelm::Framework::UI::UILayer* row, const Entry& entry);
    static void showPicture(Drelm::Framework::UI::UILayer* row, const std::string& name);

    Size cellSizeForTable(engine::TableView*) override { return Size(605, 130); }
    long numberOfCellsInTableView(engine::TableView*) override { return static_cast<long>(entries.size()); }
    engine::TableViewCell* tableCellAtIndex(engine::TableView* table, long index) override;
    void tableCellTouched(engine::TableView* table, engine::TableViewCell* cell) override;

    RefPtr<MissionKeeper> keeper;
    MissionCategoryType type = MissionCategoryType::None;
    std::vector<Entry> entries;
    ResponsiveTableView* table = nullptr;
    Quorvane::ScrollBar* scrollBar = nullptr;
    std::shared_ptr<void> loading;
    bool hasAnswer = false;
};
