#pragma once

#include "libs/Quorvane/Model/ModelBase.h"
#include "platform/engine/Names.h"

#include <string>

// A short illustrated help that belongs to a screen or dialog.
class GuidanceModel : public Quorvane::ModelBase {
public:
    // Those of a place that are open to players of this rank now.
    static Vector<GuidanceModel*> createFromDisplayPlace(const std::string& place, int rank) { return {}; }
};
