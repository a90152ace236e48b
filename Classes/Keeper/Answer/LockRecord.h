#pragma once

#include "libs/Quorvane/Network/Fields.h"

// What is left after a locked stage was opened by a battle's start, "lock" of its answer. The items are all
// that the player has: without any, none.
void readLock(const Quorvane::Fields& lock);
