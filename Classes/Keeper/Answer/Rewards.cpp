#include "Classes/Keeper/Answer/Rewards.h"

#include "Classes/Keeper/Answer/Notice.h"
#include "Classes/Keeper/Answer/PlayerTransformHelper.h"
#include "Classes/Keeper/Answer/UnitRecord.h"
#include "Classes/models/Gift/RewardKinds.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Team/TeamModel.h"
#include "Classes/models/Unit/BugmaxEffectModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/ErrorReport.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Storage/Transaction.h"

#include <cstdlib>

using Quorvane::Fields;
using Quorvane::MyBase;

namespace {

void applyBalances(const Fields& block) {
    PlayerModel* player = My::player();
    PlayerTransformHelper::transformPolygons(block);
    for (const RewardKind& kind : RewardKind::all()) {
        if (kind.balance && block.has(kind.balance)) (player->*kind.setBalance)(block.number(kind.balance));
    }
}

void addUnits(const std::vector<Fields>& records, Rewards& rewards) {
    My::latestCaptures().clear();
    for (const Fields& record : records) {
        UnitModel* shown = readUnit(record);
        if (!shown) continue;
        UnitModel* owned = readUnit(record);
        owned->setCaptured(true);
        owned->save();
        My::folder().pushBack(owned);
        My::latestCaptures().pushBack(owned);
        rewards.units.pushBack(shown);
        rewards.folderUnits.push_back({shown, record});
    }
    My::saveLatestCaptures();
}

void addMaterials(const Fields& counts, Rewards& rewards) {
    for (const auto& [name, count] : counts.members()) {
        int id = std::atoi(name.c_str());
        UnitModel* shown = UnitModel::createFromId(id);
        if (!shown) continue;
        UnitModel* stack = My::materialFolderOf(id);
        if (!stack) {
            stack = UnitModel::createFromId(id);
            My::materialFolder().pushBack(stack);
        }
        stack->setCount(stack->getCount() + count.number());
        stack->setCaptured(true);
        stack->save();
        shown->setCount(stack->getCount());
        rewards.units.pushBack(shown);
    }
}

void addStackedUnits(const std::vector<Fields>& records, Rewards& rewards) {
    for (const Fields& record : records) {
        UnitModel* unit = readUnit(record);
        if (!unit) continue;
        unit->setSeq(-1);
        unit->setCaptured(true);
        unit->setConsumed(true);
        rewards.units.pushBack(unit);
        rewards.stackedUnits.push_back({unit, record});
    }
}

void addWeapon(const Fields& record, Rewards& rewards) {
    if (WeaponModel* weapon = saveWeapon(record)) rewards.weapons.pushBack(weapon);
}

}  // namespace

Rewards applyRewards(const Fields& block) {
    Rewards rewards;
    Quorvane::Transaction writes;
    applyBalances(block);
    if (block.isList("units")) addUnits(block.list("units"), rewards);
    if (block.isMap("reinforced_material")) addMaterials(block.part("reinforced_material"), rewards);
    addStackedUnits(block.list("auto_stack_units"), rewards);
    if (block.isMap("enhanced_units")) applyEnhancements(block.part("enhanced_units"));
    if (block.has("bugmax_units_count")) applyBugmaxCount(block.number("bugmax_units_count"));
    if (block.isList("unit_potentials")) applyPotentials(block.list("unit_potentials"));
    if (block.isMap("items")) replaceItems(block.part("items"));
    if (block.isMap("accessor")) addWeapon(block.part("accessor"), rewards);
    for (const Fields& record : block.list("accessors")) addWeapon(record, rewards);
    writes.commit();
    return rewards;
}

void applyEnhancements(const Fields& results) {
    engine::Vector<UnitModel*>& folder = My::folder();
    engine::ValueVector bugmaxUnits;
    for (const Fields& record : results.list("success")) {
        for (std::size_t i = 0; i < folder.size(); ++i) {
            RefPtr<UnitModel> unit = folder[i];
            if (unit->getSeq() != record.number("folder_unit_no")) continue;
            UnitModel* grown = readGrownUnit(record, unit);
            if (!grown) continue;
            grown->save();
            folder.replace(i, grown);
            Notice{Notice::UnitGrown, nullptr, unit, grown}.announce();
            if (grown->isBugMax())
                bugmaxUnits.push_back(
                    engine::ValueMap{{"seq", grown->getSeq()}, {"bugMaxed", grown->hasBugMaxed()}});
        }
    }
    for (const Fields& seq : results.part("error").list("lacking_bits_folder_unit_nums")) {
        for (UnitModel* unit : folder) {
            if (unit->getSeq() == seq.number()) Notice{Notice::BitsLacking, nullptr, unit}.announce();
        }
    }
    if (!bugmaxUnits.empty())
        MyBase::application()->addPendingEvents("EVENT_ENHANCED_UNIT_BUGMAX", bugmaxUnits);
    for (TeamModel* team : My::teams()) team->clearCache();
}

void applyBugmaxCount(int count) {
    int old = My::player()->getBugmaxUnitsCount();
    My::player()->setBugmaxUnitsCount(count);
    constexpr const char* kMoreBugs = "EVENT_BUGMAX_UNITS_COUNT_UPDATE";
    // It may not have been told since several battles ago.
    if (!BugmaxEffectModel::getNewGetEffects(old, count).empty() &&
        !MyBase::application()->hasPendingEvents(kMoreBugs))
        MyBase::application()->addPendingEvents(kMoreBugs, old);
}

void applyPotentials(const std::vector<Fields>& records) {
    std::map<int, int> points;
    for (const Fields& record : records)
        points[record.number("base_character_id")] = record.number("potential_points");
    UnitModel::insertPotentialPoints(points);
}

void replaceItems(const Fields& counts) {
    engine::Vector<ItemModel*> items;
    for (const auto& [code, count] : counts.members()) {
        ItemModel* item = ItemModel::createFromCode(code, false);
        if (!item) continue;
        item->setCount(count.bigNumber());
        items.pushBack(item);
    }
    My::items() = std::move(items);
}

WeaponModel* saveWeapon(const Fields& record) {
    const int id = record.number("accessor_id");
    WeaponModel* weapon = WeaponModel::createFromId(id);
    AssertMessage(weapon, __FILE__, __LINE__, "not found weapon[%d]", id);
    if (!weapon) return nullptr;
    weapon->setUnitWeaponId(record.number("unit_accessor_id"));
    weapon->setExperience(record.number("experience"));
    weapon->setProbability(record.real("probability_in_percent"));
    const bool wasCaptured = weapon->isCaptured();
    weapon->setCaptured(true);
    weapon->save();
    weapon->setCaptured(wasCaptured);
    return weapon;
}
