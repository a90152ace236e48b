#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// Shows another background while it lasts. Message 94 tells when one comes or goes.
class SetBackgroundStatusNode : public StatusNodeBase {
public:
    enum SwitchingMode { AtOnce = 0, CrossFade = 1, SlideLeft = 2, SlideRight = 3, ZoomIn = 4, ZoomOut = 5 };

    explicit SetBackgroundStatusNode(const char* type = "SetBackgroundStatusNode") : StatusNodeBase(type) {}

    virtual std::string getBgPath() const { return ""; }
    virtual int getSwitchingMode() const { return AtOnce; }
    virtual float getSwitchingDuration() const { return 0; }  // seconds
};

}  // namespace Battle
