#pragma once

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Unit/UnitModel.h"

// What the player gets for weapons or units that he gives up.
class WeaponExchangeResultDialogLayer : public DialogLayer {
public:
    // Those of which there are none are left out.
    static WeaponExchangeResultDialogLayer* showDialog(const engine::Vector<UnitModel*>& units,
                                                       const engine::Vector<ItemModel*>& items,
                                                       const Callback& closed, Node* parent);
    bool init(const engine::Vector<UnitModel*>& units, const engine::Vector<ItemModel*>& items,
              const Callback& closed);
};
