/*
 * Passes the window system's reports on to the application's handlers, once per real change.
 */
#include "platform/engine/runtime/Application.h"

#include "platform/engine/base/SettingsStore.h"
#include "platform/engine/event/Input.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

namespace engine {

void Application::enterBackground() {
    if (inBackground) return;
    inBackground = true;
    input::cancelAllTouches();
    onEnterBackground();
    // After the handler, so that settings it changed are written too.
    SettingsStore::flushIfChanged();
}

void Application::enterForeground() {
    if (!inBackground) return;
    inBackground = false;
    onEnterForeground();
    Director::getInstance()->getScheduler()->post([this] {
        // Checked again when the posted function runs: the application may have gone to the
        // background since.
        if (inBackground || !Director::getInstance()->getRunningScene()) return;
        if (runOptions().becameActive) {
            runOptions().becameActive();
        } else {
            onBecomeActive();
        }
    });
}

}  // namespace engine
