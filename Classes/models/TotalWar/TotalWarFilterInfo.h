#pragma once

#include "Classes/models/TotalWar/TotalWarFilterOptions.h"

// With what the dialog for automatic forming begins. Colour, abilities, types and tribes can be kept on this
// device, each screen under its own key; weights and "leave what is there" can't.
class TotalWarFilterInfo : public TotalWarFilterOptions {
public:
    static TotalWarFilterInfo load(const std::string& key);  // as it stands without an entry
    void save(const std::string& key) const;
    bool isFiltered() const { return !types.empty() || !tribes.empty(); }
};
