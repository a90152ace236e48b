#pragma once

#include "Classes/Battle/Puzzle/Block/BlockCoreBase.h"

// A panel that resonates when it cracks. It keeps the marks of the chain in which it came to be.
class ResonanceBlockCore : public BlockCoreBase {
public:
    using BlockCoreBase::BlockCoreBase;
    bool init() override;
    void initBlockParameters() override {}
    void crack() override { startResonanceAnimation(); }

protected:
    virtual void updateState() = 0;
    virtual void startResonanceAnimation() = 0;
};
