#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/View/Chat/BattleChat.h"
#include "Classes/Battle/View/GameUtility.h"
#include "Classes/Battle/View/Party/BattleFooterLayer.h"
#include "Classes/Battle/View/Party/PartyLayer.h"
#include "Classes/Battle/View/Party/UnitLayer.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Storage/Tables.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/event/Input.h"
#include "platform/engine/text/Label.h"
#include "tests/battle/view/scene/RunningBattle.h"

using namespace Battle;

namespace {

BattleChatMessages message(int number) {
    return static_cast<BattleChatMessages>(number);
}

class ChatScene : public BattleSceneBase {
public:
    void showChatMessage(BattleChatMessages message) override { sent.push_back(static_cast<int>(message)); }
    std::vector<int> sent;
};

class BattleChatTest : public RunningBattle<ChatScene> {
protected:
    std::vector<int> tabs() {
        std::vector<int> types;
        for (const auto& tab : scene->getChat()->getTabs(BattleChat::Messages)) {
            types.push_back(static_cast<int>(tab.type));
        }
        return types;
    }
    engine::Node* button(const std::string& name) {
        for (engine::Node* child : scene->getChildren()) {
            engine::Node* found = child->isVisible() ? AppBox::find(child, name) : nullptr;
            if (found) return found;
        }
        return nullptr;
    }
    // The finger reaches every panel. The chat's buttons lie there, too, unseen.
    void expectFreeBoard() {
        PuzzleLayer* board = scene->getPuzzleLayer();
        ASSERT_TRUE(app.stepUntil([&] { return !board->isWorldStepping(); }, 900));
        for (auto& [id, block] : board->getBlockManager()->allBlocks()) {
            if (!board->isInsideBoard(block->getPosition())) continue;
            const engine::Vec2 point = board->convertToWorldSpace(block->getPosition());
            engine::input::touchBegan(0, point);
            app.step();
            EXPECT_TRUE(board->isTouchingBlock()) << point.x << " " << point.y;
            engine::input::touchMoved(0, {point.x, 1000});  // no tap
            engine::input::touchEnded(0, {point.x, 1000});
            app.step();
        }
    }
};

TEST_F(BattleChatTest, SendsWhatIsTappedAndClosesBesideTheWindow) {
    start();
    BattleChat* chat = scene->getChat();
    EXPECT_FALSE(chat->isOpen());
    EXPECT_FALSE(scene->getFooterLayer()->isChatOpenButtonEnabled()) << "alone there is nobody to talk to";
    expectFreeBoard();
    scene->chatWindowOpen();
    app.step(30);
    ASSERT_TRUE(chat->isOpen());
    app.tap(button("Msg_Btn_3"));
    EXPECT_EQ(scene->sent, std::vector<int>{103});
    app.tap(button("btn_tab_2_2"));
    app.step(5);
    EXPECT_EQ(static_cast<int>(chat->getSelectedTab(BattleChat::Messages)), 2);

    app.drag({320, 900}, {320, 960});
    EXPECT_TRUE(chat->isOpen()) << "a swipe";
    app.tap(engine::Vec2(320, 900));
    EXPECT_FALSE(chat->isOpen());
    EXPECT_TRUE(scene->getFooterLayer()->isChatOpenButtonEnabled());
}

TEST_F(BattleChatTest, TheStageDecidesTheTabs) {
    models.area->SetValue("options", std::string("timer,nirra2018"));
    start();
    EXPECT_EQ(tabs(), (std::vector<int>{1, 2, 5}));
}

TEST_F(BattleChatTest, AnUnknownKindOfChatHasNoWindow) {
    models.area->SetValue("chat_type", 4);
    start();
    EXPECT_EQ(tabs(), std::vector<int>());
    scene->chatWindowOpen();
    app.step(5);
    scene->chatWindowClose();
}

TEST_F(BattleChatTest, OffersTheStampsOfTheMasterData) {
    auto* db = Quorvane::SQLiteManager::getInstance();
    ASSERT_TRUE(db->reopen());
    ASSERT_TRUE(Tables::createMasters());
    const char* stamps[] = {"(1, 1, 'stamp_nice.png', 'Cats', 'battle', 1, NULL, NULL)",
                            "(2, 1, 'missing.png', 'Dogs', 'battle', 1, NULL, NULL)",
                            "(3, 1, 'stamp_help.png', 'Dogs', 'battle', 9, NULL, NULL)",
                            "(4, 1, 'old.png', 'Eggs', 'battle', 1, NULL, '2001-01-01 00:00:00')",
                            "(5, 1, 'fox.png', 'Foxes', 'lobby', 1, NULL, NULL)"};
    for (const char* row : stamps) {
        ASSERT_TRUE(
            db->exec(std::string("INSERT INTO mst.chat_stamps (chat_stamp_id, is_default, icon_filename, "
                                 "tab, type, priority, start_date, end_date) VALUES ") +
                     row));
    }
    ASSERT_TRUE(db->exec("INSERT INTO mst.chat_stamps_i18n VALUES (3, 'en', 'woof', 0)"));
    start();
    db->close();
    BattleChat* chat = scene->getChat();
    const auto& tabs = chat->getTabs(BattleChat::Stamps);
    ASSERT_EQ(tabs.size(), 2u);
    EXPECT_EQ(tabs[1].tabKey, "Dogs");
    EXPECT_EQ(tabs[1].cells.size(), 1u) << "only what can be shown";
    EXPECT_EQ(chat->getStampVoice(chat->getStampPicture(message(801))), "woof") << "the most important first";

    scene->chatWindowOpen();
    app.step(30);
    scene->chatWindowClose();
    app.step(30);
    expectFreeBoard();
    scene->chatWindowOpen();
    app.step(30);
    app.tap(button("btn_stamp"));
    EXPECT_EQ(chat->getChatMode(), BattleChat::Stamps);
    app.step(30);
    app.tap(tabs[0].page->GetUIComponentAtAll("Msg_Btn_1"));
    EXPECT_EQ(scene->sent, std::vector<int>{701});

    UnitLayer* panel = scene->getPartyLayer()->getUnitLayerAtIndex(1);
    engine::Node* stamp = AppBox::find(panel, "stamp_balloon");
    panel->showMessage(message(701));
    app.stepSeconds(4);
    EXPECT_TRUE(stamp->isVisible()) << "until the next message";
    EXPECT_FALSE(panel->isShowMessage());
    panel->showMessage(message(101));
    EXPECT_FALSE(stamp->isVisible());
}

TEST(GameUtilityTest, KnowsTheMessages) {
    const struct {
        int number;
        const char* key;
        const char* balloon;
    } cases[] = {{100, "", ""},
                 {101, "MSG_101", "01"},
                 {111, "", ""},
                 {202, "MSG_202", "03"},
                 {409, "", ""},
                 {507, "MSG_Nirra_07", "03"},
                 {610, "MSG_Brennik_10", "01"},
                 {701, "", ""},
                 {999, "THINKING", "01"}};
    for (const auto& [number, key, balloon] : cases) {
        EXPECT_EQ(GameUtility::getChatMessageKey(message(number)), key) << number;
        std::string path =
            *balloon ? std::string("asset/images/ui/bgi_MessageBalloon_") + balloon + ".png" : "";
        EXPECT_EQ(GameUtility::getBalloonImagePath(message(number)), path) << number;
    }
}

TEST(GameUtilityTest, MessagesFitTheirBalloon) {
    AppBox app;
    Quorvane::Localized::initTexts();  // tests without assets may have asked before
    auto* label = engine::Label::createWithSystemFont("", "", 18);
    GameUtility::scaleBalloonSize(label, message(101));
    EXPECT_EQ(label->getString(), "Hello!");
    EXPECT_FLOAT_EQ(label->getScale(), 1);
    // Without its text a message shows its key, which is long.
    GameUtility::scaleBalloonSize(label, BattleChatMessages::None);
    EXPECT_GE(label->getScale(), 0.5f);
}

TEST(GameUtilityTest, FillsInThePlayer) {
    AppBox app;
    My::player()->setName("<A>");
    My::player()->setRankExperienceMax(0);
    EXPECT_EQ(GameUtility::parsePlayerInformations("<b>[player_name]</b> [player_rank_up_exp] [nothing]"),
              "<b>＜A＞</b> 0 [nothing]");
}

TEST(GameUtilityTest, SplitsRows) {
    using Rows = std::vector<std::vector<std::string>>;
    EXPECT_EQ(GameUtility::CsvConvertToVector("a,b"), Rows());
    EXPECT_EQ(GameUtility::CsvConvertToVector("a,,b\n"), (Rows{{"a", "", "b"}, {""}}));
    EXPECT_EQ(GameUtility::CsvConvertToVector("a\rb"), (Rows{{"a"}, {"b"}}));
}

TEST(GameUtilityTest, FlightsSwingAwayFirst) {
    auto curve = GameUtility::GetBezierPositions({100, 100}, {300, 500}, 50);
    EXPECT_EQ(curve.endPosition, engine::Vec2(300, 500));
    EXPECT_EQ(curve.controlPoint_1, engine::Vec2(100, 100));
    EXPECT_EQ(curve.controlPoint_2, engine::Vec2(50, 300));
}

}  // namespace
