#include "libs/Quorvane/Internal/JavaCall.h"

namespace Quorvane::Internal {

std::string takeJavaBytes(JNIEnv* env, jobject array) {
    if (!array) return "";
    auto bytes = static_cast<jbyteArray>(array);
    std::string result(static_cast<std::size_t>(env->GetArrayLength(bytes)), '\0');
    env->GetByteArrayRegion(bytes, 0, static_cast<jsize>(result.size()),
                            reinterpret_cast<jbyte*>(result.data()));
    env->DeleteLocalRef(array);
    return result;
}

std::vector<std::string> takeJavaTexts(JNIEnv* env, jobject array) {
    std::vector<std::string> texts;
    if (!array) return texts;
    auto elements = static_cast<jobjectArray>(array);
    jsize count = env->GetArrayLength(elements);
    texts.reserve(static_cast<std::size_t>(count));
    for (jsize i = 0; i < count; ++i) {
        texts.push_back(Jni::takeText(env, static_cast<jstring>(env->GetObjectArrayElement(elements, i))));
    }
    env->DeleteLocalRef(array);
    return texts;
}

jobjectArray newJavaTexts(JNIEnv* env, const std::vector<std::string>& texts) {
    jclass type = env->FindClass("java/lang/String");
    jobjectArray array = env->NewObjectArray(static_cast<jsize>(texts.size()), type, nullptr);
    for (std::size_t i = 0; i < texts.size(); ++i) {
        jstring text = Jni::newText(env, texts[i]);
        env->SetObjectArrayElement(array, static_cast<jsize>(i), text);
        env->DeleteLocalRef(text);
    }
    env->DeleteLocalRef(type);
    return array;
}

void MissingMethod::report() const {
    constexpr const char* kTag = "QuorvaneApp";
    if (name) {
        androidLog(3, kTag, "Failed to find static method of %s", name);
    } else {
        androidLog(3, kTag, "Failed to find static method");
    }
    if (caller) androidLog(3, kTag, "%s", caller);
}

}  // namespace Quorvane::Internal
