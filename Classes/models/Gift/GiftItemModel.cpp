/*
 * Turns a reward's word and its row of numbers into a GiftItemModel with a type, a quantity and,
 * for some kinds, a unit, item, title or weapon. initItem translates the word, lets fill look up
 * the model and clears the reward when that fails, save for weapons. Whoever calls fill directly
 * has to act on its result, since it leaves type and quantity in place.
 */
#include "Classes/models/Gift/GiftItemModel.h"

#include "Classes/models/Gift/RewardKinds.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Profile/CustomTitleModel.h"
#include "Classes/models/Unit/Skill/SkillModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "Classes/models/Unit/WeaponModel.h"

#include <algorithm>

namespace {

// Who is given with no bugs or skill level named has one of each, like everybody new in the folder.
UnitModel* makeUnit(const GiftItemModel::Numbers& numbers, int plusLimit) {
    UnitModel* unit = numbers.level > 0 ? UnitModel::createFromId(numbers.value, numbers.level)
                                        : UnitModel::createFromId(numbers.value);
    if (!unit) return nullptr;
    unit->setCount(numbers.count);
    unit->setHpPlusCount(numbers.hpPlus);
    unit->setAttackPlusCount(numbers.attackPlus);
    unit->setDefensePlusCount(numbers.defensePlus);
    unit->setHealPlusCount(numbers.healPlus);
    // The reward's own extra comes on top of the limit passed in: 99 and an extra of 10 make 109.
    unit->setPlusLimit(plusLimit + numbers.limitPlus);
    unit->setBug(std::max(numbers.bug, 1));
    unit->setPotentialPoint(numbers.potentialPoints);
    unit->setPotentialBug(numbers.potentialBug);
    // A unit may have no skill, and then the skill level is dropped.
    if (SkillModel* skill = unit->getSkill()) skill->setLevel(std::max(numbers.skillLevel, 1));
    return unit;
}

}  // namespace

GiftItemModel* GiftItemModel::create() {
    auto* model = new GiftItemModel;
    model->autorelease();
    return model;
}

// Defined here because the RefPtr members need the complete model types, which the header only
// declares.
GiftItemModel::GiftItemModel() = default;
GiftItemModel::~GiftItemModel() = default;

// A word that no reward kind carries gives None, which fill accepts as a reward of nothing with
// quantity 0.
GiftType GiftItemModel::toType(const std::string& text) {
    for (const RewardKind& kind : RewardKind::all()) {
        if (text == kind.word) return kind.type;
    }
    return GiftType::None;
}

void GiftItemModel::initItem(const std::string& typeText, const Numbers& numbers) {
    GiftType kind = toType(typeText);
    // Only a weapon stays a reward without its model.
    if (fill(kind, numbers, kPlusLimit) || kind == GiftType::Accessor) return;
    // By now fill has written the kind and the count, so both are taken back.
    setType(GiftType::None);
    setQuantity(0);
}

// Only the member that belongs to the kind is written. A unit or item from an earlier call stays,
// so the type has to be asked before a model is used.
bool GiftItemModel::fill(GiftType kind, const Numbers& numbers, int plusLimit) {
    type = kind;
    quantity = numbers.count;
    switch (kind) {
        case GiftType::None:
            quantity = 0;
            return true;
        case GiftType::Unit:
            unit = makeUnit(numbers, plusLimit);
            return unit;
        case GiftType::Item:
            item = ItemModel::createFromId(numbers.value, false);
            // The count is kept in the item as well as in the quantity, so the two agree.
            if (item) item->setCount(numbers.count);
            return item;
        case GiftType::Title:
            title = CustomTitleModel::create(numbers.value);
            return title;
        case GiftType::Accessor:
            weapon = WeaponModel::createFromId(numbers.value);
            return weapon;
        // These two are counted by `count` and keep the quantity set above, whereas the currencies
        // below carry their amount in `value`: a ticket with value 0 and count 3 gives 3, Bit with
        // value 500 and count 0 gives 500.
        case GiftType::RaidTicket:
        case GiftType::RaidBooster:
            return true;
        default:  // an amount
            quantity = numbers.value;
            return true;
    }
}

// Returns the reward itself so that calls can be chained. The models it holds are not touched.
GiftItemModel* GiftItemModel::setType(GiftType kind) {
    type = kind;
    return this;
}

GiftItemModel* GiftItemModel::setQuantity(int count) {
    quantity = count;
    return this;
}

// Type and quantity do not follow from the model, so they have to be set separately; the same
// holds for the three setters below.
void GiftItemModel::setUnit(UnitModel* model) {
    unit = model;
}

void GiftItemModel::setItem(ItemModel* model) {
    item = model;
}

void GiftItemModel::setTitle(CustomTitleModel* model) {
    title = model;
}

void GiftItemModel::setWeapon(WeaponModel* model) {
    weapon = model;
}
