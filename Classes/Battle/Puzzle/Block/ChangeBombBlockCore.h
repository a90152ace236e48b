#pragma once

#include "Classes/Battle/Puzzle/Block/ResonanceBlockCore.h"

// The panel of a long chain that stays: when it bursts it becomes a crash panel.
class ChangeBombBlockCore : public ResonanceBlockCore {
public:
    using ResonanceBlockCore::ResonanceBlockCore;
    void burst() override;

protected:
    void updateState() override;
    void startResonanceAnimation() override;
};
