#pragma once

#include "platform/android/JavaObject.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace engine {

using JavaArguments = std::vector<JavaReference>;  // numbers come boxed

// Null for static methods; a constructor gets the new object.
using JavaFunction = std::function<JavaReference(JavaObject* self, const JavaArguments&)>;

// A method or constructor that Java has: a jmethodID points to one, so records stay where they are for good.
struct JavaMethod {
    std::string className, name, signature;
    bool isStatic = false;

    std::string returnType() const { return signature.substr(signature.find(')') + 1); }
};

struct JavaField {
    std::string className, name, signature;
};

// Which classes, methods and fields the Java side has. Any thread; may change while the game runs.
namespace javaMethods {

void define(const std::string& className, const std::string& name, const std::string& signature,
            bool isStatic, JavaFunction function);
void remove(const std::string& className, const std::string& name, const std::string& signature);

bool hasClass(const std::string& className);
// Null when absent or removed.
const JavaMethod* find(const std::string& className, const std::string& name, const std::string& signature,
                       bool isStatic);
const JavaField* findField(const std::string& className, const std::string& name,
                           const std::string& signature);
// Null when the method was removed after it had been found.
std::shared_ptr<const JavaFunction> function(const JavaMethod* method);

// The classes of the Java library that cross the border: boxed numbers, map, list, bundle, and a store
// product.
void defineLibrary();

}  // namespace javaMethods
}  // namespace engine
