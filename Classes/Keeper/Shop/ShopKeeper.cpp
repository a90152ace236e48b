#include "Classes/Keeper/Shop/ShopKeeper.h"

#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Internal/AppsFlyerWrapper.h"
#include "libs/Quorvane/Network/NetworkManager.h"
#include "libs/Quorvane/Network/TransferDataModel.h"

using Quorvane::AppsFlyerWrapper;
using Quorvane::TransferDataModel;

namespace {

// What is left of the paid currency. An answer without it changes nothing.
void updatePolygons(TransferDataModel* answer) {
    const ValueMap& values = answer->getValueAsMap();
    auto found = values.find("polygons");
    if (found == values.end() || found->second.getType() != Value::Type::map) return;
    const ValueMap& amounts = found->second.asMap();
    auto amount = [&](const char* name) {
        auto entry = amounts.find(name);
        return entry == amounts.end() ? 0 : entry->second.asInt();
    };
    PlayerModel* player = My::player();
    player->setPolygonPurchased(amount("polygon"));
    player->setPolygonAddition(amount("polygon_addition"));
    player->setPolygonHandout(amount("polygon_handout"));
    player->setPolygonReward(amount("polygon_reward"));
}

void reportSpending(const char* purpose) {
    AppsFlyerWrapper::addTrackValueInt("af_price", 1);
    AppsFlyerWrapper::addTrackValueStr("af_content_type", "");
    AppsFlyerWrapper::addTrackValueStr("af_content_id", purpose);
    AppsFlyerWrapper::sendTrackingWithName("af_spent_credits");
}

}  // namespace

ShopKeeper* ShopKeeper::create() {
    auto* keeper = new ShopKeeper;
    keeper->autorelease();
    return keeper;
}

void ShopKeeper::doContinue(int questId, int stageId, int floorId, const ValueVector& helpers) {
    ValueMap parameters{
        {"player_id", My::player()->getId()},
        {"quest_id", questId},
        {"stage_id", stageId},
        {"floor_id", floorId},
        {"helpers", helpers},
    };
    auto* request = Quorvane::NetworkManager::create();
    request->setTarget(this, &ShopKeeper::successContinue, &ShopKeeper::failContinue);
    request->asyncConnection("shop/continue", parameters);
}

void ShopKeeper::successContinue(TransferDataModel* answer) {
    if (answer->getCode() != 0) return failContinue(answer->getCode());
    updatePolygons(answer);
    if (delegate) delegate->continueSucceeded();
    reportSpending("continue");
}

void ShopKeeper::failContinue(int code) {
    if (delegate) delegate->continueFailed(code);
}
