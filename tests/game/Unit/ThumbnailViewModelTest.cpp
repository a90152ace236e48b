/*
 * Checks the model behind a unit's thumbnail and the lines a unit speaks, against a database with
 * sample masters and without an app around it. A model wraps one unit or none, and takes its
 * picture, its "new" mark and its messages from there. The mark depends on the list of latest
 * captures, which lives outside the model, so the test empties it after use.
 */
#include "Classes/models/Player/My.h"
#include "Classes/models/Storage/Tables.h"
#include "Classes/models/Unit/List/ThumbnailViewModel.h"
#include "Classes/models/Unit/SerifModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "Classes/models/Unit/UnitSkinModel.h"
#include "platform/engine/node/Node.h"
#include "tests/support/Database.h"

namespace {

class ThumbnailViewModelTest : public Database {
protected:
    // Hides the function of the same name in the base class, which therefore has to be called by
    // hand before the tables are added.
    static void SetUpTestSuite() {
        Database::SetUpTestSuite();
        ASSERT_TRUE(Tables::createCacheTables());
        useSampleMasters();
    }
};

TEST_F(ThumbnailViewModelTest, ShowsItsUnit) {
    // A missing unit still gets a model, so places in the result match those in the input.
    const auto models = ThumbnailViewModel::createViewModelsFrom({UnitModel::createFromId(1), nullptr});
    ASSERT_EQ(models.size(), 2u);
    EXPECT_EQ(models[0]->getUnit()->getId(), 1);
    EXPECT_EQ(models[0]->getFileName(), models[0]->getUnit()->getThumbnail());
    EXPECT_TRUE(models[0]->isThumbnailVisible());
    EXPECT_FALSE(models[0]->isNew());
    // The capture is of another character on purpose: what makes a unit new is the folder number,
    // and two units without one must not count as the same.
    My::latestCaptures().pushBack(UnitModel::createFromId(2));
    EXPECT_FALSE(models[0]->isNew()) << "neither has a folder number yet";
    models[0]->getUnit()->setSeq(5);
    EXPECT_FALSE(models[0]->isNew());
    My::latestCaptures()[0]->setSeq(5);
    EXPECT_TRUE(models[0]->isNew());
    // The list is shared, and a leftover would mark units as new in later tests.
    My::latestCaptures().clear();

    EXPECT_FALSE(models[1]->isThumbnailVisible());
    EXPECT_EQ(models[1]->getFileName(), "");
    EXPECT_FALSE(models[1]->isNew());

    models[0]->addMessage("Lv. 5");
    // Adds a message taken from the very list it is added to, which has to work even while that
    // list grows.
    models[0]->addMessage(models[0]->getMessages()[0]);
    EXPECT_EQ(models[0]->getMessages().size(), 2u);
    models[0]->clearMessages();
    EXPECT_TRUE(models[0]->getMessages().empty());
}

// A skin hides the unit's own lines, even where it has none.
TEST_F(ThumbnailViewModelTest, UnitsSpeakAsTheirSkin) {
    ASSERT_TRUE(
        db()->exec("REPLACE INTO mst.unit_serifs (character_id, serif_id, serif_type) "
                   "VALUES (1, 9001, 'mypage')"));
    UnitModel* unit = UnitModel::createFromId(1);
    EXPECT_FALSE(unit->getCharacterSerifs(db(), "en", "mypage").empty());
    // An unknown type gives an empty list, not a failure.
    EXPECT_TRUE(unit->getCharacterSerifs(db(), "en", "no such type").empty());
    UnitSkinModel* skin = UnitSkinModel::create();
    skin->setSkinId(9001);
    unit->setCurrentSkin(skin);
    EXPECT_TRUE(unit->getCharacterSerifs(db(), "en", "").empty());
}

}  // namespace
