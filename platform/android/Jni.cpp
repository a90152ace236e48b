#include "platform/android/Jni.h"

#include "platform/engine/base/Log.h"

#include <cstdarg>
#include <cstdio>

namespace engine {

JniMethod::~JniMethod() {
    if (!env) return;
    if (env->ExceptionCheck()) env->ExceptionClear();
    if (cls) env->DeleteLocalRef(cls);
}

bool Jni::findStaticMethod(JniMethod& out, const char* className, const char* method, const char* signature) {
    JNIEnv* environment = env();
    jclass found = environment->FindClass(className);
    jmethodID id = found ? environment->GetStaticMethodID(found, method, signature) : nullptr;
    if (!id) {
        environment->ExceptionClear();
        if (found) environment->DeleteLocalRef(found);
        return false;
    }
    out.env = environment;
    out.cls = found;
    out.id = id;
    return true;
}

std::string Jni::takeText(JNIEnv* env, jstring text) {
    if (!text) return "";
    std::string result;
    if (const char* characters = env->GetStringUTFChars(text, nullptr)) {
        result = characters;
        env->ReleaseStringUTFChars(text, characters);
    }
    env->DeleteLocalRef(text);
    return result;
}

void androidLog(int priority, const char* tag, const char* format, ...) {
    va_list arguments, again;
    va_start(arguments, format);
    va_copy(again, arguments);
    std::string text(static_cast<std::size_t>(std::vsnprintf(nullptr, 0, format, arguments)), '\0');
    std::vsnprintf(text.data(), text.size() + 1, format, again);
    va_end(again);
    va_end(arguments);
    log(static_cast<LogPriority>(priority), tag, "%s", text.c_str());
}

}  // namespace engine
