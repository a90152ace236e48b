#include "Classes/Keeper/Answer/Notice.h"
#include "Classes/Keeper/Answer/RewardRecord.h"
#include "Classes/Keeper/Answer/Rewards.h"
#include "Classes/Keeper/Gacha/DrawResult.h"
#include "Classes/models/Gacha/GachaElement.h"
#include "Classes/models/Gift/GiftModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Internal/AppsFlyerWrapper.h"
#include "libs/Quorvane/Storage/Transaction.h"
#include "platform/engine/base/Make.h"

#include <algorithm>
#include <set>

using engine::Vector;
using Quorvane::AppsFlyerWrapper;
using Quorvane::Fields;
using DrawResult = GachaKeeper::DrawResult;

namespace {

// Whom the player knew before the draw. Materials are stored as known with it.
std::set<int> readKnown(const Fields& answer) {
    std::set<int> known;
    for (const Fields& record : answer.list("original_units")) {
        const UnitModel* unit = UnitModel::createFromId(record.number("character_id"));
        if (unit && unit->isCaptured()) known.insert(unit->getId());
    }
    return known;
}

using Arrivals = std::vector<Rewards::Arrival>;

Arrivals::iterator find(Arrivals& arrivals, int unitId) {
    return std::find_if(arrivals.begin(), arrivals.end(), [unitId](const Rewards::Arrival& arrival) {
        return arrival.unit->getId() == unitId;
    });
}

DrawResult* take(Arrivals& arrivals, Arrivals::iterator place) {
    DrawResult* result = DrawResult::create(place->unit);
    result->isPickupUnit = place->record.number("is_pickup_unit") == 1;
    result->isSettle = place->record.number("is_settle") == 1;
    arrivals.erase(place);
    return result;
}

// In the order drawn. Who is new comes as the one that now lives in the folder, and only then as those that
// were stacked onto it; for one that the player had it's the other way round. What is in neither list is a
// material.
Vector<DrawResult*> putInOrder(const Fields& answer, const Rewards& rewards, std::set<int> known) {
    Arrivals added = rewards.folderUnits, stacked = rewards.stackedUnits;
    Vector<DrawResult*> results;
    for (const Fields& record : answer.list("original_units")) {
        const int id = record.number("character_id");
        const auto own = find(added, id), consumed = find(stacked, id);
        const bool hasOwn = own != added.end(), hasConsumed = consumed != stacked.end();
        if (hasConsumed && (!hasOwn || own->unit->isCaptured())) {
            results.pushBack(take(stacked, consumed));
        } else if (hasOwn) {
            results.pushBack(take(added, own));
        } else if (UnitModel* material = UnitModel::createFromId(id)) {
            material->setCount(1);
            material->setCaptured(!known.insert(id).second);
            results.pushBack(DrawResult::create(material));
        }
    }
    return results;
}

Vector<GiftModel*> readBonuses(const Fields& records) {
    Vector<GiftModel*> bonuses;
    for (const auto& [name, record] : records.members()) {
        GiftItemModel* reward = record.isMap() ? readReward(record, "gift_") : nullptr;
        // The show would open an empty box.
        if (!reward || (reward->getType() == GiftType::Accessor && !reward->getWeapon())) continue;
        GiftModel* gift = GiftModel::create();
        gift->setGiftId(record.text("gift_id"));
        gift->setItem(reward);
        gift->setTitle(record.text("title"));
        gift->setSummary(record.text("detail"));
        gift->setDescription(record.text("message"));
        bonuses.pushBack(gift);
    }
    std::stable_sort(bonuses.begin(), bonuses.end(),
                     [](const GiftModel* a, const GiftModel* b) { return a->getGiftId() < b->getGiftId(); });
    return bonuses;
}

}  // namespace

DrawResult* DrawResult::create(UnitModel* unit) {
    auto* result = new DrawResult;
    result->autorelease();
    result->giftItem = GiftItemModel::create();
    result->giftItem->setType(GiftType::Unit);
    result->giftItem->setUnit(unit);
    return result;
}

int GachaKeeper::refusalOf(long long held, const Element& element, int spareUnits) {
    constexpr int kTooPoor = 3000, kFolderIsFull = 2003;
    if (held < element.getCost()) return kTooPoor;
    return static_cast<int>(My::folder().size()) > My::player()->getFolderSize() + spareUnits ? kFolderIsFull
                                                                                              : 0;
}

void GachaKeeper::sendDraw(const std::string& path, Element* element, ValueMap more) {
    if (const int refusal = canDraw(element)) return failed(&Delegate::failDraw)(refusal);
    drawResults.clear();
    bonuses.clear();
    selectedElement = element;
    auto done = [this, cost = element->getCost()](const Fields& answer) {
        applyDraw(answer);
        drawn(answer);
        if (delegate) delegate->successDraw();
        track(cost);
    };
    more["gacha_id"] = model->getId();
    more["gacha_pattern"] = element->getPattern();
    send(path, std::move(more), done, failed(&Delegate::failDraw));
}

void GachaKeeper::applyDraw(const Fields& answer) {
    // The show resumes them: they would tell the result before it.
    Notice{Notice::OthersToWait}.announce();
    Quorvane::Transaction writes;
    const std::set<int> known = readKnown(answer);
    My::latestCaptures().clear();  // also when nobody has come to the folder
    My::saveLatestCaptures();
    const Rewards rewards = applyRewards(answer);
    drawResults = putInOrder(answer, rewards, known);
    bonuses = readBonuses(answer.part("bonuses"));
    if (answer.isList("gacha_list")) parseGachaList(answer.part("gacha_list"));
    refreshAssociatedModels();
    decidePromotionEffect();
    writes.commit();
}

void GachaKeeper::trackPolygons(int cost) {
    AppsFlyerWrapper::addTrackValueInt("af_price", cost);
    AppsFlyerWrapper::addTrackValueStr("af_content_type", "");
    AppsFlyerWrapper::addTrackValueStr("af_content_id", "gacha");
    AppsFlyerWrapper::sendTrackingWithName("af_spent_credits");
}

void GachaKeeper::track(int) {
    AppsFlyerWrapper::addTrackValueInt("af_content_id", model->getId());
    AppsFlyerWrapper::sendTrackingWithName("dy_spend_credit");
    ValueVector units;
    for (const DrawResult* result : drawResults) units.emplace_back(result->giftItem->getUnit()->getId());
    AppsFlyerWrapper::sendTrackingWithName("dy_get_item", {{"af_content_list", units}});
}
