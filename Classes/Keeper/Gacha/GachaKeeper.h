#pragma once

#include "libs/Quorvane/Model/KeeperBase.h"
#include "platform/engine/base/Vector.h"

class GachaModel;

// Stand-in: reads the list of draws; nothing is drawn yet.
class GachaKeeper : public Quorvane::KeeperBase {
public:
    // Makes `My::gachas()` anew from the list that logins and draws answer, and announces
    // "NOTIFY_GACHA_UPDATED". A draw that was listed before stays the same object, with new elements. Compares
    // prices with what the player has.
    static void parseGachaList(const Fields& gachas);

    // Leaves one draw of each display group: that with the highest priority, in the place of the first.
    static engine::Vector<GachaModel*> mergeDisplayGroup(const engine::Vector<GachaModel*>& gachas);
    // Those that are used up come last.
    static engine::Vector<GachaModel*> sort(const engine::Vector<GachaModel*>& gachas);
};
