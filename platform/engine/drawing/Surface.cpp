#include "platform/engine/drawing/Surface.h"

#include "platform/engine/drawing/Image.h"

namespace engine {

std::unique_ptr<Surface> Surface::create(Kind kind, const std::string& title, const Size& pixels) { return nullptr; }

}  // namespace engine
