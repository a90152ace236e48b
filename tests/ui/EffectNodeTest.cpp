/*
 * Checks the effect nodes that layouts can contain: particle emitters, additive sprites and
 * cameras. Each test writes a small layout as text into the box's folder, has CCBManager read it
 * and looks up the nodes by name. The limits for particles belong to the emitter class and not to
 * a node, so the fixture clears them after each test.
 */
#include "Classes/Launch/CCBIAutoLoader.h"
#include "libs/framework/CCBI/CCAddSprite.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/CCBI/CCCameraNode.h"
#include "libs/framework/CCBI/CCParticleSystemQuadForCCB.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/drawing/SpriteFrame.h"
#include "platform/engine/node/Scene.h"
#include "tests/support/AppBox.h"

using Drelm::Framework::CCBI::CCAddSprite;
using Drelm::Framework::CCBI::CCCameraNode;
using Drelm::Framework::UI::UILayer;
using Emitter = Drelm::Framework::CCBI::CCParticleSystemQuadForCCB;

namespace {

class EffectNodeTest : public testing::Test {
protected:
    EffectNodeTest() { Drelm::Framework::CCBI::CCBIAutoLoader::Init(); }
    // The switch, the table and the cache outlive the box. Left as they are, they would change how
    // many particles a later test gets.
    ~EffectNodeTest() override {
        Emitter::setCutEffectEnabled(false);
        Emitter::numberOfParticlesForPlists().clear();
        Emitter::releaseValueMapCache();
    }

    AppBox app;
    Scene* scene = app.scene();
    // The position in the plist differs from the one in the layout below on purpose, to show which
    // of them counts.
    std::string spark =
        app.write("spark.plist", R"({"max": 50, "rate": 600, "life": 0.5, "position": [7, 7]})");

    // The text goes into the list of children as it is, so it may hold several nodes with commas
    // between them. The scene keeps the layer alive.
    UILayer* read(const std::string& node) {
        std::string file = app.write("effect.ccbi", R"({"class": "UILayer", "children": [)" + node + "]}");
        UILayer* layer = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(file);
        scene->addChild(layer);
        return layer;
    }
    Emitter* readEmitter(const std::string& plist) {
        return read(R"({"class": "CCParticleSystemQuadForCCB", "name": "e", "pos": [30, 40],
            "custom": {"plistPath": ")" +
                    plist + R"(", "groupedParticle": true}})")
            ->GetUIComponent<Emitter>("e");
    }
};

}  // namespace

TEST_F(EffectNodeTest, AnEmitterMovesItsSourceAndHidesByStopping) {
    Emitter* emitter = readEmitter(spark);
    // The layout's position goes to the point where particles come out, and the node itself stays
    // at the origin.
    EXPECT_EQ(emitter->getSourcePosition(), Vec2(30, 40));
    EXPECT_EQ(emitter->getPosition(), Vec2());
    EXPECT_EQ(emitter->getPositionType(), Emitter::PositionType::grouped);
    app.step(10);
    EXPECT_GT(emitter->getParticleCount(), 0);

    // Hiding stops new particles only, and showing has no effect while old ones fly. So the
    // emitter is still inactive after 5 steps, and works again once the count has come down to 0.
    emitter->setVisible(false);
    EXPECT_TRUE(emitter->isVisible()) << "what flies is still drawn";
    app.step(5);
    emitter->setVisible(true);
    EXPECT_FALSE(emitter->isActive()) << "not before the last has gone";
    app.step(40);
    EXPECT_EQ(emitter->getParticleCount(), 0);
    emitter->setVisible(true);
    app.step(5);
    EXPECT_GT(emitter->getParticleCount(), 0);
}

TEST_F(EffectNodeTest, ReducedEffectsFollowTheTable) {
    const std::string rich = app.write("rich.plist", R"({"max": 80})");
    // With reduced effects a path in the table gets its number, and -1 leaves the plist's own 80.
    // A path that isn't listed gets 0, as the cleared table shows below.
    Emitter::numberOfParticlesForPlists() = {{spark, 30}, {rich, -1}};
    Emitter::setCutEffectEnabled(true);
    EXPECT_EQ(readEmitter(spark)->getTotalParticles(), 30);
    EXPECT_EQ(readEmitter(rich)->getTotalParticles(), 80);
    Emitter::numberOfParticlesForPlists().clear();
    EXPECT_EQ(readEmitter(spark)->getTotalParticles(), 0);
    Emitter::setCutEffectEnabled(false);
    EXPECT_EQ(readEmitter(spark)->getTotalParticles(), 50);
}

TEST_F(EffectNodeTest, AnEmitterFindsItsFileOnceItIsDownloaded) {
    Emitter* emitter = readEmitter("effect/late.plist");
    // A missing file gives an emitter without particles and not a failed read.
    EXPECT_EQ(emitter->getTotalParticles(), 0);
    app.write("images/effect/late.plist", R"({"max": 20})");
    // The emitter has kept the path from its layout, which now leads to the file among the
    // downloaded ones.
    emitter->restartWithFile(emitter->getPath());
    EXPECT_EQ(emitter->getTotalParticles(), 20);
}

TEST_F(EffectNodeTest, GlowsStayAdditiveAndTheCameraLooksFromItsPoint) {
    UILayer* layer = read(R"({"class": "CCAddSprite", "name": "glow", "frame": "00_common/ok.png"},
        {"class": "CCCameraNode", "name": "camera", "custom": {"camPosX": 10, "camPosZ": 500, "centerPosX": 10}})");
    auto* glow = layer->GetUIComponent<CCAddSprite>("glow");
    EXPECT_EQ(glow->getBlendFunc(), engine::BlendFunc::additive);
    // Another blend function holds only until the next frame is set, even if it is the same frame.
    glow->setBlendFunc(engine::BlendFunc::premultiplied);
    glow->setSpriteFrame(glow->getSpriteFrame());
    EXPECT_EQ(glow->getBlendFunc(), engine::BlendFunc::additive);
    // The camera stands at x 10 and z 500 and looks at x 10. The point is straight ahead, so x
    // becomes 0, and z is -500 because a camera looks along its negative z axis.
    engine::Vec3 seen =
        layer->GetUIComponent<CCCameraNode>("camera")->getCamera().transform(engine::Vec3{10, 0, 0});
    EXPECT_FLOAT_EQ(seen.x, 0);
    EXPECT_FLOAT_EQ(seen.z, -500);
}
