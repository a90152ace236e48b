// Pixels as the graphics library draws them, in a picture of eight by eight points.
#include "platform/engine/drawing/ClippingNode.h"
#include "platform/engine/drawing/Image.h"
#include "platform/engine/drawing/NineSlice.h"
#include "platform/engine/drawing/Program.h"
#include "platform/engine/drawing/RenderTexture.h"
#include "platform/engine/drawing/Renderer.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/drawing/Surface.h"
#include "platform/engine/drawing/Texture.h"
#include "platform/engine/node/Layer.h"
#include "tests/engine/drawing/Sketch.h"
#include "tests/support/AppBox.h"

using engine::ClippingNode;
using engine::ClippingRectangleNode;
using engine::Color3B;
using engine::NineSlice;
using engine::RenderTexture;
using engine::Sprite;
using engine::Surface;

namespace {

// Gives each test a fresh offscreen surface of 8 by 8 pixels. `app` is declared before `surface`,
// so it is set up first and is still there while the surface is destroyed.
class DrawingTest : public testing::Test {
protected:
    void SetUp() override {
        surface = Surface::create(Surface::Kind::offscreen, "", Size(8, 8));
        // A skip in SetUp() keeps the test body from running, so the bodies may use `surface`
        // without checking it.
        if (!surface) GTEST_SKIP() << "no EGL device on this machine";
    }

    // Draws one complete frame and returns it as text. A row takes nine characters, eight letters
    // and a line break, so row n starts at 9 * n. Rows count from the top while y counts from the
    // bottom: y = 0 is row 7, and substr(9 * 6) leaves the two lowest rows.
    std::string draw(Node* node, Rect viewport = Rect(0, 0, 8, 8)) {
        surface->beginFrame(viewport, Size(8, 8));
        node->visit();
        surface->endFrame();
        return sketch(*surface->capture());
    }

    AppBox app;
    std::unique_ptr<Surface> surface;
};

// Children are added in the order given, so with equal z orders a later one covers an earlier one.
Node* group(std::initializer_list<Node*> children) {
    Node* node = Node::create();
    for (Node* child : children) node->addChild(child);
    return node;
}

// With the default threshold of 1 the whole shape of the stencil counts, whatever its alpha; a
// lower threshold lets the alpha of its pixels decide. `inverted` shows the child outside the
// stencil instead.
ClippingNode* clip(Node* stencil, Node* child, float threshold = 1, bool inverted = false) {
    ClippingNode* node = ClippingNode::create(stencil);
    node->setAlphaThreshold(threshold);
    node->setInverted(inverted);
    node->addChild(child);
    return node;
}

// Puts the lower left corner of the picture at `corner`, so that texels fall exactly on pixels.
Sprite* pictureAt(const std::string& letters, Vec2 corner) {
    Sprite* sprite = Sprite::createWithTexture(textureOf(letters));
    sprite->setAnchorPoint({});
    sprite->setPosition(corner);
    return sprite;
}

const Rect kAll(0, 0, 8, 8);

}  // namespace

TEST_F(DrawingTest, PutsPicturesUprightAndInChildOrder) {
    Sprite* back = pictureAt("RG\nBW\n", Vec2(1, 1));
    Sprite* front = box(Color3B::yellow, Rect(2, 2, 3, 1));
    Node* scene = group({front, back});
    EXPECT_EQ(draw(scene),
              "........\n........\n........\n........\n........\n.RGYY...\n.BW.....\n........\n");
    // Both pictures cover column 2 of row 5. At first the later child wins and G shows there; with
    // the higher z order the yellow box comes last and turns it into Y.
    front->setLocalZOrder(1);
    EXPECT_EQ(draw(scene),
              "........\n........\n........\n........\n........\n.RYYY...\n.BW.....\n........\n");
    // The design area is shown whole; the rest of the window stays black.
    Sprite* all = box(Color3B::green, Rect(-5, -5, 20, 20));
    // The box reaches from -5 to 15, well past the design area, and may still colour just the
    // viewport's columns 2 to 5.
    EXPECT_EQ(draw(all, Rect(2, 0, 4, 8)),
              "..GGGG..\n..GGGG..\n..GGGG..\n..GGGG..\n..GGGG..\n..GGGG..\n..GGGG..\n..GGGG..\n");
}

// Frames lie side by side on a sheet; scaled and turned ones must not show a rim of their neighbours.
TEST_F(DrawingTest, KeepsNeighboursOnTheSheetOut) {
    Sprite* middle = Sprite::createWithTexture(textureOf("RGGB\nRGGB\n"), Rect(1, 0, 2, 2));
    middle->setPosition(4, 4);
    middle->setScale(3);
    // Two texels scaled by 3 around x = 4 fill columns 1 to 6. Smoothing that reached over the
    // frame's edge would mix in R or B and show as another letter in the outer columns.
    EXPECT_EQ(draw(middle).substr(9 * 3, 9), ".GGGGGG.\n");
    middle->setRotation(45);
    std::string seen = draw(middle);
    // Turned edges do not fall on whole pixels, so the test does not fix the shape but merely
    // demands that no colour except green turns up.
    EXPECT_EQ(seen.find_first_not_of(".G\n"), std::string::npos) << seen;

    // Around a frame with a rim nothing else is near, but a piece of it has neighbours all the same.
    engine::Texture* rimmed = textureOf("BGGRRB\nBGGRRB\n");
    // Columns 2 and 3 hold G and R, and columns 1 and 4 repeat them as the rim. The whole frame
    // may therefore blend G with R in its middle, hence the '?' among its allowed letters. The
    // piece that is just column 2 has R as its direct neighbour and must stay purely green.
    rimmed->addRimmedPart(Rect(2, 0, 2, 2));
    for (const auto& [part, letters] :
         {std::pair(Rect(2, 0, 2, 2), ".G?R\n"), std::pair(Rect(2, 0, 1, 2), ".G\n")}) {
        Sprite* frame = Sprite::createWithTexture(rimmed, part);
        frame->setPosition(4, 4);
        frame->setScale(3);
        seen = draw(frame);
        EXPECT_EQ(seen.find_first_not_of(letters), std::string::npos) << seen;
    }
}

// Sprites of one sheet are drawn together, and the one in its own size and colour must not decide for all.
TEST_F(DrawingTest, DrawsPlainAndChangedSpritesOfASheetTogether) {
    engine::Texture* sheet = textureOf("RWWB\nRWWB\n");
    auto part = [sheet](Vec2 corner) {
        Sprite* sprite = Sprite::createWithTexture(sheet, Rect(1, 0, 2, 2));
        sprite->setAnchorPoint({});
        sprite->setPosition(corner);
        return sprite;
    };
    Sprite* changed = part(Vec2(2, 0));
    changed->setScale(3);
    changed->setColor(Color3B::green);
    // The plain sprite fills columns 0 and 1 of the two top rows, the scaled one the 6 by 6 pixels
    // at the lower right. They do not overlap, so the picture has to be the same whichever of them
    // is drawn first.
    const std::string expected =
        "WW......\nWW......\n..GGGGGG\n..GGGGGG\n..GGGGGG\n..GGGGGG\n..GGGGGG\n..GGGGGG\n";
    Node* scene = group({part(Vec2(0, 6)), changed});
    EXPECT_EQ(draw(scene), expected);
    changed->setLocalZOrder(-1);
    EXPECT_EQ(draw(scene), expected);
}

TEST_F(DrawingTest, Blends) {
    // Lays `top` over a red left half and returns the top row: four letters over red, then four
    // over black.
    auto over = [&](Node* top) {
        return draw(group({box(Color3B::red, Rect(0, 0, 4, 8)), top})).substr(0, 8);
    };
    Sprite* green = box(Color3B::green, kAll);
    EXPECT_EQ(over(green), "GGGGGGGG");
    green->setBlendFunc(engine::BlendFunc::additive);
    // Adding green to red gives yellow on the left; over black the green stays as it is.
    EXPECT_EQ(over(green), "YYYYGGGG");
    green->setOpacity(0);
    EXPECT_EQ(over(green), "RRRR....");
    green->setBlendFunc(engine::BlendFunc::premultiplied);
    green->setOpacity(128);
    // Half of the green, 128, joins what is left of the red, 255 * (1 - 128 / 255) = 127. That mix
    // has no letter of its own, while over black it is the plain 'g'.
    EXPECT_EQ(over(green), "????gggg");
    // Opacity reaches all four channels of a premultiplied picture.
    Sprite* picture = pictureAt("W\n", Vec2());
    picture->setScale(8);
    picture->setColor(Color3B::green);
    picture->setOpacity(128);
    // Were the alpha left at 255, the red below would vanish and the left half would read 'g' as
    // well.
    EXPECT_EQ(over(picture), "????gggg");
}

// Blending is left out where a picture hides all that lies under it.
TEST_F(DrawingTest, OpaquePicturesStillFadeAndMayGetHoles) {
    Sprite* full = pictureAt("G\n", Vec2());
    full->setScale(3, 8);
    Sprite* faded = Sprite::createWithTexture(full->getTexture());
    faded->setAnchorPoint({});
    faded->setPosition(3, 0);
    faded->setScale(2, 8);
    faded->setOpacity(128);
    // `full` covers columns 0 to 2. `faded` shares its texture but not its opacity: in column 3 it
    // mixes with the red, in column 4 it lies on black. Treating the texture as opaque for both
    // would give G in these two columns.
    Node* scene = group({box(Color3B::red, Rect(0, 0, 4, 8)), full, faded});
    // The second frame makes sure that nothing remembered from the first changes the result.
    for (int frame = 0; frame < 2; ++frame) EXPECT_EQ(draw(scene).substr(0, 8), "GGG?g...");
    const std::uint8_t clear[4] = {};
    full->getTexture()->updateRegion(0, 0, 1, 1, clear);
    // The single texel is now transparent, so both sprites disappear. If the texture still counted
    // as opaque, columns 0 to 2 would turn black instead of showing the red.
    EXPECT_EQ(draw(scene).substr(0, 8), "RRRR....");
}

TEST_F(DrawingTest, ClipsByStencils) {
    auto line = [&](Node* node) { return draw(node).substr(0, 8); };
    auto fill = [] { return box(Color3B::red, kAll); };
    auto left = [](float width) { return box(Color3B::black, Rect(0, 0, width, 8)); };
    // Two opaque columns, three with alpha 128 and three empty ones, to tell the thresholds apart.
    Sprite* soft = pictureAt("WWbbb...\n", Vec2());
    soft->setScale(1, 8);
    Node* faded = engine::ColorLayer::create(engine::Color4B(), 3, 8);

    EXPECT_EQ(line(clip(left(3), fill())), "RRR.....");
    EXPECT_EQ(line(clip(left(3), fill(), 1, true)), "...RRRRR");
    EXPECT_EQ(line(clip(faded, fill())), "RRR.....");
    EXPECT_EQ(line(clip(soft, fill())), "RRRRRRRR");
    EXPECT_EQ(line(clip(soft, fill(), 0)), "RRRRR...");
    // 128 / 255 is about 0.502, so the soft columns pass a threshold of 0.5 and fail the 0.6
    // below, which leaves the two opaque ones.
    EXPECT_EQ(line(clip(soft, fill(), 0.5f)), "RRRRR...");
    EXPECT_EQ(line(clip(soft, fill(), 0.6f)), "RR......");
    EXPECT_EQ(line(clip(soft, fill(), 0.6f, true)), "..RRRRRR");
    // A stencil that draws nothing opens nothing, and having no stencil at all counts the same:
    // the child is hidden, not shown unclipped.
    EXPECT_EQ(line(clip(Node::create(), fill())), "........");
    EXPECT_EQ(line(clip(nullptr, fill())), "........");

    ClippingNode* moved = clip(left(3), fill());
    moved->setPositionX(4);
    // The stencil moves along with its clipping node: columns 0 to 2 become 4 to 6. Its own
    // position is added on top, which makes them 5 to 7.
    EXPECT_EQ(line(moved), "....RRR.");
    moved->getStencil()->setPositionX(1);
    EXPECT_EQ(line(moved), ".....RRR");
}

TEST_F(DrawingTest, NestedClipsIntersect) {
    // Five stencils, each open for one column less on either side in turn, and a rectangle within.
    Node* node = box(Color3B::red, kAll);
    ClippingRectangleNode* band = ClippingRectangleNode::create(Rect(0, 2, 8, 4));
    band->addChild(node);
    node = band;
    // The loop wraps from the inside outwards, and the box at column 3 is the tightest of the
    // three. With the box of width 7 around them, columns 3 to 6 stay open, and the band keeps
    // rows 2 to 5.
    for (float column : {1.0f, 2.0f, 3.0f}) node = clip(box(Color3B::white, Rect(column, 0, 8, 8)), node);
    node = clip(box(Color3B::white, Rect(0, 0, 7, 8)), node);
    // The inverted stencil cuts out column 5 for y from 0 to 2. Of these the band shows just y =
    // 2, which is row 5, where the '?' stands.
    node = clip(box(Color3B::white, Rect(5, 0, 1, 3)), node, 1, true);
    // The blue strip lies outside the clips and is drawn after them, so it comes out whole only if
    // the clipping has been fully undone.
    Node* scene = group({node, box(Color3B::blue, Rect(0, 0, 8, 1))});
    const char* expected = "........\n........\n...RRRR.\n...RRRR.\n...RRRR.\n...RR?R.\n........\nBBBBBBBB\n";
    std::string seen = draw(scene);
    std::string hole = expected;
    hole[hole.find('?')] = '.';
    EXPECT_EQ(seen, hole);

    // The same in a render texture, and while the frame itself is clipped.
    RenderTexture* picture = RenderTexture::create(8, 8);
    picture->begin();
    scene->visit();
    picture->end();
    EXPECT_EQ(sketch(*picture->newImage()), hole);

    // A stencil that is clipped itself.
    ClippingNode* inner = clip(box(Color3B::white, Rect(0, 0, 4, 8)), box(Color3B::white, Rect(2, 0, 6, 8)));
    // The inner node shows columns 2 and 3, where its own stencil and its child overlap, and
    // exactly these open the outer one.
    EXPECT_EQ(draw(clip(inner, box(Color3B::green, kAll))).substr(0, 8), "..GG....");
}

TEST_F(DrawingTest, ClippingRectanglesFollowScaleAndNotRotation) {
    ClippingRectangleNode* rect = ClippingRectangleNode::create(Rect(0, 0, 2, 2));
    rect->addChild(box(Color3B::red, Rect(-20, -20, 40, 40)));
    Node* parent = group({rect});
    parent->setScale(2, 1);
    parent->setPosition(2, 2);
    const char* expected = "........\n........\n........\n........\n..RRRR..\n..RRRR..\n........\n........\n";
    // The rectangle of 2 by 2 becomes 4 wide and 2 high at (2, 2), which is columns 2 to 5 in rows
    // 4 and 5.
    EXPECT_EQ(draw(parent), expected);
    rect->setRotation(30);
    rect->setScale(0.5f, 1);
    parent->setScale(2);
    // The widths multiply to 2 * 0.5 * 2 = 2, so columns 2 and 3 remain, with straight edges in
    // spite of the 30 degrees. The two rows below stay empty because the parent sits at y = 2.
    EXPECT_EQ(draw(parent).substr(9 * 5), "..RR....\n........\n........\n");
    rect->setClippingEnabled(false);
    // Unclipped, the large box covers the surface even when it is turned.
    EXPECT_EQ(draw(parent).find('.'), std::string::npos);
}

TEST_F(DrawingTest, NineSlicesKeepTheirCorners) {
    auto slice = [](Size size) {
        engine::Texture* texture = textureOf("RGR\nBWB\nRGR\n");
        NineSlice* node = NineSlice::createWithSpriteFrame(
            engine::SpriteFrame::createWithTexture(texture, Rect(0, 0, 3, 3)));
        node->setAnchorPoint({});
        node->setPreferredSize(size);
        return node;
    };
    std::string large = draw(slice(Size(8, 4)));
    // These are the top left, top right and bottom left pixels of the slice. The stretched parts
    // between them are left unchecked.
    EXPECT_EQ(large[9 * 4], 'R');
    EXPECT_EQ(large[9 * 4 + 7], 'R');
    EXPECT_EQ(large[9 * 7], 'R');
    // Smaller than both corners together: they shrink, and nothing is drawn inside out.
    EXPECT_EQ(draw(slice(Size(2, 2))).substr(9 * 5), "........\nRR......\nRR......\n");
    EXPECT_EQ(draw(slice(Size(1, 3))).substr(9 * 4, 9), "........\n");
    EXPECT_EQ(draw(slice(Size(0, 3))).find_first_not_of(".\n"), std::string::npos);
}

TEST_F(DrawingTest, RenderTexturesAreUprightAsNodes) {
    Sprite* source = pictureAt("RG\nBW\n", Vec2(0, 0));
    RenderTexture* picture = RenderTexture::create(2, 2);
    picture->begin();
    source->visit();
    picture->end();
    picture->setPosition(1, 1);
    Sprite* copy = Sprite::createWithTexture(picture->getSprite()->getTexture());
    // A plain sprite on the picture's texture shows it upside down, and a scale of -1 turns it
    // upright again. The picture used as a node corrects this itself.
    copy->setPosition(4, 1);
    Sprite* flipped = Sprite::createWithTexture(picture->getSprite()->getTexture());
    flipped->setPosition(7, 1);
    flipped->setScale(1, -1);
    EXPECT_EQ(draw(group({picture, copy, flipped})).substr(9 * 6), "RG.BW.RG\nBW.RG.BW\n");
    EXPECT_EQ(sketch(*picture->newImage()), "RG\nBW\n");

    // Drawn in the middle of a frame, as nodes do that refresh their picture in visit().
    surface->beginFrame(kAll, Size(8, 8));
    // Leaves just column 0 open. The picture's begin and end then interrupt the frame; afterwards
    // the surface and this clip must be in force again, or the second visit would paint column 1
    // or miss the screen.
    engine::Renderer::get().pushClipRect(Rect(0, 0, 1, 8));
    source->visit();
    picture->beginWithClear(0, 0, 1, 1);
    picture->end();
    source->visit();
    engine::Renderer::get().popClipRect();
    surface->endFrame();
    EXPECT_EQ(sketch(*surface->capture()).substr(9 * 6), "R.......\nB.......\n");
    // The clear filled both columns of the picture, so the clip of the frame does not reach into
    // it.
    EXPECT_EQ(sketch(*picture->newImage()), "BB\nBB\n");
}

// What decides a touch is drawn without GL, and still shows on screen.
TEST_F(DrawingTest, PicturesInMemoryAreTheSameWithAndWithoutADisplay) {
    RenderTexture* mask = RenderTexture::createInMemory(2, 2);
    mask->setPosition(1, 1);
    // The second round changes the picture after it has been shown once, so the display has to
    // take over the new pixels.
    for (const char* letters : {"RG\nBW\n", "GG\nRR\n"}) {
        mask->beginWithClear(0, 0, 0, 0);
        pictureAt(letters, Vec2())->visit();
        mask->end();
        EXPECT_EQ(sketch(*mask->newImage()), letters);
        std::string seen = draw(mask);
        EXPECT_EQ(seen.substr(9 * 6, 2) + "\n" + seen.substr(9 * 7, 2) + "\n", letters);
    }
}

TEST_F(DrawingTest, TexturesShowWhatIsWrittenLater) {
    engine::Texture* atlas = engine::Texture::create(3, 2);
    Sprite* sprite = Sprite::createWithTexture(atlas);
    sprite->setAnchorPoint({});
    EXPECT_EQ(draw(sprite).substr(9 * 6), "........\n........\n");
    // Regions count y from the top, so (1, 1) is the lower row of the atlas.
    atlas->updateRegion(1, 1, 1, 1, pictureOf("R\n")->getData().data());
    // The region is five wide, but only one column is left at x = 2. The G goes in, and the
    // surplus is dropped rather than wrapped into the next row.
    atlas->updateRegion(2, 0, 5, 1, pictureOf("GBBBB\n")->getData().data());
    EXPECT_EQ(draw(sprite).substr(9 * 6), "..G.....\n.R......\n");
}

TEST_F(DrawingTest, SurvivesANewDisplay) {
    Sprite* picture = pictureAt("RG\n", Vec2());
    RenderTexture* target = RenderTexture::create(2, 1);
    target->begin();
    picture->visit();
    target->end();
    std::string seen = draw(picture);
    // Destroyed before the next one is created, so for a moment there is no surface while the
    // texture and the target live on.
    surface.reset();
    surface = Surface::create(Surface::Kind::offscreen, "", Size(8, 8));
    EXPECT_EQ(draw(picture), seen);
    // The target is drawn anew before it is read; what it held before the change is not checked.
    target->begin();
    picture->visit();
    target->end();
    EXPECT_EQ(sketch(*target->newImage()), "RG\n");
}

TEST_F(DrawingTest, ProgramsUseTheirNodesOwnValues) {
    auto program = [](const std::string& name) {
        return engine::Program::createWithFiles("shaders/" + name + ".vsh", "shaders/" + name + ".fsh");
    };
    engine::Program* white = program("whiteAdd");
    Node* scene = Node::create();
    for (int i = 0; i < 3; ++i) {
        Sprite* sprite = box(Color3B::red, Rect(static_cast<float>(i) * 2, 0, 2, 8));
        sprite->setProgram(white);
        // One program serves the three sprites, yet each keeps its own rate: 0 leaves the red, 0.5
        // lies in between and 1 gives white. A value stored with the program alone would make them
        // look alike.
        sprite->setUniform("u_Rate", static_cast<float>(i) / 2);
        scene->addChild(sprite);
    }
    EXPECT_EQ(draw(scene).substr(0, 8), "RR??WW..");

    Sprite* grey = box(Color3B::white, kAll);
    grey->setProgram(program("glayscale"));
    EXPECT_EQ(draw(grey).substr(0, 8), "WWWWWWWW");

    Sprite* spiral =
        pictureAt("RRRRRRRR\nRRRRRRRR\nRRRRRRRR\nRRRRRRRR\nGGGGGGGG\nGGGGGGGG\nGGGGGGGG\nGGGGGGGG\n", {});
    spiral->setProgram(program("spiral"));
    spiral->setUniform("f_Radius", 100.0f);
    spiral->setUniform("f_SpiralStrength", engine::kPi);
    spiral->setUniform("v_Center", Vec2(0.5f, 0.5f));
    // Row 2 belongs to the red upper half of the picture and shows green from the lower half, so
    // the shader did move the texels.
    EXPECT_EQ(draw(spiral).substr(9 * 2, 9), "GGGGGGGG\n");

    app.write("bad.fsh", "void main() { nonsense }");
    Sprite* broken = box(Color3B::red, kAll);
    broken->setProgram(engine::Program::createWithFiles("shaders/spiral.vsh", app.dataFolder() + "bad.fsh"));
    // A program that does not compile must not lose the sprite: it is drawn in its usual colour,
    // and the log names the file.
    EXPECT_EQ(draw(broken).substr(0, 8), "RRRRRRRR");
    EXPECT_TRUE(AppBox::logged("bad.fsh"));
}

// Things nearer to the eye look larger; the plane of the screen keeps its pixels.
TEST_F(DrawingTest, ShowsDepthInPerspective) {
    engine::Renderer& renderer = engine::Renderer::get();
    Sprite* square = box(Color3B::red, Rect(3, 3, 2, 2));
    // Moves the square along z by a transform around it, so the node itself stays unchanged. It is
    // centred at (4, 4) and therefore grows evenly to all sides.
    auto pixelsAt = [&](float z) {
        surface->beginFrame(kAll, Size(8, 8));
        renderer.pushTransform(engine::Mat4::translation(0, 0, z));
        square->visit();
        renderer.popTransform();
        surface->endFrame();
        std::string seen = sketch(*surface->capture());
        return std::count(seen.begin(), seen.end(), 'R');
    };
    EXPECT_EQ(pixelsAt(0), 4);
    // The eye is 8 * 0.8660254, about 6.93, in front of the screen. Halfway there the 2 by 2
    // square looks twice as large and covers 4 by 4 = 16 pixels; at the eye itself nothing is left
    // to see.
    EXPECT_EQ(pixelsAt(8 * 0.8660254f / 2), 16);
    EXPECT_EQ(pixelsAt(8 * 0.8660254f), 0);
}
