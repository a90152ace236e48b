// The dialogs of the settings: only OK counts, and where the server has a say, only its yes.
#include "Classes/View/Setting/AutoFavoriteSettingDialogLayer.h"
#include "Classes/View/Setting/MultiSettingDialogLayer.h"
#include "Classes/View/Setting/NotificationPopupSettingDialogLayer.h"
#include "Classes/View/Setting/PushSettingDialogLayer.h"
#include "Classes/View/Setting/RecommendQuestSettingDialogLayer.h"
#include "Classes/View/Setting/ReduceEffectDialogLayer.h"
#include "Classes/View/Setting/RenameDialogLayer.h"
#include "Classes/View/Setting/SerialCodeDialogLayer.h"
#include "Classes/View/Setting/SettingView.h"
#include "Classes/View/Setting/SwitchResolutionDialogLayer.h"
#include "Classes/View/Widget/Button/ToggleButton.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/debug/OnScreen.h"
#include "Classes/models/Resource/DownloadResourceModel.h"
#include "Classes/models/Storage/Tables.h"
#include "libs/Quorvane/Resource/Download/IDownloader.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "libs/Quorvane/Text/Localized.h"
#include "platform/android/AndroidHost.h"
#include "platform/engine/base/SettingsStore.h"
#include "tests/game/Main/MainStage.h"
#include "tests/support/WorldBox.h"

using engine::SettingsStore;

namespace {

// White at 204 of 255, which is 80 percent opaque.
const engine::Color4B kVeil{255, 255, 255, 204};

// Depth first, a node before its children, so the order is that of the tree. The tests pick
// switches by index and rely on it: at(0) is the first one met.
std::vector<ToggleButton*> switchesOf(Node* node) {
    std::vector<ToggleButton*> found;
    if (auto* button = dynamic_cast<ToggleButton*>(node)) found.push_back(button);
    for (Node* child : node->getChildren()) {
        const auto more = switchesOf(child);
        found.insert(found.end(), more.begin(), more.end());
    }
    return found;
}

class SettingDialogsTest : public MainStage {
protected:
    // A key that was never written counts as on. That is why untouched settings are expected to be
    // all true and every test turns switches off to see a difference.
    static std::vector<bool> stored(const std::vector<const char*>& keys) {
        std::vector<bool> values;
        for (const char* key : keys) values.push_back(SettingsStore::getBool(key, true));
        return values;
    }
    // Open means attached to a parent. A test that asks after the closing must hold the dialog in
    // a RefPtr, or the pointer could outlive it.
    bool isOpen(const DialogLayer* dialog) const { return dialog->getParent(); }
    // The wait before the tap gives a dialog time to come in, the one after it lets the answer
    // take effect. Tests that wait for a server's reply have to step again after giving it.
    void answer(const char* button) {
        app.stepSeconds(0.6f);
        app.tap(button);
        app.stepSeconds(0.3f);
    }
};

// Gives each dialog class a function of one and the same type, so that they can stand side by side
// in a table.
template <class Dialog>
DialogLayer* open() {
    return Dialog::showDialog(kVeil);
}

}  // namespace

TEST_F(SettingDialogsTest, OnlyOKCounts) {
    const struct {
        const char* name;
        DialogLayer* (*open)();
        std::vector<const char*> keys;
    } dialogs[] = {
        {"co-op", open<MultiSettingDialogLayer>, {"MULTI_ACTIVE_VIBRATE"}},
        {"one tap", open<RecommendQuestSettingDialogLayer>, {"DISPLAY_RECOMMEND_QUEST"}},
        {"push",
         open<PushSettingDialogLayer>,
         {"GUERILLA_PUSH_ENABLED", "PUSH_ENABLED", "ENERGY_PUSH_ENABLED", "QUEST_RESERVATION_PUSH_ENABLED",
          "ITEM_STORE_PUSH_ENABLED"}},
        {"pop-ups",
         open<NotificationPopupSettingDialogLayer>,
         {"NOTIFICATION_POPUP_ENABLED", "MISSION_POPUP_ENABLED", "AUTO_ENHANCE_POPUP_ENABLED",
          "DEEP_LOG_POPUP_ENABLED"}},
    };
    for (const auto& row : dialogs) {
        SCOPED_TRACE(row.name);
        const std::vector<bool> allOn(row.keys.size(), true), allOff(row.keys.size(), false);
        // The order matters: btnLeft2 is the only way that stores the switches as off, so it comes
        // last. Were it earlier, the ways after it would find false stored already and could not
        // show that they change nothing.
        for (const char* way : {"btnRight2", "back key", "btnLeft2"}) {
            DialogLayer* dialog = row.open();
            for (ToggleButton* button : switchesOf(dialog)) button->setOn(false);
            // One side is made a std::string so that the texts are compared and not the pointers.
            if (way == std::string("back key")) {
                app.stepSeconds(0.6f);
                app.pressBack();
                app.stepSeconds(0.3f);
            } else {
                answer(way);
            }
            EXPECT_EQ(stored(row.keys), way == std::string("btnLeft2") ? allOff : allOn) << way;
        }
    }
    // The master switch brings all others back.
    DialogLayer* popups = open<NotificationPopupSettingDialogLayer>();
    // The loop has left all four pop-up settings off, so the first switch, the master, is off and
    // the second can't be used. Turning only the master on and confirming must store all four as
    // on.
    const auto switches = switchesOf(popups);
    EXPECT_FALSE(switches.at(1)->isEnabled());
    switches.at(0)->setOn(true);
    answer("btnLeft2");
    EXPECT_EQ(stored(dialogs[3].keys), std::vector<bool>(4, true));
}

TEST_F(SettingDialogsTest, FavouritesAreTheServersChoice) {
    const std::vector<const char*> keys{"AUTO_60_FAVORITE", "AUTO_65_FAVORITE"};
    // Held, because isOpen is asked once more after the dialog has closed.
    RefPtr<DialogLayer> dialog = open<AutoFavoriteSettingDialogLayer>();
    for (ToggleButton* button : switchesOf(dialog)) button->setOn(false);
    answer("btnLeft2");
    EXPECT_EQ(server.last().path, "unit/set_auto_favorite_settings");
    EXPECT_TRUE(isOpen(dialog));
    EXPECT_TRUE(LoadingLayer::isShowing());
    // A refusal takes the loading layer away and brings a message with btnCenter1. Closing that
    // leaves the settings dialog open and both stored values as they were.
    server.last().answer(R"({"code": 2001})");
    EXPECT_FALSE(LoadingLayer::isShowing());
    answer("btnCenter1");  // why not
    EXPECT_TRUE(isOpen(dialog));
    EXPECT_EQ(stored(keys), std::vector<bool>({true, true}));

    answer("btnLeft2");
    // Both switches are off, but the answer names cost 60 alone. Only that key becomes false; 65
    // stays true, as what is stored follows the server's answer and not the switches.
    server.last().answer(R"({"value": [{"cost": 60, "is_auto_favorite": false}]})");
    app.stepSeconds(0.3f);
    EXPECT_FALSE(isOpen(dialog));
    EXPECT_EQ(stored(keys), std::vector<bool>({false, true}));
}

// 200,000 bytes a picture
TEST_F(SettingDialogsTest, FinerPicturesNeedTheirRoom) {
    ASSERT_TRUE(Tables::createUserTables());
    Vector<DownloadResourceModel*> pictures;
    // Three pictures at 200,000 bytes need 600,000. The size of 500 set here doesn't decide it:
    // that would make 1,500, and 599,999 is still refused.
    for (int unit = 1; unit <= 3; ++unit) {
        auto* picture = DownloadResourceModel::create();
        picture->setPath("Units/Unit000" + std::to_string(unit) + ".png");
        picture->setUrl("http://files/" + std::to_string(unit));
        picture->setSize(500);
        pictures.pushBack(picture);
    }
    ASSERT_TRUE(DownloadResourceModel::insert(pictures));
    ASSERT_TRUE(DownloadResourceModel::insertForHighResolution(pictures));
    auto textOf = [](const char* key) {
        return Quorvane::Localized::textOf("SwitchResolutionDialogLayer", key);
    };
    // One byte too few and just enough, to pin the limit from both sides.
    for (const long long room : {599999, 600000}) {
        // Stands in for the device's Java method, whose signature takes nothing and returns a
        // long. The room is captured by value, as the function is called later.
        engine::AndroidHost::getInstance().define(
            "jp/morrowick/Quorvane/DeviceHelper", "getDeviceAvailableStoregeSize", "()J",
            [room](const engine::Arguments&) { return Value(static_cast<double>(room)); });
        switchesOf(open<SwitchResolutionDialogLayer>()).at(0)->setOn(true);
        answer("btnLeft2");
        const bool isRefused =
            OnScreen::dialogText().find(textOf("NO_MORE_STORAGE_FOR_DOWNLOAD")) != std::string::npos;
        EXPECT_EQ(isRefused, room < 600000) << OnScreen::dialogText();
        // Closes whichever dialog has come: the refusal, or with room enough the second question.
        // Neither time has the switch been confirmed to the end, so the default stays at the
        // coarser pictures.
        app.pressBack();
        app.stepSeconds(0.5f);
    }
    EXPECT_FALSE(DownloadResourceModel::shouldUseHighResolutionByDefault());
}

// Adds what the name checks read: a table of forbidden words with one entry, and a known name to
// compare with. The database is opened again first and closed at the end, so each test has to go
// through this constructor.
class RenameTest : public SettingDialogsTest {
protected:
    RenameTest() {
        auto* database = Quorvane::SQLiteManager::getInstance();
        database->reopen();  // an earlier test may have closed it
        database->exec("CREATE TABLE IF NOT EXISTS mst.chat_ng_words (chat_ng_word_id INTEGER, value TEXT)");
        database->exec("INSERT INTO mst.chat_ng_words VALUES (1, 'darn')");
        My::player()->setName("Tam");
    }
    ~RenameTest() override { Quorvane::SQLiteManager::getInstance()->close(); }
    void enter(DialogLayer* dialog, const std::string& name) {
        auto* field = fieldOf(dialog);
        app.stepSeconds(0.6f);
        field->openKeyboard();
        field->setText(name);
        answer("btnLeft2");
    }
    // The first text field in the tree, searched depth first, or null if the node holds none.
    static engine::EditBox* fieldOf(Node* node) {
        if (auto* field = dynamic_cast<engine::EditBox*>(node)) return field;
        for (Node* child : node->getChildren()) {
            if (auto* field = fieldOf(child)) return field;
        }
        return nullptr;
    }
};

TEST_F(RenameTest, TheServerHasTheLastWord) {
    RefPtr<DialogLayer> dialog = open<RenameDialogLayer>();
    // None of these gets as far as the server. The tab counts for nothing, as "A\tki" below shows,
    // so a lone one leaves an empty name; "Darn it" holds the forbidden word in another case. Each
    // refusal is closed with btnCenter1 before the next name is typed.
    for (const char* name : {"", "\t", "\xC2\xA9", "Darn it"}) {
        const std::size_t before = server.count();
        enter(dialog, name);
        EXPECT_EQ(server.count(), before) << name;
        answer("btnCenter1");
    }
    enter(dialog, "A\tki");
    EXPECT_EQ(server.last().path, "bantoken/check");
    EXPECT_EQ(server.last().parameters["text"].asString(), "Aki");
    // Two requests in a row: the check returns its own text, and this, not what was typed, is sent
    // as the new name. The player's model keeps "Tam" until the second one is answered.
    server.last().answer(R"({"value": {"result": true, "text": "Aki2"}})");
    EXPECT_EQ(server.last().path, "player/update_player_name");
    EXPECT_EQ(server.last().parameters["player_name"].asString(), "Aki2");
    EXPECT_EQ(My::player()->getName(), "Tam");
    server.last().answer("{}");
    EXPECT_EQ(My::player()->getName(), "Aki2");
    app.stepSeconds(0.3f);
    EXPECT_FALSE(isOpen(dialog));
}

TEST_F(RenameTest, WhoMustHaveAnotherNameCantLeave) {
    // The name is itself a forbidden word, so neither the buttons nor the back key may close the
    // dialog.
    My::player()->setName("darn");
    RefPtr<DialogLayer> dialog = open<ForcedRenameDialogLayer>();
    answer("btnRight2");
    answer("btnCenter1");
    app.pressBack();
    app.stepSeconds(0.3f);
    EXPECT_TRUE(isOpen(dialog));
    const std::size_t before = server.count();
    enter(dialog, "Aki");
    // One request only: unlike the voluntary dialog, this one sends the update without asking
    // bantoken/check before it.
    EXPECT_EQ(server.count(), before + 1);
    EXPECT_EQ(server.last().path, "player/update_player_name");
    server.last().answer("{}");
    app.stepSeconds(0.3f);
    EXPECT_FALSE(isOpen(dialog));
}

TEST_F(SettingDialogsTest, ACodeIsSentAsItIsAndStaysAfterARefusal) {
    RefPtr<DialogLayer> dialog = open<SerialCodeDialogLayer>();
    // The field is left empty on purpose: the code is not checked here but sent, and the server
    // decides.
    answer("btnLeft2");
    EXPECT_EQ(server.last().path, "promotion/input_promotion_code");
    EXPECT_EQ(server.last().parameters["promotion_code"].asString(), "");
    server.last().fail(4000);
    answer("btnCenter1");
    EXPECT_TRUE(isOpen(dialog));
    answer("btnLeft2");
    server.last().answer("{}");
    // Even a success keeps the dialog open until its message has been closed with btnCenter1.
    EXPECT_TRUE(isOpen(dialog));
    answer("btnCenter1");
    app.stepSeconds(0.3f);
    EXPECT_FALSE(isOpen(dialog));
}

// The others are fetched when they are needed.
TEST(SwitchResolutionTest, OnlyPicturesThatCameCountAsFetched) {
    Drelm::Framework::CCBI::CCBIAutoLoader::Init();
    WorldBox app;
    app.signIn();
    Vector<DownloadResourceModel*> pictures;
    for (const int unit : {901, 902, 903}) {
        auto* picture = DownloadResourceModel::create();
        picture->setPath("Units/Unit0" + std::to_string(unit) + ".png");
        picture->setUrl(app.server.address() + std::to_string(unit));
        // The length of "image", which the server below sends as the file for 901.
        picture->setSize(5);
        pictures.pushBack(picture);
    }
    ASSERT_TRUE(DownloadResourceModel::insert(pictures));
    ASSERT_TRUE(DownloadResourceModel::insertForHighResolution(pictures));
    // One picture arrives and two fail in different ways, 902 with 404 and 903 with 503, so that
    // neither kind of failure is taken for a fetched file.
    app.server.setFiles([](const StandInServer::Request& request) {
        if (request.path == "/901") return StandInServer::Answer("image");
        return StandInServer::Answer::error(request.path == "/902" ? 404 : 503);
    });
    // Static, so it would stay this short for later tests; it is set back to 1 once the downloads
    // are through.
    Quorvane::Download::IDownloader::restSeconds = 0.01;
    engine::Director::getInstance()->runWithScene(MainScene::scene(SettingView::create()));
    app.stepSeconds(1);
    switchesOf(open<SwitchResolutionDialogLayer>()).at(0)->setOn(true);
    for (int dialogs = 0; dialogs < 2; ++dialogs) {  // the switch; really?
        app.stepSeconds(0.7f);
        app.tap("btnLeft2");
    }
    // The message has to come although two of three downloads fail. Closing it leads to the title.
    EXPECT_TRUE(app.waitUntil([] { return !OnScreen::nodesNamed("btnCenter1").empty(); }, 60))
        << "nothing is said";
    Quorvane::Download::IDownloader::restSeconds = 1;
    app.tap("btnCenter1");
    EXPECT_TRUE(app.waitUntil([] { return OnScreen::topScreen() == "TitleView"; }));
    for (const int unit : {901, 902, 903})
        EXPECT_EQ(DownloadResourceModel::create(unit)->isDownloaded(), unit == 901) << unit;
}
