#include "platform/engine/base/Geometry.h"
