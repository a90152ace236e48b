// Included ahead of every file of the game, precompiled: what nearly all of them need anyway.
#pragma once

#include "platform/engine/Names.h"

#include <algorithm>
#include <atomic>
#include <cmath>
#include <cstdint>
#include <cstring>
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <set>
#include <string>
#include <unordered_map>
#include <utility>
#include <vector>
