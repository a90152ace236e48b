/*
 * Turns the entries of the debug log into lines of text. Each entry's log() formats its own fields
 * and hands them to LOG(), which passes them to the printer set beforehand.
 */
#include "Classes/debug/Log/LogEntries.h"

#include "Classes/Battle/Common/Unit/CharacterNode.h"
#include "Classes/debug/Log/LogPrinters.h"

#include <cstdarg>

namespace Battle::Log {

void LogBase::LOG(const char* format, ...) {
    // Leaving before va_start means there is nothing to clean up.
    if (!printer) return;
    std::va_list arguments;
    va_start(arguments, format);
    printer->log(format, arguments);
    va_end(arguments);
}

void Recovery::log() {
    LOG("回復 %d", amount);
}

// The target is asked for its index only now, so it must be set and still exist when the entry is
// written.
void Damage::log() {
    LOG("対象 %d ダメージ %d", target->getIndex(), damage);
}

void HP::log() {
    LOG("対象 %d 残りHP %lld", targetIndex, remainingHp);
}

void General::log() {
    tag.empty() ? LOG("%s", message.c_str()) : LOG("%s:%s", tag.c_str(), message.c_str());
}

void DamageInfoLog::log() {
    // An index of -1 leaves out the whole block, while the value and the animation are written in
    // either case.
    if (invokerIndex != -1) {
        LOG("発動者 %d", invokerIndex);
        LOG("  属性 %d", invokerAttribute);
    }
    if (targetIndex != -1) {
        LOG("対象者 %d", targetIndex);
        LOG("   防御 %d", static_cast<int>(defence));
        LOG("   属性 %d", targetAttribute);
    }
    LOG("値 %f", static_cast<double>(value));
    LOG("アニメーションID %s", animationId.c_str());
}

void BurstBlockInfoLog::log() {
    switch (static_cast<int>(info.value)) {
        case 1:
            return LOG("攻撃ブロック 属性 %d", static_cast<int>(info.attribute));
        case 2:
            return LOG("スキルブロック 担当者 %d", static_cast<int>(info.unitIndex));
        case 3:
            return LOG("回復ブロック");
        // Other values write no line, though the entry still counts as 1 in total().
        default:
            return;
    }
}

}  // namespace Battle::Log
