#include "Classes/Keeper/Menu/ItemListKeeper.h"

#include "Classes/Keeper/Answer/Rewards.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Player/My.h"

void ItemListKeeper::use(const std::string& itemCode) {
    constexpr int kNothingLeft = 9905;
    auto failed = [this](int code) {
        if (delegate) delegate->failUse(code);
    };
    const ItemModel* item = My::itemOf(itemCode);
    if (!item || item->getCount() <= 0) return failed(kNothingLeft);
    auto done = [this](const Fields& answer) {
        if (answer.has("items")) replaceItems(answer.part("items"));
        if (delegate) delegate->successUse();
    };
    send("item/use", {{"item_code", itemCode}}, done, failed);
}
