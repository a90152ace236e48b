#pragma once

#include "Classes/Battle/Puzzle/Block/BlockCoreBase.h"

// A panel that resonates when it cracks, and goes a moment after it has burst. It keeps the marks of the
// chain in which it came to be.
class ResonanceBlockCore : public BlockCoreBase {
public:
    using BlockCoreBase::BlockCoreBase;
    bool init() override;
    void initBlockParameters() override {}
    void crack() override { startResonanceAnimation(); }
    void burst() override;
    void startCrackPreview() override;

    virtual void updateState();
    virtual void startResonanceAnimation();

protected:
    void addGlow();

private:
    void updateStateLater(float seconds);
};
