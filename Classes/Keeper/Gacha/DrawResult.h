#pragma once

#include "Classes/Keeper/Gacha/GachaKeeper.h"
#include "Classes/models/Gift/GiftItemModel.h"

// One unit of a draw, as the shows bring it. Which egg it comes from is decided after the draw, together with
// the rest of the show.
class GachaKeeper::DrawResult : public Quorvane::ModelBase {
public:
    static DrawResult* create(UnitModel* unit);

    engine::RefPtr<GiftItemModel> giftItem;  // the unit; who is new isn't marked as captured
    bool isPickupUnit = false;
    bool isSettle = false;  // the one of a rarity that the draw has promised

    // ---- Decided by `decidePromotionEffect` ----
    bool isPremiumDrop = false;
    bool eggUp = false;        // the egg changes its colour before it opens,
    bool eggUpTwice = false;   // twice,
    bool eggPromoted = false;  // and to a better one
    int eggColor = 0, eggMiddleColor = 0, eggFinalColor = 0;
};
