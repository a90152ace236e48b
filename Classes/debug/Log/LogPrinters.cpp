/*
 * Takes formatted lines to the program's log, to a file or into a message for the battle. Each
 * printer has fill() make the text first and differs only in where it puts it.
 */
#include "Classes/debug/Log/LogPrinters.h"

#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "libs/framework/Battle/Message.h"
#include "platform/engine/base/Files.h"
#include "platform/engine/base/Log.h"

namespace Battle::Log::Printer {
namespace {

// Cuts at size - 1 bytes, as the last is for the end mark: with size 8, "abcdefghij" becomes
// "abcdefg". Returning through c_str() drops the unused zeros behind the text.
std::string fill(const char* format, std::va_list arguments, int size) {
    std::string text(static_cast<std::size_t>(size), '\0');
    std::vsnprintf(text.data(), text.size(), format, arguments);
    return text.c_str();
}

}  // namespace

void Console::log(const char* format, std::va_list arguments) {
    // Passed through "%s" so that a percent sign in the finished text isn't read as a format.
    engine::log(engine::LogPriority::debug, "battle", "%s", fill(format, arguments, Text::kLineSize).c_str());
}

Text::Text(const std::string& fileName, const std::string& mode, int lineSize)
    : file(std::fopen((engine::Files::writablePath() + fileName).c_str(), mode.c_str())),
      lineSize(lineSize) {}

Text::~Text() {
    if (file) std::fclose(file);
}

void Text::log(const char* format, std::va_list arguments) {
    if (!file) return;
    std::fprintf(file, "%s\n", fill(format, arguments, lineSize).c_str());
    std::fflush(file);
}

void LogLayer::log(const char* format, std::va_list arguments) {
    constexpr int kSize = 16381;
    lines.push_back(fill(format, arguments, kSize));
}

void LogLayer::end() {
    auto* battle = BattleManager::getInstance();
    if (!battle) return;
    auto* message = new Message(kMessage);
    message->SetValue(MSG_LOG_KEY, lines);
    message->SetValue(MSG_LOG_ID, logId);
    battle->PostMessage(message);
}

}  // namespace Battle::Log::Printer
