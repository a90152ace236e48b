#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Dialog/RewardDialogLayer.h"
#include "Classes/View/Unit/Weapon/WeaponExchangeResultDialogLayer.h"
#include "Classes/View/Widget/Button/ToggleButton.h"
#include "Classes/View/Widget/CountSelector.h"
#include "Classes/View/Widget/Panel/FriendListItem.h"
#include "Classes/View/Widget/Panel/MaterialUnitPanel10.h"
#include "Classes/View/Widget/Panel/UnitTagLayer.h"
#include "Classes/View/Widget/SpiralSprite.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/models/Friend/FriendModel.h"
#include "Classes/models/Gift/GiftItemModel.h"
#include "Classes/models/Guide/TutorialModel.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/PushNotificationQuestScheduleModel.h"
#include "Classes/models/Storage/Tables.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/View/CCNodeUtil.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "platform/engine/event/Input.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/text/Label.h"
#include "tests/support/Database.h"

namespace {

class PanelsTest : public Database {
protected:
    static void SetUpTestSuite() {
        Database::SetUpTestSuite();
        ASSERT_TRUE(Tables::createTemporaryStore(db()));
        ASSERT_TRUE(Tables::createCacheTables());
        useSampleMasters();
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
    }
    void SetUp() override { app->scene()->removeAllChildren(); }
    void TearDown() override { TutorialModel::run(TutorialModel::Function::None); }

    static void show(Node* node) {
        node->setPosition(320, 560);
        app->scene()->addChild(node);
        app->step(2);
    }
    static std::string textOf(Node* root, const char* name) {
        auto* label = dynamic_cast<engine::Label*>(AppBox::find(root, name));
        return label ? label->getString() : "(none)";
    }
    static bool isShown(Node* root, const std::string& name) {
        const Node* node = AppBox::find(root, name);
        return node && node->isVisible();
    }
    static Vector<UnitModel*> units(int count) {
        Vector<UnitModel*> list;
        for (int i = 0; i < count; ++i) list.pushBack(UnitModel::createFromId(1));
        return list;
    }
};

// Hears of a panel's places.
struct Screen : Node {
    std::string told;
    void tapped(int place) { told += "tap " + std::to_string(place) + " "; }
    void held(int place) { told += "hold " + std::to_string(place) + " "; }
};

}  // namespace

TEST_F(PanelsTest, AFriendsRowKeepsNothingOfTheLastOne) {
    auto* row = FriendListItem::create(FriendListItem::ViewType::HelpResult);
    show(row);
    FriendModel* friendOfMine = FriendModel::create();
    PlayerModel* player = PlayerModel::create();
    player->setName("Pip");
    friendOfMine->setPlayer(player);
    friendOfMine->setHelper(UnitModel::createFromId(1));
    friendOfMine->setType(HelperType::Friend);
    friendOfMine->setUnread(true);
    friendOfMine->setLastPlay(Quorvane::DateTime::now(true).addDays(-75));
    row->setData(friendOfMine);
    EXPECT_EQ(textOf(row, "lastLogin") + " " + textOf(row, "lastLoginUnits"), "1 mo ago");
    EXPECT_NE(textOf(row, "helperHp"), "0");
    EXPECT_TRUE(isShown(row, "friend"));
    EXPECT_FALSE(isShown(row, "new"));

    FriendModel* stranger = FriendModel::create();
    PlayerModel* other = PlayerModel::create();
    other->setName("Odo");
    stranger->setPlayer(other);
    stranger->setLastPlay(Quorvane::DateTime::now(true).addMinutes(-200));
    row->setData(stranger);
    EXPECT_EQ(textOf(row, "helperName"), "Odo");
    EXPECT_EQ(textOf(row, "helperHp"), "0");
    EXPECT_EQ(textOf(row, "lastLogin") + " " + textOf(row, "lastLoginUnits"), "3 h ago");
    EXPECT_FALSE(isShown(row, "friend") || isShown(row, "WeaponThumbnail_1"));
}

TEST_F(PanelsTest, ATagsEdgeTellsItsSources) {
    using UnitTag = UnitModel::UnitTag;
    auto* plate = UnitTagLayer::create(
        UnitTag::create(UnitTag::Skill | UnitTag::Ability | UnitTag::Weapon, "Heals", "", true), false);
    show(plate);
    EXPECT_TRUE(isShown(plate, "tag_color3"));
    EXPECT_EQ(AppBox::find(plate, "base3_2")->getColor(), engine::Color3B(65, 74, 248));
    plate->set(UnitTag::create(UnitTag::Skill, "Hits", "", false));
    EXPECT_TRUE(isShown(plate, "tag_color1") && isShown(plate, "base_gray"));
    EXPECT_FALSE(isShown(plate, "tag_color3") || isShown(plate, "base"));
    EXPECT_EQ(textOf(plate, "label_no_icon"), "Hits");
}

TEST_F(PanelsTest, MaterialsCanBeTappedInFilledAndEmptyPlaces) {
    auto* panel = MaterialUnitPanel::create();
    auto screen = RefPtr<Screen>::adopt(new Screen);
    panel->setTarget(screen.get(), &Screen::tapped, &Screen::held);
    show(panel);
    panel->setUnits(units(7), {1, 2, 3}, true);
    EXPECT_EQ(textOf(panel, "bug2"), "b2");
    EXPECT_FALSE(isShown(panel, "bug1") || isShown(panel, "bug4"));
    panel->setUnits(units(2), true);
    EXPECT_TRUE(isShown(panel, "Thumb_2") && isShown(panel, "Empty_3"));
    app->tap("Material_2");
    app->tap("Material_3");
    panel->setUnits(units(2), false);
    app->tap(AppBox::find(panel, "Material_3"));
    EXPECT_EQ(screen->told, "tap 1 tap 2 ") << "the third place isn't there any more";
    screen = nullptr;
    app->tap("Material_1");
}

TEST_F(PanelsTest, PlusAndMinusStayOnTheScreen) {
    for (const float x : {62.0f, 320.0f, 578.0f}) {
        Node* thumbnail = Node::create();
        show(thumbnail);
        thumbnail->setPosition(x, 560);
        app->scene()->addChild(CountSelector::show(thumbnail, 1, 9, [](int) {}));
        app->step(2);
        for (const char* button : {"btn_minus", "btn_plus"}) {
            const Rect place = Quorvane::CCNodeUtil::getNodeRect(AppBox::find(app->scene(), button));
            EXPECT_GE(place.getMinX(), 0) << x;
            EXPECT_LE(place.getMaxX(), 640) << x;
        }
        app->scene()->removeAllChildren();
    }
}

TEST_F(PanelsTest, TheHundredPlacesReportWhatIsSwitched) {
    auto* panel = MaterialUnitPanel10::create();
    auto screen = RefPtr<Screen>::adopt(new Screen);
    panel->setTarget(screen.get(), &Screen::tapped, &Screen::held);
    std::string told;
    panel->setAutoSelectCallback([&](bool full, bool half, bool attack, bool hp, bool heal, bool skill,
                                     bool rainbow, bool bug, SelectMaterialType type) {
        for (bool on : {full, half, attack, hp, heal, skill, rainbow, bug}) told += on ? '+' : '-';
        told += std::to_string(static_cast<int>(type)) + " ";
    });
    panel->setUnits(units(12), true);
    show(panel);
    app->tap("SelectHalf");
    app->tap("SelectFull");
    app->tap("SelectFull");
    EXPECT_EQ(std::exchange(told, ""), "-+------2 +-------1 --------0 ");
    const auto toggle = [&](const char* name) { app->tap(AppBox::find(panel, name)->getChildren().front()); };
    toggle("menu_Attack");
    toggle("menu_Defense");
    toggle("menu_Transcend");
    toggle("menu_Defense");
    EXPECT_EQ(told, "--+-----3 ---+----4 ---+--+-7 ------+-0 ");
    app->tap(AppBox::find(panel, "Material"));
    EXPECT_EQ(screen->told, "tap 0 ");
}

TEST_F(PanelsTest, ATutorialLeadsToTheFirstPlace) {
    TutorialModel::run(TutorialModel::Function::Enhance);
    auto* panel = MaterialUnitPanel10::create();
    auto screen = RefPtr<Screen>::adopt(new Screen);
    panel->setTarget(screen.get(), &Screen::tapped, &Screen::held);
    show(panel);
    Node* first = AppBox::find(panel, "Material");
    panel->showTutorial([&] { screen->told += "go on, "; });
    const Vec2 place = first->convertToWorldSpace(Vec2(50, 50));
    app->tap(place + Vec2(110, 0));
    EXPECT_EQ(screen->told, "");
    app->tap(place);
    EXPECT_EQ(screen->told, "go on, tap 0 ");
    EXPECT_FALSE(TouchInterceptor::isIntercepted());
}

TEST_F(PanelsTest, ARewardIsClosedOnce) {
    int closed = 0;
    GiftItemModel* reward = GiftItemModel::create()->setType(GiftType::Bit)->setQuantity(500);
    RewardDialogLayer* dialog = RewardDialogLayer::show(reward, [&] { ++closed; });
    ASSERT_NE(dialog, nullptr);
    app->stepSeconds(0.5f);
    EXPECT_EQ(textOf(dialog, "title"), "Bits x500");
    EXPECT_TRUE(isShown(dialog, "icon"));
    EXPECT_FALSE(isShown(dialog, "thumb"));
    app->tap("btn_close");
    EXPECT_EQ(closed, 0) << "it is on its way out";
    dialog->onKeyReleased(engine::KeyCode::back, nullptr);
    app->stepSeconds(0.5f);
    EXPECT_EQ(closed, 1);
    EXPECT_EQ(AppBox::find(app->scene(), "btn_close"), nullptr);
}

TEST_F(PanelsTest, ASwitchGoesWhereTheFingerLeavesIt) {
    ToggleButton* toggle = ToggleButton::create();
    show(toggle);
    const Vec2 left = toggle->convertToWorldSpace(Vec2(20, 20)),
               right = toggle->convertToWorldSpace(Vec2(toggle->getContentSize().width - 20, 20));
    app->tap(toggle);
    EXPECT_FALSE(toggle->isOn());
    app->drag(right, left);
    EXPECT_FALSE(toggle->isOn()) << "a drag to the left is off, whatever it was";
    app->drag(left, right);
    EXPECT_TRUE(toggle->isOn());
    toggle->setEnabled(false);
    app->tap(toggle);
    EXPECT_TRUE(toggle->isOn());
}

TEST_F(PanelsTest, ATwistedPictureNeedsItsPicture) {
    EXPECT_EQ(SpiralSprite::create("nowhere.png"), nullptr);
    EXPECT_NE(SpiralSprite::create("00_common/ico_bit.png"), nullptr);
}

// A moon petal grows in quest 2, a fox in none.
TEST_F(PanelsTest, MaterialsTellWhetherTheirQuestIsAnnounced) {
    ASSERT_TRUE(Tables::createUserTables());
    auto* panel = MaterialUnitPanel::create();
    show(panel);
    const auto units = ThumbnailViewModel::createViewModelsFrom(
        Vector<UnitModel*>{UnitModel::createFromId(1), UnitModel::createFromId(15)});
    auto marks = [&] {
        panel->setReservi(units);
        std::string shown;
        for (const char* mark : {"1_ON", "1_OFF", "2_ON", "2_OFF", "3_OFF"}) {
            if (isShown(panel, std::string("Reservation") + mark)) shown += std::string(mark) + " ";
        }
        return shown;
    };
    EXPECT_EQ(marks(), "2_OFF ");
    auto* reminder = PushNotificationQuestScheduleModel::create(2);
    reminder->setQuestPushStatus(QuestPushStatus::Repeat);
    reminder->setUpdateDate(reminder->getRecentStartDate());
    ASSERT_TRUE(reminder->save());
    EXPECT_EQ(marks(), "2_ON ");
}

// Over a battle's result it is raised above all others.
TEST_F(PanelsTest, WhatAnExchangeBringsCanBeScrolledWhereverItIsShown) {
    const Vector<UnitModel*> given = units(30);
    for (UnitModel* unit : given) unit->setCount(1);
    auto* dialog = WeaponExchangeResultDialogLayer::showDialog(given, {}, nullptr, app->scene());
    dialog->setFixedPriority(-400);
    app->stepSeconds(1);
    const std::function<Node*(Node*)> firstUnit = [&](Node* node) -> Node* {
        if (dynamic_cast<Thumbnail*>(node)) return node;
        for (Node* child : node->getChildren()) {
            if (Node* found = firstUnit(child)) return found;
        }
        return nullptr;
    };
    auto height = [&] { return firstUnit(dialog)->convertToWorldSpace(Vec2()).y; };
    const float before = height();
    app->drag({320, 500}, {320, 700});
    app->stepSeconds(1);
    EXPECT_GT(height(), before + 100);
}
