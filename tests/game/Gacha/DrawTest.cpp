#include "Classes/Keeper/Gacha/DrawResult.h"
#include "Classes/Keeper/Gacha/LinkGachaKeeper.h"
#include "Classes/Keeper/Gacha/PaidGachaKeeper.h"
#include "Classes/Keeper/Gacha/RareGachaKeeper.h"
#include "Classes/models/Gacha/GachaElement.h"
#include "Classes/models/Gift/GiftModel.h"
#include "Classes/models/Guide/TutorialStep.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "platform/engine/base/Make.h"
#include "tests/game/Quest/QuestRows.h"
#include "tests/support/SentRequests.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using Element = GachaModel::Element;

namespace {

struct Screen : GachaKeeper::Delegate {
    void successDraw() override { told += "drawn "; }
    void failDraw(int code) override { told += std::to_string(code) + " "; }
    void successInquireNominateList() override { told += "listed "; }
    void successSetPickupSelectUnits() override { told += "chosen "; }
    void failGetFormationBonus(int code) override { told += "no bonus " + std::to_string(code) + " "; }

    std::string told;
};

class DrawTest : public QuestRows {
protected:
    void SetUp() override {
        QuestRows::SetUp();
        clear();
        My::player()->setFolderSize(100);
        gacha->setId(1);
    }
    void TearDown() override {
        clear();
        QuestRows::TearDown();
    }
    static void clear() {
        for (auto* list : {&My::folder(), &My::materialFolder(), &My::latestCaptures()}) list->clear();
        My::gachas().clear();
        My::items().clear();
        UnitModel::deleteAllInFolder();
        UnitModel::deleteAllInDictionary();
        run("DELETE FROM usr.material_counter");
    }
    static void fillFolder(int count) {
        My::folder().clear();
        const RefPtr<UnitModel> unit = UnitModel::create();
        for (int i = 0; i < count; ++i) My::folder().pushBack(unit);
    }
    static void know(int unitId) {
        UnitModel* unit = UnitModel::createFromId(unitId);
        unit->setSeq(1);
        unit->setCaptured(true);
        unit->save();
    }
    static Element* option(GachaType type, Element::DrawResourceType resource, int cost,
                           const char* pattern = "one") {
        Element* element = Element::create();
        element->setType(type);
        element->setDrawResourceType(resource);
        element->setCost(cost);
        element->setDrawCount(1);
        element->setPattern(pattern);
        return element;
    }
    // What the show brings: number in the folder, "stacked" or "material" for the others, and who is new.
    static std::vector<std::string> shown(GachaKeeper& keeper) {
        std::vector<std::string> texts;
        for (const GachaKeeper::DrawResult* result : keeper.getDrawResults()) {
            UnitModel* unit = result->giftItem->getUnit();
            const std::string place = unit->isConsumed()   ? "stacked"
                                      : unit->getSeq() > 0 ? std::to_string(unit->getSeq())
                                                           : "material";
            texts.push_back(std::to_string(unit->getId()) + " " + place + (unit->isCaptured() ? "" : " new"));
        }
        return texts;
    }

    SentRequests server;
    Screen screen;
    const RefPtr<GachaModel> gacha = GachaModel::create();
};

}  // namespace

TEST_F(DrawTest, WhatWasDrawnIsShownOnceEach) {
    know(1);
    const RefPtr<RareGachaKeeper> keeper = engine::make<RareGachaKeeper>(gacha);
    keeper->setDelegate(&screen);
    const RefPtr<Element> ten = option(GachaType::Rare, Element::DrawResourceType::Polygon, 0);
    keeper->draw(ten);
    EXPECT_EQ(server.last().path, "gacha/rare/draw");
    server.last().answer(R"({"value": {
        "units": [{"character_id": 7, "level": 1, "folder_unit_no": 41, "is_settle": 1},
                  {"character_id": 1, "level": 1, "folder_unit_no": 42}],
        "auto_stack_units": [{"character_id": 7, "level": 1}, {"character_id": 1, "level": 1, "is_pickup_unit": 1}],
        "reinforced_material": {"11": 2},
        "original_units": [{"character_id": 7}, {"character_id": 1}, {"character_id": 7}, {"character_id": 1},
                           {"character_id": 11}, {"character_id": 11}],
        "bonuses": {"a": {"gift_id": "9", "gift_type": "bit", "gift_value": 5},
                    "b": {"gift_id": "10", "gift_type": "bit", "gift_value": 5},
                    "c": {"gift_id": "1", "gift_type": "unit", "gift_value": 9999},
                    "d": {"gift_id": "2", "gift_type": "accessor", "gift_value": 9999}}}})");
    EXPECT_THAT(shown(*keeper),
                ElementsAre("7 41 new", "1 stacked", "7 stacked", "1 42", "11 material new", "11 material"));
    EXPECT_TRUE(keeper->getDrawResults()[0]->isSettle && keeper->getDrawResults()[1]->isPickupUnit);
    EXPECT_EQ(My::folder().size(), 2u);
    EXPECT_EQ(My::materialFolderOf(11)->getCount(), 2);
    ASSERT_EQ(keeper->getBonuses().size(), 2u);
    EXPECT_EQ(keeper->getBonuses()[0]->getGiftId(), "10") << "by their texts";

    keeper->draw(ten);
    server.last().answer(
        R"({"code": 2003, "value": {"units": [{"character_id": 7, "level": 1, "folder_unit_no": 43}]}})");
    EXPECT_EQ(screen.told, "drawn 2003 ");
    EXPECT_EQ(My::folder().size(), 2u);
    EXPECT_TRUE(keeper->getDrawResults().empty());
    EXPECT_EQ(My::latestCaptures().size(), 2u);

    keeper->draw(ten);
    server.last().answer(R"({"value": {"reinforced_material": {"11": 1}}})");
    EXPECT_TRUE(My::latestCaptures().empty()) << "those of the draw before are no longer new";
}

TEST_F(DrawTest, WhoMayDraw) {
    using Resource = Element::DrawResourceType;
    const RefPtr<GachaKeeper> rare = engine::make<RareGachaKeeper>(gacha),
                              link = LinkGachaKeeper::create(gacha), paid = PaidGachaKeeper::create(gacha);
    const struct {
        const char* what;
        GachaKeeper* keeper;
        GachaType type;
        Resource resource;
        int cost, bought, given, links, units, expected;
    } cases[] = {
        {"a hundred more units than the folder holds", rare, GachaType::Rare, Resource::Polygon, 50, 20, 30,
         0, 200, 0},
        {"and one more", rare, GachaType::Rare, Resource::Polygon, 50, 20, 30, 0, 201, 2003},
        {"money is asked for first", rare, GachaType::Rare, Resource::Polygon, 50, 20, 29, 0, 201, 3000},
        {"a ticket needs room", rare, GachaType::Ticket, Resource::Item, 0, 0, 0, 0, 101, 2003},
        {"and tickets", rare, GachaType::Ticket, Resource::Item, 1, 90, 0, 0, 1, 3000},
        {"only purchased polygons count", paid, GachaType::Paid, Resource::PurchasePolygon, 60, 59, 1000, 0,
         1, 3000},
        {"all that it takes", paid, GachaType::Paid, Resource::PurchasePolygon, 60, 60, 0, 0, 200, 0},
        {"links", link, GachaType::Link, Resource::Link, 300, 0, 0, 300, 100, 0},
        {"too few links", link, GachaType::Link, Resource::Link, 301, 0, 0, 300, 101, 3000},
        {"links need room", link, GachaType::Link, Resource::Link, 300, 0, 0, 300, 101, 2003}};
    for (const auto& one : cases) {
        My::player()->setPolygonPurchased(one.bought);
        My::player()->setPolygonReward(one.given);
        My::player()->setLink(one.links);
        fillFolder(one.units);
        EXPECT_EQ(one.keeper->canDraw(option(one.type, one.resource, one.cost)), one.expected) << one.what;
    }
}

TEST_F(DrawTest, EachKindAsksElsewhere) {
    using Resource = Element::DrawResourceType;
    const RefPtr<GachaKeeper> rare = engine::make<RareGachaKeeper>(gacha),
                              lesson = TutorialRareGachaKeeper::create(gacha),
                              link = LinkGachaKeeper::create(gacha);
    const RefPtr<Element> forPolygons = option(GachaType::Rare, Resource::Polygon, 0),
                          forTickets = option(GachaType::Ticket, Resource::Item, 0);
    const struct {
        GachaKeeper* keeper;
        Element* element;
        bool isNominate, isPickupSelect;
        const char* path;
    } cases[] = {{rare, forPolygons, false, false, "gacha/rare/draw"},
                 {rare, forTickets, false, false, "gacha/ticket/draw"},
                 {rare, forTickets, true, false, "gacha/nominate/draw"},
                 {rare, forPolygons, true, true, "gacha/choosepossibility/draw"},
                 {lesson, forTickets, false, false, "gacha/rare/draw"},
                 {lesson, forTickets, true, false, "gacha/nominate/draw"},
                 {link, forPolygons, false, false, "gacha/normal/draw"},
                 {link, forPolygons, true, false, "gacha/nominate/draw"}};
    for (const auto& one : cases) {
        gacha->setNominateGacha(one.isNominate);
        gacha->setPickupSelectGacha(one.isPickupSelect);
        one.keeper->draw(one.element);
        EXPECT_EQ(server.last().path, one.path);
        EXPECT_EQ(server.last().parameters.count("draw_count"), one.keeper == link ? 1u : 0u);
    }
    My::player()->setTutorialProgress(TutorialStep::Named);
    server.at(4).answer(R"({"value": {}})");
    EXPECT_EQ(My::player()->getTutorialProgress(), TutorialStep::TeamMissing);
}

TEST_F(DrawTest, UnitsToChooseFrom) {
    const RefPtr<GachaKeeper> keeper = engine::make<RareGachaKeeper>(gacha);
    keeper->setDelegate(&screen);
    gacha->setNominateCount(2);
    keeper->inquireNominateList();
    server.last().answer(R"({"value": {"gacha_nominate_list": [
        {"gacha_id": 2, "settle_units": [{"character_id": 9, "unit_level": 1}]},
        {"gacha_id": 1, "settle_units": [{"character_id": 5, "unit_level": 3, "recommend_unit_priority": 5, "folder_unit_no": 0},
            {"character_id": 9999, "unit_level": 1, "recommend_unit_priority": 90},
            {"character_id": 3, "unit_level": 1, "recommend_unit_priority": 9},
            {"character_id": 1, "unit_level": 1, "recommend_unit_priority": 9}]}]}})");
    auto ids = [](const Vector<UnitModel*>& units) {
        std::vector<int> ids;
        for (const UnitModel* unit : units) ids.push_back(unit->getId());
        return ids;
    };
    EXPECT_THAT(ids(keeper->getNominateList()), ElementsAre(5, 3, 1));
    EXPECT_EQ(keeper->getNominateList()[0]->getLevel(), 3);
    EXPECT_LT(keeper->getNominateList()[0]->getSeq(), 0) << "none of the player's own";
    EXPECT_THAT(ids(keeper->getRecommendList()), ElementsAre(1, 3));

    keeper->setPickupSelectUnits(keeper->getNominateList(),
                                 option(GachaType::Rare, Element::DrawResourceType::Polygon, 0, "ten"));
    EXPECT_EQ(server.last().parameters["gacha_pattern"].asString(), "ten");
    EXPECT_EQ(server.last().parameters["choose_character_ids"].asVector().size(), 3u);
    server.last().answer(R"({"value": {}})");
    keeper->getFormationBonus();
    server.last().answer(R"({"value": {"gacha_id": 2, "bonuses": []}})");
    EXPECT_EQ(screen.told, "listed chosen no bonus 0 ");
}
