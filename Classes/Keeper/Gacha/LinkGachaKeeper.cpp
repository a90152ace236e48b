#include "Classes/Keeper/Gacha/LinkGachaKeeper.h"

#include "Classes/models/Gacha/GachaElement.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "platform/engine/base/Make.h"

LinkGachaKeeper* LinkGachaKeeper::create(GachaModel* gacha) {
    return engine::make<LinkGachaKeeper>(gacha);
}

int LinkGachaKeeper::canDraw(Element* element) const {
    return refusalOf(My::player()->getLink(), *element, 0);
}

void LinkGachaKeeper::draw(Element* element) {
    sendDraw(model->isNominateGacha() ? "gacha/nominate/draw" : "gacha/normal/draw", element,
             {{"draw_count", element->getDrawCount()}});
}
