/*
 * Stores points in view coordinates and turns y over when they are read. The first report has no
 * earlier point, so its delta is zero; a repeated point doesn't count as a movement.
 */
#include "platform/engine/event/Touch.h"

#include "platform/engine/runtime/Director.h"

namespace engine {

Vec2 Touch::toWorld(Vec2 viewPoint) {
    return {viewPoint.x, Director::getInstance()->getWinSize().height - viewPoint.y};
}

void Touch::setTouchInfo(int newId, float x, float y) {
    if (!started || point != Vec2(x, y)) movedInFrame = Director::getInstance()->getTotalFrames();
    id = newId;
    previous = started ? point : Vec2(x, y);
    point = Vec2(x, y);
    if (!started) start = point;
    started = true;
}

unsigned long Touch::framesAtRest() const {
    return Director::getInstance()->getTotalFrames() - movedInFrame;
}

}  // namespace engine
