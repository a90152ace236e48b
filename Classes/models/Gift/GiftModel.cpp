/*
 * Builds gift entries and decides whether a newly filled reward takes the place of the one a gift
 * already holds.
 */
#include "Classes/models/Gift/GiftModel.h"

GiftModel::GiftModel() = default;
GiftModel::~GiftModel() = default;

void GiftModel::setItem(GiftItemModel* reward) {
    item = reward;
}

GiftModel* GiftModel::create() {
    auto* model = new GiftModel;
    model->autorelease();
    return model;
}

void GiftModel::setItem(const std::string& type, const GiftItemModel::Numbers& numbers) {
    const GiftType kind = GiftItemModel::toType(type);
    GiftItemModel* reward = GiftItemModel::create();
    const bool isKnown = reward->fill(kind, numbers, GiftItemModel::kPlusLimit);
    // A reward turned down here is held by nobody and goes with the autorelease pool, while the
    // RefPtr keeps an accepted one.
    if (isKnown || kind == GiftType::Title) item = reward;
}
