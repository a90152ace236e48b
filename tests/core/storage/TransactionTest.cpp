/*
 * Checks how nested transactions end: rows written under an outer and an inner transaction stay
 * only when both commit, for each of the four combinations.
 */
#include "libs/Quorvane/Storage/Transaction.h"
#include "tests/support/Database.h"

using Quorvane::Transaction;

namespace {

class TransactionTest : public Database {
protected:
    void SetUp() override { ASSERT_TRUE(db()->exec("CREATE TABLE IF NOT EXISTS rows (id INTEGER)")); }
    void TearDown() override { db()->exec("DROP TABLE rows"); }
    static void write(int id) { EXPECT_TRUE(db()->replaceValues("INSERT INTO rows VALUES (?)", {id})); }
};

}  // namespace

TEST_F(TransactionTest, AllIsStoredOrNothing) {
    const struct {
        bool inner, outer;
        std::size_t rows;
    } cases[] = {{true, true, 2}, {true, false, 0}, {false, true, 0}, {false, false, 0}};
    for (const auto& commits : cases) {
        SCOPED_TRACE(std::to_string(commits.inner) + std::to_string(commits.outer));
        {
            Transaction outer;
            write(1);
            {
                Transaction inner;
                write(2);
                if (commits.inner) EXPECT_TRUE(inner.commit());
            }
            // An outer commit reports false once its inner transaction ended without a commit, so
            // its result has to equal `commits.inner`.
            if (commits.outer) EXPECT_EQ(outer.commit(), commits.inner);
        }
        EXPECT_EQ(db()->getValuesForKeys("SELECT id FROM rows").size(), commits.rows);
        // The rounds share one table, so the rows of {true, true} would be counted again in the
        // next round.
        db()->exec("DELETE FROM rows");
    }
    write(3);  // the next one is free again
    EXPECT_EQ(db()->getValuesForKeys("SELECT id FROM rows").size(), 1u);
}
