#pragma once

#include "Classes/Battle/Puzzle/Burst/BurstBlockInfo.h"

#include <memory>
#include <string>

namespace Battle {

class CharacterNode;

namespace Log {

namespace Printer {
class PrinterBase;
}

// An entry of the debug log. It goes to its printer in lines.
class LogBase {
public:
    virtual ~LogBase() = default;
    virtual void log() = 0;
    virtual int total() const { return 0; }  // what it adds to a sum

    void setLogPrinter(std::shared_ptr<Printer::PrinterBase> newPrinter) { printer = std::move(newPrinter); }

    std::string tag;

protected:
    void LOG(const char* format, ...);  // where all lines pass; without a printer they go nowhere

    std::shared_ptr<Printer::PrinterBase> printer;
};

class Recovery : public LogBase {
public:
    void log() override;
    int total() const override { return amount; }

    int amount = 0;
};

class Damage : public LogBase {
public:
    void log() override;
    int total() const override { return damage; }

    CharacterNode* target = nullptr;
    int damage = 0;
};

class HP : public LogBase {
public:
    void log() override;

    long long remainingHp = 0;
    int targetIndex = 0;
};

class General : public LogBase {
public:
    void log() override;

    std::string message;
};

class DamageInfoLog : public LogBase {
public:
    void log() override;

    int invokerIndex = -1, invokerAttribute = 0;  // -1: nobody
    int targetIndex = -1;
    long long defence = 0;
    int targetAttribute = 0;
    float value = 0;
    std::string animationId;
};

class BurstBlockInfoLog : public LogBase {
public:
    void log() override;
    int total() const override { return 1; }

    BurstBlockInfo info;
};

}  // namespace Log
}  // namespace Battle
