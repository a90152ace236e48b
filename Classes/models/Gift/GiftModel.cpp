#include "Classes/models/Gift/GiftModel.h"

#include "Classes/models/Gift/GiftItemModel.h"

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

void GiftModel::setItem(const std::string& type, int value, int count, int level, int hpPlus, int attackPlus,
                        int defensePlus, int healPlus, int limitPlus, int skillLevel, int bug,
                        int potentialPoints, int potentialBug) {
    const GiftType kind = GiftItemModel::toType(type);
    GiftItemModel* reward = GiftItemModel::create();
    bool isKnown = reward->fill(kind,
                                {value, count, level, hpPlus, attackPlus, defensePlus, healPlus, limitPlus,
                                 skillLevel, bug, potentialPoints, potentialBug},
                                GiftItemModel::kPlusLimit);
    if (isKnown || kind == GiftType::Title) item = reward;
}
