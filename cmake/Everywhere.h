// Included ahead of every file of the game: what nearly all of them need anyway. Not precompiled, since the compiler
// cache answers plain files seven times as fast.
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
