// What the battles of a loop have brought, added up in the local store from one battle to the next.
#include "Classes/Keeper/Result/BattleResultKeeper.h"
#include "Classes/Keeper/Result/LoopStore.h"
#include "Classes/models/AutoPlay/AutoPlayModel.h"
#include "Classes/models/Gift/GiftItemModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Profile/CustomTitleModel.h"

#include <algorithm>

using engine::Value;
using Quorvane::Fields;

namespace {

constexpr const char *kIsShown = "SHOW_TOTAl_RESULT", *kBits = "TOTAL_RESULT_BIT",
                     *kLinks = "TOTAL_RESULT_LINK", *kExperience = "TOTAL_RESULT_EXP",
                     *kUnits = "TOTAL_RESULT_UNITS", *kItems = "TOTAL_RESULT_ITEMS",
                     *kWeapons = "TOTAL_RESULT_WEAPONS", *kBonuses = "TOTAL_RESULT_BONUSES";

void add(const char* key, int amount) {
    TemporaryStoreModel::setIntegerForKey(key, TemporaryStoreModel::getIntegerForKey(key, 0) + amount);
}

// Also the battle that runs while the player stops the loop, or that goes on after an interruption.
bool isOfLoop() {
    return AutoPlayModel::getAutomaticallyLoop() || TemporaryStoreModel::getBoolForKey(kIsShown, false);
}

void count(ValueMap& counts, int id, long long more) {
    Value& sum = counts[std::to_string(id)];
    sum = sum.asLong() + more;
}

bool isSame(GiftItemModel* a, GiftItemModel* b) {
    if (a->getType() != b->getType()) return false;
    if (a->getUnit() && b->getUnit()) return a->getUnit()->getId() == b->getUnit()->getId();
    if (a->getItem() && b->getItem()) return a->getItem()->getId() == b->getItem()->getId();
    if (a->getTitle() && b->getTitle()) return a->getTitle()->getId() == b->getTitle()->getId();
    if (a->getWeapon() && b->getWeapon()) {
        const std::string &one = a->getWeapon()->getImageFileName(),
                          &other = b->getWeapon()->getImageFileName();
        return one == other && (!one.empty() || a->getWeapon()->getRarity() == b->getWeapon()->getRarity());
    }
    return !a->getUnit() && !a->getItem() && !a->getTitle() && !a->getWeapon() && !b->getUnit() &&
           !b->getItem() && !b->getTitle() && !b->getWeapon();
}

void merge(BattleInformationModel::Gifts& rewards, GiftItemModel* more) {
    const auto same = std::find_if(rewards.begin(), rewards.end(),
                                   [more](GiftItemModel* reward) { return isSame(reward, more); });
    if (same == rewards.end()) return rewards.pushBack(more);
    (*same)->setQuantity((*same)->getQuantity() + more->getQuantity());
    if (ItemModel* item = (*same)->getItem()) item->setCount((*same)->getQuantity());
}

}  // namespace

void BattleResultKeeper::addToAutoPlayTotals() {
    if (!isOfLoop()) return;
    TemporaryStoreModel::setBoolForKey(kIsShown, true);
    add(kBits, gainedBit);
    add(kLinks, gainedLink);
    add(kExperience, gainedExp);
    ValueMap units = readStored(kUnits), items = readStored(kItems), weapons = readStored(kWeapons);
    for (const UnitModel* unit : gainedUnits) count(units, unit->getId(), 1);
    for (const ItemModel* item : gainedItems) count(items, item->getId(), item->getCount());
    for (const WeaponModel* weapon : gainedWeaponModels) appendStored(weapons, weapon->getWeaponId());
    writeStored(kUnits, units);
    writeStored(kItems, items);
    writeStored(kWeapons, weapons);
}

void BattleResultKeeper::saveAutoPlayRewards(const Fields& bonuses) {
    if (!isOfLoop()) return;
    ValueMap all = readStored(kBonuses);
    for (const Value& bonus : bonuses.values(std::to_string(My::player()->getId()))) appendStored(all, bonus);
    writeStored(kBonuses, all);
}

// Equal ones together. What the master data lack is left out.
void BattleResultKeeper::initBattleResultAutoPlaySummary() {
    BattleInformationModel::Gifts& rewards = battleInformationModel->autoPlayTotalBonuses;
    rewards.clear();
    const auto add = [&rewards](const std::string& type, int id, int quantity) {
        GiftItemModel* reward = GiftItemModel::create(type, id, quantity);
        if (reward && reward->getType() != GiftType::None) merge(rewards, reward);
    };
    const Fields units(readStored(kUnits)), items(readStored(kItems)), weapons(readStored(kWeapons)),
        bonuses(readStored(kBonuses));
    for (const auto& [id, count] : units.members()) add("unit", std::atoi(id.c_str()), count.number());
    for (const auto& [id, count] : items.members()) add("item", std::atoi(id.c_str()), count.number());
    for (const Fields& id : weapons.list()) add("accessor", id.number(), 1);
    for (const Fields& bonus : bonuses.list())
        add(bonus.text("type"), bonus.number("value"), bonus.number("count"));
    showTo(battleResultAutoPlaySummaryDelegate);
}

void BattleResultKeeper::deleteAutoPlayTotalResult() {
    for (const char* key : {kIsShown, kBits, kExperience, kLinks, kUnits, kItems, kWeapons, kBonuses})
        TemporaryStoreModel::deleteFromDB(key);
}
