#include "platform/engine/event/Touch.h"

#include "platform/engine/runtime/Director.h"

namespace engine {

Vec2 Touch::toWorld(Vec2 viewPoint) {
    return {viewPoint.x, Director::getInstance()->getWinSize().height - viewPoint.y};
}

void Touch::setTouchInfo(int newId, float x, float y) {
    id = newId;
    previous = started ? point : Vec2(x, y);
    point = Vec2(x, y);
    if (!started) start = point;
    started = true;
}

}  // namespace engine
