#pragma once

#include "Classes/Keeper/Unit/UnitSkinKeeper.h"
#include "Classes/View/Dialog/LayoutDialog.h"
#include "Classes/View/Unit/Skin/UnitSkinView.h"

#include <functional>

class ItemModel;
class UnitSkinModel;

// Asks whether the player gives so many items for the skin that the controller names; who hasn't enough is
// told. A tap beside it ends it, too, but on the list of skins: there he only looks.
class UnitSkinView::UnitSkinExchangeDialogLayer : public LayoutDialog {
public:
    static UnitSkinExchangeDialogLayer* show(Node* screen, UnitSkinKeeper* keeper, UILayer* skins,
                                             std::function<void()> agreed);
    bool init(UnitSkinKeeper* keeper, UILayer* skins, std::function<void()> agreed);
    void onTouchEnded(Touch* touch, Event* event) override;

private:
    void ask(const ItemModel* item, int cost, long long held, const std::function<void()>& agreed);
    void tellShortage(const ItemModel* item, int cost, long long held);
    void write(const char* label, const std::string& words);

    RefPtr<Node> list;
};
