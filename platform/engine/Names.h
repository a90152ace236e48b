// The engine's everyday names, for code outside the namespace. There is no `using namespace engine`
// anywhere: the game has classes of its own called Director, File, Settings and Thread.
#pragma once

#include "platform/engine/base/Color.h"
#include "platform/engine/base/Geometry.h"
#include "platform/engine/base/Map.h"
#include "platform/engine/base/Ref.h"
#include "platform/engine/base/RefPtr.h"
#include "platform/engine/base/Value.h"
#include "platform/engine/base/Vector.h"

namespace engine {
class Event;
class Node;
class Scene;
class Touch;
}  // namespace engine

using engine::Event;
using engine::Map;
using engine::Node;
using engine::Rect;
using engine::Ref;
using engine::RefPtr;
using engine::Scene;
using engine::Size;
using engine::Touch;
using engine::Value;
using engine::ValueMap;
using engine::ValueMapIntKey;
using engine::ValueVector;
using engine::Vec2;
using engine::Vector;
