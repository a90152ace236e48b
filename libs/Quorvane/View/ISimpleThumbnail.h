#pragma once

#include "platform/engine/Names.h"

#include <string>

namespace Quorvane {

// What a cell of a thumbnail grid shows.
class ISimpleThumbnail : public Ref {
public:
    virtual std::string getFileName() const = 0;  // of the picture
    virtual bool isTouchEnabled() const { return touchEnabled; }
    virtual void setTouchEnabled(bool on) { touchEnabled = on; }
    // False: the cell shows its own node instead of the standard picture.
    virtual bool useDefaultThumbnail() const { return true; }
    virtual Node* createExtraCell() { return nullptr; }
    virtual Size getExtraCellSize() const { return {}; }

private:
    bool touchEnabled = true;
};

}  // namespace Quorvane
