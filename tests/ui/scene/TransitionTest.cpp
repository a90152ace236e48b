#include "libs/Quorvane/View/Scene/Transition.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/node/Scene.h"
#include "tests/support/AppBox.h"

#include <gtest/gtest.h>

namespace {

class TransitionTest : public testing::Test {
protected:
    AppBox app;
    Node *out = Node::create(), *in = Node::create();
    int ends = 0;

    TransitionTest() {
        app.scene()->addChild(out);
        app.scene()->addChild(in);
        in->setVisible(false);
    }
    void run(Quorvane::TransitionBase* transition) {
        transition->transit(app.scene(), out, in, engine::CallFunc::create([this] { ++ends; }));
        app.step();  // begins
    }
};

}  // namespace

TEST_F(TransitionTest, FadesUnderAColour) {
    run(Quorvane::TransitionFade::create(1));
    app.step(1, 0.4f);
    EXPECT_TRUE(out->isVisible());
    app.step(1, 0.2f);
    EXPECT_FALSE(out->isVisible());
    EXPECT_TRUE(in->isVisible());
    EXPECT_EQ(ends, 0);
    app.step(1, 0.4f);
    EXPECT_EQ(ends, 1);
    EXPECT_EQ(app.scene()->getChildrenCount(), 2);
}

TEST_F(TransitionTest, OneGoesThenTheOtherComes) {
    using namespace Quorvane;
    in->setPosition(10, 0);
    run(TransitionSeparated::create(TransitionSlideOut::create(0.3f), TransitionSlideIn::create(0.3f)));
    app.step(1, 0.3f);
    EXPECT_EQ(out->getPositionX(), -640);
    EXPECT_FALSE(out->isVisible());
    EXPECT_EQ(in->getPositionX(), 650);
    app.step(2, 0.3f);
    EXPECT_EQ(in->getPositionX(), 10);
    app.step();
    EXPECT_EQ(ends, 1);

    run(TransitionSeparated::create(TransitionZoom::create(0.3f), TransitionZoom::create(0.3f, 0, 1)));
    app.step(1, 0.3f);
    EXPECT_EQ(out->getScale(), 2);
    EXPECT_EQ(in->getScale(), 0);
}
