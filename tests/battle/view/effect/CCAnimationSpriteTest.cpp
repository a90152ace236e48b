#include "Classes/Battle/View/Effect/CCAnimationSprite.h"
#include "platform/engine/drawing/SpriteFrameCache.h"
#include "platform/engine/node/Scene.h"
#include "tests/support/AppBox.h"

#include <gtest/gtest.h>

namespace {

class CCAnimationSpriteTest : public testing::Test {
protected:
    CCAnimationSpriteTest() {
        engine::SpriteFrameCache::getInstance()->addSpriteFramesWithFile("Battle/seq_Break_Fire.plist");
    }

    CCAnimationSprite* add(const char* pattern, int last) {
        auto* sprite = CCAnimationSprite::create(pattern, 0, last, 30);
        app.scene()->addChild(sprite);
        sprite->setCallBack(app.scene(), engine::CallFunc::create([this] { ++ends; }));
        sprite->setCallBackInterval(app.scene(), engine::CallFunc::create([this] { ++rounds; }));
        return sprite;
    }
    static bool shows(CCAnimationSprite* sprite, const char* frame) {
        auto* wanted = engine::SpriteFrameCache::getInstance()->getSpriteFrameByName(frame);
        return wanted && sprite->getTextureRect().origin == wanted->getRect().origin;
    }

    AppBox app;
    int ends = 0, rounds = 0;
};

}  // namespace

TEST_F(CCAnimationSpriteTest, ShowsFramesByTimeAndLeavesAtTheEnd) {
    RefPtr<CCAnimationSprite> sprite = add("seq_Break_Fire_%05d.png", 9);
    sprite->setBlendFunc(engine::BlendFunc::additive);
    sprite->setAutoClean(true);
    sprite->start();
    sprite->update(0.11f);
    EXPECT_TRUE(shows(sprite, "seq_Break_Fire_00003.png"));
    sprite->pause();
    sprite->update(2);
    sprite->play();
    sprite->update(0.1f);
    EXPECT_TRUE(shows(sprite, "seq_Break_Fire_00006.png"));
    EXPECT_EQ(sprite->getBlendFunc().dst, engine::BlendFunc::additive.dst);
    sprite->update(0.2f);
    EXPECT_FALSE(sprite->getParent());
    app.step(2);
    EXPECT_EQ(ends, 1);
}

TEST_F(CCAnimationSpriteTest, RepeatsAsOftenAsTold) {
    struct Case {
        int loop, rounds, ends;
    };
    for (const Case& expected : {Case{0, 0, 1}, Case{1, 0, 1}, Case{3, 2, 1}, Case{-1, 9, 0}}) {
        SCOPED_TRACE(expected.loop);
        ends = rounds = 0;
        // Missing frames change nothing but the picture.
        RefPtr<CCAnimationSprite> sprite = add("missing_%05d.png", 2);
        sprite->setLoop(expected.loop);
        sprite->start();
        for (int i = 0; i < 9; ++i) sprite->update(0.11f);
        sprite->removeFromParent();
        app.step(2);
        EXPECT_EQ(rounds, expected.rounds);
        EXPECT_EQ(ends, expected.ends);
        EXPECT_EQ(sprite->isVisible(), expected.ends == 0);
    }
}
