/*
 * Checks who gets a tap when buttons lie on top of each other, how a button fits its image and
 * text, and how a SelectBox built from buttons keeps its one choice. Targets write names into a
 * log, and the tests compare that log in order, so it shows both who was called and who came
 * first.
 */
#include "libs/Quorvane/View/Button.h"
#include "libs/Quorvane/View/List/SelectBox.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/event/Input.h"
#include "platform/engine/node/Scene.h"
#include "tests/support/AppBox.h"

#include <gmock/gmock.h>

using Quorvane::Button;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class SimpleButtonTest : public testing::Test {
protected:
    const Vec2 middle{320, 568};
    AppBox app;
    // Has to stay below app, because members are initialised in the order they are declared.
    Scene* scene = app.scene();
    std::vector<std::string> log;

    // All buttons share one place, so a later one covers those before it. An empty name leaves the
    // button without a target.
    Button* add(const std::string& name) {
        Button* button = Button::create();
        button->setContentSize(Size(200, 100));
        button->setPosition(middle);
        if (!name.empty()) button->setTarget([this, name] { log.push_back(name); });
        scene->addChild(button);
        return button;
    }
    // Hands over the log and empties it, so each tap is judged by itself.
    std::vector<std::string> tap() {
        app.tap(middle);
        return std::exchange(log, {});
    }
};

}  // namespace

TEST_F(SimpleButtonTest, CallsWhoeverListens) {
    add("below");
    Button* above = add("");
    // A button without a target doesn't swallow the tap, and neither does a disabled one further
    // down.
    EXPECT_THAT(tap(), ElementsAre("below")) << "nobody to call";
    above->setTarget([this] { log.push_back("above"); });
    EXPECT_THAT(tap(), ElementsAre("above"));
    above->setEnable(false);
    EXPECT_THAT(tap(), ElementsAre("below"));
    above->setEnable(true);
    // The button is 100 high, so its edge is 50 above the middle. A finger lifted at 60 is
    // outside, and nobody is called.
    app.drag(middle, middle + Vec2(0, 60));
    EXPECT_THAT(log, IsEmpty()) << "let go beside it";
    above->setFixedPriority(-5);
    // Without swallowing, the tap goes on to the button beneath, after the one with the fixed
    // priority.
    above->setSwallowsTouches(false);
    EXPECT_THAT(tap(), ElementsAre("above", "below"));
    // At priority 0 the upper button isn't called any more, though it is enabled and has a target.
    above->setFixedPriority(0);
    EXPECT_THAT(tap(), ElementsAre("below"));
}

TEST_F(SimpleButtonTest, TakesTheSizeOfWhatItShows) {
    Button* button = add("");
    button->setImageFile("00_common/noimage_cutin.png");
    EXPECT_EQ(button->getContentSize(), Size(640, 200));
    // The 640 by 200 image is fitted by the smaller of 320/640 and 200/200, so it is scaled evenly
    // by 0.5 and centred at (160, 100).
    button->setContentSize(Size(320, 200));
    const Node* image = button->getChildren().front();
    EXPECT_EQ(image->getScale(), 0.5f);
    EXPECT_EQ(image->getPosition(), Vec2(160, 100));
    // A picture that doesn't exist leaves the size as it was.
    button->setImageFile("00_common/none.png");
    EXPECT_EQ(button->getContentSize(), Size(320, 200));
    button->setText("OK", 40);
    EXPECT_EQ(button->getContentSize(), button->getChildren().back()->getContentSize());
    // The button now has the size of its label, and the image shrinks further to fit into it.
    EXPECT_LT(image->getScale(), 0.5f);
    EXPECT_EQ(button->getText(), "OK");
}

TEST_F(SimpleButtonTest, ASelectBoxHasOneChoice) {
    auto* box = Quorvane::SelectBox::create({"Ash", "Birch", "Cedar"},
                                            [this](const std::string& text) { log.push_back(text); });
    box->setPosition(middle);
    scene->addChild(box);
    // Puts the box into one line: height cut to five characters, text, and "!" for a row whose
    // first child is black.
    auto rows = [&] {
        std::string places;
        for (Node* child : box->getChildren()) {
            auto* button = static_cast<Button*>(child);
            const bool isBlack = button->getChildren().front()->getColor() == engine::Color3B::black;
            places += std::to_string(child->getPositionY()).substr(0, 5) + " " + button->getText() +
                      (isBlack ? "! " : " ");
        }
        return places;
    };
    // Rows are 45 apart with their centres at 22.5, 67.5 and 112.5. The first item is on top but
    // last among the children, and it is chosen without a callback.
    EXPECT_EQ(rows(), "22.50 Cedar 67.50 Birch 112.5 Ash! ");
    EXPECT_EQ(box->getSelectedItem(), "Ash");
    EXPECT_THAT(log, IsEmpty());
    app.tap(box->getChildren()[1]);
    EXPECT_EQ(rows(), "22.50 Cedar 67.50 Birch! 112.5 Ash ");
    box->selectByText("Cedar");
    box->selectByText("Dogwood");
    // Neither call leaves a mark on a row. Cedar stays the selected item, and the unknown text
    // reaches neither the selection nor the log.
    EXPECT_EQ(rows(), "22.50 Cedar 67.50 Birch 112.5 Ash ");
    EXPECT_EQ(box->getSelectedItem(), "Cedar");
    EXPECT_THAT(log, ElementsAre("Birch", "Cedar"));
    EXPECT_EQ(Quorvane::SelectBox::create({}, nullptr)->getSelectedItem(), "");
}
