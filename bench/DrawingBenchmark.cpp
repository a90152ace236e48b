/*
 * Times a frame of a thousand textured quads in three ways: walking the node tree without a
 * surface, drawing that tree offscreen, and giving the painter one batch prepared beforehand. The
 * two that draw end each frame by reading a pixel back, so that the GPU's work is included, and
 * are skipped if no surface can be made. What they create is let go, and the release pool emptied,
 * before the surface itself is destroyed.
 */
#include "platform/engine/base/ReleasePool.h"
#include "platform/engine/drawing/GLPainter.h"
#include "platform/engine/drawing/Image.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/drawing/Surface.h"

#include <GLES2/gl2.h>
#include <benchmark/benchmark.h>

using namespace engine;

namespace {

const Size kScreen(640, 1136);
constexpr int kGroups = 50, kSpritesPerGroup = 20;

Texture* panels() {
    std::vector<std::uint8_t> pixels(256 * 256 * 4, 200);
    return Texture::create(Image::create(256, 256, std::move(pixels)));
}

// A thousand panels in fifty groups.
RefPtr<Node> thousandSprites() {
    RefPtr<Node> scene = Node::create();
    Texture* texture = panels();
    for (int i = 0; i < kGroups; ++i) {
        Node* group = Node::create();
        // Ten groups to a row, in five rows. Group 23 lies in column 3 and row 2, at (180, 440).
        group->setPosition(static_cast<float>(i % 10) * 60, static_cast<float>(i / 10) * 220);
        scene->addChild(group);
        for (int j = 0; j < kSpritesPerGroup; ++j) {
            // The sprites take turns with four cells in the top row of the texture. The last cell
            // starts at 192 and ends at 256, just at the edge.
            Sprite* sprite =
                Sprite::createWithTexture(texture, Rect(static_cast<float>(j % 4) * 64, 0, 64, 64));
            sprite->setPosition(static_cast<float>(j % 5) * 12, static_cast<float>(j / 5) * 50);
            // A different angle for each sprite of a group, from 0 to 19, so that most transforms
            // are more than a shift.
            sprite->setRotation(static_cast<float>(j));
            group->addChild(sprite);
        }
    }
    return scene;
}

// Asks GL what is bound now, as an offscreen surface need not use framebuffer 0.
unsigned boundFramebuffer() {
    GLint name = 0;
    glGetIntegerv(GL_FRAMEBUFFER_BINDING, &name);
    return static_cast<unsigned>(name);
}

// Reading a pixel waits until all are there.
void finish(Surface& surface) {
    surface.endFrame();
    GLPainter::readPixels(boundFramebuffer(), {0, 0, 1, 1});
}

}  // namespace

// Without a display: what a frame costs in a headless battle.
static void ThousandSpritesVisited(benchmark::State& state) {
    RefPtr<Node> scene = thousandSprites();
    for (auto _ : state) scene->visit();
    scene.reset();
    ReleasePool::drainUntilEmpty();
}
BENCHMARK(ThousandSpritesVisited)->Unit(benchmark::kMicrosecond);

static void ThousandSpritesDrawn(benchmark::State& state) {
    auto surface = Surface::create(Surface::Kind::offscreen, "", kScreen);
    if (!surface) return state.SkipWithError("no EGL device");
    RefPtr<Node> scene = thousandSprites();
    for (auto _ : state) {
        surface->beginFrame(Rect({}, kScreen), kScreen);
        scene->visit();
        finish(*surface);
    }
    // Must happen while the surface still exists: the texture belongs to its GL context. The pool
    // is emptied next, for objects that were only waiting there.
    scene.reset();
    ReleasePool::drainUntilEmpty();
}
BENCHMARK(ThousandSpritesDrawn)->Unit(benchmark::kMicrosecond);

// The plain counterpart: the same number of quads, worked out beforehand and drawn with one call.
static void ThousandQuadsDrawnPlainly(benchmark::State& state) {
    auto surface = Surface::create(Surface::Kind::offscreen, "", kScreen);
    if (!surface) return state.SkipWithError("no EGL device");
    Batch batch;
    batch.texture = panels();
    for (int i = 0; i < kGroups * kSpritesPerGroup; ++i) {
        // Fifty quads to a row, in twenty rows. Quad 120 is in column 20 and row 2, at (240, 104).
        float x = static_cast<float>(i % 50) * 12, y = static_cast<float>(i / 50) * 52;
        for (int corner = 0; corner < 4; ++corner) {
            // Corners 0 to 3 become (0,0), (1,0), (0,1) and (1,1). A quarter of that is the
            // texture coordinate, since 64 of 256 pixels are used each way.
            Vec2 at(corner % 2 ? 1 : 0, corner / 2 ? 1 : 0);
            batch.vertices.push_back({{x + at.x * 64, y + at.y * 64, 0}, at / 4, Color4B::white, {}, {1, 1}});
        }
    }
    GLPainter::Settings settings;
    settings.viewport = {0, 0, 640, 1136};
    // Written column by column. It maps 0 to -1 and the full width or height to 1: for x = 640,
    // 640 * 2 / 640 - 1 = 1.
    settings.projection.m = {
        2 / kScreen.width, 0, 0, 0, 0, 2 / kScreen.height, 0, 0, 0, 0, 1, 0, -1, -1, 0, 1};
    for (auto _ : state) {
        surface->beginFrame(Rect({}, kScreen), kScreen);
        // Read after beginFrame, when the surface's own framebuffer is bound.
        settings.framebuffer = boundFramebuffer();
        GLPainter::current()->draw(settings, batch);
        finish(*surface);
    }
    batch = {};
    ReleasePool::drainUntilEmpty();
}
BENCHMARK(ThousandQuadsDrawnPlainly)->Unit(benchmark::kMicrosecond);
