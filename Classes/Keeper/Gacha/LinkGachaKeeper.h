#pragma once

#include "Classes/Keeper/Gacha/GachaKeeper.h"

// Draws for links. The folder has to have room.
class LinkGachaKeeper : public GachaKeeper {
public:
    static LinkGachaKeeper* create(GachaModel* gacha);

    using GachaKeeper::init;
    int canDraw(Element* element) const override;
    void draw(Element* element) override;
};
