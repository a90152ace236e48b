/*
 * Drives a text box as a player would, with taps, typed text, editing keys and the clipboard, and
 * checks the text it holds and the calls its delegate gets. The fixture is that delegate: each
 * call is written to a shared log in the order of arrival and then passed to a hook, through which
 * a test can act while the box is still in the middle of telling. Input goes through global
 * functions to whichever box is being edited, followed by a step of the app, and taking the log
 * empties it for the next check.
 */
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/widget/EditBox.h"
#include "platform/engine/widget/KeyboardDelegate.h"
#include "tests/support/AppBox.h"

using engine::EditBox;
using engine::EditBoxEndAction;
using engine::EditBoxInputMode;
using engine::EditKey;
using testing::ElementsAre;
using testing::IsEmpty;
namespace input = engine::input;

namespace {

class EditBoxTest : public testing::Test, public engine::EditBoxDelegate {
protected:
    AppBox app;
    Scene* scene = app.scene();
    // add() puts the box into the scene and makes this fixture its delegate, so the scene has to
    // be initialised before this member.
    EditBox* box = add(500);
    std::vector<std::string> log;
    // Called after the line is in the log and still inside the delegate call, so what a test does
    // here happens before the box goes on to its next call.
    std::function<void(const std::string&)> react = [](const std::string&) {};

    EditBox* add(float y) {
        EditBox* fresh = EditBox::create(Size(300, 50), nullptr);
        fresh->setPosition(320, y);
        fresh->setDelegate(this);
        scene->addChild(fresh);
        return fresh;
    }
    void note(const std::string& what) {
        log.push_back(what);
        react(what);
    }
    void editBoxEditingDidBegin(EditBox* b) override { note("begin " + b->getText()); }
    void editBoxEditingDidEndWithAction(EditBox*, EditBoxEndAction action) override {
        note(action == EditBoxEndAction::returnKey ? "end by return" : "end");
    }
    void editBoxEditingDidEnd(EditBox* b) override { note("ended " + b->getText()); }
    void editBoxReturn(EditBox*) override { note("return"); }
    // Names no box: the text goes to the one being edited, or to nobody when there is none.
    void type(const std::string& text) {
        input::typeText(text);
        app.step();
    }
    void press(EditKey key) {
        input::editKey(key);
        app.step();
    }
    // The exchange leaves an empty log behind, so each check covers just what came after the one
    // before it.
    std::vector<std::string> takeLog() { return std::exchange(log, {}); }
};

}  // namespace

TEST_F(EditBoxTest, EditsFromTapToReturn) {
    type("nobody hears this");
    box->setText("123 456");
    // A raw code takes the place of its grouped form.
    react = [this](const std::string& what) {
        // The begin is logged with the old text, as the note is made before this change. The
        // change itself adds no line to the log.
        if (what == "begin 123 456") box->setText("123456");
    };
    app.tap(box);
    type("é");
    press(EditKey::left);
    // Typing starts behind the last character, so the text is now 123456é. Two steps to the left
    // put the cursor between 5 and 6; backspace then takes the 5 before it and erase the 6 behind
    // it.
    press(EditKey::left);
    press(EditKey::backspace);
    press(EditKey::erase);
    EXPECT_EQ(box->getText(), "1234é");
    press(EditKey::home);
    // The line break and the control character are dropped, and the two others go in at the front.
    type("\n日\x07本");
    EXPECT_EQ(box->getText(), "日本1234é");
    press(EditKey::enter);
    EXPECT_THAT(takeLog(), ElementsAre("begin 123 456", "end by return", "ended 日本1234é", "return"));
    // The return has ended the editing, so neither more text nor a second closing may reach the
    // delegate.
    type("x");
    box->closeKeyboard();
    EXPECT_THAT(takeLog(), IsEmpty());
}

TEST_F(EditBoxTest, LimitsWhatIsTypedAndPasted) {
    struct Case {
        const char* name;
        EditBoxInputMode mode;
        const char *before, *typed, *after;
    };
    const Case cases[] = {
        {"characters count, not bytes", EditBoxInputMode::any, "", "日本語日本語", "日本語日本"},
        {"a number may have a sign and a fraction", EditBoxInputMode::numeric, "", "-1a.5", "-1.5"},
        {"decimal as well", EditBoxInputMode::decimal, "", "1 2é3", "123"},
        {"a long text stays and takes nothing more", EditBoxInputMode::singleLine, "123 456 789", "0",
         "123 456 789"},
        {"broken text", EditBoxInputMode::any, "a", "\xE6\x97", "a"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        // Typed and pasted text have to obey the same rules, so each case runs both ways with the
        // same result.
        for (bool paste : {false, true}) {
            input::setClipboard([&] { return c.typed; });
            box->setMaxLength(5);
            box->setInputMode(c.mode);
            // The limit is already set here, yet a longer text set by code stays whole: eleven
            // characters remain although five are allowed.
            box->setText(c.before);
            box->openKeyboard();
            if (paste) {
                press(EditKey::paste);
            } else {
                type(c.typed);
            }
            EXPECT_EQ(box->getText(), c.after);
            box->closeKeyboard();
        }
    }
    // The provider refers to the table of this test, so it is taken out before the table goes
    // away.
    input::setClipboard(nullptr);
}

// A search typed and started by a button uses the typed text.
TEST_F(EditBoxTest, ATouchElsewhereEndsTheEditingFirst) {
    std::string searched;
    engine::TouchListener* button = engine::TouchListener::create();
    button->onTouchBegan = [&](Touch*, Event*) {
        log.push_back("button");
        // Read at the moment of the touch, to show that the typed text is already in the box when
        // the button acts.
        searched = box->getText();
        return true;
    };
    scene->getEventDispatcher()->addListener(button, 1);
    app.tap(box);
    type("hero");
    app.tap(Vec2(300, 500));
    EXPECT_TRUE(box->isEditing()) << "inside";
    app.tap(Vec2(320, 100));
    // The button appears once and last: the two taps on the box never got to it, and the tap
    // elsewhere ended the editing before it did.
    EXPECT_THAT(takeLog(), ElementsAre("begin ", "end", "ended hero", "button"));
    EXPECT_EQ(searched, "hero");
    EXPECT_FALSE(box->isEditing());
}

TEST_F(EditBoxTest, OnlyOneBoxIsEdited) {
    EditBox* other = add(700);
    other->setText("other");
    app.tap(box);
    type("a");
    // Opening the second box closes the first, which tells its end before the second tells its
    // begin. The letter typed next lands behind the text the second box already had.
    other->openKeyboard();
    type("b");
    EXPECT_EQ(other->getText(), "otherb");
    EXPECT_THAT(takeLog(), ElementsAre("begin ", "end", "ended a", "begin other"));
}

TEST_F(EditBoxTest, TheBackKeyEndsTheEditingAndNothingElse) {
    int keys = 0;
    engine::KeyListener* listener = engine::KeyListener::create();
    // Counts the press and the release alike, so one back key that gets through adds two. The
    // first is used up by the box with both its halves, the second arrives here.
    listener->onKeyPressed = listener->onKeyReleased = [&](engine::KeyCode, Event*) { ++keys; };
    scene->getEventDispatcher()->addListener(listener, -1);
    app.tap(box);
    app.pressBack();
    EXPECT_THAT(takeLog(), ElementsAre("begin ", "end", "ended "));
    EXPECT_EQ(keys, 0);
    app.pressBack();
    EXPECT_EQ(keys, 2);
}

TEST_F(EditBoxTest, LeavingTheSceneKeepsTheTextAndCallsNobody) {
    app.tap(box);
    type("kept");
    takeLog();
    // Holds the box while it has no parent; without it the removal could destroy it and the checks
    // below would read a dead object.
    RefPtr<EditBox> keep = box;
    box->removeFromParent();
    type("lost");
    EXPECT_EQ(box->getText(), "kept");
    EXPECT_THAT(takeLog(), IsEmpty());

    // The chat closes its layer, box included, while the end is being told.
    scene->addChild(box);
    react = [this](const std::string& what) {
        // Removes the box inside the first of its three closing calls. The other two must still
        // come, with the text intact.
        if (what == "end by return") box->removeFromParent();
    };
    box->openKeyboard();
    press(EditKey::enter);
    EXPECT_THAT(takeLog(), ElementsAre("begin kept", "end by return", "ended kept", "return"));
}

TEST_F(EditBoxTest, TakesTapsOnlyWhereItIsSeenAndEnabled) {
    box->setEnabled(false);
    app.tap(box);
    box->setEnabled(true);
    scene->setVisible(false);
    app.tap(box);
    scene->setVisible(true);
    // Starts on the box and ends 200 points away from it, which is a drag and not a tap.
    app.drag(Vec2(320, 500), Vec2(320, 700));
    EXPECT_THAT(takeLog(), IsEmpty());
}

TEST_F(EditBoxTest, TheKeyboardIsAnnouncedAfterTheBegin) {
    struct Chat : engine::KeyboardDelegate {
        std::vector<std::string>& log;
        explicit Chat(std::vector<std::string>& log) : log(log) {}
        void keyboardWillShow(const engine::KeyboardInfo& info) override {
            log.push_back("keyboard " + std::to_string(static_cast<int>(info.end.size.height)));
        }
    };
    {
        // The delegate lives just for this block. The opening after it runs when the object is
        // gone, so a box or keyboard that still called it would touch freed stack memory.
        Chat chat(log);
        box->openKeyboard();
    }
    EXPECT_THAT(takeLog(), ElementsAre("begin ", "keyboard 0"));
    box->closeKeyboard();
    box->openKeyboard();
}
