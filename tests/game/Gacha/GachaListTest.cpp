#include "Classes/Keeper/Gacha/GachaKeeper.h"
#include "Classes/models/Gacha/GachaElement.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "platform/engine/base/Json.h"
#include "tests/game/Quest/QuestRows.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

class GachaListTest : public QuestRows {
protected:
    void SetUp() override {
        QuestRows::SetUp();
        My::items().clear();
        My::player()->setLink(100);
        My::player()->setPolygonPurchased(10);
    }
    static std::vector<int> read(const std::string& list) {
        engine::Value value;
        EXPECT_TRUE(engine::parseJson(list, value, engine::JsonNumbers::allDouble));
        GachaKeeper::parseGachaList(Quorvane::Fields(value));
        std::vector<int> ids;
        for (const GachaModel* gacha : My::gachas()) ids.push_back(gacha->getId());
        return ids;
    }
};

}  // namespace

TEST_F(GachaListTest, OneDrawOfEachGroupAndTheUsedUpLast) {
    const char* const list = R"([
      {"gacha_id": 31, "elements": [{"use_item": "link", "draw_cost": 1, "limit_type": "day", "limit_value": 1, "limit_draw_time": 1}]},
      {"gacha_id": 32, "display_group_code": "a", "display_group_priority": 1, "elements": [{"use_item": "link"}]},
      {"gacha_id": 33, "elements": [{"use_item": "link", "draw_cost": 101}]},
      {"gacha_id": 34, "must_display": true, "elements": [{"use_item": "link", "draw_cost": 101}]},
      {"gacha_id": 35, "display_group_code": "a", "display_group_priority": 3, "elements": [{"use_item": "link"}]},
      {"gacha_id": 36, "display_group_code": "a", "display_group_priority": 3, "elements": [{"use_item": "link"}]},
      {"gacha_id": 8, "elements": [{"use_item": "link", "draw_cost": 100}]},
      {"gacha_id": 37, "must_display": true, "elements": []}])";
    EXPECT_THAT(read(list), ElementsAre(8, 35, 34, 31));
    EXPECT_THAT(read("[]"), ElementsAre());
}

TEST_F(GachaListTest, WhatADrawCostsMakesItsKind) {
    const RefPtr<GachaModel> before = [] {
        read(R"([{"gacha_id": 40, "elements": [{"use_item": "link"}]}])");
        return My::gachaOf(40);
    }();
    read(R"([
      {"gacha_id": 40, "elements": [{"gacha_pattern": "a", "use_item": "purchase_polygon", "draw_cost": 10},
                                    {"gacha_pattern": "b", "use_item": "purchase_polygon", "draw_cost": 90}]},
      {"gacha_id": 41, "must_display": true, "elements": [{"use_item": "gacha_ticket"}, {"use_item": "nonsense"}]}])");
    GachaModel *paid = My::gachaOf(40), *ticket = My::gachaOf(41);
    ASSERT_TRUE(paid && ticket);
    EXPECT_EQ(paid, before) << "screens that hold it see the news";
    EXPECT_EQ(paid->gachaType, GachaType::Paid);
    EXPECT_TRUE(paid->getElements().empty());
    ASSERT_EQ(paid->getPaidElements().size(), 2u);
    EXPECT_EQ(paid->getPaidElements()[0]->getPattern(), "b");
    ASSERT_EQ(ticket->getElements().size(), 1u) << "no such item";
    EXPECT_EQ(ticket->getElements()[0]->getType(), GachaType::Ticket);
    My::gachas().clear();
}
