#include "Classes/View/Widget/List/SearchableTable.h"

#include "Classes/View/Widget/List/ResponsiveThumbnailTableView.h"

#include <algorithm>
#include <utility>

template <class Table>
void SearchableTable<Table>::initSearchBox() {
    constexpr int kAboveRows = 100;
    searchBox = TableSearchBox::create(this->getViewSize(), [this](float height) {
        const Vec2 before = this->getGLContentOffset();
        this->headerOffset = height;
        if (!this->dataSource) return;
        this->reloadData();
        this->setGLContentOffset(before);
    });
    if (searchBox) this->addChild(searchBox, kAboveRows);
}

template <class Table>
void SearchableTable<Table>::openSearchBox() {
    if (searchBox) searchBox->open();
}

template <class Table>
void SearchableTable<Table>::closeSearchBox() {
    if (searchBox) searchBox->close();
}

template <class Table>
void SearchableTable<Table>::setSearchBoxShown(bool on) {
    if (!searchBox || searchBox->isVisible() == on) return;
    searchBox->setVisible(on);
    if (on) {
        if (wasSearchOpen) searchBox->open();
    } else {
        wasSearchOpen = searchBox->isOpen();
        searchBox->close();
    }
}

template <class Table>
void SearchableTable<Table>::setTextChanged(std::function<void(std::string)> callback) {
    if (searchBox) searchBox->textChanged = std::move(callback);
}

template <class Table>
void SearchableTable<Table>::setSearchBoxVisibleChanged(std::function<void(bool)> callback) {
    if (!searchBox) return;
    searchBox->visibleChanged = std::move(callback);
    if (searchBox->visibleChanged) searchBox->visibleChanged(searchBox->isOpen());
}

template <class Table>
void SearchableTable<Table>::setSearchSettingTapped(std::function<void()> callback) {
    if (searchBox) searchBox->settingTapped = std::move(callback);
}

template <class Table>
void SearchableTable<Table>::setTouchEnabled(bool on) {
    Table::setTouchEnabled(on);
    if (searchBox) searchBox->setTouchEnabled(on);
}

template <class Table>
engine::TableViewCell* SearchableTable<Table>::cellAt(Vec2 inContainer) {
    const bool isKept =
        searchBox && searchBox->keepsFromRows(this->container->convertToWorldSpace(inContainer));
    return isKept ? nullptr : Table::cellAt(inContainer);
}

// The open box lies over the uppermost row.
template <class Table>
void SearchableTable<Table>::bringIntoSight(long index) {
    Table::bringIntoSight(index);
    const Vec2 offset = this->getGLContentOffset();
    this->setGLContentOffset(Vec2(offset.x, std::max(0.0f, offset.y - this->headerOffset)));
}

template class SearchableTable<ResponsiveTable<Quorvane::TableView>>;
template class SearchableTable<ResponsiveThumbnailTableView>;
