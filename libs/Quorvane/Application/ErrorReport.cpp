/*
 * Turns reports of failures into text for whoever listens. The overloads with a format print
 * through `print` and end in the plain one, which hands the text to `listener` or drops it; the
 * context goes no further. `AssertMessage` bypasses the listener and sets a key for the crash
 * report instead.
 */
#include "libs/Quorvane/Application/ErrorReport.h"

#include "libs/Quorvane/Internal/CrashlyticsWrapper.h"
#include "libs/Quorvane/Text/TextRules.h"

#include <cstdarg>
#include <cstdio>
#include <cstring>
#include <vector>

namespace Quorvane {
namespace {

constexpr std::size_t kReportSize = 4096;  // with the closing zero, as the next one
constexpr std::size_t kAssertionSize = 10240;

std::string print(std::size_t size, const char* format, va_list arguments) {
    std::vector<char> buffer(size);
    std::vsnprintf(buffer.data(), size, format, arguments);
    std::string message = buffer.data();
    // vsnprintf cuts by bytes, perhaps inside a character of several bytes, so a broken end is
    // taken off.
    message.resize(text::wholeCharacters(message));
    return message;
}

}  // namespace

std::function<void(const std::string&)> ErrorReport::listener;

void ErrorReport::sendError(const std::string& message) {
    if (listener) listener(message);
}

void ErrorReport::sendError(const std::string& message, const Context&) {
    sendError(message);
}

// A bare literal chooses this overload over the one with std::string, so a percent sign in it
// counts as format.
void ErrorReport::sendError(const char* format, ...) {
    va_list arguments;
    va_start(arguments, format);
    std::string message = print(kReportSize, format, arguments);
    va_end(arguments);
    sendError(message);
}

void ErrorReport::sendError(const Context& context, const char* format, ...) {
    va_list arguments;
    va_start(arguments, format);
    std::string message = print(kReportSize, format, arguments);
    va_end(arguments);
    sendError(message, context);
}

}  // namespace Quorvane

void AssertMessage(bool condition, const char* file, int line, const char* format, ...) {
    if (condition) return;
    va_list arguments;
    va_start(arguments, format);
    std::string message = Quorvane::print(Quorvane::kAssertionSize, format, arguments);
    va_end(arguments);
    const char* slash = std::strrchr(file, '/');
    message.insert(0, "[" + std::string(slash ? slash + 1 : file) + ":" + std::to_string(line) + "]");
    // The prefix is added after printing: 10,239 bytes of text behind "[Foo.cpp:12]" make 10,251,
    // so the end of the text is cut and the place of the check remains.
    if (message.size() >= Quorvane::kAssertionSize) {
        message.resize(Quorvane::kAssertionSize - 1);
        message.resize(Quorvane::text::wholeCharacters(message));
    }
    Quorvane::CrashlyticsWrapper::setCustomKey("assert", message.c_str());
}
