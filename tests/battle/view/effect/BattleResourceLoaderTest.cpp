#include "Classes/Battle/View/Resource/BattleResourceLoader.h"
#include "platform/engine/drawing/SpriteFrameCache.h"
#include "platform/engine/drawing/Texture.h"
#include "platform/engine/drawing/TextureCache.h"
#include "tests/support/AppBox.h"

#include <gmock/gmock.h>

using testing::IsEmpty;

TEST(BattleResourceLoaderTest, KeepsWhatBattlesNeedAndAsksAgainForWhatIsMissing) {
    AppBox app;
    BattleResourceLoader loader;
    loader.startSyncLoad();
    EXPECT_EQ(loader.getLoadedTextures().size(), 30u);
    // Also boards of other looks, and icons of several kinds
    for (const char* frame : {"block_01.png", "Panel_Jewel_Fire.png", "Panel_dot_Heart.png",
                              "panel_GG_Wood.png", "ico_SkillOK_Aqua.png", "icon_T_skill_all.png"})
        EXPECT_NE(engine::SpriteFrameCache::getInstance()->getSpriteFrameByName(frame), nullptr) << frame;

    const char* late = "late.png";
    loader.loadTexture(late);
    EXPECT_EQ(loader.getLoadedTextures().at(late), nullptr);
    engine::TextureCache::getInstance()->removeTextureForKey("debug/face_3.png");  // of an earlier test
    loader.asyncLoadTexture("debug/face_3.png");
    loader.asyncLoadTexture("debug/face_3.png");
    EXPECT_EQ(loader.getPendingTextures().size(), 1u);
    loader.forceLoad();
    EXPECT_THAT(loader.getPendingTextures(), IsEmpty());
    const engine::Texture* face = loader.getLoadedTextures().at("debug/face_3.png");
    EXPECT_NE(face, nullptr);
    app.stepSeconds(0.5f);
    EXPECT_EQ(loader.getLoadedTextures().at("debug/face_3.png"), face);
}

TEST(BattleResourceLoaderTest, PanelsAreThereAgainAfterAnotherLanguageWasChosen) {
    AppBox app;
    BattleResourceLoader loader;
    loader.startSyncLoad();
    engine::SpriteFrameCache::getInstance()->removeSpriteFrames();
    loader.forceLoad();
    EXPECT_NE(engine::SpriteFrameCache::getInstance()->getSpriteFrameByName("block_01.png"), nullptr);
}
