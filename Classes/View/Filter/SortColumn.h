#pragma once

#include "Classes/View/Filter/PanelColumn.h"
#include "Classes/models/Unit/FilterInfo.h"

#include <map>

class ToggleLabelButton;

// In which order a list shows its units, as the player sets it.
class SortColumn : public PanelColumn {
public:
    bool init(float width, const SortInfo& sort, const Changed& changed);

    void read(SortInfo& sort) const;
    void reset(const SortInfo& sort);  // to its defaults; tells nobody

private:
    Node* createDirectionPanel();
    Node* createOrderPanel(const SortInfo& sort);
    void choose(SortOrder order);
    void choose(const SortInfo& sort, SortOrder order);  // or what comes nearest
    void setAscending(bool on);

    Changed changed;
    std::map<SortOrder, ToggleLabelButton*> orders;
    ToggleLabelButton *ascendingButton = nullptr, *descendingButton = nullptr;
};
