#pragma once

#include "Classes/Keeper/Gacha/GachaKeeper.h"

// Draws for polygons that the player has bought; those that he was given don't count.
class PaidGachaKeeper : public GachaKeeper {
public:
    static PaidGachaKeeper* create(GachaModel* gacha);

    using GachaKeeper::init;
    int canDraw(Element* element) const override;
    void draw(Element* element) override;

protected:
    void track(int cost) override;
};
