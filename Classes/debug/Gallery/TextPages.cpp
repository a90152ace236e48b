// Texts with markup, and texts too long for their place.
#include "Classes/debug/Gallery/GalleryPage.h"
#include "libs/Quorvane/View/LabelFactory.h"
#include "libs/Quorvane/View/Text/MarqueeLabel.h"
#include "libs/Quorvane/View/Text/MultiColorLabel.h"
#include "platform/engine/base/Make.h"

using Quorvane::LabelFactory;
using Quorvane::MarqueeLabel;
using Quorvane::MarqueeMode;
using Quorvane::MultiColorLabel;

namespace {

GalleryPage richText("Rich text", [](const GalleryPage::Say&) {
    Node* page = Node::create();
    // The factory makes this label in one call, with 32 for text that names no size of its own;
    // the "3" asks for 44. The line break is written into the text.
    MultiColorLabel* lines = LabelFactory::createWithColor(
        "Use <font color=\"#FFD62C\" size=\"44\">3</font> keys <img src=\"debug/mark_fire.png\"/> to open\n"
        "the <font color=\"#FF6A5A\" outline_color=\"#FFFFFF\" outline_size=\"2\">red chest</font>",
        32);
    lines->setPosition(320, 880);
    page->addChild(lines);

    auto* story = engine::make<MultiColorLabel>();
    story->setDefaultSize(30);
    // Only the width is fixed. A height of 0 sets no limit, so the text can take as many lines as
    // it needs. Size, width and alignment are set before the text that they apply to.
    story->setDimensions(520, 0);
    story->setHorizontalAlignment(engine::HAlign::left);
    story->setString(
        "Words wrap in a box of 520 points. <font color=\"#7FD4FF\">The island lies to the north, </font>and "
        "whoever goes there should take <font color=\"#9BE37A\">a warm coat</font> and enough to eat.");
    story->setPosition(320, 560);
    page->addChild(story);
    // The button and the story are children of the same page, so the pointer holds while the
    // button can be tapped.
    page->addChild(gallery::makeButton("Tell it", Vec2(320, 260), [=] { story->showWithAnimation(0.08f); }));
    return page;
});

GalleryPage marquee("Marquee", [](const GalleryPage::Say&) {
    Node* page = Node::create();
    const char* news = "News from the harbour: three ships came in tonight, and one of them brought a dragon";
    float y = 880;
    // The two modes that depend on length get the long text, where one moves and the other stays.
    // Always gets a text that would fit, to show that it moves all the same.
    for (MarqueeMode mode : {MarqueeMode::WhenOverflowing, MarqueeMode::Never, MarqueeMode::Always}) {
        MarqueeLabel* label = LabelFactory::createMarqueeLabel(
            mode == MarqueeMode::Always ? "Short, but on its way" : news, 32);
        Node* plate = gallery::makePlate("", Size(520, 60), 0);
        plate->setPosition(320, y);
        // Added before the label, so that it is drawn beneath it.
        page->addChild(plate);
        // The label is 20 narrower and 10 lower than its plate, so moving text stays inside the
        // plate's edge.
        label->setContentSize(Size(500, 50));
        label->setMarqueeMode(mode);
        label->setPosition(320, y);
        page->addChild(label);
        y -= 140;
    }
    engine::Label* rimmed = LabelFactory::create("With a rim", 60);
    LabelFactory::enableOutline(rimmed, engine::Color4B(200, 60, 60, 255), 4);
    rimmed->setPosition(320, 380);
    page->addChild(rimmed);
    return page;
});

}  // namespace
