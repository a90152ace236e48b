/*
 * Shows the words of a lesson in two kinds of dialog. `sayInLesson` looks up a localized text and
 * opens the tutorial's text box, with the next step tied to the life of the screen. `congratulate`
 * stacks a label on a picture and puts both into a dialog with one button.
 */
#include "Classes/View/Guide/LessonWords.h"

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Guide/TutorialDialogLayer.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/LabelFactory.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/text/Label.h"

#include <algorithm>
#include <utility>

using Quorvane::Localized;

void sayInLesson(Node* screen, const std::string& section, const LessonWords& words,
                 std::function<void()> then) {
    // Without a key the next step runs at once, inside this call.
    if (!words.key) return then();
    const std::function<void()> read = engine::whileAlive(screen, std::move(then));
    const std::string picture = words.picture;
    auto* dialog = TutorialDialogLayer::showDialog(
        Localized::textOf(section, words.key),
        picture.empty() ? "" : "10_tutorial/Forced_tutorial/" + picture + ".png", read, {0, 0, 0, 0});
    if (!dialog) return read();
    dialog->setDisplayFrame(words.hasFrame);
}

DialogLayer* congratulate(const std::string& words, const std::string& picture,
                          std::function<void()> closed) {
    constexpr float kMargin = 50, kWidth = 480;
    auto* label = Quorvane::LabelFactory::create(words, 24);
    label->setTextColor(engine::Color4B(8, 154, 255, 255));
    // The width is fixed and the height 0 leaves it to the text, so the size may be read only
    // after this.
    label->setDimensions(kWidth, 0);
    label->setAlignment(engine::HAlign::center);
    // The margin is shared by both sides of the words, 25 above and 25 below, because the label is
    // centred in this height.
    const Size wordsSize = label->getContentSize() + Size(0, kMargin);
    auto* sprite = engine::Sprite::create(picture);
    // A picture that can't be loaded takes no room, and the words stand alone.
    const Size pictureSize = sprite ? sprite->getContentSize() : Size();
    auto* content = Node::create();
    // The y axis points up, so the words lie above the picture. With a picture of 300 x 200 and a
    // label of 480 x 60, the content is 480 x 310, the label's middle is at (240, 255) and the
    // picture's at (240, 100).
    content->setContentSize(
        Size(std::max(wordsSize.width, pictureSize.width), pictureSize.height + wordsSize.height));
    const float middle = content->getContentSize().width / 2;
    label->setPosition(middle, pictureSize.height + wordsSize.height / 2);
    content->addChild(label);
    if (sprite) {
        sprite->setPosition(middle, pictureSize.height / 2);
        content->addChild(sprite);
    }
    auto* dialog = DialogLayer::showOneButtonDialog("", Localized::textOf("MissionView", "DETAIL_CLOSE"),
                                                    [closed = std::move(closed)](auto*, auto) {
                                                        if (closed) closed();
                                                    });
    if (dialog) dialog->setContent(content);
    return dialog;
}
