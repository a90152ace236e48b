#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/View/Widget/Thumbnail/WeaponThumbnailSmall.h"
#include "Classes/View/Widget/ViewHelper.h"
#include "Classes/models/Storage/Tables.h"
#include "Classes/models/Unit/List/WeaponThumbnailViewModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "Classes/models/Unit/WeaponModel.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/text/Label.h"
#include "tests/support/Database.h"

using engine::Color3B;
using Status = ThumbnailViewModel::IndicateStatuses;
using SubStatus = ThumbnailViewModel::SubIndicateStatuses;

namespace {

class ThumbnailTest : public Database {
protected:
    static void SetUpTestSuite() {
        Database::SetUpTestSuite();
        ASSERT_TRUE(Tables::createCacheTables());
        useSampleMasters();
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
    }
    void SetUp() override { app->scene()->removeAllChildren(); }

    // On the stage, with what it shows.
    static Thumbnail* show(ThumbnailViewModel* model) {
        auto* thumbnail = Thumbnail::create();
        thumbnail->set(model);
        app->scene()->addChild(thumbnail);
        return thumbnail;
    }
    static UnitModel* unit(int level = 10) {
        UnitModel* unit = UnitModel::createFromId(1);
        unit->setLevel(level);
        unit->setLevelMax(80);
        return unit;
    }
};

bool isSeen(Node* node, Node* root) {
    for (; node != root; node = node->getParent()) {
        if (!node->isVisible()) return false;
    }
    return true;
}

// All that labels show, and the names of the visible marks.
std::string seenOn(Node* root, Node* node = nullptr) {
    std::string seen;
    for (Node* child : (node ? node : root)->getChildren()) {
        if (!child->isVisible()) continue;
        if (auto* label = dynamic_cast<engine::Label*>(child); label && !label->getString().empty())
            seen += label->getString() + " ";
        seen += seenOn(root, child);
    }
    return seen;
}

Node* find(Node* root, const char* name) {
    return AppBox::find(root, name);
}

std::string textOf(Node* root, const char* name) {
    Node* label = find(root, name);
    return label && isSeen(label, root) ? dynamic_cast<engine::Label*>(label)->getString() : "";
}

}  // namespace

TEST_F(ThumbnailTest, AReusedOneTellsNothingOfTheLastUnit) {
    UnitModel* strong = unit(80);
    strong->setHpPlusCount(100);
    strong->setPlusLimit(150);
    strong->setBug(99);
    strong->setFavorite(true);
    ThumbnailViewModel* model = ThumbnailViewModel::create(strong);
    model->setRarityVisible(true);
    model->setBugIconVisible(true);
    model->setNumber(3);
    model->setBan(true);
    model->addMessage(engine::Sprite::create("00_common/mark_New.png"));
    Thumbnail* thumbnail = show(model);
    EXPECT_EQ(textOf(thumbnail, "lab_status"), "m");
    EXPECT_EQ(find(thumbnail, "lab_status")->getColor(), Color3B(246, 255, 4));
    EXPECT_EQ(textOf(thumbnail, "lab_Genkai"), "+100");
    EXPECT_EQ(find(thumbnail, "lab_Genkai")->getColor(), Color3B(255, 150, 34));
    EXPECT_FALSE(find(thumbnail, "rarity_anchor")->getChildren().empty());
    EXPECT_TRUE(find(thumbnail, "grayout")->isVisible()) << "it isn't admitted";

    thumbnail->set(ThumbnailViewModel::create(nullptr));
    EXPECT_EQ(seenOn(thumbnail), "");
    EXPECT_TRUE(find(thumbnail, "rarity_anchor")->getChildren().empty());
    for (const char* mark : {"grayout", "ico_LikeStar", "bug", "foot"})
        EXPECT_FALSE(find(thumbnail, mark)->isVisible()) << mark;
}

TEST_F(ThumbnailTest, EntryFillsItAgainFromTheViewModel) {
    ThumbnailViewModel* model = ThumbnailViewModel::create(unit(12));
    RefPtr<Thumbnail> thumbnail = show(model);
    thumbnail->setStatus("chosen by hand");
    thumbnail->removeFromParent();
    app->step();
    model->getUnit()->setLevel(13);
    app->scene()->addChild(thumbnail);
    EXPECT_EQ(textOf(thumbnail, "lab_status"), "13");
}

TEST_F(ThumbnailTest, ShowsTheValuesThatAreAskedFor) {
    struct Case {
        Status status;
        SubStatus subStatus;
        long long attack;
        int bug;
        const char *first, *second;
    };
    for (const Case& c : {Case{Status::Level, SubStatus::AttackWithBug, 999, 1, "10", "1009"},
                          {Status::Attack, SubStatus::AttackWithBug, 1234, 10, "1234", "1358"},
                          {Status::None, SubStatus::AttackWithBug, 1000, 5, "", "1050"},
                          {Status::Bug, SubStatus::None, 1, 7, "7", ""},
                          {Status::Level, SubStatus::Limit, 1, 0, "10", ""}}) {
        UnitModel* shown = unit();
        shown->setAttack(c.attack);
        shown->setValue("attackBuffByPotential", 0);
        shown->setBug(c.bug);
        ThumbnailViewModel* model = ThumbnailViewModel::create(shown);
        model->setStatus(c.status);
        model->setSubStatus(c.subStatus);
        Thumbnail* thumbnail = show(model);
        EXPECT_EQ(textOf(thumbnail, "lab_status"), c.first);
        EXPECT_EQ(textOf(thumbnail, "lab_Genkai"), c.second);
    }
}

TEST_F(ThumbnailTest, LongTypesAreCutAndTakeTheStarsPlace) {
    for (const auto& [type, shown] : {std::pair{"Tank", "Tank"}, {"Speed", "Speed"}, {"Healer", "Heal…"}}) {
        UnitModel* named = unit();
        named->setTypeName(type);
        ThumbnailViewModel* model = ThumbnailViewModel::create(named);
        model->setStatus(Status::Type);
        model->setRarityVisible(true);
        Thumbnail* thumbnail = show(model);
        EXPECT_EQ(textOf(thumbnail, "lab_text"), shown);
        EXPECT_FALSE(find(thumbnail, "rarity_anchor")->isVisible());
    }
}

TEST_F(ThumbnailTest, SeveralMessagesTakeTurns) {
    ThumbnailViewModel* model = ThumbnailViewModel::create(unit());
    auto* first = engine::Sprite::create("00_common/mark_New.png");
    model->addMessage(first);
    Thumbnail* thumbnail = show(model);
    auto shown = [&] {
        std::string which;
        for (Node* child : thumbnail->getChildren()) {
            auto* sprite = dynamic_cast<engine::Sprite*>(child);
            if (sprite) which += sprite->getOpacity() > 0 ? "+" : "-";
        }
        return which;
    };
    app->stepSeconds(5);
    EXPECT_EQ(shown(), "+") << "a single one stays";
    thumbnail->addMessage(first);
    app->stepSeconds(1.5f);
    EXPECT_EQ(shown(), "+-");
    app->stepSeconds(4);
    EXPECT_EQ(shown(), "-+");
    app->stepSeconds(4);
    EXPECT_EQ(shown(), "+-");
}

// ---- Weapons ----

TEST_F(ThumbnailTest, ASlotShowsWhatKeepsAWeaponFromIt) {
    WeaponModel* weapon = WeaponModel::create();
    weapon->setRarity(3);
    auto* slot = WeaponThumbnailSmall::create();
    app->scene()->addChild(slot);
    struct Case {
        bool isFull, isLocked, isInvalid;
        const char* shown;
    };
    for (const Case& c : {Case{false, false, false, "thumb_empty_slot_detail"},
                          {true, false, false, "img_iconBase"},
                          {true, true, false, "thumb_img_lock"},
                          {true, true, true, "thumb_img_invalid"}}) {
        auto* model = WeaponThumbnailSmallViewModel::create(c.isFull ? weapon : nullptr);
        model->locked = c.isLocked;
        model->invalid = c.isInvalid;
        model->thumbStyle = 1;
        slot->set(model);
        std::string seen;
        for (Node* mark : find(slot, "slot")->getChildren()) {
            if (mark->isVisible()) seen += mark->getName();
        }
        EXPECT_EQ(seen, c.shown);
    }
}

TEST_F(ThumbnailTest, AnotherFillEndsTheTurnsOfTheWeapons) {
    UnitModel* armed = unit();
    ThumbnailViewModel* model = ThumbnailViewModel::create(armed);
    model->setSubStatus(SubStatus::Access);
    Thumbnail* thumbnail = show(model);
    Node* slot = find(thumbnail, "weapon_slot");
    EXPECT_TRUE(slot->isVisible());
    model->setSubStatus(SubStatus::Limit);
    thumbnail->reset();
    app->stepSeconds(5);
    EXPECT_FALSE(slot->isVisible());
}

// ---- Texts and touches ----

TEST(ViewHelperTest, NamesAreCutWhole) {
    auto repeat = [](const char* letter, int count) {
        std::string text;
        while (count--) text += letter;
        return text;
    };
    EXPECT_EQ(ViewHelper::unitNameShorten(repeat("a", 33)), repeat("a", 33));
    EXPECT_EQ(ViewHelper::unitNameShorten(repeat("a", 34)), repeat("a", 31) + "…");
    EXPECT_EQ(ViewHelper::unitNameShorten(repeat("か", 17)), repeat("か", 15) + "…");
    EXPECT_EQ(ViewHelper::stringShorten("abc", 0), "…");
    EXPECT_EQ(ViewHelper::getStringCount("\xff"), -1);
}

TEST(ViewHelperTest, ASpriteIsTappedOrHeld) {
    AppBox app;
    auto* sprite = engine::Sprite::create("00_common/card_Item.png");
    sprite->setPosition(Vec2(300, 500));
    app.scene()->addChild(sprite);
    std::string heard;
    ViewHelper::applyTouchEvent(
        sprite, [&] { heard += "tap "; }, [&] { heard += "hold "; });
    app.tap(Vec2(300, 500));
    EXPECT_EQ(heard, "tap ");
    app.drag(Vec2(300, 500), Vec2(300, 505), 60);
    EXPECT_EQ(heard, "tap hold ");
    app.drag(Vec2(300, 500), Vec2(300, 580), 60);
    app.tap(Vec2(100, 100));
    EXPECT_EQ(heard, "tap hold ") << "neither a swipe nor a tap beside it";
}
