#include "Classes/debug/DebugSetting.h"

DebugSetting* DebugSetting::getInstance() {
    static DebugSetting instance;
    return &instance;
}
