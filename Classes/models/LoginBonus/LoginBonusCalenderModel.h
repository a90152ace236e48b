#pragma once

#include "libs/Quorvane/Model/ModelBase.h"

// Some days' login bonuses under a banner of their own.
// Stand-in: there is none yet.
class LoginBonusCalenderModel : public Quorvane::ModelBase {};
