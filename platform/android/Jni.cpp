#include "platform/android/Jni.h"

#include "platform/engine/base/Log.h"
#include "platform/engine/base/Text.h"

#include <cstdarg>
#include <cstdio>
#include <map>
#include <mutex>

namespace engine {
namespace {

JavaVM* machine = nullptr;

struct KeptClasses {
    std::mutex mutex;
    std::map<std::string, jclass> classes;  // global references
};

// Never destroyed: static objects of the game still call bridges while the process ends.
KeptClasses& kept() {
    static KeptClasses& instance = *new KeptClasses;
    return instance;
}

// Threads that we have attached must not end so.
struct Detacher {
    ~Detacher() { machine->DetachCurrentThread(); }
};

// Where the strict reader fails: character by character.
std::u16string readLeniently(const std::string& text) {
    std::u16string units, character;
    for (std::size_t at = 0; at < text.size();) {
        std::size_t length = 1;
        while (length <= 4 && !utf8ToUtf16(text.substr(at, length), character)) ++length;
        const bool isRight = length <= 4;
        units += isRight ? character : u"?";
        at += isRight ? length : 1;
    }
    return units;
}

}  // namespace

JniMethod::~JniMethod() {
    if (env && env->ExceptionCheck()) env->ExceptionClear();
}

void Jni::load(JavaVM* newMachine, const std::vector<std::string>& classNames) {
    machine = newMachine;
    JNIEnv* environment = env();
    std::lock_guard<std::mutex> lock(kept().mutex);
    for (const std::string& name : classNames) {
        if (kept().classes.count(name)) continue;
        if (jclass found = environment->FindClass(name.c_str())) {
            kept().classes[name] = static_cast<jclass>(environment->NewGlobalRef(found));
            environment->DeleteLocalRef(found);
        } else {
            environment->ExceptionClear();
            log(LogPriority::warning, "JNI", "the application has no class %s", name.c_str());
        }
    }
}

JavaVM* Jni::vm() {
    return machine;
}

JNIEnv* Jni::env() {
    void* environment = nullptr;
    if (machine->GetEnv(&environment, JNI_VERSION_1_6) == JNI_OK) return static_cast<JNIEnv*>(environment);
    JNIEnv* attached = nullptr;
    machine->AttachCurrentThread(&attached, nullptr);
    thread_local Detacher atEnd;
    (void)atEnd;
    return attached;
}

bool Jni::findStaticMethod(JniMethod& out, const char* className, const char* method, const char* signature) {
    if (!machine) return false;
    jclass cls = nullptr;
    {
        std::lock_guard<std::mutex> lock(kept().mutex);
        auto found = kept().classes.find(className);
        if (found == kept().classes.end()) return false;
        cls = found->second;
    }
    JNIEnv* environment = env();
    jmethodID id = environment->GetStaticMethodID(cls, method, signature);
    if (!id) {
        environment->ExceptionClear();
        return false;
    }
    out.env = environment;
    out.cls = cls;
    out.id = id;
    return true;
}

jstring Jni::newText(JNIEnv* env, const std::string& text) {
    std::u16string units;
    if (!utf8ToUtf16(text, units)) units = readLeniently(text);
    return env->NewString(reinterpret_cast<const jchar*>(units.data()), static_cast<jsize>(units.size()));
}

std::string Jni::takeText(JNIEnv* env, jstring text) {
    if (!text) return "";
    std::u16string units(static_cast<std::size_t>(env->GetStringLength(text)), u'\0');
    env->GetStringRegion(text, 0, static_cast<jsize>(units.size()), reinterpret_cast<jchar*>(units.data()));
    env->DeleteLocalRef(text);
    std::string result;
    if (utf16ToUtf8(units, result)) return result;
    for (std::size_t i = 0; i < units.size(); ++i) {  // half a character is in it
        const bool isPair = (units[i] & 0xfc00) == 0xd800 && i + 1 < units.size();
        std::string character;
        if (isPair && utf16ToUtf8(units.substr(i, 2), character)) {
            ++i;
        } else if (!utf16ToUtf8(units.substr(i, 1), character)) {
            character = "?";
        }
        result += character;
    }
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
