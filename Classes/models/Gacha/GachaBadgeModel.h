#pragma once

#include "libs/Quorvane/Model/ModelBase.h"

// What marks the tab of the draws while one of them runs.
// Stand-in: there is none yet.
class GachaBadgeModel : public Quorvane::ModelBase {};
