#include "Classes/models/Ranking/DefragEventModel.h"
#include "Classes/models/Storage/Tables.h"
#include "Classes/models/Unit/FilterInfo.h"
#include "tests/support/Database.h"

namespace {

class FilterInfoTest : public Database {
protected:
    static void SetUpTestSuite() {
        Database::SetUpTestSuite();
        ASSERT_TRUE(Tables::createTemporaryStore(db()));
        ASSERT_TRUE(Tables::createCacheTables());
        useSampleMasters();
    }
};

}  // namespace

TEST_F(FilterInfoTest, FiltersSurviveAndExplainThemselves) {
    FilterInfo filter;
    EXPECT_FALSE(filter.isFiltered());
    filter.colors[UnitColor::Red] = false;
    filter.types = {"Attack"};
    filter.maxCost = 20;
    filter.searchText = "fox";
    EXPECT_TRUE(filter.isFiltered());
    filter.save("TEST_FILTER");
    FilterInfo loaded = FilterInfo::load("TEST_FILTER");
    EXPECT_EQ(loaded.colors, filter.colors);
    EXPECT_EQ(loaded.rarities, filter.rarities);
    EXPECT_EQ(loaded.types, filter.types);
    EXPECT_EQ(loaded.maxCost, 20);
    EXPECT_EQ(loaded.minCost, FilterInfo::kNoCost);
    EXPECT_EQ(loaded.searchText, "fox");

    // What an older version or a slip has left
    db()->exec("DELETE FROM mst.defrag_ops_schedules");
    DefragEventModel::clearCache();
    db()->exec(
        "REPLACE INTO temporary_store VALUES ('TEST_FILTER', '{\"a\": 1}'), ('TEST_SORT', "
        "'{\"selected\": 19}')");
    loaded = FilterInfo::load("TEST_FILTER");
    EXPECT_EQ(loaded.selectedColors(), std::vector<UnitColor>{FilterInfo::kAllColors});
    EXPECT_EQ(loaded.selectedRarities().size(), 10u);
    EXPECT_EQ(loaded.maxCost, FilterInfo::kAnyCost);
    const SortInfo sort = SortInfo::load("TEST_SORT");
    EXPECT_EQ(sort.selected, SortOrder::Default) << "no such event runs";
    EXPECT_TRUE(sort.ascending);
}
