#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// On the party: shows another background while it lasts. Message 94 tells when one comes or goes.
class SetBackgroundStatusNode : public StatusNodeBase {
public:
    enum SwitchingMode { AtOnce = 0, CrossFade = 1, SlideLeft = 2, SlideRight = 3, ZoomIn = 4, ZoomOut = 5 };

    explicit SetBackgroundStatusNode(const char* type = "SetBackgroundStatusNode") : StatusNodeBase(type) {}

    virtual std::string getBgPath() const;
    virtual int getSwitchingMode() const;
    virtual float getSwitchingDuration() const { return real("val"); }  // seconds
    std::string getIconName() const override { return ""; }
};

}  // namespace Battle
