#pragma once

#include <cstdarg>
#include <cstdio>
#include <string>
#include <vector>

namespace Battle::Log::Printer {

// Where the lines of a debug log go. `log` takes a printf-style format.
class PrinterBase {
public:
    PrinterBase() = default;
    virtual ~PrinterBase() = default;
    PrinterBase(const PrinterBase&) = delete;
    PrinterBase& operator=(const PrinterBase&) = delete;

    virtual void begin() {}
    virtual void log(const char* format, std::va_list arguments) = 0;
    virtual void end() {}

    int logId = 0;
};

// The program's own log.
class Console : public PrinterBase {
public:
    void log(const char* format, std::va_list arguments) override;
};

// A file in the writable folder. Each line is in it at once; what is too long is cut.
class Text : public PrinterBase {
public:
    static constexpr int kLineSize = 16384;  // bytes, with the end
    explicit Text(const std::string& fileName, const std::string& mode = "w", int lineSize = kLineSize);
    Text(const std::string& fileName, int lineSize) : Text(fileName, "w", lineSize) {}
    ~Text() override;
    void log(const char* format, std::va_list arguments) override;

private:
    std::FILE* file;  // null: it couldn't be opened
    const int lineSize;
};

// One message to the battle, with all lines so far.
class LogLayer : public PrinterBase {
public:
    static constexpr int kMessage = 991099;
    static constexpr const char *MSG_LOG_KEY = "Logs", *MSG_LOG_ID = "MsgLogId";
    void log(const char* format, std::va_list arguments) override;
    void end() override;

private:
    std::vector<std::string> lines;
};

}  // namespace Battle::Log::Printer
