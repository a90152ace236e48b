#pragma once

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/models/Unit/FilterInfo.h"

#include <functional>

class FilterColumn;
class SortColumn;
class UnitTab;

// Where the player narrows and orders a list of units, or of friends by their units. One tab is the filter,
// the other the order.
//
//     sort.orders = {SortOrder::Level, SortOrder::Hp};
//     SortDialogLayer::showDialog(
//         filter, sort, [this](FilterInfo filter, SortInfo sort) { ... save both, show the list ... },
//         [this](const FilterInfo& filter) { return ThumbnailViewModelComparer::count(all, filter); });
class SortDialogLayer : public DialogLayer {
public:
    using FilterInfo = ::FilterInfo;
    using SortInfo = ::SortInfo;
    using WeaponEquipStatus = ::WeaponEquipStatus;
    using LeaderSkillStatus = ::LeaderSkillStatus;
    using Result = std::function<void(const FilterInfo& filter, const SortInfo& sort)>;
    using Count = std::function<long long(const FilterInfo& filter)>;

    // `result` hears of OK only. `count` tells how many entries a filter lets through, at every change.
    static SortDialogLayer* showDialog(const FilterInfo& filter, const SortInfo& sort, const Result& result,
                                       const Count& count, Node* parent = nullptr);
    bool init(const FilterInfo& filter, const SortInfo& sort, const Result& result, const Count& count);

    // Reads what the player has chosen.
    void updateValues();
    void OnTouchEnded(Touch* touch, Node* node) override;

private:
    void showPage(int index);
    void addScroll(const char* anchor, Node* column);
    void reset();
    void confirm();

    Drelm::Framework::UI::UILayer* contentLayer = nullptr;
    FilterColumn* filterColumn = nullptr;
    SortColumn* sortColumn = nullptr;
    FilterInfo filterInfo;
    SortInfo sortInfo;
    Result onResult;
    Count countUnits;
    int page = 0;
};
