// Labels of every kind beside each other; the boxes behind them are their measured sizes.
#include "Classes/debug/ShowcaseScene.h"
#include "platform/engine/Names.h"
#include "platform/engine/node/Layer.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/text/Label.h"

using engine::Color3B;
using engine::Color4B;
using engine::ColorLayer;
using engine::HAlign;
using engine::Label;
using engine::VAlign;

namespace {

const Color4B kNavy(40, 50, 100, 255);

// x and top name the upper left corner. The box is placed by its lower left corner, hence the
// subtraction, while the label is anchored at its top. The size is read once, so anything that
// changes a label's measure must be set before this call. The box is added first to lie behind the
// letters.
void show(Node* parent, Label* label, float x, float top) {
    Size size = label->getContentSize();
    auto* box = ColorLayer::create(Color4B(255, 255, 255, 28), size.width, size.height);
    box->setPosition(x, top - size.height);
    parent->addChild(box);
    label->setAnchorPoint(Vec2(0, 1));
    label->setPosition(x, top);
    parent->addChild(label);
}

// As the game outlines its labels: letters a tenth closer, lines as high as the letters.
Label* outlined(const std::string& text, float size, const Color4B& rim, int width) {
    Label* label = Label::createWithTTF({"", size}, text);
    label->enableOutline(rim, width);
    // Both follow from the size: at 36 the letters move 3.6 closer and a line is 36 high.
    label->setAdditionalKerning(-size / 10);
    label->setLineHeight(size);
    return label;
}

Scene* makeTextScene() {
    Scene* scene = Scene::create();
    scene->addChild(ColorLayer::create(Color4B(52, 60, 84, 255)));

    float top = 1110;
    for (float size : {14.0f, 18.0f, 22.0f, 28.0f, 36.0f}) {
        show(scene,
             Label::createWithSystemFont("Lv.99 ATK 12,345 日本語の文字 한국어 ที่นี่ป่า ★♪", "arial", size), 20,
             top);
        // Each step leaves room for the size just shown: 14 takes 24.8, so the next label starts
        // at 1085.2. After all five, top is about 928, just above the next block at 920.
        top -= size * 1.2f + 8;
    }

    top = 920;
    const std::string story =
        "「冒険の始まり」まで、あと少し。HPが100％になると、パーティのリーダーがスキルを使えます。"
        "Words stay whole when a line ends.";
    for (HAlign align : {HAlign::left, HAlign::center, HAlign::right}) {
        // The enumerator's number picks the column. With 0, 1 and 2 the labels start at 20, 224
        // and 428, and their width of 192 leaves gaps of 12.
        float x = 20 + 204 * static_cast<float>(align);
        show(scene, Label::createWithSystemFont(story, "", 18, Size(192, 0), align), x, top);
    }
    top = 660;
    for (VAlign align : {VAlign::top, VAlign::center, VAlign::bottom}) {
        float x = 20 + 204 * static_cast<float>(align);
        // The height is fixed at 100, more than three lines of this size need, so the vertical
        // alignment has room to show.
        show(scene,
             Label::createWithSystemFont("top\nmiddle or\nbottom", "", 18, Size(192, 100), HAlign::center,
                                         align),
             x, top);
    }

    top = 540;
    show(scene, outlined("QUEST CLEAR! 討伐成功", 36, kNavy, 3), 20, top);
    Label* gold = outlined("Outline 2, golden letters", 26, Color4B::black, 2);
    gold->setTextColor(Color4B(255, 214, 80, 255));
    show(scene, gold, 20, top - 56);
    Label* tinted = outlined("Node in red", 26, Color4B::white, 2);
    // Letters and node each get a colour of their own, to show how the two act together on the
    // letters and the white rim.
    tinted->setTextColor(Color4B::yellow);
    tinted->setColor(Color3B(255, 120, 120));
    show(scene, tinted, 360, top - 56);
    Label* faint = outlined("Half seen", 26, kNavy, 2);
    // 128 of 255 is about half, for the letters and the rim alike.
    faint->setOpacity(128);
    show(scene, faint, 500, top - 56);

    top = 430;
    float x = 20;
    for (float kerning : {-3.0f, 0.0f, 6.0f}) {
        Label* label = Label::createWithTTF("Kerning", "", 30);
        // Set before the width is read below, as kerning changes it; the next label then starts 30
        // beyond the measured end of this one.
        label->setAdditionalKerning(kerning);
        show(scene, label, x, top);
        x += label->getContentSize().width + 30;
    }

    top = 370;
    show(scene, Label::createWithBMFont("debug/damage.fnt", "12,345  x3"), 20, top);
    show(scene, Label::createWithBMFont("debug/missing.fnt", "No such font"), 360, top);

    // Added directly and not through show, whose upright box would not fit a turned and enlarged
    // label, and which would also move its anchor and position.
    Label* turned = Label::createWithSystemFont("Turned and larger 回転", "", 24);
    turned->setPosition(320, 220);
    turned->setRotation(-12);
    turned->setScale(1.6f);
    scene->addChild(turned);
    return scene;
}

ShowcaseScene text("text", "Labels in all fonts, wrapped, aligned, outlined and turned", makeTextScene);

}  // namespace
