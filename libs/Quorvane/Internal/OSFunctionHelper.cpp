/*
 * Passes the host's word that the app has become active on to the Application, by way of the
 * scheduler.
 */
#include "libs/Quorvane/Internal/OSFunctionHelper.h"

#include "libs/Quorvane/Internal/JavaCall.h"
#include "platform/engine/runtime/Application.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

namespace Quorvane::OSFunctionHelper {

void FunctionWrapper::notifyApplicationDidBecomeActive() {
    engine::Director::getInstance()->getScheduler()->post(notifyApplicationDidBecomeActiveInMainThread);
}

void FunctionWrapper::notifyApplicationDidBecomeActiveInMainThread() {
    // Looked up when the task runs, not when it is posted; without an application at that time
    // nothing happens.
    if (engine::Application* application = engine::Application::current()) application->onBecomeActive();
}

}  // namespace Quorvane::OSFunctionHelper

JAVA_ENTRY(void, App_notifyApplicationDidBecomeActive)(JNIEnv*, jclass) {
    Quorvane::OSFunctionHelper::FunctionWrapper::notifyApplicationDidBecomeActive();
}
