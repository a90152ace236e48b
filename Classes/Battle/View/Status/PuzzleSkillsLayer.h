#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "Classes/Battle/View/Status/PuzzleSkillsAdapter.h"
#include "libs/framework/Battle/State.h"
#include "platform/engine/Names.h"
#include "platform/engine/node/Layer.h"
#include "platform/engine/widget/TableView.h"

#include <string>
#include <vector>

namespace Drelm::Framework::UI {
class UILayer;
}
namespace Quorvane {
class ScrollBar;
}

namespace Battle {

// The first statuses as icons, with the turns that they have left.
class PuzzleSkillsIconsListView : public engine::Layer, private engine::TableViewDataSource {
public:
    static constexpr std::size_t kMost = 10;

    static PuzzleSkillsIconsListView* create(Size size);
    ~PuzzleSkillsIconsListView() override;
    std::size_t reloadData();  // how many there are to show

private:
    bool init(Size size);
    using Layer::init;
    Size cellSizeForTable(engine::TableView*) override { return Size(50, 40); }
    long numberOfCellsInTableView(engine::TableView*) override { return static_cast<long>(icons.size()); }
    engine::TableViewCell* tableCellAtIndex(engine::TableView* table, long index) override;

    struct Icon {
        std::string frame, turns;
    };
    std::vector<Icon> icons;
    engine::TableView* tableView = nullptr;
};

// All of them with their texts, unit by unit.
class PuzzleSkillsDetailsListView : public engine::Layer, private engine::TableViewDataSource {
public:
    static PuzzleSkillsDetailsListView* create(Size size);
    ~PuzzleSkillsDetailsListView() override;
    void reloadData();
    void scroll(float dy);  // as a finger does that moves so far

private:
    bool init(Size size);
    using Layer::init;
    Size cellSizeForTable(engine::TableView*) override { return Size(590, 60); }
    long numberOfCellsInTableView(engine::TableView*) override { return static_cast<long>(items.size()); }
    engine::TableViewCell* tableCellAtIndex(engine::TableView* table, long index) override;

    std::vector<PuzzleSkillsDetailsListItem> items;
    engine::TableView* tableView = nullptr;
    Quorvane::ScrollBar* scrollBar = nullptr;
};

// The statuses that shape the board, beside the party's hit points. Whoever holds them in his turn reads what
// they are.
class PuzzleSkillsLayer : public engine::Layer, public IStateDelegate {
public:
    static PuzzleSkillsLayer* create();
    bool init() override;
    virtual void reloadData();

private:
    bool open(Touch* touch);
    void raiseWindow();
    void close();

    Drelm::Framework::UI::UILayer* dialogLayout = nullptr;
    PuzzleSkillsIconsListView* iconsList = nullptr;
    PuzzleSkillsDetailsListView* detailsList = nullptr;
};

}  // namespace Battle
