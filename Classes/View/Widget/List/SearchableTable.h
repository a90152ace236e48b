#pragma once

#include "Classes/View/Widget/List/TableSearchBox.h"
#include "platform/engine/widget/TableView.h"

#include <functional>
#include <string>

// A list that can have a search box at its top; `createWithSearch` of the lists makes it. What is typed is
// told once, when the typing ends: the screen narrows its list then.
template <class Table>
class SearchableTable : public Table {
public:
    void openSearchBox();  // also starts the list again; so does closing
    void closeSearchBox();
    // Away while the list shows what can't be searched. It comes back open or closed, as it was.
    void setSearchBoxShown(bool on);
    void setTextChanged(std::function<void(std::string)> callback);
    // Called at once, too: screens turn the arrow of their tab by it.
    void setSearchBoxVisibleChanged(std::function<void(bool isOpen)> callback);
    void setSearchSettingTapped(std::function<void()> callback);
    // For a text or a place holder of the screen's own; null without a search box.
    engine::EditBox* getSearchEditBox() const { return searchBox ? searchBox->getEditBox() : nullptr; }

    void setTouchEnabled(bool on) override;

protected:
    void initSearchBox();
    engine::TableViewCell* cellAt(engine::Vec2 inContainer) override;
    void bringIntoSight(long index) override;

private:
    TableSearchBox* searchBox = nullptr;
    bool wasSearchOpen = false;  // before it went away
};
