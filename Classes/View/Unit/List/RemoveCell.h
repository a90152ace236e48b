#pragma once

#include "libs/Quorvane/View/ISimpleThumbnail.h"

// The cell of a list of units by which a place becomes empty.
class RemoveCell : public Quorvane::ISimpleThumbnail {
public:
    static RemoveCell* create();
    std::string getFileName() const override;
};
