#pragma once

#include "libs/Quorvane/Network/Fields.h"
#include "platform/engine/base/Vector.h"

#include <vector>

class EnemyModel;

// The "enemies" of a battle, floor after floor. Who the master data lack is left out.
std::vector<engine::Vector<EnemyModel*>> readFloors(const Quorvane::Fields& enemies);
