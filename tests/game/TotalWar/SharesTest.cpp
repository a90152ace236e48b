/*
 * Divides the HP of one folder among the twelve union units of a corps and changes the weights by
 * taps on the screen. The fixture gives the first corps a single unit with a round number of HP,
 * resets the weights and the marks of change, and only then shows the view. The test reads both
 * sides after its taps, the numbers on the screen and the weights in the model, since both belong
 * to the same corps of the player.
 */
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/TotalWar/Status/TotalWarStatusAssignDetailView.h"
#include "Classes/View/TotalWar/Status/TotalWarStatusAssignView.h"
#include "Classes/debug/OnScreen.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Storage/Tables.h"
#include "Classes/models/Storage/TemporaryStoreModel.h"
#include "Classes/models/TotalWar/TotalWarCorpsListModel.h"
#include "platform/engine/node/Scene.h"
#include "tests/game/Router/KnownScreen.h"
#include "tests/support/Database.h"

namespace {

TotalWarCorpsModel* firstCorps() {
    return My::TotalWarCorpsList()->getCorpsFromIndex(0);
}

const KnownScreen shares("TotalWarUnionStatusView",
                         [] { return TotalWarStatusAssignView::create(firstCorps(), nullptr); });
const KnownScreen givers("TotalWarUnionStatusDetailView",
                         [] { return TotalWarStatusAssignDetailView::create(); });

// A folder with 1,000,000 HP in all, in a single unit that fights in the first union unit.
class SharesTest : public Database {
protected:
    static void SetUpTestSuite() {
        Database::SetUpTestSuite();
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        ASSERT_TRUE(Tables::createUserTables() && Tables::createCacheTables());
        useSampleMasters();
    }
    void SetUp() override {
        ASSERT_TRUE(
            db()->exec("UPDATE mst.unit_levels SET hp = 1000000 WHERE character_id = 1 AND level = 1"));
        UnitModel* unit = UnitModel::createFromId(1, 1);
        unit->setSeq(1);
        unit->setBug(0);
        unit->save();
        firstCorps()->initAssignWeight();
        firstCorps()->setUnionUnit(1, TotalWarUnionSlotType::MAIN, unit);
        // The marks are static and outlive a view, so they are emptied before the taps whose mark
        // is checked.
        TotalWarCorpsListModel::m_existsChange.clear();
        app->scene()->addChild(TotalWarStatusAssignView::create(firstCorps(), nullptr));
        app->step(5);
    }
    void TearDown() override { app->scene()->removeAllChildren(); }
    // Returns a copy, so a check after further taps has to call it again.
    static TotalWarStatusAssign hp(int unionNo) {
        return firstCorps()->getUnionUnitModelFromUninNo(unionNo)->getStatusAssignFromStatusType(
            TotalWarUnionStatusType::HP);
    }
    static std::size_t shown(const std::string& text) { return OnScreen::nodesShowing(text).size(); }
};

}  // namespace

TEST_F(SharesTest, TheFolderIsSharedOutByWeight) {
    EXPECT_EQ(shown("83,334"), 12u) << "rounded up";
    app->tap("nodeThumbnail");
    for (int i = 0; i < 7; ++i) app->tap("btn_plus");
    EXPECT_EQ(hp(1).weight, 10) << "the most";
    // Each unit starts with weight 5, and seven taps stop at 10 instead of 12. The sum is 10 + 11
    // * 5 = 65, so the first gets 1,000,000 * 10 / 65, rounded up to 153,847, and the others half
    // of that, 76,924.
    EXPECT_EQ(shown("153,847"), 1u);
    EXPECT_EQ(shown("76,924"), 11u);
    EXPECT_TRUE(TotalWarCorpsListModel::m_existsChange[1]);
    EXPECT_FALSE(TotalWarCorpsListModel::m_existsChange[2]);
    // Eleven taps down from 10 would lead to -1, but the weight stops at 1.
    for (int i = 0; i < 11; ++i) app->tap("btn_minus");
    EXPECT_EQ(hp(1).weight, 1);
    app->tap("btnDef");
    EXPECT_TRUE(OnScreen::nodesNamed("btn_plus").empty()) << "nobody is chosen any more";
    EXPECT_EQ(TemporaryStoreModel::getStringForKey("TOTALWAR_INITIAL_STATUS_VIEW", ""), "3");
}
