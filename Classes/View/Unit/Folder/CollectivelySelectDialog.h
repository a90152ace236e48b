#pragma once

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Unit/Folder/UnitDisposalView.h"

#include <map>

class ToggleLabelButton;

// Which units are chosen at once: of these costs, and perhaps only where the player knows their line at its
// best. It opens as it was left.
class UnitDisposalView::CollectivelySelectDialog : public DialogLayer {
public:
    struct FilterInfo {
        std::vector<int> costs;  // rising

        static FilterInfo load(const std::string& key);
        void save(const std::string& key) const;
    };
    using Decided = std::function<void(const FilterInfo& info, bool bugMaxOnly)>;

    // `decided` hears of OK only.
    static CollectivelySelectDialog* showDialog(const FilterInfo& info, const std::vector<int>& costs,
                                                const Decided& decided);
    bool init(const FilterInfo& info, const std::vector<int>& costs, const Decided& decided);

private:
    Node* createPanel(const FilterInfo& info, const std::vector<int>& costs);
    void decide(const Decided& decided) const;

    std::map<int, ToggleLabelButton*> toggles;  // by cost
    bool bugMaxOnly = true;
};
