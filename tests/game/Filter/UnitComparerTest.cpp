#include "Classes/models/Friend/FriendComparer.h"
#include "Classes/models/Friend/FriendModel.h"
#include "Classes/models/Storage/Tables.h"
#include "Classes/models/Unit/List/ThumbnailViewModelComparer.h"
#include "Classes/models/Unit/List/UnitComparer.h"
#include "Classes/models/Unit/Skill/AbilityModel.h"
#include "Classes/models/Unit/Skill/LeaderSkillModel.h"
#include "Classes/models/Unit/Skill/SkillModel.h"
#include "tests/game/Filter/SampleUnit.h"
#include "tests/support/Database.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class UnitComparerTest : public Database {
protected:
    static void SetUpTestSuite() {
        Database::SetUpTestSuite();
        ASSERT_TRUE(Tables::createCacheTables());
        useSampleMasters();
    }
};

FilterInfo searching(const std::string& text, SearchCheck target) {
    FilterInfo info;
    info.searchText = text;
    info.searchCheck = target;
    return info;
}

}  // namespace

TEST_F(UnitComparerTest, EqualOnesStandTheSameInBothDirections) {
    UnitModel* a = sampleUnit(UnitColor::Red, 3, 10, 5, 9);
    UnitModel* b = sampleUnit(UnitColor::Red, 3, 10, 5, 3);
    UnitModel* c = sampleUnit(UnitColor::Green, 3, 10, 1, 1);
    UnitModel* d = sampleUnit(UnitColor::Yellow, 3, 20, 9, 2);
    Vector<UnitModel*> units = {a, b, c, nullptr, d};
    UnitComparer::sort(units, SortOrder::Level, true);
    EXPECT_THAT(units, ElementsAre(nullptr, b, a, c, d));
    UnitComparer::sort(units, SortOrder::Level, false);
    EXPECT_THAT(units, ElementsAre(nullptr, d, b, a, c));
    const auto isBefore = UnitComparer::getComparer(SortOrder::Level, false);
    EXPECT_TRUE(isBefore(nullptr, a) && isBefore(d, b) && isBefore(b, a) && !isBefore(a, a));

    a->setFavorite(true);
    UnitComparer::sort(units, SortOrder::Favorite, true);
    EXPECT_THAT(units, ElementsAre(nullptr, a, b, c, d));
    UnitComparer::sort(units, static_cast<SortOrder>(57), true);
    EXPECT_THAT(units, ElementsAre(nullptr, c, d, b, a)) << "by number";
    d->setSeq(-1);  // not in the folder
    UnitComparer::sort(units, SortOrder::Seq, true);
    EXPECT_THAT(units, ElementsAre(nullptr, d, c, b, a));
    UnitComparer::sort(units, SortOrder::Seq, false);
    EXPECT_THAT(units, ElementsAre(nullptr, a, b, c, d));
    b->setType("balance");
    UnitComparer::sort(units, SortOrder::Type, false);
    EXPECT_THAT(units, ElementsAre(nullptr, b, a, c, d)) << "texts";
}

TEST_F(UnitComparerTest, EachConditionNarrowsTheList) {
    const auto leaders = db()->getValuesForKeys("SELECT min(character_id) FROM mst.unit_leader_skills_i18n");
    UnitModel* fox = UnitModel::createFromId(std::stoi(leaders[0][0]));
    ASSERT_TRUE(fox && fox->getSkill() && fox->getLeaderSkill());
    fox->setName("Ember Fox");
    fox->setCost(4);
    fox->setRarity(3);
    fox->setColor(UnitColor::Red);
    UnitModel* other = sampleUnit(UnitColor::Blue, 2, 1, 99999);
    other->setCost(3);
    Vector<Quorvane::ISimpleThumbnail*> list = {ThumbnailViewModel::create(fox),
                                                ThumbnailViewModel::create(other),
                                                ThumbnailViewModel::create(nullptr)};
    struct Case {
        const char* name;
        std::function<void(FilterInfo&)> change;
        std::string kept;
    };
    const std::string skill = fox->getSkill()->getDescription();
    for (const Case& c : std::vector<Case>{
             {"nothing", [](auto&) {}, "fox other nobody"},
             {"colour",
              [](auto& f) {
                  f.colors = {{UnitColor::Blue, true}};
              },
              "other nobody"},
             {"a colour that doesn't count",
              [](auto& f) {
                  f.colors = {{UnitColor::Blue, true}}, f.colorFilterEnabled = false;
              },
              "fox other nobody"},
             {"rarity",
              [](auto& f) {
                  f.rarities = {{2, true}};
              },
              "other nobody"},
             {"cost", [](auto& f) { f.maxCost = 3; }, "other nobody"},
             {"type", [&](auto& f) { f.types = {fox->getTypeName()}; }, "fox nobody"},
             {"tribe",
              [&](auto& f) {
                  f.tribes = {"Dwarf", fox->getTribeName()};
              },
              "fox nobody"},
             {"leader skill", [](auto& f) { f.leaderSkill = LeaderSkillStatus::Unavailable; },
              "other nobody"},
             {"weapon", [](auto& f) { f.weaponEquip = WeaponEquipStatus::Equipped; }, "nobody"},
             {"name", [](auto& f) { f = searching("Fox", SearchCheck::Name); }, "fox nobody"},
             {"another case", [](auto& f) { f = searching("fOX", SearchCheck::Name); }, "nobody"},
             {"skill", [&](auto& f) { f = searching(skill.substr(3, 9), SearchCheck::Skill); }, "fox nobody"},
             {"nowhere", [](auto& f) { f = searching("Fox", static_cast<SearchCheck>(9)); }, ""},
         }) {
        FilterInfo filter;
        c.change(filter);
        std::string kept;
        for (auto* entry : ThumbnailViewModelComparer::filterByInfo(list, filter)) {
            UnitModel* unit = static_cast<ThumbnailViewModel*>(entry)->getUnit();
            kept += std::string(kept.empty() ? "" : " ") + (unit == fox ? "fox" : unit ? "other" : "nobody");
        }
        EXPECT_EQ(kept, c.kept) << c.name;
        EXPECT_EQ(ThumbnailViewModelComparer::count(list, filter),
                  static_cast<long long>(ThumbnailViewModelComparer::filterByInfo(list, filter).size()));
    }
}

TEST_F(UnitComparerTest, MaterialsWithoutAColourAreThereUntilAColourIsChosen) {
    const ThumbnailViewModelComparer::List list = {
        ThumbnailViewModel::create(sampleUnit(UnitColor::Colorless, 3))};
    FilterInfo filter;
    EXPECT_EQ(ThumbnailViewModelComparer::count(list, filter), 1);
    filter.colors = {{UnitColor::Red, true}};
    EXPECT_EQ(ThumbnailViewModelComparer::count(list, filter), 0);
}

TEST_F(UnitComparerTest, AbilitiesAreFoundByKindAndByText) {
    const auto rows = db()->getValuesForKeys(
        "SELECT u.character_id, i.category, i.comment FROM mst.unit_abilities u JOIN mst.abilities_i18n i "
        "ON i.ability_id = u.ability_id JOIN mst.abilities a ON a.ability_id = u.ability_id "
        "WHERE i.category <> '' AND a.valid_flg >= 3 LIMIT 1");
    ASSERT_FALSE(rows.empty());
    UnitModel* unit = UnitModel::createFromId(std::stoi(rows[0][0]));
    EXPECT_TRUE(UnitComparer::isMatchAbilityCategories(unit, {rows[0][1]}));
    EXPECT_FALSE(UnitComparer::isMatchAbilityCategories(unit, {rows[0][1], "another"})) << "all are wanted";
    EXPECT_THAT(UnitComparer::getUnitIdsForAbility(rows[0][2].substr(1)), testing::Contains(unit->getId()));
    EXPECT_THAT(UnitComparer::getUnitIdsForAbility("'; DROP TABLE units"), IsEmpty());
    EXPECT_THAT(UnitModel::getTypeNames(), testing::Contains(unit->getTypeName()));
    EXPECT_THAT(UnitModel::getTribeNames(), testing::Contains(unit->getTribeName()));
}

TEST_F(UnitComparerTest, FriendsAreOrderedByThemselvesOrTheirUnits) {
    auto make = [](bool favorite, UnitColor color) {
        FriendModel* made = FriendModel::create();
        made->setFavorite(favorite);
        made->setLastPlay(Quorvane::DateTime::min());
        made->setHelper(sampleUnit(color, 3));
        return made;
    };
    FriendModel *red = make(true, UnitColor::Red), *blue = make(true, UnitColor::Blue),
                *stranger = make(false, UnitColor::Yellow), *alone = FriendModel::create();
    Vector<FriendModel*> friends = {red, stranger, blue, alone};
    FriendComparer::sort(friends, SortOrder::Favorite, false);
    EXPECT_THAT(friends, ElementsAre(alone, stranger, blue, red)) << "ties follow the direction";
    FriendComparer::sort(friends, SortOrder::Color, true);
    EXPECT_THAT(friends, ElementsAre(alone, red, blue, stranger));
    FilterInfo onlyBlue;
    onlyBlue.colors = {{UnitColor::Blue, true}};
    EXPECT_THAT(FriendComparer::filterByInfo(friends, onlyBlue), ElementsAre(alone, blue));
}
