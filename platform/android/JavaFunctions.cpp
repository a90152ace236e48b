/*
 * Provides the JNI function tables on top of plain C++ objects, so code written against JNI calls
 * functions from the `javaMethods` registry instead of a Java machine. Method and field ids are
 * pointers to registry records; each method call goes through `call`, which reads the arguments by
 * signature, runs the registered function and turns a C++ exception into the thread's pending one.
 * Objects reach the caller as local references of the thread. Failures a Java program could cause
 * become pending exceptions, wrong use of the interface goes to `javaMistake`.
 */
#include "platform/android/JavaMethods.h"
#include "platform/android/JavaThread.h"
#include "platform/android/Jni.h"
#include "platform/engine/base/Text.h"

#include <algorithm>
#include <array>
#include <cstdarg>
#include <cstdlib>
#include <cstring>
#include <exception>
#include <utility>

namespace engine {
namespace {

// A class travels as an object of this class, with its name as the text.
constexpr const char* kClass = "java/lang/Class";

// Makes a new object each time, so two references to the same class are different objects; compare
// the names in `bytes` instead.
JavaReference classObject(const std::string& name) {
    JavaReference object = javaText(name);
    object->className = kClass;
    return object;
}

std::string classNameOf(JavaThread& thread, jclass cls) {
    JavaReference object = thread.resolve(cls);
    if (!object || object->className != kClass) javaMistake("a class was expected");
    return object->bytes;
}

// Callers use the result without a check, so a null reference has to stop here. The returned
// pointer keeps the object alive even if its reference is deleted meanwhile.
JavaReference objectOf(JavaThread& thread, jobject reference) {
    JavaReference object = thread.resolve(reference);
    if (!object) javaMistake("null where an object was expected");
    return object;
}

// Who attaches a thread of his own finds the system's classes there, but none of the application's.
bool isInReach(const JavaThread& thread, const std::string& name) {
    // "java/util/HashMap" passes on every thread, an application's class only while `javaCalls` is
    // above 0. `rfind` with position 0 tests just the start of the name.
    return thread.javaCalls > 0 || name.rfind("java/", 0) == 0 || name.rfind("android/", 0) == 0;
}

jclass findClass(JNIEnv* env, const char* name) {
    JavaThread& thread = JavaThread::of(env);
    // A class that is unknown and one that is out of reach look the same to the caller: null and a
    // pending exception, which must be cleared before the next method call.
    if (javaMethods::hasClass(name) && isInReach(thread, name))
        return static_cast<jclass>(thread.locals.add(classObject(name)));
    thread.raise("java.lang.ClassNotFoundException: " + std::string(name));
    return nullptr;
}

jclass getObjectClass(JNIEnv* env, jobject object) {
    JavaThread& thread = JavaThread::of(env);
    return static_cast<jclass>(thread.locals.add(classObject(objectOf(thread, object)->className)));
}

// The id is the address of the registry's own record. Records are never erased there, so an id can
// be kept and used on other threads. The lookup takes the exact class, without trying parent
// classes, and a static method asked for as an instance method isn't found.
jmethodID findMethod(JNIEnv* env, jclass cls, const char* name, const char* signature, bool isStatic) {
    JavaThread& thread = JavaThread::of(env);
    std::string className = classNameOf(thread, cls);
    const JavaMethod* method = javaMethods::find(className, name, signature, isStatic);
    if (!method) thread.raise("java.lang.NoSuchMethodError: " + className + "." + name + signature);
    return reinterpret_cast<jmethodID>(const_cast<JavaMethod*>(method));
}

jmethodID getStaticMethodID(JNIEnv* env, jclass cls, const char* name, const char* signature) {
    return findMethod(env, cls, name, signature, true);
}

jmethodID getMethodID(JNIEnv* env, jclass cls, const char* name, const char* signature) {
    return findMethod(env, cls, name, signature, false);
}

jfieldID getFieldID(JNIEnv* env, jclass cls, const char* name, const char* signature) {
    JavaThread& thread = JavaThread::of(env);
    std::string className = classNameOf(thread, cls);
    const JavaField* field = javaMethods::findField(className, name, signature);
    if (!field) thread.raise("java.lang.NoSuchFieldError: " + className + "." + name);
    // `getObjectField` and `getDoubleField` take only the name from this record; its type has done
    // its part in the lookup.
    return reinterpret_cast<jfieldID>(const_cast<JavaField*>(field));
}

// Reads the arguments as the signature says. In a variable argument list a float arrives as a double, and
// whatever is smaller than an int as an int.
JavaArguments readArguments(JavaThread& thread, const std::string& signature, va_list list) {
    JavaArguments arguments;
    for (std::size_t i = 1; i < signature.size() && signature[i] != ')'; ++i) {
        switch (signature[i]) {
            case 'Z':
                arguments.push_back(javaNumber("java/lang/Boolean", va_arg(list, int) != 0));
                break;
            case 'B':
            case 'C':
            case 'S':
            case 'I':
                arguments.push_back(javaNumber("java/lang/Integer", va_arg(list, int)));
                break;
            case 'J':
                arguments.push_back(
                    javaNumber("java/lang/Long", static_cast<long long>(va_arg(list, jlong))));
                break;
            case 'F':
                arguments.push_back(javaNumber("java/lang/Float", static_cast<float>(va_arg(list, double))));
                break;
            case 'D':
                arguments.push_back(javaNumber("java/lang/Double", va_arg(list, double)));
                break;
            default:
                // Objects and arrays both travel as one reference, so only one is taken, however
                // long the type is. The rest skips to the last letter of the type: "[[I" ends at
                // the I, "[Ljava/lang/String;" at the ";".
                arguments.push_back(thread.resolve(va_arg(list, jobject)));
                while (signature[i] == '[') ++i;
                if (signature[i] == 'L') i = signature.find(';', i);
        }
    }
    return arguments;
}

// `self` is null for static methods. A null result can mean a function without a result, a null
// object or a failure; only `pending` tells them apart.
JavaReference call(JNIEnv* env, JavaObject* self, jmethodID id, va_list list) {
    JavaThread& thread = JavaThread::of(env);
    const auto* method = reinterpret_cast<const JavaMethod*>(id);
    if (!method) javaMistake("a call without a method");
    // As in a real machine, an exception has to be looked at and cleared before the next call. It
    // also lets `newObject` take whatever is pending afterwards as the constructor's.
    if (!thread.pending.empty()) {
        javaMistake(method->name + " is called while an exception is pending: " + thread.pending);
    }
    JavaArguments arguments = readArguments(thread, method->signature, list);
    // The shared pointer keeps the function alive while it runs, even if another thread removes or
    // replaces it. It is null when the method was removed after its id was handed out.
    std::shared_ptr<const JavaFunction> function = javaMethods::function(method);
    if (!function) {
        thread.raise("java.lang.NoSuchMethodError: " + method->name);
        return nullptr;
    }
    // No C++ exception may travel through the JNI caller, so each becomes a pending one, with its
    // text where it has one.
    try {
        return (*function)(self, arguments);
    } catch (const std::exception& error) {
        thread.raise(error.what());
    } catch (...) {
        thread.raise("java.lang.Error");
    }
    return nullptr;
}

// A null result, after a failure too, becomes a default `Value`, so the number calls have
// something to convert; the caller learns of the failure from `ExceptionCheck`.
Value callForNumber(JNIEnv* env, JavaObject* self, jmethodID id, va_list list) {
    JavaReference result = call(env, self, id, list);
    return result ? result->number : Value();
}

jobject newObject(JNIEnv* env, jclass cls, jmethodID id, va_list list) {
    JavaThread& thread = JavaThread::of(env);
    // The object exists before its constructor runs, which only fills it through `self`; what the
    // constructor returns is ignored. If it raises, the object is dropped and the caller gets
    // null.
    auto object = std::make_shared<JavaObject>();
    object->className = classNameOf(thread, cls);
    call(env, object.get(), id, list);
    return thread.pending.empty() ? thread.locals.add(object) : nullptr;
}

void callVoid(JNIEnv* env, jobject object, jmethodID id, va_list list) {
    // The pointer from `objectOf` is a temporary that lives to the end of the statement, so the
    // object outlasts the call even when the function deletes the reference.
    call(env, objectOf(JavaThread::of(env), object).get(), id, list);
}

jobject callObject(JNIEnv* env, jobject object, jmethodID id, va_list list) {
    JavaThread& thread = JavaThread::of(env);
    return thread.locals.add(call(env, objectOf(thread, object).get(), id, list));
}

jboolean callBoolean(JNIEnv* env, jobject object, jmethodID id, va_list list) {
    return callForNumber(env, objectOf(JavaThread::of(env), object).get(), id, list).asBool();
}

// The id must come from a `getFieldID` that succeeded. A field the object has no entry for reads
// as null, without an exception.
jobject getObjectField(JNIEnv* env, jobject object, jfieldID id) {
    JavaThread& thread = JavaThread::of(env);
    JavaReference owner = objectOf(thread, object);
    auto found = owner->entries.find(reinterpret_cast<const JavaField*>(id)->name);
    return found == owner->entries.end() ? nullptr : thread.locals.add(found->second);
}

jdouble getDoubleField(JNIEnv* env, jobject object, jfieldID id) {
    JavaReference owner = objectOf(JavaThread::of(env), object);
    auto found = owner->entries.find(reinterpret_cast<const JavaField*>(id)->name);
    // Both a missing entry and a null one read as 0.
    return found == owner->entries.end() || !found->second ? 0 : found->second->number.asDouble();
}

// Texts cross in UTF-16 only: the machine's other form spells emoji in a way of its own.
jstring newText(JNIEnv* env, const jchar* units, jsize length) {
    std::string text;
    // Half of a surrogate pair can't be written as UTF-8. A whole pair becomes one character: the
    // units D83D DE00 are stored as the four bytes F0 9F 98 80.
    if (!utf16ToUtf8(std::u16string(units, units + length), text))
        javaMistake("a text with half a character");
    return static_cast<jstring>(JavaThread::of(env).locals.add(javaText(std::move(text))));
}

// Lengths and ranges count UTF-16 units, while objects hold UTF-8: an emoji of four bytes counts
// as 2. The whole text is converted on each call, for its length as well as for a range.
std::u16string unitsOf(JNIEnv* env, jstring text) {
    std::u16string units;
    if (!utf8ToUtf16(objectOf(JavaThread::of(env), text)->bytes, units)) {
        javaMistake("the host has made a text that isn't UTF-8");
    }
    return units;
}

void getTextRange(JNIEnv* env, jstring text, jsize start, jsize length, jchar* target) {
    const std::u16string units = unitsOf(env, text);
    // The signs are tested first, since a negative number would turn into a huge one in the casts.
    // Of 5 units, start 3 with length 3 is refused, as 6 is past the end; start 5 with length 0 is
    // fine. No closing zero is written to the target.
    if (start < 0 || length < 0 ||
        units.size() < static_cast<std::size_t>(start) + static_cast<std::size_t>(length))
        return JavaThread::of(env).raise("java.lang.StringIndexOutOfBoundsException");
    std::copy_n(units.begin() + start, length, target);
}

jsize getArrayLength(JNIEnv* env, jarray array) {
    JavaReference object = objectOf(JavaThread::of(env), array);
    // A byte array keeps its content in `bytes`, any other array in `elements`; the class name
    // decides which one counts.
    return static_cast<jsize>(object->className == "[B" ? object->bytes.size() : object->elements.size());
}

jbyteArray newByteArray(JNIEnv* env, jsize length) {
    JavaThread& thread = JavaThread::of(env);
    if (length >= 0) {
        return static_cast<jbyteArray>(
            thread.locals.add(javaBytes(std::string(static_cast<std::size_t>(length), '\0'))));
    }
    thread.raise("java.lang.NegativeArraySizeException");
    return nullptr;
}

// Null, with a pending exception, when the range leaves the array.
char* byteRange(JNIEnv* env, jbyteArray array, jsize start, jsize length) {
    JavaThread& thread = JavaThread::of(env);
    // The reference stays valid after this statement because the caller's own reference to the
    // array keeps it alive. The result must be used before anything changes the size of `bytes`.
    std::string& bytes = objectOf(thread, array)->bytes;
    if (start >= 0 && length >= 0 &&
        static_cast<std::size_t>(start) + static_cast<std::size_t>(length) <= bytes.size()) {
        return bytes.data() + start;
    }
    thread.raise("java.lang.ArrayIndexOutOfBoundsException");
    return nullptr;
}

void setByteRange(JNIEnv* env, jbyteArray array, jsize start, jsize length, const jbyte* source) {
    char* range = byteRange(env, array, start, length);
    // With length 0 the copy is left out, since `memcpy` must not get a null pointer even for no
    // bytes, and callers may have none for empty data.
    if (range && length) std::memcpy(range, source, static_cast<std::size_t>(length));
}

void getByteRange(JNIEnv* env, jbyteArray array, jsize start, jsize length, jbyte* target) {
    const char* range = byteRange(env, array, start, length);
    // When the range is refused the target stays untouched, so the caller has to check for the
    // exception before reading it.
    if (range && length) std::memcpy(target, range, static_cast<std::size_t>(length));
}

jobjectArray newObjectArray(JNIEnv* env, jsize length, jclass cls, jobject initial) {
    JavaThread& thread = JavaThread::of(env);
    auto array = std::make_shared<JavaObject>();
    // For "java/lang/String" this gives "[Ljava/lang/String;", the name Java has for such an
    // array.
    array->className = "[L" + classNameOf(thread, cls) + ";";
    // All slots share the one initial object, not copies of it.
    array->elements.assign(static_cast<std::size_t>(length), thread.resolve(initial));
    return static_cast<jobjectArray>(thread.locals.add(array));
}

// Null, with a pending exception, when there is no such element.
JavaReference* elementOf(JNIEnv* env, jobjectArray array, jsize index) {
    JavaThread& thread = JavaThread::of(env);
    std::vector<JavaReference>& elements = objectOf(thread, array)->elements;
    if (index >= 0 && static_cast<std::size_t>(index) < elements.size())
        return &elements[static_cast<std::size_t>(index)];
    thread.raise("java.lang.ArrayIndexOutOfBoundsException");
    return nullptr;
}

// Every slot of the table starts as one of these.
template <std::size_t Slot>
void missingFunction() {
    javaMistake("function " + std::to_string(Slot) + " of the table isn't provided");
}

template <class Table, std::size_t... Slots>
Table emptyTable(std::index_sequence<Slots...>) {
    std::array<void (*)(), sizeof...(Slots)> functions{&missingFunction<Slots>...};
    Table table;
    static_assert(sizeof functions == sizeof table, "the table holds nothing but functions");
    // The members have many different function types, so the pointers go in as bytes, in the order
    // of the slots. Reserved members are covered as well.
    std::memcpy(&table, functions.data(), sizeof table);
    return table;
}

// Only the forms ending in V are filled in for calls: the C++ methods of `JNIEnv` with a variable
// argument list go through them. Calling another form through the table ends in `missingFunction`.
JNINativeInterface makeFunctions() {
    auto table = emptyTable<JNINativeInterface>(
        std::make_index_sequence<sizeof(JNINativeInterface) / sizeof(void*)>());
    table.FindClass = findClass;
    table.GetObjectClass = getObjectClass;
    table.GetStaticMethodID = getStaticMethodID;
    table.GetMethodID = getMethodID;
    table.GetFieldID = getFieldID;

    // The class argument isn't needed in the static calls, as the id already stands for one method
    // of one class.
    table.CallStaticVoidMethodV = [](JNIEnv* env, jclass, jmethodID id, va_list list) {
        call(env, nullptr, id, list);
    };
    table.CallStaticObjectMethodV = [](JNIEnv* env, jclass, jmethodID id, va_list list) {
        return JavaThread::of(env).locals.add(call(env, nullptr, id, list));
    };
    table.CallStaticBooleanMethodV = [](JNIEnv* env, jclass, jmethodID id, va_list list) {
        return static_cast<jboolean>(callForNumber(env, nullptr, id, list).asBool());
    };
    // The numeric slots differ only in the conversion at the end, so the function's number should
    // fit the return type in its signature.
    table.CallStaticIntMethodV = [](JNIEnv* env, jclass, jmethodID id, va_list list) {
        return static_cast<jint>(callForNumber(env, nullptr, id, list).asInt());
    };
    table.CallStaticLongMethodV = [](JNIEnv* env, jclass, jmethodID id, va_list list) {
        return static_cast<jlong>(callForNumber(env, nullptr, id, list).asLong());
    };
    table.CallStaticFloatMethodV = [](JNIEnv* env, jclass, jmethodID id, va_list list) {
        return static_cast<jfloat>(callForNumber(env, nullptr, id, list).asFloat());
    };

    table.NewObjectV = newObject;
    table.CallVoidMethodV = callVoid;
    table.CallObjectMethodV = callObject;
    table.CallBooleanMethodV = callBoolean;
    table.GetObjectField = getObjectField;
    table.GetDoubleField = getDoubleField;

    table.NewString = newText;
    table.GetStringLength = [](JNIEnv* env, jstring text) {
        return static_cast<jsize>(unitsOf(env, text).size());
    };
    table.GetStringRegion = getTextRange;

    table.GetArrayLength = getArrayLength;
    table.NewByteArray = newByteArray;
    table.SetByteArrayRegion = setByteRange;
    table.GetByteArrayRegion = getByteRange;
    table.NewObjectArray = newObjectArray;
    // The array holds the object itself, so the caller can delete its local reference right
    // afterwards.
    table.SetObjectArrayElement = [](JNIEnv* env, jobjectArray array, jsize index, jobject value) {
        if (JavaReference* element = elementOf(env, array, index))
            *element = JavaThread::of(env).resolve(value);
    };
    // Each read adds a new local reference; a loop over a long array should delete them as it
    // goes.
    table.GetObjectArrayElement = [](JNIEnv* env, jobjectArray array, jsize index) {
        JavaReference* element = elementOf(env, array, index);
        return element ? JavaThread::of(env).locals.add(*element) : nullptr;
    };

    table.DeleteLocalRef = [](JNIEnv* env, jobject reference) {
        if (reference) JavaThread::of(env).locals.remove(reference);
    };
    // Keeps the object beyond the local references of this thread; it lives until
    // `DeleteGlobalRef` is called for it.
    table.NewGlobalRef = [](JNIEnv* env, jobject reference) {
        return addGlobalReference(JavaThread::of(env).resolve(reference));
    };
    table.DeleteGlobalRef = [](JNIEnv*, jobject reference) {
        if (reference) removeGlobalReference(reference);
    };
    table.ExceptionCheck = [](JNIEnv* env) {
        return static_cast<jboolean>(!JavaThread::of(env).pending.empty());
    };
    table.ExceptionClear = [](JNIEnv* env) { JavaThread::of(env).pending.clear(); };
    return table;
}

JNIInvokeInterface makeMachine() {
    auto table = emptyTable<JNIInvokeInterface>(
        std::make_index_sequence<sizeof(JNIInvokeInterface) / sizeof(void*)>());
    // `env` is written before the version is checked, and is null on a thread that isn't attached.
    // Versions 1.2 to 1.6 are accepted; another one gives JNI_EVERSION whether the thread is
    // attached or not.
    table.GetEnv = [](JavaVM*, void** env, jint version) -> jint {
        JavaThread* thread = JavaThread::current();
        *env = static_cast<JNIEnv*>(thread);
        if (version < JNI_VERSION_1_2 || version > JNI_VERSION_1_6) return JNI_EVERSION;
        return thread ? JNI_OK : JNI_EDETACHED;
    };
    table.AttachCurrentThread = [](JavaVM*, JNIEnv** env, void*) -> jint {
        *env = JavaThread::attach();
        return JNI_OK;
    };
    table.DetachCurrentThread = [](JavaVM*) -> jint {
        // A second detach, or one without an attach, is answered with an error instead of reaching
        // `detach`.
        if (!JavaThread::current()) return JNI_ERR;
        JavaThread::detach();
        return JNI_OK;
    };
    return table;
}

}  // namespace

const JNINativeInterface& javaFunctions() {
    // Built on first use, which the language guards against several threads, and never destroyed,
    // so calls made while the process ends still find the table. `builtInMachine` does the same
    // for the invoke table.
    static const JNINativeInterface& table = *new JNINativeInterface(makeFunctions());
    return table;
}

JavaVM* builtInMachine() {
    static JavaVM& machine = *new JavaVM{new JNIInvokeInterface(makeMachine())};
    return &machine;
}

// Counts for the calling thread only, and gives 0 when it isn't attached.
std::size_t Jni::liveLocalReferences() {
    JavaThread* thread = JavaThread::current();
    return thread ? thread->locals.live() : 0;
}

}  // namespace engine
