/*
 * Drives sprites whose picture arrives late: from a local file announced by an event, and from the
 * web through AsyncSprite and its cache. It also turns a node into one picture. The tests
 * recognise a picture by its content size, so ok and none have to differ in size. For the web,
 * frames are stepped through AppBox so that requests can go out and answers can come in.
 */
#include "libs/Quorvane/Resource/ResourceDownloadedEvent.h"
#include "libs/Quorvane/View/AsyncSprite.h"
#include "libs/Quorvane/View/AsyncSpriteCache.h"
#include "libs/Quorvane/View/QuorSprite.h"
#include "libs/Quorvane/View/TextureUtil.h"
#include "platform/android/AndroidHost.h"
#include "platform/engine/base/Files.h"
#include "platform/engine/drawing/Texture.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"
#include "server/StandInServer.h"
#include "tests/support/AppBox.h"

#include <gmock/gmock.h>

#include <algorithm>

using Quorvane::AsyncSprite;
using Quorvane::QuorSprite;

namespace {

class PictureTest : public testing::Test {
protected:
    AppBox app;
    const std::string ok = "00_common/ok.png", none = "00_common/noimage.png";

    std::string bytesOf(const std::string& picture) { return engine::Files::readBytes(picture); }
    Size sizeOf(const std::string& picture) { return engine::Sprite::create(picture)->getContentSize(); }
    // Sends the event that tells of a finished download, with none as the picture to fall back on.
    // It writes no file, so a test can also announce a path that has nothing behind it.
    void announce(const std::string& path) {
        Quorvane::ResourceDownloadedEvent event(path, none);
        engine::Director::getInstance()->getEventDispatcher()->dispatch(event);
    }
};

}  // namespace

TEST_F(PictureTest, AMissingPictureIsShownWhenItHasCome) {
    const std::string first = app.dataFolder() + "first.png", second = app.dataFolder() + "second.png";
    RefPtr<QuorSprite> sprite = QuorSprite::create(ok);
    EXPECT_EQ(sprite->getContentSize(), sizeOf(ok));
    int calls = 0;
    // The file isn't there yet, so the sprite loses its old picture and has no size while it
    // waits.
    sprite->setTexture(
        first, [&] { ++calls; }, false);
    EXPECT_EQ(sprite->getContentSize(), Size());
    // A sprite waits for one path at a time: this request replaces the one for first. Its callback
    // asks for first again, so a new wait begins while the old one is still being answered.
    sprite->setTexture(
        second,
        [&] {
            ++calls;
            sprite->setTexture(
                first, [&] { ++calls; }, true);  // and another one that has to be waited for
        },
        false);
    app.write("first.png", bytesOf(ok));
    announce(first);
    EXPECT_EQ(calls, 0) << "nobody waits for that one any more";
    // Without the file, the request made inside the callback has to wait instead of being served
    // at once.
    std::remove(first.c_str());
    announce(second);
    EXPECT_EQ(calls, 1);
    EXPECT_EQ(sprite->getContentSize(), sizeOf(none)) << "no use: what stands in for it";
    // Set before the awaited picture is there, the limit has to be applied again to the new size.
    // A picture of 200 by 100 would need the scale 0.05 to bring its longer side to 10.
    sprite->setMostSide(10);
    app.write("first.png", bytesOf(ok));
    announce(first);
    EXPECT_EQ(calls, 2);
    EXPECT_EQ(sprite->getContentSize(), sizeOf(ok));
    EXPECT_FLOAT_EQ(sprite->getScale() * std::max(sizeOf(ok).width, sizeOf(ok).height), 10);
}

TEST_F(PictureTest, APictureFromTheWebIsKeptByKeyAndAddress) {
    StandInServer server;
    server.answer("/a.png", StandInServer::Answer(bytesOf(ok)));
    server.answer("/b.png", StandInServer::Answer(bytesOf(none)));
    server.answer("/broken.png", StandInServer::Answer("no picture"));
    const std::string a = server.url("/a.png"), b = server.url("/b.png");
    RefPtr<AsyncSprite> sprite = AsyncSprite::create("key", a, "");
    auto shows = [&](const std::string& picture) {
        return app.stepUntil([&] { return sprite->getContentSize() == sizeOf(picture); }, 200);
    };
    EXPECT_TRUE(shows(ok));
    // If the key alone decided, the sprite would go on showing the picture from a.
    sprite->asyncLoadImage("key", b);
    EXPECT_TRUE(shows(none)) << "another address under the same key";
    // No frame is stepped between creating the sprite and checking it, so the picture can't come
    // from a new request.
    RefPtr<AsyncSprite> second = AsyncSprite::create("key", b, "");
    EXPECT_EQ(second->getContentSize(), sizeOf(none)) << "at once, without a download";

    // Three requests in a row: a body that is no picture, a key that would lead out of the data
    // folder, and an empty key. The last two use address a, whose picture has to show in the end.
    sprite->asyncLoadImage("other", server.url("/broken.png"));
    sprite->asyncLoadImage("../out", a);
    sprite->asyncLoadImage("", a);
    EXPECT_TRUE(shows(ok)) << "what fails doesn't hold up the rest";
    EXPECT_FALSE(engine::Files::exists(app.dataFolder() + "out"));
    const std::string list = engine::Files::readText(app.dataFolder() + "urls.txt");
    // One line per key, with a tab before the address. Address b has taken the place of a, and
    // none of the three later requests left a line.
    EXPECT_EQ(list, "key\t" + b + "\n");
}

TEST_F(PictureTest, AHostThatCannotDownloadHoldsNothingUp) {
    engine::AndroidHost& host = engine::AndroidHost::getInstance();
    const char *helper = "jp/morrowick/Quorvane/NetworkHelper",
               *signature = "(Ljava/lang/String;Ljava/lang/String;)V";
    // With the Java method gone, the two requests that follow can't be passed on and get no
    // answer.
    host.remove(helper, "downloadImage", signature);
    RefPtr<AsyncSprite> sprite = AsyncSprite::create("a", "http://here/a.png", none);
    sprite->asyncLoadImage("b", "http://here/b.png");
    app.step(5);
    int asked = 0;
    host.define(helper, "downloadImage", signature, [&](const engine::Arguments&) {
        ++asked;
        return Value();
    });
    sprite->asyncLoadImage("c", "http://here/c.png");
    app.step(5);
    // If a request that couldn't be sent stayed in progress, this one would wait behind it and the
    // count would be 0.
    EXPECT_EQ(asked, 1);
    EXPECT_EQ(sprite->getContentSize(), sizeOf(none));
    // The method defined above never reports a result, so the open request is ended here. The
    // cache is shared through getInstance, and the request could otherwise outlast this test.
    Quorvane::AsyncSpriteCache::getInstance()->downloadResult(false);
}

TEST_F(PictureTest, ANodeBecomesOnePicture) {
    Node* panel = Node::create();
    // A node without a size still gives a sprite, but no texture.
    EXPECT_EQ(Quorvane::TextureUtil::toSprite(panel)->getContentSize(), Size());
    EXPECT_EQ(Quorvane::TextureUtil::toTexture(panel), nullptr);
    panel->setContentSize(Size(60.7f, 40.2f));
    panel->addChild(engine::Sprite::create(ok));
    // The panel's own size counts, with fractions cut off: 60.7 by 40.2 becomes 60 by 40, where
    // rounding would give 61.
    EXPECT_EQ(Quorvane::TextureUtil::toSprite(panel)->getContentSize(), Size(60, 40));
}
