#pragma once

#include "Classes/models/Friend/FriendComparer.h"
#include "Classes/models/Unit/FilterInfo.h"
#include "platform/engine/node/Node.h"

#include <string>
#include <vector>

class ResponsiveTableView;
namespace Drelm::Framework::UI {
class UILayer;
}

// Search, filter and order of a list of other players, by the unit that each lends. What the player chooses
// is kept on this device, for each screen; the strip above the list tells it.
class FriendFilter : public Node {
public:
    using List = FriendComparer::List;

    struct Screen {
        virtual ~Screen() = default;
        virtual List filtered(const FilterInfo& filter) const = 0;  // whom it lets through
        virtual void updateContents() = 0;                          // other wishes are stored
        virtual void adjustFilter(FilterInfo& /*filter*/) const {}
    };
    struct Settings {
        std::string screen;  // its view id
        std::vector<SortOrder> offered = orders();
        SortOrder first = SortOrder::Id;  // while the player has chosen none
        bool ascending = true;
    };
    // All that mean something for other players' units, but for one.
    static std::vector<SortOrder> orders(SortOrder except = SortOrder::Default);

    // The screen has it as a child.
    static FriendFilter* create(Screen* screen, ResponsiveTableView* table,
                                Drelm::Framework::UI::UILayer* strip, const Settings& settings);
    bool init(Screen* screen, ResponsiveTableView* table, Drelm::Framework::UI::UILayer* strip,
              const Settings& settings);

    // Whom to show, in their order, by the wishes as they are stored now.
    List update();
    void showSortDialog();

private:
    void load();
    void save();
    void showStrip();
    void showPlaceholder();
    void showSearchSettings();

    Screen* screen = nullptr;  // our parent
    ResponsiveTableView* table = nullptr;
    Drelm::Framework::UI::UILayer* strip = nullptr;
    Settings settings;
    FilterInfo filter;
    SortInfo sort;
};
