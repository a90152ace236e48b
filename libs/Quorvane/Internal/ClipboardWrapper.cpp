/*
 * Hands a text to the Java helper that fills the device's clipboard.
 */
#include "libs/Quorvane/Internal/ClipboardWrapper.h"

#include "libs/Quorvane/Internal/JavaCall.h"

namespace Quorvane {

void ClipboardWrapper::copy(const std::string& text) {
    Internal::callJava<void>("ClipboardHelper", "copyText", "copyTextJni", text);
}

}  // namespace Quorvane
