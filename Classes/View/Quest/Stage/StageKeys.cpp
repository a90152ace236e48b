#include "Classes/View/Quest/Stage/StageKeys.h"

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/LockAreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/String.h"

using Quorvane::Localized;

namespace {

constexpr int kNotOpen = 2903, kNoUnlockLeft = 2913;

bool refuse(const std::string& message) {
    DialogLayer::showOKDialog(message, nullptr);
    return false;
}

bool offerPolygons(long long count, const char* section) {
    auto text = [section](const char* key) { return Localized::textOf(section, key); };
    DialogLayer::showTwoButtonDialog(Quorvane::Number::format(count, text("UNLOCK_POLYGON_SHORTAGE")),
                                     text("PURCHASE"), text("CANCEL"),
                                     [](auto*, DialogLayer::ButtonID button) {
                                         if (button == DialogLayer::Button1)
                                             DefaultTransition::transitTo(TransitViews::Shop);
                                     });
    return false;
}

}  // namespace

bool canUnlock(StageModel* stage, const UnlockWords& words) {
    if (!stage || !stage->isLocked()) return true;
    const LockAreaModel* area = LockAreaModel::create(stage->getAreaId());
    if (area && area->getUnlockLimit() >= 0 && area->getUnlockableCount() <= 0)
        return refuse(Localized::textOf(kNoUnlockLeft));
    const bool hasFreeUnlock = My::player()->getCountOfFreeUnlockable() > 0;
    if (hasFreeUnlock && stage->isFreeUnlockable()) return true;
    const Vector<ItemModel*> costs = stage->getUnlockCosts();
    for (const ItemModel* cost : costs) {
        if (cost->getCount() <= 0) return true;
        if (cost->getCode() == "polygon") {
            return My::player()->getPolygon() >= cost->getCount() ||
                   offerPolygons(cost->getCount(), words.polygons);
        }
        const ItemModel* owned = My::itemOf(cost->getCode());
        if (owned && owned->getCount() >= cost->getCount()) return true;
    }
    if (costs.empty()) return refuse(Localized::textOf(kNotOpen));
    const char* key = hasFreeUnlock ? "ERROR_UNLOCK_ITEM_SHORTAGE_IGNORE_FREE" : "ERROR_UNLOCK_ITEM_SHORTAGE";
    return refuse(Quorvane::String::format(costs[0]->getName(), Localized::textOf(words.items, key)));
}
