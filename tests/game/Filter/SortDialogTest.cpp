#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Filter/SearchSettingDialogLayer.h"
#include "Classes/View/Filter/SortDialogLayer.h"
#include "Classes/View/Widget/Button/CheckBox.h"
#include "Classes/View/Widget/Button/UnitTab.h"
#include "Classes/models/Storage/Tables.h"
#include "Classes/models/Unit/List/ThumbnailViewModelComparer.h"
#include "platform/engine/base/SettingsStore.h"
#include "platform/engine/event/Input.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/text/Label.h"
#include "platform/engine/widget/EditBox.h"
#include "tests/game/Filter/SampleUnit.h"
#include "tests/support/Database.h"

#include <optional>

namespace {

class SortDialogTest : public Database {
protected:
    static void SetUpTestSuite() {
        Database::SetUpTestSuite();
        ASSERT_TRUE(Tables::createTemporaryStore(db()));
        ASSERT_TRUE(Tables::createCacheTables());
        useSampleMasters();
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
    }
    void SetUp() override { app->scene()->removeAllChildren(); }

    static std::string count() {
        Node* label = AppBox::find(app->scene(), "text_unit");
        return label ? dynamic_cast<engine::Label*>(label)->getString() : "";
    }
    // Types into the first or the second box.
    static void type(int which, const std::string& text) {
        std::vector<engine::EditBox*> boxes;
        collect(app->scene(), boxes);
        engine::EditBox* box = boxes.at(static_cast<std::size_t>(which));
        box->openKeyboard();
        engine::input::typeText(text);
        app->step();
        box->closeKeyboard();
    }
    template <class T>
    static void collect(Node* node, std::vector<T*>& found) {
        for (Node* child : node->getChildren()) {
            if (auto* one = dynamic_cast<T*>(child)) found.push_back(one);
            collect(child, found);
        }
    }
};

}  // namespace

TEST_F(SortDialogTest, CountsWhileThePlayerFilters) {
    Vector<Quorvane::ISimpleThumbnail*> list;
    for (const auto& [color, rarity] : {std::pair(UnitColor::Red, 3),
                                        {UnitColor::Red, 5},
                                        {UnitColor::Blue, 3},
                                        {UnitColor::Green, 6},
                                        {UnitColor::Yellow, 4}})
        list.pushBack(ThumbnailViewModel::create(sampleUnit(color, rarity)));
    std::optional<FilterInfo> result;
    SortInfo sort;
    sort.orders = {SortOrder::Level, SortOrder::Hp};
    sort.defaultSelected = SortOrder::Hp;
    SortInfo order;
    auto show = [&] {
        result.reset();
        auto* dialog = SortDialogLayer::showDialog(
            FilterInfo(), sort,
            [&](const FilterInfo& filter, const SortInfo& chosen) { result = filter, order = chosen; },
            [&](const FilterInfo& filter) { return ThumbnailViewModelComparer::count(list, filter); });
        app->stepSeconds(1);
        return dialog;
    };
    ASSERT_TRUE(show());
    EXPECT_EQ(count(), "5");
    std::vector<CheckBox*> boxes;  // all, red, blue, green, yellow, all, 6, 5, ...
    collect(app->scene(), boxes);
    ASSERT_GE(boxes.size(), 15u);
    app->tap(boxes[1]);
    EXPECT_EQ(count(), "2");
    app->tap(boxes[7]);
    EXPECT_EQ(count(), "1");
    app->tap(boxes[7]);
    EXPECT_EQ(count(), "2");
    EXPECT_TRUE(boxes[5]->isOn()) << "none is all";
    app->tap("reset");
    EXPECT_EQ(count(), "5");
    app->drag(boxes[2]->convertToWorldSpace(Vec2(50, 30)), boxes[2]->convertToWorldSpace(Vec2(50, 70)));
    EXPECT_FALSE(boxes[2]->isOn()) << "the finger scrolled";
    type(0, "-");
    type(1, "05");
    app->tap("ok");
    ASSERT_TRUE(result);
    EXPECT_EQ(result->minCost, -1);
    EXPECT_EQ(result->maxCost, 5);
    EXPECT_EQ(order.selected, SortOrder::Hp) << "the usual one, as none was chosen";

    app->stepSeconds(1);
    auto* again = show();
    ASSERT_TRUE(again);
    again->onKeyReleased(engine::KeyCode::back, nullptr);
    app->stepSeconds(1);
    EXPECT_FALSE(result);
    EXPECT_EQ(count(), "") << "it is closed";
}

TEST_F(SortDialogTest, TheChosenTabIsRememberedForItsKind) {
    UnitTab* tab = UnitTab::create();
    int told = -1;
    tab->setIndexChanged([&](int index) { told = index; });
    tab->setPosition(320, 500);
    app->scene()->addChild(tab);
    tab->setType(UnitTab::Type::EnhanceMaterial);
    EXPECT_EQ(tab->getIndex(), 1);
    tab->setType(UnitTab::Type::MaterialFolder);
    EXPECT_EQ(tab->getIndex(), 0);
    EXPECT_FALSE(AppBox::find(tab, "unit_left")->isVisible());
    app->tap("button_right");
    EXPECT_EQ(told, 1);
    UnitTab* next = UnitTab::create();
    next->setType(UnitTab::Type::MaterialFolder);
    EXPECT_EQ(next->getIndex(), 1);
    next->setIndex(0);
}

TEST_F(SortDialogTest, TheSearchsSettingsCountOnceOkIsPressed) {
    std::vector<SearchCheck> decided;
    auto show = [&] {
        SearchSettingDialogLayer::showDialog(SearchCheck::Ability,
                                             [&](SearchCheck target) { decided.push_back(target); });
        app->stepSeconds(1);
        std::vector<CheckBox*> boxes;
        collect(app->scene(), boxes);
        return boxes;
    };
    auto boxes = show();
    ASSERT_EQ(boxes.size(), 6u);
    EXPECT_TRUE(boxes[3]->isOn());
    app->tap(boxes[1]);
    app->tap(boxes[1]);
    EXPECT_TRUE(boxes[1]->isOn() && !boxes[3]->isOn());
    app->tap("btnRight2");
    app->stepSeconds(1);
    EXPECT_TRUE(decided.empty());
    app->tap(show()[1]);
    app->tap("btnLeft2");
    EXPECT_EQ(decided, std::vector{SearchCheck::Skill});
}
