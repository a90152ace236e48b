#include "libs/Quorvane/Internal/OSFunctionHelper.h"

#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Model/VersionModel.h"
#include "platform/engine/runtime/Application.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

#include <jni.h>

using engine::Director;

namespace Quorvane::OSFunctionHelper {

void FunctionWrapper::notifyApplicationDidBecomeActive() {
    // The director is the target: the running scene may be leaving.
    Director* director = Director::getInstance();
    director->getScheduler()->schedule(director, "notifyApplicationDidBecomeActive",
                                       notifyApplicationDidBecomeActiveInMainThread, 0, 0, 0);
}

void FunctionWrapper::notifyApplicationDidBecomeActiveInMainThread(float) {
    if (engine::Application* application = engine::Application::current()) application->onBecomeActive();
}

}  // namespace Quorvane::OSFunctionHelper

// Called by the host.
extern "C" {

JNIEXPORT jstring JNICALL Java_jp_morrowick_Quorvane_App_getAppVer(JNIEnv* env, jclass) {
    std::string version = Quorvane::ApplicationModel::version()->description();
    return env->NewStringUTF(version.c_str());
}

JNIEXPORT void JNICALL Java_jp_morrowick_Quorvane_App_notifyApplicationDidBecomeActive(JNIEnv*, jclass) {
    Quorvane::OSFunctionHelper::FunctionWrapper::notifyApplicationDidBecomeActive();
}

JNIEXPORT jint JNICALL Java_jp_morrowick_Quorvane_DeviceHelper_getOrientation(JNIEnv*, jclass) {
    return 2;
}
}
