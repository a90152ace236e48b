#include "Classes/View/Main/Bars.h"
#include "Classes/View/Main/RankDialog.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/models/Gacha/GachaBadgeModel.h"
#include "Classes/models/Gacha/GachaElement.h"
#include "Classes/models/Gacha/GachaModel.h"
#include "Classes/models/Guide/GuidanceModel.h"
#include "Classes/models/Home/EventUiModel.h"
#include "libs/Quorvane/View/Text/MarqueeLabel.h"
#include "libs/Quorvane/View/Text/MultiColorLabel.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/event/Input.h"
#include "platform/engine/text/Label.h"
#include "tests/game/Main/MainStage.h"

namespace {

class BarsTest : public MainStage {
protected:
    static std::string textOf(Node* root, const std::string& name) {
        Node* node = AppBox::find(root, name);
        if (auto* label = dynamic_cast<engine::Label*>(node)) return label->getString();
        auto* label = dynamic_cast<Quorvane::MultiColorLabel*>(node);
        return label ? label->getString() : "no label " + name;
    }
    static bool isShown(Node* root, const std::string& name) {
        const Node* node = AppBox::find(root, name);
        return node && node->isVisible();
    }

    Header* header = Header::getInstance();
    Footer* footer = Footer::getInstance();
    CaptionBar* caption = CaptionBar::getInstance();
};

}  // namespace

// ---- Header ----

TEST_F(BarsTest, TheHeaderTellsTheEnergyAndItsTime) {
    const struct {
        int energy, most, elapsed;
        std::string minutes, seconds;
        float scale, x, gauge;
    } cases[] = {
        {38, 42, 175, "2", "05", 0.4f, 67, 38 / 42.0f},
        {42, 42, 175, "0", "00", 0.4f, 67, 1},
        {1000, 1200, 0, "5", "00", 0.33f, 66, 1000 / 1200.0f},
        {1300, 1200, 0, "0", "00", 0.33f, 66, 1},
    };
    My::player()->setEnergyTimerMax(300);
    for (const auto& c : cases) {
        SCOPED_TRACE(c.energy);
        My::player()->setEnergyMax(c.most);
        My::player()->setEnergyTimerElapsed(c.elapsed);
        My::player()->setEnergy(c.energy);
        app.stepSeconds(1.3f);
        EXPECT_EQ(textOf(header, "lab_nowEnergy") + "/" + textOf(header, "lab_maxEnergy"),
                  std::to_string(c.energy) + "/" + std::to_string(c.most));
        EXPECT_EQ(textOf(header, "lab_ctdMinutes") + ":" + textOf(header, "lab_ctdSeconds"),
                  c.minutes + ":" + c.seconds);
        Node* most = AppBox::find(header, "lab_maxEnergy");
        EXPECT_FLOAT_EQ(most->getScale(), c.scale);
        EXPECT_EQ(most->getPosition(), Vec2(c.x, 72));
        EXPECT_NEAR(AppBox::find(header, "ccl_Energy")->getScaleY(), c.gauge, 1e-4);
    }
}

TEST_F(BarsTest, TheHeaderTellsThePlacesAmongAllAndInTheGroup) {
    const struct {
        int total, group;
        std::string text;
    } cases[] = {
        {0, 0, ""}, {0, 12, "Group: 12"}, {1234, 0, "All: 1,234 · "}, {1234, 12, "All: 1,234 · Group: 12"}};
    for (const auto& c : cases) {
        My::player()->setRankingInTotal(c.total);
        My::player()->setRankingInGroup(c.group);
        app.step(2);
        EXPECT_EQ(isShown(header, "NowRankingPosition"), !c.text.empty());
        Node* line = AppBox::find(header, "NowRankingPosition");
        EXPECT_EQ(dynamic_cast<Quorvane::MultiColorLabel*>(line->getChildren().back())->getString(), c.text);
    }
}

TEST_F(BarsTest, AFingerOnTheHeaderAsksForTheRank) {
    My::player()->setRankExperienceMax(0);  // as at the highest rank
    My::player()->setRankExperience(0);
    app.stepSeconds(0.6f);
    EXPECT_EQ(AppBox::find(header, "ccl_EXP")->getScaleY(), 1);
    for (int round = 0; round < 2; ++round) {
        engine::input::touchBegan(0, Vec2(60, 1060));
        app.stepSeconds(0.3f);
        Node* bubble = AppBox::find(Header::getInstance(), "current");
        ASSERT_NE(bubble, nullptr);
        EXPECT_GT(bubble->convertToWorldSpace({}).x, 60);
        if (round == 0) MainScene::resetHeader(main);  // new master data: the next header has its own bubble
        engine::input::touchEnded(0, Vec2(60, 1060));
        app.stepSeconds(0.3f);
        EXPECT_EQ(AppBox::find(main, "current"), nullptr);
    }
}

TEST_F(BarsTest, TheShopOpensOnce) {
    for (const char* shown : {"ShopView", "ShopView"}) {
        app.tap("btn_header_shop");
        settle();
        EXPECT_EQ(this->shown(), shown);
    }
    app.pressBack();
    settle();
    EXPECT_EQ(this->shown(), "first");
}

// ---- Footer ----

TEST_F(BarsTest, TabsLeadToTheirPlacesAndClearTheWay) {
    const std::pair<const char*, const char*> tabs[] = {{"btn_Ftr_Quest", "QuestView"},
                                                        {"btn_Ftr_Unit", "UnitView"},
                                                        {"btn_Ftr_Home", "MyPageView"},
                                                        {"btn_Ftr_Home", "MyPageView"}};
    for (const auto& [tab, screen] : tabs) {
        app.tap(tab);
        settle();
        EXPECT_EQ(shown(), screen);
        EXPECT_EQ(main->getPreviousLayer(), nullptr);
    }
    footer->setVisible(false);
    app.step(2);
    app.tap(AppBox::find(main, "btn_Ftr_Quest"));
    settle();
    EXPECT_EQ(shown(), "MyPageView") << "not while the bar slides";
    footer->setVisible(true);
    settle();
    app.tap("btn_Ftr_Gacha");
    settle();
    EXPECT_EQ(shown(), "GachaListView");  // the last one: it waits for its list, and nobody answers
}

TEST_F(BarsTest, TabsThatAreOffAreGreyUnlessTheyAreLit) {
    footer->setActiveButton(Footer::Unit);
    footer->setButtonEnabled(Footer::Unit, false);
    footer->setButtonEnabled(Footer::Gacha, false);
    EXPECT_FALSE(isShown(footer, "Unit_grayout"));
    EXPECT_TRUE(isShown(footer, "Gacha_grayout"));
    footer->setActiveButton(Footer::None);
    footer->setButtonEnabled(Footer::Gacha, true);
    EXPECT_TRUE(isShown(footer, "Unit_grayout"));
    EXPECT_FALSE(isShown(footer, "Gacha_grayout"));
    app.step(2);
    EXPECT_FALSE(isShown(footer, "Unit_on"));
}

TEST_F(BarsTest, TheTipLeadsWhereItPointsAndTheBackButtonBack) {
    footer->setTips("SELECT_STAGE");
    footer->setTipsDestination("gift");
    footer->setTipsButtonVisible(true);
    app.stepSeconds(0.3f);
    app.tap(AppBox::find(footer, "btn_SideBtn_Right"));
    settle();
    EXPECT_EQ(shown(), "GiftView");
    DefaultTransition::replaceTo(screen("second"), true, false, false);
    settle();
    footer->setBackButtonVisible(true);
    app.stepSeconds(0.3f);
    int backs = 0;
    footer->setBackButtonCallback([&] { ++backs; });
    for (const char* next : {"second", "first"}) {
        app.tap(AppBox::find(footer, "btn_SideBtn_Back"));
        settle();
        EXPECT_EQ(shown(), next);
        footer->setBackButtonCallback(nullptr);
    }
    EXPECT_EQ(backs, 1);
}

TEST_F(BarsTest, AnEventDressesTheTabsForAWhile) {
    auto* sprite = dynamic_cast<engine::Sprite*>(AppBox::find(footer, "tit_footer_tabQuest_ja"));
    ASSERT_NE(sprite, nullptr);
    const RefPtr<engine::Texture> own = sprite->getTexture();
    EventUiModel* event = EventUiModel::create();
    event->setFooterQuestOnButtonName("00_common/ok.png");
    footer->setCollaboUI(true, event);
    EXPECT_NE(sprite->getTexture(), own);
    footer->setCollaboUI(false, nullptr);
    EXPECT_EQ(sprite->getTexture(), own);
}

// Each run of the timeline shows the next one.
TEST_F(BarsTest, BadgesOfATabTakeTurns) {
    using Type = GachaBadgeModel::GachaBadgeType;
    GachaModel* gacha = GachaModel::create();
    gacha->setId(7);
    gacha->getElements().pushBack(GachaModel::Element::create());
    My::gachas().pushBack(gacha);
    for (const Type type : {Type::Event, Type::Free, Type::Other}) {
        GachaBadgeModel* badge = GachaBadgeModel::create();
        badge->setBadgeType(type);
        badge->setGachaId(7);
        My::gachaBadges().pushBack(badge);
    }
    footer->setGachaBadges();
    std::string seen, last;
    for (int frame = 0; frame < 600; ++frame) {
        for (const char* name : {"event", "free", "collabo"}) {
            if (last != name && isShown(footer, std::string("gacha_badge_") + name))
                seen += (last = name) + " ";
        }
        app.step();
    }
    EXPECT_EQ(seen.substr(0, 30), "event free collabo event free ");
    My::gachaBadges().clear();
    My::gachas().clear();
}

// ---- Caption bar ----

TEST_F(BarsTest, BarsSayWhatAScreenNeeds) {
    Bars{Footer::Unit, "FOLDER", "All units"}.show();
    settle();
    EXPECT_EQ(textOf(caption, "lab_ScreenWithBack"), "All units");
    EXPECT_TRUE(isShown(caption, "lab_ScreenWithBack") && isShown(caption, "BackButton"));
    EXPECT_TRUE(isShown(footer, "Unit_on"));
    Bars plain{Footer::Home, "", "A very long name that runs"};
    plain.canGoBack = false;
    plain.marqueeWidth = 350;
    plain.show();
    settle();
    EXPECT_FALSE(isShown(caption, "lab_ScreenWithBack") || isShown(caption, "lab_ScreenWithoutBack"));
    Node* marquee = AppBox::find(caption, "lab_Marquee");
    EXPECT_TRUE(marquee->isVisible());
    EXPECT_EQ(marquee->getContentSize().width, 350);
    EXPECT_EQ(marquee->getPosition().x, AppBox::find(caption, "lab_ScreenWithBack")->getPosition().x + 175);
    Bars{Footer::Home}.show();
    settle();
    EXPECT_FALSE(isSeen(caption));
}

TEST_F(BarsTest, AScreensOwnViewStandsLeftOfTheHelpButton) {
    caption->setVisible(true);
    Node* anchor = AppBox::find(caption, "CustomViewAnchor");
    const float rest = anchor->getPosition().x;
    auto place = [&] { return std::lround(anchor->getPosition().x - rest); };
    const RefPtr<Node> view = Node::create();
    view->setContentSize(Size(100, 40));
    caption->setCustomView(view);
    app.stepSeconds(0.1f);
    EXPECT_GT(place(), 0) << "it slides in from the edge";
    app.stepSeconds(0.2f);
    EXPECT_EQ(place(), 0);
    caption->setCustomView(nullptr);
    app.stepSeconds(0.1f);
    EXPECT_GT(place(), 0);
    caption->setCustomView(view);  // is wanted again before it has gone
    app.stepSeconds(0.5f);
    EXPECT_EQ(view->getParent(), anchor);
    EXPECT_EQ(place(), 0);

    // With the help of the next screen it leaves; one that is set in the same frame stays.
    GuidanceModel* help = GuidanceModel::create();
    caption->setHintButton({help});
    EXPECT_EQ(caption->getCustomView(), nullptr);
    const long width = std::lround(AppBox::find(caption, "manual")->getContentSize().width);
    caption->setCustomView(view);
    caption->setHintButton({help});
    EXPECT_EQ(view->getParent(), anchor);
    EXPECT_EQ(place(), -width - 20);
    caption->hideHintButton();
    EXPECT_EQ(place(), 0);
    caption->setVisible(false);
    app.stepSeconds(0.5f);
    EXPECT_EQ(caption->getCustomView(), nullptr);
}
