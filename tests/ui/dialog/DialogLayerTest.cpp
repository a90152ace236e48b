/*
 * Opens message dialogs through their static show functions, then taps their buttons, presses the
 * back key or just lets time pass, and checks what comes back. The fixture's callback puts each
 * reported button number into one shared vector, and heard() empties it, so an expectation sees
 * only the answers since the one before. The scene has to be open before a dialog is shown, and
 * its child count tells whether the dialog has gone. The later tests look at the frame's size,
 * blocked touches, modality and single buttons.
 */
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "libs/Quorvane/View/Text/MultiColorLabel.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "platform/engine/drawing/NineSlice.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/text/Label.h"
#include "tests/support/AppBox.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;
using Type = DialogLayer::DialogType;

namespace {

class DialogLayerTest : public testing::Test {
protected:
    AppBox app;
    std::vector<int> answers;
    // The generic first parameter takes whatever dialog pointer the callback type passes. The
    // lambda writes into this fixture through its captured pointer, so it must not be called once
    // the fixture is gone.
    const DialogLayer::Callback hear = [this](auto*, int button) { answers.push_back(button); };

    // Both steps come before the first dialog: the loaders are initialised, and the scene is
    // opened so that the tests can count its children from zero.
    DialogLayerTest() {
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        app.scene();
    }
    // Lets one second pass first, so that a tap or a closing dialog has time to report. The
    // exchange hands the answers out and leaves an empty list, so a second call returns nothing
    // unless something new was answered.
    std::vector<int> heard() {
        app.stepSeconds(1);
        return std::exchange(answers, {});
    }
    // Searches depth first and looks at the root before its children. The first coloured label
    // found wins, and a tree without one gives null.
    static Node* findText(Node* root) {
        if (dynamic_cast<Quorvane::MultiColorLabel*>(root)) return root;
        for (Node* child : root->getChildren()) {
            if (Node* found = findText(child)) return found;
        }
        return nullptr;
    }
    static Node* find(DialogLayer* dialog, const char* name) { return AppBox::find(dialog, name); }
};

}  // namespace

// A tap closes the dialog, so each button is tried on a dialog of its own, and one more is opened
// for the back key. The node names don't tell the place: for CancelOK, btnRight2 has to stand to
// the left of btnLeft2, yet it still reports 100 and btnLeft2 still reports 101.
TEST_F(DialogLayerTest, EachTypeReportsItsButtons) {
    struct {
        Type type;
        std::vector<std::pair<const char*, int>> buttons;  // from the left
        // The number reported for the back key. It can equal a button's own number, as 100 does
        // for OKCancel, be one that no button has, as 901 does for OneButton, or be -1.
        int dismissal;
    } cases[] = {
        {Type::ZeroButton, {}, -1},
        {Type::OneButton, {{"btnCenter1", 900}}, 901},
        {Type::TwoButton, {{"btnLeft2", 900}, {"btnRight2", 901}}, 902},
        {Type::ThreeButton, {{"btnLeft3", 900}, {"btnCenter3", 901}, {"btnRight3", 902}}, -1},
        {Type::OK, {{"btnCenter1", 101}}, 100},
        {Type::OKCancel, {{"btnLeft2", 101}, {"btnRight2", 100}}, 100},
        {Type::YesNo, {{"btnLeft2", 201}, {"btnRight2", 200}}, 200},
        {Type::CancelOK, {{"btnRight2", 100}, {"btnLeft2", 101}}, -1},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(static_cast<int>(c.type));
        auto show = [&] {
            DialogLayer* dialog = DialogLayer::showDialog("Well?", c.type, "a", "b", "c", hear);
            app.stepSeconds(1);
            return dialog;
        };
        float x = 0;
        for (const auto& [name, id] : c.buttons) {
            DialogLayer* dialog = show();
            Node* button = find(dialog, name);
            // Each button must begin further right than the last one, which proves the order in
            // the table. The two positions come from two dialogs shown one after the other, so
            // they are compared in world space.
            EXPECT_GT(button->convertToWorldSpace(Vec2()).x, x);
            x = button->convertToWorldSpace(Vec2()).x;
            app.tap(button);
            EXPECT_THAT(heard(), ElementsAre(id)) << name;
            EXPECT_EQ(app.scene()->getChildrenCount(), 0);
        }
        // The reference keeps the dialog alive after it has closed and left the scene, because
        // isCanceled() is read only after heard() has let a second pass.
        RefPtr<DialogLayer> dialog = show();
        dialog->onKeyReleased(engine::KeyCode::back, nullptr);
        EXPECT_THAT(heard(), ElementsAre(c.dismissal));
        EXPECT_TRUE(dialog->isCanceled());
    }
}

TEST_F(DialogLayerTest, OneAnswerCounts) {
    // Records 1 for whichever button was pushed, so the test counts answers and not their kind.
    // The vector belongs to the fixture and can still be read after the owner is destroyed.
    struct Owner : Ref {
        std::vector<int>* answers;
        void answered(Quorvane::DialogLayerBase*, DialogLayer::ButtonID) { answers->push_back(1); }
    };
    RefPtr<Owner> owner = RefPtr<Owner>::adopt(new Owner);
    owner->answers = &answers;
    auto* dialog = DialogLayer::showYesNoDialog("Sell?", {owner.get(), &Owner::answered});
    app.stepSeconds(1);
    dialog->pushButtonToClose(DialogLayer::Yes);
    // The dialog has already been answered, so the back key must neither add a second answer nor
    // turn the Yes into a cancellation.
    dialog->onKeyReleased(engine::KeyCode::back, nullptr);
    EXPECT_FALSE(dialog->isCanceled());
    EXPECT_THAT(heard(), ElementsAre(1));

    dialog = DialogLayer::showYesNoDialog("Sell?", {owner.get(), &Owner::answered});
    // This drops the test's reference while the dialog still has the owner as its target. No
    // answer may arrive, which also shows that the dialog doesn't keep its target alive.
    owner = nullptr;  // its screen has closed
    dialog->pushButtonToClose(DialogLayer::Yes);
    EXPECT_THAT(heard(), IsEmpty());

    dialog = DialogLayer::showOKDialog("Read on", hear);
    dialog->setBackKeyEnabled(false);
    dialog->onKeyReleased(engine::KeyCode::back, nullptr);
    EXPECT_THAT(heard(), IsEmpty());
}

// Nobody touches this dialog. It is still a child of the scene after 1 second and gone after 1.2,
// so it has to close between the two.
TEST_F(DialogLayerTest, ClosesByItself) {
    DialogLayer::showZeroButtonDialog("Saved", nullptr, true, true);
    app.stepSeconds(1);
    EXPECT_EQ(app.scene()->getChildrenCount(), 1);
    app.stepSeconds(0.2f);
    EXPECT_EQ(app.scene()->getChildrenCount(), 0);
}

TEST_F(DialogLayerTest, GrowsWithItsMessage) {
    auto* dialog = DialogLayer::showOKDialog("Short", nullptr, nullptr, false);
    Node *frame = find(dialog, "frame"), *contents = find(dialog, "contents");
    EXPECT_EQ(frame->getContentSize(), Size(528, 370));
    EXPECT_EQ(contents->getContentSize(), Size(440, 112));

    std::string lines = "1\n2\n3\n4\n5\n6\n7";
    dialog->setMessage(lines);
    const float taller = frame->getContentSize().height;
    EXPECT_GT(taller, 400);
    // The same message again must give the same height. If growth were added to the present size
    // and not worked out afresh, the frame would get taller with each call.
    dialog->setMessage(lines);
    EXPECT_EQ(frame->getContentSize().height, taller);

    // Thirty long lines push the frame past its usual width of 528, while the height stops at 650.
    // The text is then taller than its room, so the checks below look at which part of it shows.
    for (int i = 0; i < 30; ++i) lines += "\nA line that is too wide for the usual size of a dialog";
    dialog->setMessage(lines);
    EXPECT_GT(frame->getContentSize().width, 528);
    EXPECT_EQ(frame->getContentSize().height, 650);
    // Its beginning shows, right below the top of its room.
    Node* text = findText(dialog);
    // The content size, used as a point in the label's own space, is its top right corner, so this
    // is the height of the text's upper edge in the world.
    const float top = text->convertToWorldSpace(Vec2(text->getContentSize())).y;
    EXPECT_NEAR(top, contents->convertToWorldSpace(Vec2(contents->getContentSize())).y, 0.01f);
    // A short message brings back exactly the first size, so neither the width nor the height
    // keeps what the long text needed.
    dialog->setMessage("Short");
    EXPECT_EQ(frame->getContentSize(), Size(528, 370));
}

TEST_F(DialogLayerTest, WorksWhileTouchesAreBlocked) {
    TouchInterceptor::beginIntercept();
    auto* dialog = DialogLayer::showOKDialog("Maintenance", hear);
    // One less than the interceptor's priority puts the dialog ahead of it, so the tap gets
    // through although touches are blocked.
    dialog->setFixedPriority(TouchInterceptor::getPriority() - 1);
    app.stepSeconds(1);
    app.tap(find(dialog, "btnCenter1"));
    EXPECT_THAT(heard(), ElementsAre(101));
    // The interception is switched by static calls and belongs to no object here, so it has to be
    // ended by hand or it would go on after this test.
    TouchInterceptor::endIntercept();
}

TEST_F(DialogLayerTest, ModalOrNot) {
    int below = 0;
    auto* listener = engine::TouchListener::create();
    // Counts the touch and claims it in one expression: the raised counter is above zero, so the
    // result is true.
    listener->onTouchBegan = [&](Touch*, Event*) { return ++below > 0; };
    app.scene()->getEventDispatcher()->addListener(listener, app.scene());
    auto* dialog = DialogLayer::showOKDialog("Look around", nullptr);
    app.stepSeconds(1);
    // The order covers switching modality off, setting the same value twice and switching it on
    // again. A repeated false must still let exactly one touch through.
    for (bool modal : {true, false, false, true}) {
        dialog->setModal(modal);
        below = 0;
        app.tap(Vec2(20, 20));
        EXPECT_EQ(below, modal ? 0 : 1);
    }
}

TEST_F(DialogLayerTest, ButtonsTakePicturesAndRest) {
    auto* dialog = DialogLayer::showOKCancelDialog("Pay?", hear);
    app.stepSeconds(1);
    // Number 1 of an OKCancel dialog is btnLeft2, as the tap and the coin's parent below show.
    // Number 2 is refused, and so is number 0 of a dialog without buttons; the refused calls leave
    // the coin where it was.
    dialog->setButtonEnabled(Type::OKCancel, 1, false);
    app.tap(find(dialog, "btnLeft2"));
    EXPECT_THAT(heard(), IsEmpty());
    auto* coin = engine::Sprite::create("00_common/ico_bit.png");
    EXPECT_TRUE(dialog->setSpriteButton(Type::OKCancel, 1, coin));
    EXPECT_FALSE(dialog->setSpriteButton(Type::OKCancel, 2, coin));
    EXPECT_FALSE(dialog->setSpriteButton(Type::ZeroButton, 0, coin));
    EXPECT_EQ(coin->getParent(), find(dialog, "btnLeft2"));
    EXPECT_FALSE(find(dialog, "labLeftBtn2")->isVisible());

    // The first dialog is still open, so this one comes up over it. The single 900 shows that the
    // tap reached the upper one alone.
    dialog = DialogLayer::showCustomButtonDialog("Go", "00_common/ico_bit.png", hear);
    app.stepSeconds(1);
    app.tap(find(dialog, "btnCenter1"));
    EXPECT_THAT(heard(), ElementsAre(900));
}
