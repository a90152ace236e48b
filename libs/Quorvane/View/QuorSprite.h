#pragma once

#include "platform/engine/drawing/Sprite.h"

#include <functional>
#include <string>

namespace engine {
class CustomEvent;
class CustomEventListener;
}  // namespace engine

namespace Quorvane {

// A sprite whose picture may still have to be downloaded: it shows it as soon as it is there. Only the
// picture asked for last is ever shown.
class QuorSprite : public engine::Sprite {
public:
    static QuorSprite* create();
    static QuorSprite* create(const std::string& path);
    ~QuorSprite() override;

    // Calls back when the picture, or what stands in for it, is shown. Until then nothing is drawn, or with
    // `keepRect` the picture before.
    virtual void setTexture(const std::string& path, const std::function<void()>& callback, bool keepRect);
    void setTexture(const std::string& path) override;
    void setTexture(engine::Texture* texture) override;
    // Scales the picture, also one that comes later, so that it is as wide as this.
    void showInWidth(const std::string& path, float width);
    // Larger pictures are scaled down to it, also those that come later.
    void setMostSide(float side);

private:
    void stopWaiting();
    void shrink();

    engine::RefPtr<engine::CustomEventListener> waiting;
    float mostSide = 0;  // without one 0
};

}  // namespace Quorvane
