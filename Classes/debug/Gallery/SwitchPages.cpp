// What can be on or off.
#include "Classes/View/Dialog/TextBoxDialogLayer.h"
#include "Classes/View/Widget/Button/CheckBox.h"
#include "Classes/View/Widget/Button/ToggleButton.h"
#include "Classes/View/Widget/Button/ToggleLabelButton.h"
#include "Classes/debug/Gallery/GalleryPage.h"
#include "platform/engine/drawing/NineSlice.h"
#include "platform/engine/drawing/Sprite.h"

using engine::Sprite;
using Say = GalleryPage::Say;

namespace {

Node* makeSwitches(const Say& say) {
    const Size kChip(240, 80), kBox(165, 65);
    auto* page = Node::create();
    // Sets the place itself, so whatever position a control had before is overwritten.
    const auto add = [page](Node* control, float x, float y) {
        control->setPosition(x, y);
        page->addChild(control);
    };
    // A function and not one shared sprite, because a node can have only one parent and each
    // control needs a picture of its own.
    const auto picture = [] { return Sprite::create("00_common/ico_bit.png"); };

    auto* card = engine::NineSlice::create("00_common/card_Still.png");
    card->setPreferredSize(Size(608, 820));
    add(card, 320, 600);
    ToggleButton* slider = ToggleButton::create();
    add(slider, 170, 920);
    ToggleButton* still = ToggleButton::create();
    // Switched off first and then disabled, to show the slider off and out of use.
    still->setOn(false);
    still->setEnabled(false);
    add(still, 470, 920);

    float y = 780;
    // The chips stand at 780, 670 and 560. That leaves y at 450 for the grey one, level with the
    // disabled box on the right.
    for (ToggleLabelButton* chip :
         {ToggleLabelButton::create("A chip", kChip), ToggleLabelButton::create(picture(), kChip),
          ToggleLabelButton::create(picture(), "With an icon", kChip)}) {
        // One function serves all three chips, as it is handed the one that was tapped and asks it
        // for its state.
        chip->setCallback(
            [say](ToggleLabelButton* tapped) { say(tapped->isOn() ? "It is on" : "It is off"); });
        add(chip, 170, y);
        y -= 110;
    }
    ToggleLabelButton* grey = ToggleLabelButton::create("Not now", kChip);
    grey->setEnabled(false);
    add(grey, 170, y);

    y = 780;
    for (CheckBox* box : {CheckBox::create("A box", kBox, 22), CheckBox::create(picture(), kBox)}) {
        box->setCallback(
            [say](CheckBox* tapped) { say(tapped->isOn() ? "It is ticked" : "It isn't ticked"); });
        add(box, 470, y);
        y -= 110;
    }
    CheckBox* plain = CheckBox::create("Without a plate", Size(260, 65), 22);
    // This box is wider than the others, 260 against 165, and shows its text with no plate behind
    // it.
    plain->setBackground(false);
    add(plain, 470, y);
    CheckBox* off = CheckBox::create("Not now", kBox, 22);
    off->setEnabled(false);
    add(off, 470, y - 110);

    // The empty position is only there to fill the argument, as add puts the button at 320, 260.
    add(gallery::makeButton("A name", Vec2(),
                            [say] {
                                // The button and the dialog's answer each hold a copy of say,
                                // since both are used after makeSwitches has returned. Any answer
                                // other than OK counts as cancelled, and the text is then left
                                // out.
                                TextBoxDialogLayer::showDialogWithCaption(
                                    "What is it to be called?", "A name",
                                    [say](auto*, int button, const std::string& text) {
                                        say(button == DialogLayer::OK ? "Named " + text : "Cancelled");
                                    },
                                    engine::Color4B(255, 255, 255, 204));
                            }),
        320, 260);
    return page;
}

GalleryPage switches("Switches", makeSwitches);

}  // namespace
