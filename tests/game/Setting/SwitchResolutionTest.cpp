/*
 * Switches to the finer pictures while the server delivers only one of three, and checks that this
 * one alone is marked as downloaded. The pictures are entered in both tables first, then the
 * setting's dialog is confirmed twice over a running scene. The downloads run against the box's
 * own server, and the message at their end leads to the title, where the records are read again.
 */
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Setting/SettingView.h"
#include "Classes/View/Setting/SwitchResolutionDialogLayer.h"
#include "Classes/View/Widget/Button/ToggleButton.h"
#include "Classes/debug/OnScreen.h"
#include "Classes/models/Resource/DownloadResourceModel.h"
#include "libs/Quorvane/Resource/Download/IDownloader.h"
#include "platform/engine/runtime/Director.h"
#include "tests/support/WorldBox.h"

namespace {

// Depth first, and it stops at the first switch found; null if there is none below the node.
ToggleButton* switchIn(Node* node) {
    if (auto* button = dynamic_cast<ToggleButton*>(node)) return button;
    for (Node* child : node->getChildren()) {
        if (ToggleButton* button = switchIn(child)) return button;
    }
    return nullptr;
}

}  // namespace

// The others are fetched when they are needed.
TEST(SwitchResolutionTest, OnlyPicturesThatCameCountAsFetched) {
    Drelm::Framework::CCBI::CCBIAutoLoader::Init();
    WorldBox app;
    app.signIn();
    Vector<DownloadResourceModel*> pictures;
    for (const int unit : {901, 902, 903}) {
        auto* picture = DownloadResourceModel::create();
        picture->setPath("Units/Unit0" + std::to_string(unit) + ".png");
        // The unit's number is the whole path, by which the server's function tells the files
        // apart.
        picture->setUrl(app.server.address() + std::to_string(unit));
        picture->setSize(5);
        pictures.pushBack(picture);
    }
    ASSERT_TRUE(DownloadResourceModel::insert(pictures));
    ASSERT_TRUE(DownloadResourceModel::insertForHighResolution(pictures));
    app.server.setFiles([](const StandInServer::Request& request) {
        if (request.path == "/901") return StandInServer::Answer("image");
        return StandInServer::Answer::error(request.path == "/902" ? 404 : 503);
    });
    // Belongs to the class and not to this test, hence the return to 1 after the message has come.
    Quorvane::Download::IDownloader::restSeconds = 0.01;
    engine::Director::getInstance()->runWithScene(MainScene::scene(SettingView::create()));
    app.stepSeconds(1);
    switchIn(SwitchResolutionDialogLayer::showDialog({255, 255, 255, 204}))->setOn(true);
    for (int dialogs = 0; dialogs < 2; ++dialogs) {  // the switch; really?
        app.stepSeconds(0.7f);
        app.tap("btnLeft2");
    }
    EXPECT_TRUE(app.waitUntil([] { return !OnScreen::nodesNamed("btnCenter1").empty(); }, 60))
        << "nothing is said";
    Quorvane::Download::IDownloader::restSeconds = 1;
    app.tap("btnCenter1");
    EXPECT_TRUE(app.waitUntil([] { return OnScreen::topScreen() == "TitleView"; }));
    // Created by unit, so the records are looked up afresh: true for 901, false for 902 and 903.
    for (const int unit : {901, 902, 903})
        EXPECT_EQ(DownloadResourceModel::create(unit)->isDownloaded(), unit == 901) << unit;
}
