/*
 * Lets a test call the host's Java methods with plain C++ values. bridge() looks the method up by
 * class, name and signature, turns the arguments into JNI values, makes the call that fits Result
 * and converts what comes back. References made on the way are collected and deleted, so a test
 * can demand that none is left.
 */
#pragma once

#include "platform/android/Jni.h"

#include <string>
#include <type_traits>
#include <vector>

// Calls a static method of the Java side the way the game's bridges do, and gives every reference back.
struct Bytes {
    std::string bytes;
    // Tells a null array from an empty one, as both leave bytes empty.
    bool isNull = false;
};

template <class Result, class... Given>
Result bridge(const std::string& className, const char* method, const char* signature,
              const Given&... given) {
    engine::JniMethod m;
    bool found =
        engine::Jni::findStaticMethod(m, ("jp/morrowick/Quorvane/" + className).c_str(), method, signature);
    EXPECT_TRUE(found) << className << "." << method << signature;
    // A failed lookup is reported and the call skipped. The test goes on with a default value, so
    // it may fail again further down.
    if (!found) return Result();

    std::vector<jobject> references;
    // The values end up in C varargs, where nothing checks them against the signature: a J needs a
    // jlong, not an int. The return type differs by branch, which works because if constexpr
    // leaves one branch for a given type.
    auto toJava = [&](const auto& value) {
        using Type = std::decay_t<decltype(value)>;
        if constexpr (std::is_arithmetic_v<Type>) {
            return value;
        } else if constexpr (std::is_same_v<Type, Bytes>) {
            auto length = static_cast<jsize>(value.bytes.size());
            jbyteArray array = m.env->NewByteArray(length);
            m.env->SetByteArrayRegion(array, 0, length, reinterpret_cast<const jbyte*>(value.bytes.data()));
            references.push_back(array);
            return array;
        } else {
            jstring text = engine::Jni::newText(m.env, std::string(value));
            references.push_back(text);
            return text;
        }
    };
    // Runs after the call, as the Java side needs its arguments until then.
    auto finish = [&] {
        for (jobject reference : references) m.env->DeleteLocalRef(reference);
    };

    if constexpr (std::is_void_v<Result>) {
        m.env->CallStaticVoidMethod(m.cls, m.id, toJava(given)...);
        finish();
    } else if constexpr (std::is_same_v<Result, bool>) {
        bool result = m.env->CallStaticBooleanMethod(m.cls, m.id, toJava(given)...);
        finish();
        return result;
    } else if constexpr (std::is_same_v<Result, int>) {
        int result = m.env->CallStaticIntMethod(m.cls, m.id, toJava(given)...);
        finish();
        return result;
    } else if constexpr (std::is_same_v<Result, std::string>) {
        auto text = static_cast<jstring>(m.env->CallStaticObjectMethod(m.cls, m.id, toJava(given)...));
        finish();
        // The result isn't among the collected references; takeText() gives it back after reading
        // it.
        return engine::Jni::takeText(m.env, text);
    } else if constexpr (std::is_same_v<Result, Bytes>) {
        auto array = static_cast<jbyteArray>(m.env->CallStaticObjectMethod(m.cls, m.id, toJava(given)...));
        finish();
        // A null result has no length to ask for and no reference to delete.
        if (!array) return {"", true};
        std::string bytes(static_cast<std::size_t>(m.env->GetArrayLength(array)), '\0');
        m.env->GetByteArrayRegion(array, 0, static_cast<jsize>(bytes.size()),
                                  reinterpret_cast<jbyte*>(bytes.data()));
        m.env->DeleteLocalRef(array);
        return {bytes, false};
    } else {
        auto array = static_cast<jobjectArray>(m.env->CallStaticObjectMethod(m.cls, m.id, toJava(given)...));
        finish();
        std::vector<std::string> texts;
        // A null array yields an empty list. The elements are given back one by one, so a long
        // list doesn't pile up local references.
        for (jsize i = 0; array && i < m.env->GetArrayLength(array); ++i) {
            texts.push_back(
                engine::Jni::takeText(m.env, static_cast<jstring>(m.env->GetObjectArrayElement(array, i))));
        }
        if (array) m.env->DeleteLocalRef(array);
        return texts;
    }
}

// What the Java side has told the game since the box was opened: "callbackFailedConnection(status 500)". This
// test program exports the game's native methods itself.
std::vector<std::string>& nativeCalls();
