#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Widget/Thumbnail/ItemTableView.h"
#include "Classes/View/Widget/Thumbnail/ItemThumbnail.h"
#include "Classes/View/Widget/Thumbnail/RewardPicture.h"
#include "Classes/models/Gift/GiftItemModel.h"
#include "Classes/models/Item/ItemThumbnailViewModel.h"
#include "Classes/models/Storage/Tables.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/text/Label.h"
#include "tests/support/Database.h"

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Quorvane::DateTime;

namespace {

class RewardPictureTest : public Database {
protected:
    static void SetUpTestSuite() {
        Database::SetUpTestSuite();
        ASSERT_TRUE(Tables::createCacheTables());
        useSampleMasters();
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        DateTime::setDesignedTime("2026-03-01 12:00:00");
    }
    static void TearDownTestSuite() {
        DateTime::setDesignedTime("");
        Database::TearDownTestSuite();
    }
    void SetUp() override { app->scene()->removeAllChildren(); }
};

std::string visibleChildren(Node* root) {
    std::string names;
    for (Node* child : root->getChildren()) {
        if (child->isVisible()) names += child->getName() + " ";
    }
    return names;
}

std::string textOf(Node* root, const char* name) {
    return dynamic_cast<engine::Label*>(AppBox::find(root, name))->getString();
}

}  // namespace

// A layout may have one icon, or a node for each kind.
TEST_F(RewardPictureTest, ARewardShowsInEitherKindOfLayout) {
    app->write("one.ccbi", R"({"class": "UILayer", "children": [
        {"class": "Sprite", "name": "icon"}, {"class": "Thumbnail", "name": "thumbnail"}]})");
    app->write("each.ccbi", R"({"class": "UILayer", "children": ["Node polygon", "Node bit", "Node link",
        "Node ghost", "Node customtitle", {"class": "Sprite", "name": "item"},
        {"class": "Thumbnail", "name": "thumb"}]})");
    auto* one = CCBManager::getInstance()->readFile<UILayer>(app->dataFolder() + "one.ccbi");
    auto* each = CCBManager::getInstance()->readFile<UILayer>(app->dataFolder() + "each.ccbi");
    struct Case {
        const char *type, *inOne, *inEach;
    };
    for (const Case& c : {Case{"polygon", "icon ", "polygon "},
                          {"unit", "thumbnail ", "thumb "},
                          {"bit", "icon ", "bit "},
                          {"title", "icon ", "customtitle "},
                          {"accessor", "icon ", "item "}}) {
        GiftItemModel* reward = GiftItemModel::create(c.type, 1, 5);
        showReward(one, *reward);
        showReward(each, *reward);
        EXPECT_EQ(visibleChildren(one), c.inOne) << c.type;
        EXPECT_EQ(visibleChildren(each), c.inEach) << c.type;
    }
}

TEST_F(RewardPictureTest, ItemsTellTheTimeThatIsLeft) {
    for (const auto& [limit, left] : {std::pair{"2026-03-01 13:30:00", "Left: 1 h"},
                                      {"2026-04-15 12:00:00", "Left: 1 mo"},
                                      {"2026-03-01 12:00:20", "Left: 20 s"},
                                      {"2026-03-01 11:57:00", "Left: 0 s"}}) {
        ItemThumbnailViewModel* item = ItemThumbnailViewModel::create();
        item->setLimit(DateTime::fromString(limit));
        EXPECT_EQ(ItemThumbnail::remainingTimeOf(*item), left);
    }
}

TEST_F(RewardPictureTest, AGridOfItemsFillsItsCellsAnew) {
    Vector<Quorvane::ISimpleThumbnail*> items;
    for (long long count : {3LL, 999999LL, 1000000LL}) {
        ItemThumbnailViewModel* item = ItemThumbnailViewModel::create();
        item->setCount(count);
        items.pushBack(item);
    }
    ItemTableView* table = ItemTableView::create(items, Size(600, 600), 20, 20);
    app->scene()->addChild(table);
    EXPECT_EQ(table->cellAtIndex(1)->getPosition() - table->cellAtIndex(0)->getPosition(), Vec2(120, 0));
    auto countOf = [&](long index) { return textOf(table->thumbnailAtIndex(index), "count"); };
    EXPECT_EQ(countOf(0) + countOf(1) + countOf(2), "x3x999999x999999+");
    EXPECT_EQ(table->thumbnailAtIndex(3), nullptr);

    auto* first = static_cast<ItemThumbnailViewModel*>(items[0]);
    first->setNumber(2);
    first->setCount(1);
    table->updateAllUsedCells();
    EXPECT_EQ(countOf(0), "x1");
    EXPECT_EQ(textOf(table->thumbnailAtIndex(0), "selected_count"), "2");
}
