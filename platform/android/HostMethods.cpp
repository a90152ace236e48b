/*
 * Defines the game's Java methods subject by subject and builds the class names and signatures
 * they are registered under.
 */
#include "platform/android/HostMethods.h"

namespace engine {

std::string helper(const std::string& name) {
    return "jp/morrowick/Quorvane/" + name;
}

void defineHostMethods(AndroidHost& host) {
    defineNetworkMethods(host);
    defineFileMethods(host);
    defineDeviceMethods(host);
    defineWebMethods(host);
    defineServiceMethods(host);
}

std::string signature(const std::string& brief) {
    std::string full;
    bool inClassName = false;
    for (char c : brief) {
        // "(TI)V" becomes "(Ljava/lang/String;I)V". Between L and the semicolon a T is part of a
        // class name and stays.
        if (c == 'T' && !inClassName) {
            full += "Ljava/lang/String;";
            continue;
        }
        if (c == 'L') inClassName = true;
        if (c == ';') inClassName = false;
        full += c;
    }
    return full;
}

}  // namespace engine
