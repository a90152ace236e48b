// Gauges, drawn shapes and particles.
#include "Classes/debug/ShowcaseScene.h"
#include "platform/engine/Names.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/effect/DrawNode.h"
#include "platform/engine/effect/ParticleSystem.h"
#include "platform/engine/effect/ProgressTimer.h"
#include "platform/engine/node/Layer.h"
#include "platform/engine/node/Scene.h"

using engine::Color4B;
using engine::Color4F;
using engine::ColorLayer;
using engine::DrawNode;
using engine::ParticleSystem;
using engine::ProgressTimer;
using engine::Sprite;

namespace {

// Builds a gauge around a picture and returns it without a place or a parent. Percent runs from 0,
// empty, to 100, the whole picture. A bar also needs its midpoint and change rate, which addGauges
// sets afterwards.
ProgressTimer* makeGauge(const std::string& picture, ProgressTimer::Type type, float percent) {
    auto* gauge = ProgressTimer::create(Sprite::create(picture));
    gauge->setType(type);
    gauge->setPercentage(percent);
    return gauge;
}

// Fills and empties for ever.
void keepMoving(ProgressTimer* gauge) {
    // One round takes four seconds: two up to 100, two down to 0. The nullptr ends the argument
    // list of Sequence::create.
    gauge->runAction(engine::RepeatForever::create(engine::Sequence::create(
        engine::ProgressTo::create(2, 100), engine::ProgressTo::create(2, 0), nullptr)));
}

void addGauges(Node* scene) {
    for (int i = 0; i < 5; ++i) {
        // The five columns show 0, 25, 50, 75 and 100 percent, at x from 90 to 550.
        float percent = 25 * static_cast<float>(i), x = 90 + 115 * static_cast<float>(i);
        // The third pie shows 40 percent, while the column below it keeps its 50.
        ProgressTimer* pie =
            makeGauge("debug/face_3.png", ProgressTimer::Type::radial, i == 2 ? 40 : percent);
        pie->setPosition(x, 1060);
        scene->addChild(pie);
        ProgressTimer* column = makeGauge("debug/face_5.png", ProgressTimer::Type::bar, percent);
        // With the midpoint at the bottom and a change rate in y alone, the bar keeps its full
        // width and grows upwards.
        column->setMidpoint(Vec2(0, 0));
        column->setBarChangeRate(Vec2(0, 1));
        column->setPosition(x, 950);
        scene->addChild(column);
        if (i == 3) keepMoving(pie);
    }
    Sprite* track = Sprite::create("extensions/sliderTrack.png");
    track->setPosition(320, 870);
    scene->addChild(track);
    // Added after the track at the same place, so the filling is drawn over it.
    ProgressTimer* bar = makeGauge("extensions/sliderProgress.png", ProgressTimer::Type::bar, 0);
    bar->setMidpoint(Vec2(0, 0));
    // Here the rate lies in x alone, so the bar fills from left to right.
    bar->setBarChangeRate(Vec2(1, 0));
    bar->setPosition(320, 870);
    scene->addChild(bar);
    keepMoving(bar);
}

void addShapes(Node* scene) {
    DrawNode* shapes = DrawNode::create();
    for (int i = 0; i < 6; ++i) {
        Vec2 from(60 + 90 * static_cast<float>(i), 760), to = from + Vec2(60, 50);
        // The radii go from 2 to 17. Each dot's radius is 2 more than its line's, so it stands out
        // around the line's lower end.
        float radius = 2 + 3 * static_cast<float>(i);
        shapes->drawSegment(from, to, radius, Color4F(0.4f, 0.8f, 1, 0.6f));
        shapes->drawDot(from, radius + 2, Color4F(1, 0.8f, 0.3f, 1));
    }
    scene->addChild(shapes);
}

void addEmitter(Node* scene, const std::string& file, Vec2 position) {
    ParticleSystem* particles = ParticleSystem::create(file);
    particles->setPosition(position);
    scene->addChild(particles);
}

Scene* makeEffectScene() {
    Scene* scene = Scene::create();
    scene->addChild(ColorLayer::create(Color4B(30, 34, 52, 255)));
    addGauges(scene);
    addShapes(scene);
    addEmitter(scene, "debug/fire.plist", Vec2(130, 470));
    addEmitter(scene, "debug/fountain.plist", Vec2(330, 440));
    addEmitter(scene, "debug/sparkle.plist", Vec2(510, 120));
    addEmitter(scene, "debug/swirl.plist", Vec2(180, 180));

    // What it emits stays behind.
    ParticleSystem* trail = ParticleSystem::create("debug/trail.plist");
    trail->setPosition(400, 320);
    scene->addChild(trail);
    // The emitter starts where the second move ends, so the loop of 1.6 seconds has no jump.
    trail->runAction(engine::RepeatForever::create(
        engine::Sequence::create(engine::MoveTo::create(0.8f, Vec2(600, 640)),
                                 engine::MoveTo::create(0.8f, Vec2(400, 320)), nullptr)));
    return scene;
}

ShowcaseScene effects("effects", "Gauges, lines and dots, particles", makeEffectScene);

}  // namespace
