// The common dialog in all its kinds.
#include "Classes/View/Battle/AutomaticallyLoopDialogLayer.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/debug/Gallery/GalleryPage.h"
#include "platform/engine/drawing/Sprite.h"

namespace {

// Colour, size, picture and line break, tried together in one text.
const char* const kStory =
    "The <font color=\"red\">Ember Dragon</font> has woken!\nIt takes <font color=\"blue\" "
    "size=\"30\">5</font> "
    "<img src=\"00_common/ico_bit.png\"/> to enter its cave.";

GalleryPage dialogs("Dialogs", [](const GalleryPage::Say& say) {
    Node* page = Node::create();
    // Goes to the dialogs with buttons; it ignores the dialog and reports the number of the
    // button. say is copied, since the dialogs open long after this function has returned.
    auto hear = [say](auto*, int button) { say("Answer: " + std::to_string(button)); };
    std::string letter = kStory;
    for (int i = 1; i <= 24; ++i)
        letter += "\n" + std::to_string(i) + ". A line of a letter that is too long for its frame";
    // The functions copy what they use, for they run when a button is tapped. makeButton takes its
    // own copy of each, as the array goes with this function, and the dialog that they return is
    // dropped.
    struct {
        const char* name;
        std::function<DialogLayer*()> show;
    } rows[] = {
        {"OK", [=] { return DialogLayer::showOKDialog(kStory, hear, page); }},
        {"Yes, no", [=] { return DialogLayer::showYesNoDialog("Sell this unit?", hear, page); }},
        {"Cancel, OK", [=] { return DialogLayer::showCancelOKDialog("Leave the battle?", hear, page); }},
        {"Three",
         [=] {
             return DialogLayer::showThreeButtonDialog("Where to?", "Quests", "Shop", "Stay", hear, page);
         }},
        {"Long", [=] { return DialogLayer::showOKDialog(letter, hear, page); }},
        {"By itself", [=] { return DialogLayer::showZeroButtonDialog("Saved", page, true, true); }},
        {"Header",
         [=] {
             // Header and close button are switched on after the dialog is made, through the
             // pointer that comes back.
             DialogLayer* dialog = DialogLayer::showOKDialog("With a header and a close button", hear, page);
             dialog->setHeaderTitle("A new quest");
             dialog->setHeaderVisible(true);
             dialog->setCloseButtonVisible(true);
             return dialog;
         }},
        {"A loop",
         [=] {
             return AutomaticallyLoopDialogLayer::showOKCancelDialog(page, DialogLayer::Callback(hear), true);
         }},
        {"Picture",
         [=] {
             DialogLayer* dialog = DialogLayer::showOKDialog("", hear, page);
             dialog->setContent(engine::Sprite::create("debug/hero_2.png"));
             return dialog;
         }},
    };
    Vec2 place(170, 940);
    for (const auto& row : rows) {
        page->addChild(gallery::makeButton(row.name, place, row.show));
        // Two columns: from x 170 to 470 on the same line, then back to 170 and 110 lower. The
        // ninth button ends up alone at (170, 500).
        place = place.x < 200 ? Vec2(470, place.y) : Vec2(170, place.y - 110);
    }
    return page;
});

}  // namespace
