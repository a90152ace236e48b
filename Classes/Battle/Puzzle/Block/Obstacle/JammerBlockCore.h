#pragma once

#include "Classes/Battle/Puzzle/Block/Obstacle/ObstacleBlockCore.h"

// A lump of concrete in the way. It has no colour.
class JammerBlockCore : public ObstacleBlockCore {
public:
    using ObstacleBlockCore::ObstacleBlockCore;
    bool init() override;
    void initBlockParameters() override;
    void startCrackPreview() override { NormalBlockCore::startCrackPreview(); }
    void initBlockSprite() override;
    void startBurstAnimation() override;

protected:
    virtual std::string pictureFrame() const;
    virtual std::string burstPattern() const { return "seq_Break_Concrete_%05d.png"; }
};

// The same in a colour, which seals on bombs show on.
class ColorJammerBlockCore : public JammerBlockCore {
public:
    using JammerBlockCore::JammerBlockCore;
    void initBlockParameters() override { BlockCoreBase::initBlockParameters(); }
    void setDisBomb(bool on) override { BlockCoreBase::setDisBomb(on); }

protected:
    std::string pictureFrame() const override;
    std::string burstPattern() const override;
};
