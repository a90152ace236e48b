#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/View/Coop/MultiFeverVotingLayerGuest.h"
#include "Classes/Battle/View/Coop/MultiFeverVotingLayerHost.h"
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/debug/OnScreen.h"
#include "platform/engine/base/Clock.h"
#include "platform/engine/node/Scene.h"
#include "tests/battle/Puzzle/Seat.h"
#include "tests/support/AppBox.h"

#include <gtest/gtest.h>

namespace {

using Battle::MultiFeverVotingLayerBase;
using Polls = std::vector<int>;
constexpr int kNo = 1, kYes = 2;

// Player "1" has opened the room, "2" is a guest. This is one of them; the test speaks for the other.
class CommonTalkTest : public testing::Test {
protected:
    CommonTalkTest() { Drelm::Framework::CCBI::CCBIAutoLoader::Init(); }
    ~CommonTalkTest() {
        if (seat) seat->removeFromParent();
    }

    template <class Layer>
    void sit(bool isHost) {
        seat = RefPtr<Seat>::adopt(new Seat(isHost, recorder));
        ASSERT_TRUE(seat->begin());
        app.scene()->addChild(seat);
        layer = Layer::create();
        ASSERT_TRUE(layer);
        seat->addChild(layer, 1000);
        layer->setOkCloseCallback([this] { result += "fever"; });
        layer->setRejectCloseCallback([this] { result += "no"; });
        layer->setCancelCloseCallback([this] { result += "cancelled"; });
        app.step(5);
    }
    template <class T>
    void hear(const char* from, RTCProtocol protocol, const T& value) {
        const std::string message = packRTCMessage(protocol, value);
        static_cast<RTCMsgpackDelegate*>(seat.get())->onDataReceived(from, message.data(), message.size());
    }
    int count(RTCProtocol protocol) const {
        const char id = static_cast<char>(protocol);
        return static_cast<int>(std::count_if(recorder.sent.begin(), recorder.sent.end(),
                                              [id](const Sent& each) { return each.message[0] == id; }));
    }

    AppBox app;
    Recorder recorder;
    RefPtr<Seat> seat;
    MultiFeverVotingLayerBase* layer = nullptr;
    std::string result;
};

}  // namespace

// Who doesn't answer agrees; one "no" is enough, and the last that this player has.
TEST_F(CommonTalkTest, TheHostDecides) {
    sit<Battle::MultiFeverVotingLayerHost>(true);
    for (const int guest : {0, kNo, kYes}) {
        result.clear();
        layer->showConfirm();
        app.tap("m_pRequestYes");
        ASSERT_EQ(count(RTCProtocol::FeverPrepare), 1);
        EXPECT_EQ(count(RTCProtocol::FeverVote), 0) << "the guest isn't there yet";
        hear("3", RTCProtocol::FeverPrepared, 1);  // a stranger
        EXPECT_EQ(count(RTCProtocol::FeverVote), 0);
        hear("2", RTCProtocol::FeverPrepared, 1);
        EXPECT_EQ(count(RTCProtocol::FeverVote), 1);
        app.stepSeconds(1);
        if (guest != 0) hear("2", RTCProtocol::FeverPoll, guest);
        app.stepSeconds(3);
        EXPECT_EQ(result, guest == kYes ? "fever" : "") << "all have agreed";
        app.stepSeconds(4);
        EXPECT_EQ(result, guest == kNo ? "no" : "fever");
        EXPECT_EQ(count(RTCProtocol::FeverVerdict), 1);
        EXPECT_FALSE(layer->isShowing());
        recorder.sent.clear();
    }
}

TEST_F(CommonTalkTest, EachAnswerIsToldOnceAndALaterRequestBeginsAnew) {
    sit<Battle::MultiFeverVotingLayerHost>(true);
    const auto request = std::make_tuple(std::string("2"), Polls{0, kYes});
    hear("2", RTCProtocol::FeverRequest, request);
    EXPECT_EQ(count(RTCProtocol::FeverPrepare), 0) << "it isn't his turn";
    Battle::PartyNode::currentUnit()->setOwnerPeerId("2");
    hear("2", RTCProtocol::FeverRequest, std::make_tuple(std::string("2")));  // cut off
    EXPECT_EQ(count(RTCProtocol::FeverPrepare), 0);
    hear("2", RTCProtocol::FeverRequest, request);
    hear("2", RTCProtocol::FeverPrepared, 1);
    app.stepSeconds(1);
    app.tap("m_pVoteNo");
    app.stepSeconds(0.5f);
    app.tap("m_pVoteNo");
    EXPECT_EQ(count(RTCProtocol::FeverPolls), 1);
    app.stepSeconds(2);
    hear("2", RTCProtocol::FeverRequest, request);
    EXPECT_EQ(count(RTCProtocol::FeverPrepare), 2);
    app.stepSeconds(4);
    EXPECT_EQ(count(RTCProtocol::FeverVerdict), 0) << "the first vote has no end of its own";
    hear("2", RTCProtocol::FeverPrepared, 1);
    app.stepSeconds(8);
    EXPECT_EQ(result, "fever");
}

TEST_F(CommonTalkTest, AGuestFollowsTheHost) {
    sit<Battle::MultiFeverVotingLayerGuest>(false);
    for (const bool isFirst : {true, false}) {
        result.clear();
        hear("2", RTCProtocol::FeverVote, std::make_tuple(std::string("2"), Polls{0, kYes}));
        EXPECT_FALSE(layer->isShowing()) << "only the host opens a vote";
        hear("1", RTCProtocol::FeverPrepare, 0);
        EXPECT_EQ(count(RTCProtocol::FeverPrepared), 1);
        hear("1", RTCProtocol::FeverVote, std::make_tuple(std::string("1"), Polls{kYes, 0}));
        app.stepSeconds(1);
        if (isFirst) {
            app.tap("m_pVoteNo");
            EXPECT_EQ(count(RTCProtocol::FeverPoll), 1);
        }
        app.stepSeconds(6);
        EXPECT_EQ(result, "") << "its own time decides nothing";
        hear("1", RTCProtocol::FeverVerdict, isFirst ? Polls{kYes, kNo} : Polls{kYes, 0});
        app.stepSeconds(2);
        EXPECT_EQ(result, isFirst ? "no" : "fever");
        recorder.sent.clear();
    }
}

TEST_F(CommonTalkTest, WhoCantDecideWhetherToAskDoesnt) {
    sit<Battle::MultiFeverVotingLayerGuest>(false);
    layer->showConfirm();
    layer->updateMonitoring(19);
    app.stepSeconds(2);
    EXPECT_EQ(result, "");
    layer->updateMonitoring(2);
    app.stepSeconds(2);
    EXPECT_EQ(result, "cancelled");
}

TEST_F(CommonTalkTest, SomebodyLeavesAndThereIsNone) {
    sit<Battle::MultiFeverVotingLayerHost>(true);
    layer->showConfirm();
    app.tap("m_pRequestYes");
    hear("2", RTCProtocol::FeverPrepared, 1);
    app.stepSeconds(1);
    seat->getBattleInformationModel()->coopPlayers.popBack();
    layer->updateMonitoring(0);
    EXPECT_EQ(result, "cancelled");
    app.stepSeconds(8);
    EXPECT_EQ(result, "cancelled") << "no countdown goes on";
    EXPECT_EQ(count(RTCProtocol::FeverVerdict), 0);
}

TEST_F(CommonTalkTest, WhatIsSaidGoesOutTwiceASecondAtMost) {
    const auto now = engine::systemTime();
    sit<Battle::MultiFeverVotingLayerHost>(true);
    const auto say = [&](int milliseconds, int message) {
        engine::setSystemTimeForTest(now + milliseconds * 1000);
        seat->showChatMessage(static_cast<Battle::BattleChatMessages>(message));
        return count(RTCProtocol::BattleChat);
    };
    EXPECT_EQ(say(10'000, 101), 1);
    EXPECT_EQ(say(10'499, 102), 1);
    EXPECT_EQ(say(10'500, 999), 2);
    EXPECT_EQ(recorder.sent[0].message, "\x1c\x65");
    EXPECT_EQ(recorder.sent[1].message, "\x1c\xcd\x03\xe7");
    engine::setSystemTimeForTest(0);
}
