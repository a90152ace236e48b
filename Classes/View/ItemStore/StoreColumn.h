#pragma once

#include "Classes/View/Filter/PanelColumn.h"
#include "Classes/models/ItemStore/StoreSettings.h"

// The panels of the dialog in which the player narrows and orders what exchange stores list.
class StoreColumn : public PanelColumn {
public:
    StoreColumn() : PanelColumn("ItemStoreView") {}
    bool init(float width, const StoreFilterInfo& filter, const StoreSortInfo& sort,
              const std::vector<StoreFilterType>& offered);

    // Kinds and names that can't be chosen here aren't asked for; colours keep what they were.
    void read(StoreFilterInfo& filter, StoreSortInfo& sort) const;
    void reset();  // all products, the most important first

private:
    // One of the two is on.
    struct Either {
        ToggleLabelButton *first = nullptr, *second = nullptr;
        void choose(bool isFirst) const;
    };
    Either pair(const Toggles& toggles, const char* first, const char* second) const;

    Node* createEnableExchangePanel(const StoreFilterInfo& filter);
    Node* createSortPanel(const StoreSortInfo& sort);
    Node* createTypePanel(const StoreFilterInfo& filter, const std::vector<StoreFilterType>& offered);
    Node* createNamePanel(const StoreFilterInfo& filter);

    Either display, order, direction;
    std::map<StoreFilterType, ToggleLabelButton*> types;
    BoxChoice<UnitColor> colors;  // these two only where units are to be had
    engine::EditBox* nameBox = nullptr;
};
