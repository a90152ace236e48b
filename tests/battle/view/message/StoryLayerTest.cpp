/*
 * Plays a story in a scene of its own and checks how taps, buttons, the back key and self-reading
 * lead through its lines. SetUp() adds the layer and counts its end through a callback. The layer
 * removes itself when the story is over, so the tests take the emptied weak pointer as the sign of
 * the end and the counter as proof that it was told once.
 */
#include "Classes/Battle/View/Message/StoryLayer.h"
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/models/Storage/Tables.h"
#include "Classes/models/Story/StoryModel.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "platform/engine/base/WeakPtr.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/text/Label.h"
#include "tests/support/Database.h"

using Battle::StoryLayer;

namespace {

// The story of the sample master data has five lines, the second by another speaker, the fourth as a movie.
class StoryLayerTest : public Database {
protected:
    static void SetUpTestSuite() {
        Database::SetUpTestSuite();
        ASSERT_TRUE(Tables::createCacheTables());
        useSampleMasters();
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
    }
    void SetUp() override {
        app->scene();
        layer = StoryLayer::create(1, 1);
        ASSERT_TRUE(layer);
        app->scene()->addChild(layer);
        layer->onStorySkillStart([this] { ++ends; });
        // Time enough for the first line to be written, so the first tap of a test goes on to the
        // second line.
        app->stepSeconds(2);
    }
    void TearDown() override {
        // Empty if the story has already ended and removed its layer.
        if (layer) layer->removeFromParent();
    }
    std::string speaker() const {
        auto* caption = dynamic_cast<engine::Label*>(AppBox::find(layer, "caption"));
        return caption ? caption->getString() : "";
    }
    void tap(float seconds = 1) const {
        app->tap(Vec2(320, 900));
        app->stepSeconds(seconds);
    }

    engine::WeakPtr<StoryLayer> layer;
    int ends = 0;
};

}  // namespace

TEST_F(StoryLayerTest, ATapCompletesTheTextAndTheNextOneGoesOn) {
    auto* audio = Quorvane::AudioManager::getInstance();
    const float volume = audio->getBackgroundMusicVolume();
    EXPECT_EQ(speaker(), "Ember Fox");
    // 0.4 seconds are too short for the second line to be written, so the next tap completes it
    // and doesn't turn the page.
    tap(0.4f);
    EXPECT_EQ(speaker(), "Old Thorn");
    // The volume was read during the first line; from the second on the music is at 60 percent of
    // it until the story ends.
    EXPECT_FLOAT_EQ(audio->getBackgroundMusicVolume(), volume * 0.6f);
    tap();  // the text was still being written
    int taps = 0;
    // With the second line complete, taps lead to lines three, four and five and then out, which
    // makes 4. The movie takes one tap like the others.
    while (layer && taps < 20) {
        tap();
        ++taps;
    }
    EXPECT_EQ(taps, 4);
    EXPECT_EQ(ends, 1);
    EXPECT_FLOAT_EQ(audio->getBackgroundMusicVolume(), volume);
}

TEST_F(StoryLayerTest, ItsButtonsSkipPlayAndLookBack) {
    app->tap("btn_log");
    app->step(5);
    ASSERT_TRUE(layer->getChildByName("storyLogLayer"));
    layer->onKeyReleased(engine::KeyCode::back, nullptr);
    EXPECT_FALSE(layer->getChildByName("storyLogLayer")) << "only the log goes";
    app->tap("btn_pause");
    tap();
    app->stepSeconds(2);
    EXPECT_EQ(speaker(), "Old Thorn") << "by itself, once";
    app->tap("btn_pause");
    app->tap("btn_skip_auto");
    app->tap("btn_skip_auto");
    EXPECT_TRUE(app->stepUntil([this] { return !layer; }, 120));
    EXPECT_EQ(ends, 1);
}

TEST_F(StoryLayerTest, ItTellsItselfWhereTheBattleDoes) {
    layer->readByItself();
    app->stepSeconds(3);
    EXPECT_EQ(speaker(), "Ember Fox") << "there is time to read";
    // 30 seconds at 60 frames each.
    EXPECT_TRUE(app->stepUntil([this] { return !layer; }, 30 * 60));
    EXPECT_EQ(ends, 1);
}

TEST_F(StoryLayerTest, WithoutLinesItIsOverAtOnce) {
    // Removed from outside, the first layer must not report an end, or the counter would reach 2.
    layer->removeFromParent();
    layer = StoryLayer::create(9, 9);
    app->scene()->addChild(layer);
    layer->readByItself();
    // Set after readByItself() on purpose: even a story without lines has to wait for the next
    // frame before it reports its end.
    layer->onStorySkillStart([this] { ++ends; });
    app->step();
    EXPECT_FALSE(layer);
    EXPECT_EQ(ends, 1);
}
