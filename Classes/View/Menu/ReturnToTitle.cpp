/*
 * Replaces the running scene with a newly created title scene in a white fade of one second;
 * without a new scene the running one stays.
 */
#include "Classes/View/Menu/ReturnToTitle.h"

#include "libs/Quorvane/Application/GameHooks.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"

void returnToTitle() {
    constexpr float kFadeSeconds = 1;
    if (Scene* title = Quorvane::GameHooks::shared().createTitleScene()) {
        engine::Director::getInstance()->replaceScene(
            engine::FadeTransition::create(kFadeSeconds, title, engine::Color3B::white));
    }
}
