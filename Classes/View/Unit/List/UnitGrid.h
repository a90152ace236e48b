#pragma once

#include "Classes/View/Widget/Button/UnitTab.h"
#include "Classes/models/Unit/FilterInfo.h"
#include "Classes/models/Unit/List/ThumbnailViewModel.h"
#include "libs/Quorvane/View/List/SimpleThumbnailTableView.h"
#include "platform/engine/node/Node.h"

#include <array>
#include <optional>
#include <string>
#include <vector>

class IndicateStatusSwitcher;
class ThumbnailTableView;
class UnitModel;
namespace Drelm::Framework::UI {
class UILayer;
}
namespace engine {
class CustomEventListener;
}
namespace Quorvane {
class ScrollBar;
}

// A list of units as all screens show it. Tabs, search, filter, order, counts, the second figure and "nobody
// fits" are its own, by the names of the layout's nodes; what a layout lacks is left out. The screen, which
// has it as a child, says who is in it and what a tap does.
//
// Groups need no comparison of their own: `sort` calls the base, then `engine::sortByKey(shown, groupOf)`,
// which keeps the order within a group. A `HeadingCell` has a number between those of the others; a
// `RemoveCell` is put in front there.
//
// After a unit has changed it asks `makeEntries` anew when it comes back to the stage: a screen marks what is
// chosen by folder number, so that its choice outlives this.
class UnitGrid : public Node {
public:
    using UILayer = Drelm::Framework::UI::UILayer;
    using Entries = Quorvane::SimpleThumbnailTableView::Thumbnails;  // units, and cells of the screen's own

    struct Screen : Quorvane::SimpleThumbnailTableViewDelegate {
        virtual Entries makeEntries() = 0;  // all, with their marks; asked again when units have changed
        // Materials on the right. Headings are on the left only, a remove cell is on both sides.
        virtual Entries filterByTab(const Entries& all, int tab);
        virtual void adjustFilter(FilterInfo& /*filter*/) {}
        virtual void sort(Entries& shown, SortOrder order, bool ascending);
        virtual ThumbnailViewModel::IndicateStatuses statusOf(SortOrder order);  // thumbnailStatusOf
        // What the switcher's choice means here.
        virtual ThumbnailViewModel::SubIndicateStatuses subStatusOf(
            ThumbnailViewModel::SubIndicateStatuses chosen) {
            return chosen;
        }
    };

    // As they stand: the folder's, which most lists share.
    struct Settings {
        // Keys, by tab; "": only for this visit.
        std::array<std::string, 2> filter{"FOLDER_FILTER_INFO", "MATERIAL_FILTER_INFO"};
        std::array<std::string, 2> order{"FOLDER_SORT_ORDER", "MATERIAL_SORT_ORDER"};
        std::string status = "FOLDER_INDICATE_STATUS_INFO";  // the switcher's key; "": none
        std::vector<SortOrder> offered = allOrders();
        SortOrder first = SortOrder::Cost;  // while the player has chosen none
        bool ascending = false, hasSearch = true;
        std::optional<bool> resetAscending{};  // what the dialog goes back to, when it isn't that
        bool returnsToTop = false;             // with each change; else the list stays where it is
        bool countsFolder = true;              // units owned, and room for them
        std::optional<UnitTab::Type> tabs = UnitTab::Type::UnitList;  // none: the screen has its own
        std::string nobody{};                                         // the text when it is empty
        const char* strip = "filter";                                 // the child layer above the list
        float spaceBelow = 80;                                        // after the last row
        bool showsStacks = false;                                     // pictures with their counts below

        static std::vector<SortOrder> allOrders();  // all but LastPlay
    };

    static UnitGrid* create(Screen* screen, UILayer* layout, const Settings& settings);
    UnitGrid();
    ~UnitGrid() override;
    bool init(Screen* screen, UILayer* layout, const Settings& settings);
    void onEnter() override;

    void reload();                    // others are there, or have changed
    void updateContents();            // another order
    void redraw();                    // other marks
    void setShown(bool on);           // list, strip and switcher: another tab is no list of units
    void keepTouchesOf(Node* panel);  // touches on it don't reach the list
    // The caption bar's, with "sort"; after `Bars::show`.
    UILayer* showButtons(const std::string& file = "View/Unit_FilterItem3.ccbi");

    const Entries& getEntries() const { return all; }
    const Entries& getShown() const { return shown; }
    ThumbnailTableView* getTable() const { return table; }
    IndicateStatusSwitcher* getSwitcher() const { return switcher; }  // null where the layout has none
    UnitTab* getTab() const { return tab; }                           // likewise

    // With the icons that all lists show.
    static Entries entriesOf(const Vector<UnitModel*>& units);
    static UnitModel* unitOf(Quorvane::ISimpleThumbnail* entry);  // null for other cells

private:
    std::size_t side() const;  // whose settings count: 0 without tabs
    FilterInfo loadFilter();
    void saveFilter();
    SortInfo loadSort() const;
    void saveSort(const SortInfo& sort);

    bool addTable();
    void addTabs();
    void addSwitcher();
    void showCounts();
    void showOrder(const SortInfo& sort);
    void showPlaceholder();
    void showNothing();
    void showSortDialog();
    void showSearchSettings();

    Screen* screen = nullptr;  // our parent
    UILayer *layout = nullptr, *strip = nullptr;
    Settings settings;
    std::array<FilterInfo, 2> filters;  // the chosen ones, by tab
    std::array<SortInfo, 2> sorts;      // those without a key
    Entries all, shown;
    ThumbnailTableView* table = nullptr;
    Quorvane::ScrollBar* scrollBar = nullptr;
    IndicateStatusSwitcher* switcher = nullptr;
    UnitTab* tab = nullptr;
    std::optional<engine::Color3B> countColor;  // as the layout has it
    RefPtr<engine::CustomEventListener> statusListener;
    bool isOutdated = false;  // a unit has changed since `makeEntries`
    bool isListShown = true;
};
