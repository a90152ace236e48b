#pragma once

#include "platform/engine/widget/ScrollView.h"
#include "platform/engine/widget/TableViewCell.h"

#include <set>
#include <vector>

namespace engine {

class TableView;

struct TableViewDataSource {
    virtual ~TableViewDataSource() = default;
    virtual Size tableCellSizeForIndex(TableView* table, long index) { return cellSizeForTable(table); }
    virtual Size cellSizeForTable(TableView* table) { return Size(); }
    virtual TableViewCell* tableCellAtIndex(TableView* table, long index) = 0;
    virtual long numberOfCellsInTableView(TableView* table) = 0;
};

struct TableViewDelegate : ScrollViewDelegate {
    virtual void tableCellTouched(TableView* table, TableViewCell* cell) = 0;
    virtual void tableCellHighlight(TableView* table, TableViewCell* cell) {}
    virtual void tableCellUnhighlight(TableView* table, TableViewCell* cell) {}
};

enum class FillOrder { topDown, bottomUp };

// A scroll view that asks a data source for its cells and holds only those in sight. It knows nothing of taps
// and highlights: subclasses add them, and may replace every pass of the layout. The passes count distances
// from the start edge: the top for `topDown`, the bottom for `bottomUp`, the left for horizontal tables.
class TableView : public ScrollView, public ScrollViewDelegate {
public:
    // Asks for the first cells before it returns.
    static TableView* create(TableViewDataSource* source, Size view, Node* container = nullptr);
    TableView();
    ~TableView() override;
    bool initWithViewSize(Size view, Node* container) override;

    // Neither is held.
    void setDataSource(TableViewDataSource* value) { dataSource = value; }
    TableViewDataSource* getDataSource() const { return dataSource; }
    void setDelegate(TableViewDelegate* value) { tableDelegate = value; }
    TableViewDelegate* getDelegate() const { return tableDelegate; }

    // With cells on show, another order or another axis lays the list out again, from its top. `none` freezes
    // a list as it stands.
    void setVerticalFillOrder(FillOrder order);
    FillOrder getVerticalFillOrder() const { return fillOrder; }
    void setDirection(ScrollDirection value) override;

    virtual void reloadData();
    TableViewCell* cellAtIndex(long index) const;  // null when not on show
    void updateCellAtIndex(long index);
    TableViewCell* dequeueCell();  // a free cell or null

    virtual void _updateContentSize();
    void scrollViewDidScroll(ScrollView* view) override;
    void scrollViewDidZoom(ScrollView* view) override;

protected:
    virtual void _updateCellPositions();
    virtual long searchIndex(Vec2 distance);  // -1 for none
    virtual Vec2 offsetOfIndex(long index);
    virtual void placeCell(long index, TableViewCell* cell);
    // The first and the last cell that are to exist.
    virtual std::pair<long, long> cellsInView();
    // What the view shows of the container, from and to, along the axis.
    std::pair<float, float> stretchInView() const;

    // The last step of the content's layout: a list that is new or whose axis has changed stands at its
    // start.
    void showContent(const Size& size);
    // A point in the container; -1 where no cell is.
    long indexFromOffset(Vec2 point);
    // The cell's position in the container.
    Vec2 offsetFromIndex(long index);
    void createCell(long index);
    void recycleCell(TableViewCell* cell);
    void sortUsedCells();
    long cellCount();

    TableViewDataSource* dataSource = nullptr;
    TableViewDelegate* tableDelegate = nullptr;
    TableViewCell* touchedCell = nullptr;  // for subclasses
    FillOrder fillOrder = FillOrder::bottomUp;
    std::set<long> usedIndices;
    std::vector<float> cellPositions;  // each cell's start and the last one's end
    Vector<TableViewCell*> usedCells, freeCells;
    bool usedCellsUnsorted = false;
    ScrollDirection lastDirection = ScrollDirection::none;

private:
    bool isHorizontal() const { return direction == ScrollDirection::horizontal; }
    void showCells(long first, long last);

    bool laidOutHorizontally = false;
};

}  // namespace engine
