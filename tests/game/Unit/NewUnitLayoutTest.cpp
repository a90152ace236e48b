/*
 * Checks which arrival animation a new unit gets, by its drop label or, before a given date, by
 * its cost. Five small layouts are written to the data folder and found through the search path,
 * and the clock is set for each case. The background must also be scaled to the height of the
 * screen.
 */
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Unit/NewUnitLayout.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Time/DateTime.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Files.h"
#include "platform/engine/node/Scene.h"
#include "tests/support/AppBox.h"

#include <gtest/gtest.h>

using Quorvane::DateTime;

TEST(NewUnitLayoutTest, TheEggSaysHowSomebodyArrives) {
    AppBox app(Size(750, 1334));
    app.scene();
    Drelm::Framework::CCBI::CCBIAutoLoader::Init();
    // Each layout holds a node named after its own kind, so finding that node tells which file was
    // loaded.
    for (const char* kind : {"Get", "RareGet", "GekiRare", "ChouGekiRare", "ChouGekiRare02"}) {
        app.write(std::string("View/Gacha_Anime_") + kind + ".ccbi",
                  std::string(R"({"class": "UILayer", "children": [{"class": "Sprite", "name": "unit"},
                      {"class": "Node", "name": "background", "children": [{"class": "Node", "name": ")") +
                      kind + "\"}]}]}");
    }
    engine::Files::setSearchPaths({app.dataFolder()});
    const struct {
        const char* label;
        int cost;
        const char *day, *layout;
    } cases[] = {
        {"Material", 10, "2024-03-05 12:00:00", "Get"},  // colour 6
        {"Pre_40", 40, "2024-03-05 12:00:00", "RareGet"},
        {"Pre_45", 45, "2024-03-05 12:00:00", "GekiRare"},
        {"Pre_Collab_60", 60, "2021-10-01 12:00:00", "ChouGekiRare"},  // colour 9
        {"Pre_65", 65, "2024-03-05 12:00:00", "ChouGekiRare02"},
        {"Material", 65, "2021-10-01 12:00:00", "ChouGekiRare02"},  // the old rules ask for the cost
        {"Material", 65, "2021-11-01 12:00:00", "Get"},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(std::string(c.label) + " " + c.day);
        DateTime::setDesignedTime(c.day);
        UnitModel* unit = UnitModel::create();
        unit->setDropLabel(c.label);
        unit->setCost(c.cost);
        // The date given here parts the old rules from the new. A "Material" of cost 65 gets
        // ChouGekiRare02 on 1 October 2021, by its cost, but Get on 1 November, by its label.
        auto* layout = newUnitLayout(unit, DateTime::fromString("2021-10-15 15:00:00"));
        ASSERT_NE(layout, nullptr);
        EXPECT_NE(layout->getOptionalComponent(c.layout), nullptr);
        // The background is laid out for a height of 1136; on a screen of 1334 it grows by about
        // 1.17.
        EXPECT_FLOAT_EQ(layout->GetUIComponent("background")->getScale(), 1334 / 1136.0f);
    }
    // Clock and search paths are set through static calls and would stay in force for the tests
    // that follow.
    DateTime::setDesignedTime("");
    engine::Files::setSearchPaths({});
}
