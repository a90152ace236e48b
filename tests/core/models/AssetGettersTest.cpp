#include "Classes/Battle/Common/Resource/EffectResourceManager.h"
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Widget/ResourceDownloadingLayer.h"
#include "Classes/models/Resource/AssetTransfers.h"
#include "Classes/models/Resource/ImageStore.h"
#include "Classes/models/Storage/Tables.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Resource/ResourceDownloadedEvent.h"
#include "libs/Quorvane/Resource/ResourceManager.h"
#include "libs/Quorvane/Thread/ThreadHelper.h"
#include "libs/Quorvane/View/QuorSprite.h"
#include "platform/engine/drawing/Texture.h"
#include "platform/engine/drawing/TextureCache.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"
#include "server/StandInServer.h"
#include "tests/support/Database.h"
#include "tests/support/WavFile.h"

using engine::TextureCache;
using Quorvane::File;
using Quorvane::QuorSprite;
using Quorvane::ResourceDownloadedEvent;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using Answer = StandInServer::Answer;

class AssetGettersTest : public Database {
protected:
    // This hides the function of the base class, so it has to call that one itself, and first,
    // because the tables need its open database. The creations are chained, so the first that
    // fails ends the set-up.
    static void SetUpTestSuite() {
        Database::SetUpTestSuite();
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        ASSERT_TRUE(Tables::createDownloadResources(db()) &&
                    Tables::createDownloadResourcesHighResolution(db()) &&
                    Tables::createDownloadResourceStatuses(db()) &&
                    Tables::createHighResolutionSettings(db()) && Tables::createTemporaryStore(db()));
        app->scene();
    }
    // The lists stay in the suite's database between tests, so files listed by one test would
    // otherwise be fetched in another. The listener captures this fixture and therefore has to be
    // removed in TearDown().
    void SetUp() override {
        db()->exec("DELETE FROM download_resources");
        db()->exec("DELETE FROM download_resources_high_resolution");
        listener = engine::CustomEventListener::create(
            ResourceDownloadedEvent::name, [this](engine::CustomEvent* event) {
                auto* downloaded = dynamic_cast<ResourceDownloadedEvent*>(event);
                events.push_back(shortPath(downloaded->path) + " or " + shortPath(downloaded->fallbackPath));
            });
        dispatcher()->addListener(listener, 2);
    }
    void TearDown() override {
        // Transfers must end first: one still running could write into the folder or report to the
        // listener while both are being removed.
        EXPECT_TRUE(areTransfersOver());
        dispatcher()->removeListener(listener);
        Quorvane::MyBase::application()->setDownloadLess(false);
        // A texture left in the cache could serve a later test that uses the same path, although
        // its file is gone.
        TextureCache::getInstance()->removeAllTextures();
        std::filesystem::remove_all(images());
    }

    static engine::EventDispatcher* dispatcher() {
        return engine::Director::getInstance()->getEventDispatcher();
    }
    static std::string images() { return app->dataFolder() + "images/"; }
    static std::string shortPath(const std::string& path) {
        // The prefix is cut only where it stands at the very start. A file in the images folder
        // becomes "Units/Unit0007.png", while a packaged path such as "00_common/noimage.png"
        // stays as it is.
        return path.rfind(images(), 0) == 0 ? path.substr(images().size()) : path;
    }
    // On the server's list, and with an answer on the server.
    void deliver(const std::string& path, const std::string& bytes) {
        list(path);
        server.answer("/" + path, Answer(bytes));
    }
    // Makes a file known to the game without giving the server an answer for it. The table's name
    // is joined into the text because SQL parameters can stand for values only.
    void list(const std::string& path, const char* table = "download_resources") {
        db()->replaceValues(std::string("REPLACE INTO ") + table + " VALUES (?1, ?2, 1500000)",
                            {path, server.url("/" + path)});
    }
    static std::string picture() { return File::read(AppBox::assetsFolder() + "/00_common/noimage.png"); }
    // Waits for both signs, the layer gone and no task running, since either can come before the
    // other. The result is false if the wait gave up, which lets a test stop there.
    static bool areTransfersOver() {
        bool isOver = app->waitUntil([] {
            return !ResourceDownloadingLayer::isShowing() && Quorvane::ThreadHelper::runningTasks().empty();
        });
        app->step(3);  // whoever waits hears of it
        return isOver;
    }
    std::vector<std::string> requested() {
        std::vector<std::string> paths;
        // Request paths begin with a slash, which the listed paths lack.
        for (const auto& request : server.requests()) paths.push_back(request.path.substr(1));
        return paths;
    }

    StandInServer server;
    std::vector<std::string> events;
    RefPtr<engine::CustomEventListener> listener;
};

}  // namespace

TEST_F(AssetGettersTest, AMissingPictureNeverBlocksTheGame) {
    deliver("Units/Unit0007.png", "no picture");
    EXPECT_EQ(ImageStore::getUnitImage(7), images() + "Units/Unit0007.png");
    EXPECT_TRUE(ResourceDownloadingLayer::isShowing());
    ASSERT_TRUE(areTransfersOver());
    // The bytes are no picture, so the file is asked for four times before the transfer gives up.
    // The single event still comes and names the placeholder to show instead.
    EXPECT_EQ(server.requests().size(), 4u);
    EXPECT_THAT(events, ElementsAre("Units/Unit0007.png or 00_common/noimage.png"));
}

TEST_F(AssetGettersTest, WhatCannotBeHadIsAPlaceholder) {
    const std::string noImage = "00_common/noimage.png", noCutin = "00_common/noimage_cutin.png",
                      noBackground = "00_common/noimage_bg.png";
    // Being listed doesn't help this path, whose ".." parts lead out of the images folder: no
    // request may be made in either round.
    list("Others/../../../stolen.png");
    std::vector<std::string> heard;
    auto hear = [&](const std::string& path) { heard.push_back(shortPath(path)); };
    for (bool isDownloadLess : {false, true}) {
        Quorvane::MyBase::application()->setDownloadLess(isDownloadLess);
        heard.clear();
        // The entries of a braced list are evaluated from first to last, so the calls with a
        // callback fill heard in the order checked below. No frame is stepped in between, which
        // means that these callbacks must run before their getter returns.
        const std::pair<std::string, std::string> cases[] = {
            {ImageStore::getImage("banner.png"), noImage},
            {ImageStore::getImage(""), noImage},
            {ImageStore::getImage("../../../stolen.png"), noImage},
            {ImageStore::getImage("00_common/ico_link.png"), "00_common/ico_link.png"},
            {ImageStore::getUnitImage(9999), noImage},
            {ImageStore::getUnitImage(1), isDownloadLess ? noImage : "Units/Unit0001.png"},  // packaged
            {ImageStore::getUnitCutinImage(9999), noCutin},
            {ImageStore::getSkinCutinImage(9999), noCutin},
            {ImageStore::getBackgroundImage(9999), noBackground},
            {ImageStore::getBackgroundImage("sky"), noBackground},
            {ImageStore::getUnitLargeImage("large.png"), ""},
            {ImageStore::getDialogImage("../stolen.png"), noImage},
            {ImageStore::getLwfImage("gacha/egg.png"), noImage},
            {ImageStore::getLwf("gacha/egg.lwf"), ""},
            {ImageStore::getLwfWithImage("gacha/egg.lwf"), ""},
            {ImageStore::getNormalBattleBgm(9999), ""},
            {ImageStore::getBossBattleBgm(1), "BGM/BattleBoss0001.cks"},
            {ImageStore::getBattleBgm("BGM/theme"), ""},
            {ImageStore::getUnitImageSync(9999), noImage},
            {ImageStore::getHumptyImageWithCallback("egg.png", hear), noImage},
            {ImageStore::getSoundEffect("storm.ckb", hear), images() + "BGM/storm.ckb"},
            {ImageStore::getSoundEffect("", hear), ""},
            {ImageStore::getBackgroundParticle(9999, hear), ""},
            {ImageStore::getTunePath("00_System", hear), "BGM/00_System.cks"},  // packaged
            {ImageStore::getTunePath("missing", hear), images() + "BGM/missing.cks"},
        };
        for (const auto& [path, expected] : cases) EXPECT_EQ(path, expected) << isDownloadLess;
        // Six calls carry the callback and six paths are expected, so a file that can't be had is
        // also answered, with a placeholder, an empty path or the path where it would lie.
        EXPECT_THAT(heard,
                    ElementsAre(noImage, "BGM/storm.ckb", "", "", "BGM/00_System.cks", "BGM/missing.cks"));
    }
    EXPECT_FALSE(ResourceDownloadingLayer::isShowing());
    EXPECT_THAT(server.requests(), IsEmpty());
}

TEST_F(AssetGettersTest, APictureIsFetchedOnceForAllWhoWait) {
    deliver("Units/UnitThumb0007.png", picture());
    auto* first = QuorSprite::create(ImageStore::getUnitThumbImage(7));
    auto* second = QuorSprite::create(ImageStore::getUnitThumbImage(7));
    app->scene()->addChild(first);
    app->scene()->addChild(second);
    // The sprites exist before their picture does. They have no size until the transfer brings it,
    // then take the picture's width of 128 by themselves.
    EXPECT_EQ(first->getContentSize().width, 0);
    // While the dispatcher is off, the news of the finished file can't be delivered. It must be
    // kept until the dispatcher is on again, and without a second request.
    dispatcher()->setEnabled(false);
    EXPECT_TRUE(app->waitUntil([&] { return server.requests().size() == 1; }));
    app->stepSeconds(0.5f);
    EXPECT_THAT(events, IsEmpty());
    dispatcher()->setEnabled(true);
    ASSERT_TRUE(areTransfersOver());
    EXPECT_EQ(server.requests().size(), 1u);
    // The number of events isn't fixed here; what counts is that at least one gets through.
    EXPECT_GE(events.size(), 1u);
    EXPECT_EQ(first->getContentSize().width, 128);
    EXPECT_EQ(second->getContentSize().width, 128);
    EXPECT_EQ(ImageStore::getUnitThumbImage(7), images() + "Units/UnitThumb0007.png");
    EXPECT_FALSE(ResourceDownloadingLayer::isShowing());
    app->scene()->removeAllChildren();
}

TEST_F(AssetGettersTest, AFewFilesComeAtOnceTheOthersInOrder) {
    std::vector<std::string> wanted, begun;
    std::size_t heard = 0, most = 0;
    for (int i = 0; i < 20; ++i) {
        const std::string name = "voice" + std::to_string(i);
        deliver("BGM/" + name, "sound");
        // The tasks are named after the file's place on disk, which lets the test recognise them
        // among the running ones.
        wanted.push_back("download_" + images() + "BGM/" + name);
        ImageStore::getSoundEffect(name, [&](const std::string&) { ++heard; });
    }
    // The condition also takes the samples: whenever it is evaluated, it notes the largest number
    // of tasks seen together and the order in which new names appear.
    app->waitUntil([&] {
        const auto& tasks = Quorvane::ThreadHelper::runningTasks();
        most = std::max(most, tasks.size());
        for (const std::string& task : tasks) {
            if (std::find(begun.begin(), begun.end(), task) == begun.end()) begun.push_back(task);
        }
        return heard == 20;
    });
    // Equality checks both directions: the limit is never seen exceeded, and it is really used.
    EXPECT_EQ(most, static_cast<std::size_t>(AssetTransfers::mostAtOnce));
    EXPECT_EQ(begun, wanted);
    EXPECT_EQ(File::read(images() + "BGM/voice3"), "sound");
}

// A few files that nobody delivers mustn't hold up all others.
TEST_F(AssetGettersTest, WhoFailsWaitsBehindTheOthers) {
    for (int i = 0; i < AssetTransfers::mostAtOnce; ++i) {
        // Unit names have four digits, so three zeros and i fit as long as mostAtOnce is at most
        // 10.
        const std::string name = "Units/Unit000" + std::to_string(i) + ".png";
        deliver(name, "no picture");
        ImageStore::getUnitImage(i);
    }
    deliver("Units/Unit0020.png", picture());
    ImageStore::getUnitImage(20);
    ASSERT_TRUE(areTransfersOver());
    const auto paths = requested();
    const auto good = std::find(paths.begin(), paths.end(), "Units/Unit0020.png");
    // With n bad files, n first attempts may take all places. The good file must then come among
    // the first 2n + 1 requests; if all repeats went ahead of it, it would have the index 4n.
    EXPECT_LE(good - paths.begin(), 2 * AssetTransfers::mostAtOnce);
    // Four requests for each bad file and a single one for the good file.
    EXPECT_EQ(paths.size(), 4u * AssetTransfers::mostAtOnce + 1);
}

// Networks answer with pages of their own until somebody signs in.
TEST_F(AssetGettersTest, MusicThatIsNoneIsAskedForAgain) {
    list("BGM/BattleNormal0777.cks");
    const std::string tune = wavFile(800, 8000, 100);
    // The answers are given out one by one: a page of text, a tune cut off after 500 bytes, then
    // the whole tune.
    server.answer("/BGM/BattleNormal0777.cks",
                  {Answer("<html>Welcome to our hotel</html>"), Answer(tune.substr(0, 500)), Answer(tune)});
    // A refused answer leaves no file, and music isn't asked for again within the same call, so
    // the first two rounds keep nothing. The third stores the tune, and the fourth finds it on
    // disk, which makes three requests for four calls.
    for (const std::string& kept : {std::string(), std::string(), tune, tune}) {
        const std::string path = ImageStore::getNormalBattleBgm(777);
        ASSERT_TRUE(areTransfersOver());
        EXPECT_EQ(File::isExist(path) ? File::read(path) : "", kept);
    }
    EXPECT_EQ(server.requests().size(), 3u);
}

TEST_F(AssetGettersTest, AMovieComesWithThePicturesOfItsFolder) {
    deliver("gacha/egg.lwf", File::read(AppBox::assetsFolder() + "/debug/touch.lwf"));
    deliver("gacha/shell.png", picture());
    deliver("gacha/notes.txt", "text");
    // This folder's name merely ends in "gacha", so its picture must not be taken for one of the
    // movie's.
    deliver("humpty_gacha/other.png", picture());
    EXPECT_EQ(ImageStore::getLwfWithImage("gacha/egg.lwf"), images() + "gacha/egg.lwf");
    ASSERT_TRUE(areTransfersOver());
    // The picture comes before the movie, so that it is there when the movie's own event is heard.
    // The text file of the same folder isn't fetched.
    EXPECT_THAT(requested(), ElementsAre("gacha/shell.png", "gacha/egg.lwf"));
    EXPECT_THAT(events, ElementsAre("gacha/egg.lwf or 00_common/noimage.png"));
    EXPECT_EQ(ImageStore::getLwf("gacha/egg.lwf"), images() + "gacha/egg.lwf");
}

TEST_F(AssetGettersTest, UnitsAreAsLargeAsUsualInHighResolution) {
    deliver("Units/Unit0007.png", picture());
    list("Units/Unit0007.png", "download_resources_high_resolution");
    QuorSprite* sprite = QuorSprite::create();
    Node* home = Node::create();
    app->scene()->addChild(home);
    home->addChild(sprite);
    bool isShown = false;
    ImageStore::applyUnitImage(sprite, 7, true, [&] { isShown = true; });
    ASSERT_TRUE(areTransfersOver());
    EXPECT_TRUE(isShown);
    // The sprite gets a node of its own between itself and its former parent, and that node
    // carries the scale.
    EXPECT_EQ(sprite->getParent()->getParent(), home);
    EXPECT_EQ(sprite->getParent()->getScale(), 1);
    // Movement was asked for with true, but unit 7 gets no action from it.
    EXPECT_EQ(sprite->getNumberOfRunningActions(), 0);

    db()->exec("REPLACE INTO high_resolution_settings VALUES ('Units/Unit0007.png', 1)");
    // The cast selects the call for a plain engine sprite. The picture is already there, so the
    // scale is set without another wait, and the sprite must not be wrapped a second time: its
    // grandparent is still home.
    ImageStore::applyUnitImage(static_cast<engine::Sprite*>(sprite), 7, true);
    EXPECT_FLOAT_EQ(sprite->getParent()->getScale(), 0.4f);
    EXPECT_EQ(sprite->getParent()->getParent(), home);
    EXPECT_FLOAT_EQ(ImageStore::createCharacterSprite(7, false)->getScale(), 0.4f);
    // SetUp() doesn't clear this table, so the row would go on shrinking unit 7 in later tests.
    db()->exec("DELETE FROM high_resolution_settings");
    app->scene()->removeAllChildren();
}

TEST_F(AssetGettersTest, OneUnitMovesUnlessItsSpriteShowsSomebodyElse) {
    for (const std::string& path : ImageStore::getUnitImagePath(1567)) deliver(shortPath(path), picture());
    deliver("Units/Unit0007.png", picture());
    // This replaces the answer given by deliver() above, so one picture of the movement is listed
    // but can't be had.
    server.answer("/Units/Unit1567_03.png", Answer::error(404));
    QuorSprite* moving = ImageStore::createCharacterSprite(1567, true);
    QuorSprite* still = ImageStore::createCharacterSprite(1567, false);
    QuorSprite* changed = ImageStore::createCharacterSprite(1567, true);
    for (Node* sprite : {moving, still, changed}) app->scene()->addChild(sprite);
    RefPtr<QuorSprite> gone = ImageStore::createCharacterSprite(1567, true);
    // The reference is dropped while the pictures are still on their way, so their arrival has to
    // cope with a sprite that nobody shows.
    gone.reset();
    // The sprite must first show unit 1567 and then be given unit 7. Pictures of the first unit
    // that arrive later may not start its movement on this sprite.
    app->waitUntil([&] { return changed->getTexture() != nullptr; });
    ImageStore::applyUnitImage(changed, 7, true);
    ASSERT_TRUE(areTransfersOver());
    app->step(3);
    EXPECT_EQ(moving->getNumberOfRunningActions(), 1);
    EXPECT_EQ(still->getNumberOfRunningActions(), 0);
    EXPECT_EQ(changed->getNumberOfRunningActions(), 0);
    const auto frame = [&](int number) {
        return TextureCache::getInstance()->getTextureForKey(ImageStore::getUnitImagePath(1567)[number]);
    };
    EXPECT_TRUE(app->stepUntil([&] { return moving->getTexture() == frame(2); }, 400));
    // The missing picture is replaced by the first one, so frame 0 follows soon after frame 2, and
    // the movement goes on to frame 15 instead of stopping at the gap.
    EXPECT_TRUE(app->stepUntil([&] { return moving->getTexture() == frame(0); }, 10)) << "in place of 3";
    EXPECT_TRUE(app->stepUntil([&] { return moving->getTexture() == frame(15); }, 100));
    app->scene()->removeAllChildren();
}

TEST_F(AssetGettersTest, ABattlesPicturesCallBackOnceWhateverTheTransferBrings) {
    auto* pictures = EffectResourceManager::getInstance();
    deliver("Units/UnitSkinCutin12.png", picture());
    deliver("Units/UnitThumb0005.png", "no picture");
    int calls = 0, failures = 0;
    EXPECT_EQ(pictures->addSkinCutinTexture(12, [&] { ++calls; }), nullptr);
    // The same picture is asked for twice before it arrives. Both callbacks are kept and both run,
    // so calls reaches 2.
    EXPECT_EQ(pictures->addSkinCutinTexture(12, [&] { ++calls; }), nullptr);
    EXPECT_EQ(pictures->addUnitTumbTexture(5, [&] { ++failures; }), nullptr);
    // News of a file that nobody here waits for must not set off the callbacks.
    ResourceDownloadedEvent other(images() + "Units/Unit0001.png", "");
    dispatcher()->dispatch(other);
    EXPECT_EQ(calls, 0);
    ASSERT_TRUE(areTransfersOver());
    EXPECT_EQ(calls, 2);
    // The callback also runs when the bytes turn out to be no picture; otherwise whoever waits for
    // it would wait for ever.
    EXPECT_EQ(failures, 1);
    // The texture is loaded by now, so it is returned directly and the callback runs within the
    // call.
    EXPECT_NE(pictures->addSkinCutinTexture(12, [&] { ++calls; }), nullptr);
    EXPECT_EQ(calls, 3);

    // The battle's end forgets its own requests, and nobody else's.
    deliver("Units/UnitThumb0006.png", picture());
    pictures->addUnitTumbTexture(6, [&] { ++failures; });
    bool isLoaded = false;
    TextureCache::getInstance()->addImageAsync("00_common/noimage_bg.png",
                                               [&](engine::Texture*) { isLoaded = true; });
    // The transfer of thumb 6 still ends, but its callback has been forgotten and failures stays
    // at 1. The load started directly at the texture cache must finish all the same.
    pictures->releaseBattle();
    ASSERT_TRUE(areTransfersOver());
    EXPECT_TRUE(app->stepUntil([&] { return isLoaded; }));
    EXPECT_EQ(failures, 1);
}
