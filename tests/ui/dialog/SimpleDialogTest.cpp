/*
 * Checks the simpler dialog, built in code with a requested size and a text, and a layer that lays
 * itself out for the window's shape. Owner stands for the screen that asked and collects the
 * button numbers, while Probe opens up the dialog's inner sizes and buttons for reading. The tests
 * go from the size through the answers to the layout.
 */
#include "libs/Quorvane/View/Button.h"
#include "libs/Quorvane/View/Dialog/SimpleDialogLayerBase.h"
#include "libs/Quorvane/View/LayerBase.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/node/Scene.h"
#include "tests/support/AppBox.h"

#include <gmock/gmock.h>

using Quorvane::Button;
using Quorvane::DialogLayerBase;
using Quorvane::SimpleDialogLayerBase;
using testing::ElementsAre;

namespace {

struct Owner : Ref {
    std::vector<int> answers;
    void answered(DialogLayerBase*, DialogLayerBase::ButtonID button) { answers.push_back(button); }
    // The cast turns a member of Owner into the member type that the dialog calls through. The
    // call is valid only if the target passed along with it really is an Owner.
    static DialogLayerBase::Selector selector() {
        return static_cast<DialogLayerBase::Selector>(&Owner::answered);
    }
};

// The using declarations only make inherited members public for the tests; nothing in the
// behaviour is replaced.
struct Probe : SimpleDialogLayerBase {
    using SimpleDialogLayerBase::buttons;
    using SimpleDialogLayerBase::buttonsLayer;
    using SimpleDialogLayerBase::dialogSize;
    using SimpleDialogLayerBase::textSize;
};

}  // namespace

// An empty request gives 500 by 350, and a given one is taken as it is. The text gets what is left
// after 60 across and 150 down, so 500 by 350 leaves 440 by 200. Eleven lines don't fit into that,
// and the dialog must grow in height but not in width.
TEST(SimpleDialogTest, TakesItsSizeFromTheText) {
    AppBox app;
    struct {
        Size requested;
        const char* text;
        float height;  // 0: grows with the text
    } cases[] = {
        {{}, "Short", 350}, {{400, 500}, "Short", 500}, {{}, "1\n2\n3\n4\n5\n6\n7\n8\n9\n10\n11", 0}};
    for (const auto& c : cases) {
        auto* dialog = engine::make<Probe>(c.requested, c.text, nullptr, nullptr);
        if (c.height > 0)
            EXPECT_EQ(dialog->dialogSize.height, c.height);
        else
            EXPECT_GT(dialog->dialogSize.height, 350);
        EXPECT_EQ(dialog->dialogSize.width, c.requested.width > 0 ? 400 : 500);
        EXPECT_FLOAT_EQ(dialog->textSize.height, dialog->dialogSize.height - 150);
        EXPECT_FLOAT_EQ(dialog->textSize.width, dialog->dialogSize.width - 60);
    }
}

TEST(SimpleDialogTest, ReportsButtonsAndTheBackKey) {
    AppBox app;
    app.scene();
    Owner owner;
    auto back = [&](SimpleDialogLayerBase* dialog) { dialog->onKeyReleased(engine::KeyCode::back, nullptr); };
    back(SimpleDialogLayerBase::showOKDialog({}, "?", &owner, Owner::selector()));
    back(SimpleDialogLayerBase::showOKCancelDialog({}, "?", &owner, Owner::selector()));
    back(SimpleDialogLayerBase::showYesNoDialog({}, "?", &owner, Owner::selector()));
    // Checked before a frame has run, so the back key has to report within the call itself. The OK
    // dialog gives 101, the same number as its button, while the other two give their Cancel and
    // No numbers. One step later they have left the scene.
    EXPECT_THAT(owner.answers, ElementsAre(101, 100, 200));
    app.step();
    EXPECT_EQ(app.scene()->getChildrenCount(), 0);

    // A button that takes another one's place counts alone.
    auto* dialog = engine::make<Probe>(Size(), "?", &owner, Owner::selector());
    // Both buttons carry the same number, so the second replaces the first. If the old one still
    // counted, there would be two of them and the remaining one would not stand at 0, the middle.
    for (const char* text : {"Go", "Go on"}) dialog->addButton(text, "", DialogLayerBase::OK);
    dialog->show();
    ASSERT_EQ(dialog->buttons.size(), 1u);
    EXPECT_EQ(dialog->buttons.front()->getPositionX(), 0);
    app.tap(dialog->buttons.front());
    EXPECT_EQ(owner.answers.back(), 101);
}

// Two letters are expected: one layout without being asked and one for the orientation event. The
// application is made anew in each round because the window's size is given to its constructor.
TEST(LayerBaseTest, LaysItselfOutForTheWindow) {
    struct Board : Quorvane::LayerBase {
        std::string log;
        void setPortraitLayout() override { log += 'p'; }
        void setLandscapeLayout() override { log += 'l'; }
    };
    for (bool upright : {true, false}) {
        AppBox app(upright ? Size(640, 1136) : Size(1136, 640));
        Board* board = engine::make<Board>();
        app.scene()->addChild(board);
        app.scene()->getEventDispatcher()->dispatchCustomEvent("NOTICE_ORIENTATION_CHANGED");
        app.step();
        EXPECT_EQ(board->log, upright ? "pp" : "ll");
    }
}
