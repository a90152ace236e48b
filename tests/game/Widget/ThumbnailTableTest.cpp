#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Widget/List/ThumbnailTableView.h"
#include "Classes/View/Widget/Thumbnail/MaterialThumbnail.h"
#include "Classes/models/Unit/List/ThumbnailViewModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "platform/engine/base/SettingsStore.h"
#include "platform/engine/event/Input.h"
#include "platform/engine/node/Scene.h"
#include "tests/support/AppBox.h"

#include <gtest/gtest.h>

namespace {

class ThumbnailTableTest : public testing::Test, public Quorvane::SimpleThumbnailTableViewDelegate {
protected:
    using Mode = ThumbnailTableView::ViewMode;

    AppBox app;
    Vector<Quorvane::ISimpleThumbnail*> units;
    ThumbnailTableView* list = nullptr;
    std::string tapped;

    void SetUp() override {
        app.scene();
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
    }
    void addUnit(const std::string& name) {
        UnitModel* unit = UnitModel::create();
        unit->setName(name);
        for (const char* buff : {"hpBuffByPotential", "attackBuffByPotential"}) unit->setValue(buff, 0);
        units.pushBack(ThumbnailViewModel::create(unit));
    }
    void show(ThumbnailTableView* made) {
        list = made;
        list->setDelegate(this);
        list->setPosition(0, 200);
        app.scene()->addChild(list);
        app.step(2);
    }
    void thumbnailTapped(int, Quorvane::ISimpleThumbnail* entry) override {
        tapped += static_cast<ThumbnailViewModel*>(entry)->getUnit()->getName() + " ";
    }
    void thumbnailLongTapped(int, Quorvane::ISimpleThumbnail*) override {}
    // Of the cell's middle, from the list's upper left corner.
    Vec2 placeOf(long index) {
        Node* thumbnail = list->thumbnailAtIndex(index);
        const Vec2 middle = thumbnail->convertToWorldSpace(Vec2(thumbnail->getContentSize()) * 0.5f);
        return Vec2(middle.x, list->getPositionY() + list->getViewSize().height - middle.y);
    }
};

}  // namespace

TEST_F(ThumbnailTableTest, ColumnsFillTheWidth) {
    for (int i = 0; i < 12; ++i) addUnit("unit");
    struct Case {
        float width;
        Mode mode;
        Vec2 second, sixth;  // the first row begins at 10
    };
    for (const Case& c : {Case{640, Mode::Normal, {192, 70}, {64, 190}},
                          {640, Mode::Material, {192, 86.5f}, {64, 239.5f}},
                          {343, Mode::Normal, {171.495f, 70}, {285.825f, 190}},
                          {80, Mode::Normal, {50, 190}, {50, 670}}}) {
        SCOPED_TRACE(c.width);
        show(ThumbnailTableView::create(units, Size(c.width, 900), 10, 0, c.mode));
        EXPECT_NEAR(placeOf(1).x, c.second.x, 0.01f);
        EXPECT_NEAR(placeOf(1).y, c.second.y, 0.01f);
        EXPECT_NEAR(placeOf(5).x, c.sixth.x, 0.01f);
        EXPECT_NEAR(placeOf(5).y, c.sixth.y, 0.01f);
        EXPECT_EQ(dynamic_cast<MaterialThumbnail*>(list->thumbnailAtIndex(0)) != nullptr,
                  c.mode == Mode::Material);
        list->removeFromParent();
    }
}

TEST_F(ThumbnailTableTest, ScrollingMakesNoNewNodes) {
    for (int i = 0; i < 3000; ++i) addUnit("unit");
    show(ThumbnailTableView::create(units, Size(640, 700), 10, 40));
    list->setGLContentOffset(Vec2(0, 1055));
    app.step(2);
    const int before = Node::getLiveCount();
    for (float y : {2010.0f, 20000.0f, 45075.0f, 300.0f}) {
        list->setGLContentOffset(Vec2(0, y));
        app.step(2);
        EXPECT_LE(Node::getLiveCount(), before) << y;
    }
}

TEST_F(ThumbnailTableTest, TheSearchMovesTheRowsAndKeepsFingersFromThem) {
    for (const char* name : {"otter", "foxling", "fox", "bear", "hare", "imp"}) addUnit(name);
    show(ThumbnailTableView::createWithSearch(units, Size(640, 700), 10, 0));
    EXPECT_EQ(placeOf(0).y, 140) << "it is open for new players";
    std::string told;
    list->setSearchBoxVisibleChanged([&](bool isOpen) { told += isOpen ? "open " : "closed "; });
    list->setTextChanged([&](const std::string& text) {
        told += "'" + text + "' ";
        if (text != "fox") return;
        units.erase(0);
        list->reloadData();
    });
    const Vec2 edge(320, 900);
    app.drag(edge - Vec2(0, 30), edge + Vec2(0, 30));
    EXPECT_EQ(placeOf(0).y, 70);
    app.tap(edge + Vec2(0, 20));
    EXPECT_EQ(placeOf(0).y, 140);
    EXPECT_EQ(told, "open closed open ");

    // The tap that ends the typing filters the list, and the row under the finger is another one.
    told.clear();
    app.stepSeconds(0.5f);
    list->getSearchEditBox()->openKeyboard();
    engine::input::typeText("fox");
    app.step();
    const Vec2 first(64, 900 - 140);
    app.tap(first);
    EXPECT_EQ(told, "'fox' ");
    EXPECT_EQ(tapped, "");
    app.tap(first);
    EXPECT_EQ(tapped, "foxling ");

    told.clear();
    app.tap("btn_Reset");
    EXPECT_EQ(told, "'' ");
    EXPECT_EQ(list->getSearchEditBox()->getText(), "");
    list->setVisible(false);
    app.tap(edge + Vec2(0, 20));
    EXPECT_EQ(told, "'' ") << "it is hidden";
}
