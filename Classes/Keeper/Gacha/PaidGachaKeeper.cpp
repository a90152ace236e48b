#include "Classes/Keeper/Gacha/PaidGachaKeeper.h"

#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "platform/engine/base/Make.h"

PaidGachaKeeper* PaidGachaKeeper::create(GachaModel* gacha) {
    return engine::make<PaidGachaKeeper>(gacha);
}

int PaidGachaKeeper::canDraw(Element* element) const {
    return refusalOf(My::player()->getPolygonPurchased(), *element, kSpareUnits);
}

void PaidGachaKeeper::draw(Element* element) {
    sendDraw("gacha/rare/draw", element);
}

void PaidGachaKeeper::track(int cost) {
    trackPolygons(cost);
    GachaKeeper::track(cost);
}
