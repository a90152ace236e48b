#pragma once

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/models/ItemStore/StoreSettings.h"

#include <functional>
#include <vector>

class StoreColumn;

// Where the player narrows and orders what exchange stores list. It stores nothing.
class StoreSortDialogLayer : public DialogLayer {
public:
    using FilterInfo = StoreFilterInfo;
    using SortInfo = StoreSortInfo;
    using Result = std::function<void(const FilterInfo& filter, const SortInfo& sort)>;

    // `offered`: the kinds that the store has. `result` hears of OK only.
    static StoreSortDialogLayer* showDialog(const FilterInfo& filter, const SortInfo& sort,
                                            const std::vector<StoreFilterType>& offered, const Result& result,
                                            Node* parent = nullptr);
    bool init(const FilterInfo& filter, const SortInfo& sort, const std::vector<StoreFilterType>& offered,
              const Result& result);

private:
    StoreColumn* column = nullptr;
};
