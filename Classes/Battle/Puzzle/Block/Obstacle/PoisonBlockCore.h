#pragma once

#include "Classes/Battle/Puzzle/Block/Obstacle/HarmfulBlockCore.h"

// Poisons the unit in front. The block value rules how much, the count-down at which rate.
class PoisonBlockCore : public HarmfulBlockCore {
public:
    using HarmfulBlockCore::HarmfulBlockCore;

protected:
    UILayer* readPanelLayer() const override;
    std::string pictureFile() const override;
    void showExplosion() override;
    void onBroken() override { addPoison(); }

private:
    void addPoison();
};
