/*
 * Keeps the classes, methods and fields that JNI code can find, in one registry behind one mutex.
 * `define` and `remove` set or clear the function of a method, `find` and `findField` hand out
 * pointers that serve as ids, and `function` fetches what an id runs at the moment of the call.
 * Entries are never erased, so such pointers hold for the rest of the process. `defineLibrary`
 * adds the small part of the Java and Android classes provided here.
 */
#include "platform/android/JavaMethods.h"

#include <map>
#include <mutex>
#include <set>
#include <tuple>

namespace engine::javaMethods {
namespace {

using Key = std::tuple<std::string, std::string, std::string>;  // class, name, signature

// `method` is fixed once set and may be read without the lock; `function` changes and is read only
// under it. A null function marks a removed method.
struct Record {
    JavaMethod method;
    std::shared_ptr<const JavaFunction> function;
};

// The maps matter: their entries don't move when others are added, so pointers to them stay valid.
struct Registry {
    std::mutex mutex;
    std::set<std::string> classes;
    std::map<Key, Record> methods;
    std::map<Key, JavaField> fields;
};

// Never destroyed: static objects of the game still call bridges while the process ends.
Registry& registry() {
    static Registry& instance = *new Registry;
    return instance;
}

}  // namespace

void define(const std::string& className, const std::string& name, const std::string& signature,
            bool isStatic, JavaFunction function) {
    std::lock_guard<std::mutex> lock(registry().mutex);
    registry().classes.insert(className);
    // Creates an empty record the first time. A later `define` with the same three names replaces
    // just the function; `isStatic` stays as first given.
    Record& record = registry().methods[{className, name, signature}];
    // Threads may be reading a record that is being replaced: what identifies it never changes.
    if (record.method.name.empty()) record.method = {className, name, signature, isStatic};
    record.function = std::make_shared<const JavaFunction>(std::move(function));
}

void remove(const std::string& className, const std::string& name, const std::string& signature) {
    std::lock_guard<std::mutex> lock(registry().mutex);
    auto found = registry().methods.find({className, name, signature});
    // `find` no longer returns the method, while ids already handed out still point to a record
    // and make `call` raise an error. The old function may be destroyed here, under the lock, so
    // the destructors of what it captured must not call into the registry.
    if (found != registry().methods.end()) found->second.function = nullptr;
}

bool hasClass(const std::string& className) {
    std::lock_guard<std::mutex> lock(registry().mutex);
    return registry().classes.count(className) != 0;
}

const JavaMethod* find(const std::string& className, const std::string& name, const std::string& signature,
                       bool isStatic) {
    std::lock_guard<std::mutex> lock(registry().mutex);
    auto found = registry().methods.find({className, name, signature});
    if (found == registry().methods.end()) return nullptr;
    const Record& record = found->second;
    return record.function && record.method.isStatic == isStatic ? &record.method : nullptr;
}

const JavaField* findField(const std::string& className, const std::string& name,
                           const std::string& signature) {
    std::lock_guard<std::mutex> lock(registry().mutex);
    auto found = registry().fields.find({className, name, signature});
    return found == registry().fields.end() ? nullptr : &found->second;
}

// Gives out a shared copy, so the caller runs the function without the lock and the function may
// itself use the registry.
std::shared_ptr<const JavaFunction> function(const JavaMethod* method) {
    std::lock_guard<std::mutex> lock(registry().mutex);
    auto found = registry().methods.find({method->className, method->name, method->signature});
    return found == registry().methods.end() ? nullptr : found->second.function;
}

void defineLibrary() {
    const std::string object = "Ljava/lang/Object;", text = "Ljava/lang/String;";
    // Nothing to do, as `newObject` has already made the object with its class name. The capacity
    // passed to HashMap is ignored.
    auto construct = [](JavaObject*, const JavaArguments&) { return JavaReference(); };
    auto put = [](JavaObject* self, const JavaArguments& arguments) {
        // A second put under the same key replaces the first. Ints arrive already boxed by
        // `readArguments`, so `putInt` can share this with `putString`.
        self->entries[arguments[0] ? toValue(arguments[0]).asString() : ""] = arguments[1];
        return JavaReference();
    };
    auto box = [](const char* className) {
        return [className](JavaObject*, const JavaArguments& arguments) {
            return javaNumber(className, arguments[0]->number);
        };
    };

    define("java/lang/Integer", "valueOf", "(I)Ljava/lang/Integer;", true, box("java/lang/Integer"));
    define("java/lang/Double", "valueOf", "(D)Ljava/lang/Double;", true, box("java/lang/Double"));
    define("java/lang/Boolean", "valueOf", "(Z)Ljava/lang/Boolean;", true, box("java/lang/Boolean"));

    define("java/util/HashMap", "<init>", "(I)V", false, construct);
    define("java/util/HashMap", "put", "(" + object + object + ")" + object, false, put);
    define("java/util/ArrayList", "<init>", "()V", false, construct);
    define("java/util/ArrayList", "add", "(" + object + ")Z", false,
           [](JavaObject* self, const JavaArguments& arguments) {
               self->elements.push_back(arguments[0]);
               return javaNumber("java/lang/Boolean", true);
           });
    define("android/os/Bundle", "<init>", "()V", false, construct);
    define("android/os/Bundle", "putString", "(" + text + text + ")V", false, put);
    define("android/os/Bundle", "putInt", "(" + text + "I)V", false, put);

    // Taken only after the last `define`, which locks the same mutex: it isn't recursive, so
    // holding it earlier would block forever.
    std::lock_guard<std::mutex> lock(registry().mutex);
    // These have no methods here but must be known to `FindClass`, for instance as the element
    // class of an object array.
    registry().classes.insert({"java/lang/String", "java/lang/Object"});
    const char* product = "jp/morrowick/Quorvane/Product";
    registry().classes.insert(product);
    for (const char* name : {"identifier", "title", "description", "displayPrice", "currency"}) {
        // The type is part of the key, so `GetFieldID` succeeds only with this exact signature.
        // The values sit in each object's `entries` under the same names.
        registry().fields[{product, name, text}] = {product, name, text};
    }
    registry().fields[{product, "price", "D"}] = {product, "price", "D"};
}

}  // namespace engine::javaMethods
