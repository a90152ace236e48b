#pragma once

#include "platform/engine/node/Layer.h"
#include "platform/engine/widget/TableView.h"

#include <string>
#include <vector>

// Lines of a log, the oldest at the top. Only those in sight have labels, however long the log gets.
class LogList : public engine::Layer, private engine::TableViewDataSource {
public:
    bool init() override;

    // An entry may have several lines. While the log is on show it is drawn again half a second after the
    // last one.
    void addLog(const std::string& text);
    void showLogs();
    void hideLogs();  // the lines stay
    void clear();
    void setScrollable(bool on);  // off: taps reach what lies below
    const std::vector<std::string>& getLines() const { return lines; }

private:
    void showSoon();
    Size cellSizeForTable(engine::TableView* table) override;
    engine::TableViewCell* tableCellAtIndex(engine::TableView* table, long index) override;
    long numberOfCellsInTableView(engine::TableView* table) override {
        return static_cast<long>(rows.size());
    }

    std::vector<std::string> lines;  // the entries
    std::vector<std::string> rows;   // as they are shown
    engine::TableView* scrollView = nullptr;
    bool isScrollable = true;
};
