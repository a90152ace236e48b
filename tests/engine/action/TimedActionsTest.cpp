#include "platform/engine/action/Animate.h"
#include "platform/engine/action/Eases.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/node/Node.h"
#include "platform/engine/node/Scene.h"
#include "tests/engine/drawing/Sketch.h"
#include "tests/support/AppBox.h"

using namespace engine;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class TimedActionsTest : public testing::Test {
protected:
    TimedActionsTest() { scene->addChild(node); }

    AppBox app;
    Scene* scene = app.scene();
    Node* node = Node::create();
    std::vector<std::string> notes;

    CallFunc* note(const std::string& text) {
        return CallFunc::create([this, text] { notes.push_back(text); });
    }
    DelayTime* wait(float seconds) { return DelayTime::create(seconds); }

    // What was noted in each of the next frames, "-" for nothing.
    std::vector<std::string> frames(int count, float seconds = 0.1f) {
        std::vector<std::string> result;
        for (int i = 0; i < count; ++i) {
            notes.clear();
            app.step(1, seconds);
            std::string all;
            for (const std::string& text : notes) all += text;
            result.push_back(all.empty() ? "-" : all);
        }
        return result;
    }
};

TEST_F(TimedActionsTest, SequencesDoAllTheyHaveTimeFor) {
    struct Case {
        const char* name;
        std::function<Action*()> make;
        float frame;
        std::vector<std::string> expected;
    };
    // clang-format off
    const Case cases[] = {
        {"members of no length finish in the step that reaches them",
         [&] { return Sequence::create(wait(0), note("a"), FadeTo::create(0, 9), note("b"), wait(0.1f), note("c")); },
         0.1f, {"ab", "c", "-"}},
        {"spare time passes on", [&] { return Sequence::create(wait(0.15f), note("a"), wait(0.15f), note("b")); },
         0.1f, {"-", "-", "a", "b"}},
        {"one long frame runs it all",
         [&] { return Sequence::create(wait(0.15f), note("a"), wait(0.15f), note("b")); }, 9, {"-", "ab", "-"}},
        {"a hair short counts as reached", [&] { return Sequence::create(wait(0.10005f), note("a")); }, 0.1f, {"-", "a"}},
        {"but not again for each member",
         [&] { return Sequence::create(Repeat::create(wait(0.10009f), 20), note("a")); }, 0.1f,
         {"-", "-", "-", "-", "-", "-", "-", "-", "-", "-", "-", "-", "-", "-", "-", "-", "-", "-", "-", "-", "-", "a"}},
        {"an empty list is over at once", [&] { return Sequence::create(Sequence::create({}), note("a")); }, 0.1f, {"a"}},
        {"a closing null ends nothing", [&] { return Sequence::create(note("a"), nullptr); }, 0.1f, {"a", "-"}},
        {"repeats catch up", [&] { return Sequence::create(Repeat::create(Sequence::create(note("a"), wait(0.01f)), 30), note("b")); },
         0.1f, {"a", "aaaaaaaaaa", "aaaaaaaaaa", "aaaaaaaaab", "-"}},
        {"a repeat of no length", [&] { return Repeat::create(note("a"), 3); }, 0.1f, {"aaa", "-"}},
        {"endless rounds begin once a step",
         [&] { return RepeatForever::create(Sequence::create(note("a"), wait(0.03f))); }, 0.1f, {"a", "a", "a", "a"}},
        {"endless rounds keep the time left over",
         [&] { return RepeatForever::create(Sequence::create(wait(0.25f), note("a"))); }, 0.1f,
         {"-", "-", "-", "a", "-", "a", "-", "-", "a", "-", "a"}},
        {"an endless round of no length", [&] { return RepeatForever::create(note("a")); }, 0.1f, {"a", "a", "a"}},
        {"together, to the end of the longest",
         [&] {
             return Sequence::create(Spawn::create(note("a"), Sequence::create(wait(0.25f), note("b")), wait(0.1f), note("c")),
                                     wait(0.05f), note("d"));
         }, 0.1f, {"ac", "-", "-", "bd", "-"}},
        {"nothing together", [&] { return Sequence::create(Spawn::create({}), note("a")); }, 0.1f, {"a"}},
    };
    // clang-format on
    for (const Case& each : cases) {
        node->stopAllActions();
        RefPtr<Action> action = each.make();
        node->runAction(action);
        EXPECT_EQ(frames(static_cast<int>(each.expected.size()), each.frame), each.expected) << each.name;
        // A clone does the same as a fresh one, and so does the used action itself.
        RefPtr<Action> clone = action->clone();
        for (Action* again : {clone.get(), action.get()}) {
            node->stopAllActions();
            node->runAction(again);
            EXPECT_EQ(frames(static_cast<int>(each.expected.size()), each.frame), each.expected)
                << each.name << ", again";
        }
    }
}

TEST_F(TimedActionsTest, StartValuesAreTakenWhenAMemberBegins) {
    node->runAction(
        Sequence::create(wait(0.1f), MoveBy::create(0.2f, Vec2(10, 0)), MoveTo::create(0.1f, Vec2(0, 7))));
    node->setPosition(100, 0);
    app.step(1, 0.1f);
    node->setPosition(200, 0);
    app.step(2, 0.1f);
    EXPECT_EQ(node->getPosition(), Vec2(205, 0));
    app.step(2, 0.1f);
    EXPECT_EQ(node->getPosition(), Vec2(0, 7));
}

TEST_F(TimedActionsTest, TwoMovesDoNotAddUp) {
    node->runAction(MoveBy::create(0.2f, Vec2(10, 0)));
    node->runAction(MoveTo::create(0.3f, Vec2(0, 30)));
    app.step(3, 0.1f);
    EXPECT_FLOAT_EQ(node->getPositionX(), 0);
    EXPECT_FLOAT_EQ(node->getPositionY(), 20);
}

TEST_F(TimedActionsTest, ValuesGoThroughTheVirtualSettersToTheExactEnd) {
    struct Recorder : Node {
        std::vector<float> values;
        void setPosition(Vec2 value) override { values.push_back(value.x), Node::setPosition(value); }
        void setOpacity(std::uint8_t value) override { values.push_back(value), Node::setOpacity(value); }
        void setVisible(bool on) override { values.push_back(on), Node::setVisible(on); }
        void updateTweenAction(float value, const std::string& key) override {
            values.push_back(key == "rate" ? value : -1);
        }
    };
    struct Case {
        const char* name;
        std::function<Action*()> make;
        std::vector<float> expected;  // in three steps of 0.1 s
    };
    // clang-format off
    const Case cases[] = {
        {"move", [] { return MoveTo::create(0.2f, Vec2(0.3f, 0)); }, {0.1f, 0.2f, 0.3f}},
        {"move by", [] { return MoveBy::create(0.2f, Vec2(2, 0)); }, {0.1f, 1.1f, 2.1f}},
        {"curve", [] { return BezierTo::create(0.2f, {Vec2(8.1f, 0), Vec2(0.1f, 0), Vec2(0.1f, 0)}); }, {0.1f, 1.1f, 8.1f}},
        {"place", [] { return Place::create(Vec2(5, 0)); }, {5}},
        {"fade", [] { return FadeTo::create(0.2f, 50); }, {100, 75, 50}},
        {"fade out", [] { return FadeOut::create(0.2f); }, {100, 50, 0}},
        {"fade in", [] { return FadeIn::create(0.1f); }, {100, 255}},
        {"fade in, swinging past the end", [] { return EaseElasticOut::create(FadeIn::create(0.2f)); }, {100, 255, 255}},
        {"hide and show", [] { return Sequence::create(Hide::create(), Show::create()); }, {0, 1}},
        {"tween", [] { return ActionTween::create(0.2f, "rate", 1, 3); }, {1, 2, 3}},
    };
    // clang-format on
    for (const Case& each : cases) {
        RefPtr<Recorder> recorder = RefPtr<Recorder>::adopt(new Recorder);
        scene->addChild(recorder);
        recorder->setPosition(Vec2(0.1f, 0));
        recorder->setOpacity(100);
        recorder->values.clear();
        recorder->runAction(each.make());
        app.step(4, 0.1f);
        EXPECT_THAT(recorder->values, testing::Pointwise(testing::FloatEq(), each.expected)) << each.name;
        EXPECT_EQ(recorder->values.back(), each.expected.back()) << each.name;
    }
    node->runAction(ScaleTo::create(0.1f, -1, 0));
    app.step(2, 0.1f);
    EXPECT_EQ(Vec2(node->getScaleX(), node->getScaleY()), Vec2(-1, 0));
}

TEST_F(TimedActionsTest, AnAnimationShowsEachFrameEquallyLong) {
    auto* animation = Animation::create({}, 0.1f);
    for (int i = 1; i <= 3; ++i) {
        std::string file = app.dataFolder() + std::to_string(i) + ".png";
        savePicture(std::string(static_cast<std::size_t>(i), 'R') + "\n", file);
        animation->addSpriteFrameWithFile(file);
    }
    animation->addSpriteFrameWithFile("gone.png");
    Sprite* sprite = Sprite::create();
    scene->addChild(sprite);
    sprite->runAction(RepeatForever::create(Sequence::create(Animate::create(animation), wait(0.2f))));
    std::vector<float> widths;
    for (int i = 0; i < 8; ++i) {
        app.step(1, 0.1f);
        widths.push_back(sprite->getContentSize().width);
    }
    EXPECT_THAT(widths, ElementsAre(1, 2, 3, 3, 3, 1, 2, 3));
}

TEST_F(TimedActionsTest, RemoveSelfCleansUpUnlessToldOtherwise) {
    RefPtr<Node> kept(node);
    int ticks = 0;
    node->schedule([&](float) { ++ticks; }, "tick");
    node->runAction(RemoveSelf::create(false));
    app.step();
    EXPECT_EQ(node->getParent(), nullptr);
    EXPECT_TRUE(node->isScheduled("tick"));
    scene->addChild(node);
    node->runAction(RemoveSelf::create());
    app.step();
    EXPECT_FALSE(node->isScheduled("tick"));
}

TEST_F(TimedActionsTest, AnEaseBendsAWholeSequence) {
    // The carousel's way: out to the left, placed on the far right, in from there.
    node->runAction(
        EaseIn::create(Sequence::create(MoveTo::create(0.5f, Vec2(-10, 0)), Place::create(Vec2(30, 0)),
                                        note("turn"), MoveTo::create(0.5f, Vec2(20, 0)), note("end")),
                       2));
    std::vector<float> places;
    std::string calls;
    for (int i = 0; i <= 10; ++i) {
        calls += frames(1)[0] + " ";
        places.push_back(std::round(node->getPositionX() * 10) / 10);
    }
    EXPECT_THAT(places, ElementsAre(0, -0.2f, -0.8f, -1.8f, -3.2f, -5, -7.2f, -9.8f, 27.2f, 23.8f, 20));
    EXPECT_EQ(calls, "- - - - - - - - turn - end ");
}

TEST_F(TimedActionsTest, ASwingingEaseEndsItsSequenceOnlyOnce) {
    node->runAction(
        EaseElasticOut::create(Sequence::create(note("begin"), ScaleTo::create(0.4f, 2), note("end"))));
    float largest = 0;
    std::string calls;
    for (int i = 0; i <= 40; ++i) {
        calls += frames(1, 0.01f)[0];
        largest = std::max(largest, node->getScale());
    }
    EXPECT_EQ(calls, "begin" + std::string(39, '-') + "end");
    EXPECT_GT(largest, 2.2f) << "it swings past the end";
    EXPECT_EQ(node->getScale(), 2);
}

TEST(EasesTest, CurvesBeginAtZeroAndEndAtOne) {
    struct Case {
        EaseCurve curve;
        float parameter, quarter, half, threeQuarters;
    };
    // clang-format off
    const Case cases[] = {
        {EaseCurve::linear, 0, 0.25f, 0.5f, 0.75f},
        {EaseCurve::hold, 0, 0, 0, 0},
        {EaseCurve::exponentialIn, 0, 0.005524f, 0.03125f, 0.176777f},
        {EaseCurve::exponentialOut, 0, 0.823223f, 0.96875f, 0.994476f},
        {EaseCurve::exponentialInOut, 0, 0.015625f, 0.5f, 0.984375f},
        {EaseCurve::elasticOut, 0, 0.911612f, 1.015625f, 1.005524f},
        {EaseCurve::elasticOut, 0.22f, 0.884236f, 1.004447f, 1.004647f},
        {EaseCurve::rateIn, 3, 0.015625f, 0.125f, 0.421875f},
        {EaseCurve::rateOut, 3, 0.629961f, 0.793701f, 0.908560f},
        {EaseCurve::rateInOut, 2, 0.125f, 0.5f, 0.875f},
        {EaseCurve::sineInOut, 0, 0.146447f, 0.5f, 0.853553f},
        {EaseCurve::backIn, 0, -0.064136f, -0.087698f, 0.182590f},
        {EaseCurve::backInOut, 0, -0.099682f, 0.5f, 1.099682f},
        {EaseCurve::bounceInOut, 0, 0.117188f, 0.5f, 0.882813f},
    };
    // clang-format on
    for (const Case& each : cases) {
        std::string name = "curve " + std::to_string(static_cast<int>(each.curve));
        EXPECT_NEAR(ease(each.curve, 0.25f, each.parameter), each.quarter, 1e-4f) << name;
        EXPECT_NEAR(ease(each.curve, 0.5f, each.parameter), each.half, 1e-4f) << name;
        EXPECT_NEAR(ease(each.curve, 0.75f, each.parameter), each.threeQuarters, 1e-4f) << name;
    }
    for (int i = 0; i <= static_cast<int>(EaseCurve::bounceInOut); ++i) {
        auto curve = static_cast<EaseCurve>(i);
        EXPECT_EQ(ease(curve, 0), 0) << i;
        EXPECT_EQ(ease(curve, 1), 1) << i;
        if (curve == EaseCurve::hold) continue;
        EXPECT_NEAR(ease(curve, 0.0001f), 0, 0.01f) << i << ": no jump at the start";
        EXPECT_NEAR(ease(curve, 0.9999f), 1, 0.01f) << i << ": nor at the end";
    }
    bool known = false;
    EXPECT_EQ(easeByName("exponentialOut", &known), EaseCurve::exponentialOut);
    EXPECT_TRUE(known);
    EXPECT_EQ(easeByName("wobble", &known), EaseCurve::linear);
    EXPECT_FALSE(known);
}

}  // namespace
