/*
 * Shows the dialog in which the players of a common battle ask for the fever and vote on it.
 * `showConfirm` lets one player ask; a vote message, passed on by the message behavior, opens the
 * vote on each device that receives it, and `tally` turns the answers into the callbacks
 * `approved` or `rejected`. Asking, votes and the end of the countdown go through methods that
 * derived classes can build on. The polls are kept in the order of the room's members, and every
 * way out passes through `dismiss`, which empties them. `updateMonitoring` has to be called
 * regularly, for it ends a vote the room can no longer finish.
 */
#include "Classes/Battle/View/Coop/MultiFeverVotingLayerBase.h"

#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/View/Coop/MultiBattleSceneBase.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/models/Coop/BattleInformationModel.h"
#include "Classes/models/Coop/CoopPlayerModel.h"
#include "Classes/models/Unit/List/ThumbnailViewModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/PlayTimeline.h"
#include "libs/framework/UI/UILayer.h"
#include "libs/framework/UI/UISpriteButton.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

#include <algorithm>
#include <cstdio>

using Drelm::Framework::UI::Component::UISpriteButton;

namespace Battle {

namespace {

// The first is the time to vote, the second the time to decide whether to ask at all.
constexpr float kSeconds = 5, kDecisionSeconds = 20;
constexpr const char* kCountdown = "fever countdown";
constexpr const char *kNo = "m_pVoteNo", *kYes = "m_pVoteYes";
constexpr const char *kAskNo = "m_pRequestNo", *kAskYes = "m_pRequestYes";

std::string text(const char* key) {
    return Quorvane::Localized::textOf("BattleScene", key);
}

}  // namespace

// ---- The room ----

MultiBattleSceneBase* MultiFeverVotingLayerBase::scene() {
    // Null when no battle runs or the current one isn't shared, so callers test it before use.
    return dynamic_cast<MultiBattleSceneBase*>(BattleSceneBase::getInstance());
}

// A member's place in this list is also his place in `polls` and `cards`, so the order mustn't
// change during a vote.
std::vector<CoopPlayerModel*> MultiFeverVotingLayerBase::members() {
    const BattleInformationModel* battle = scene() ? scene()->getBattleInformationModel() : nullptr;
    if (!battle) return {};
    return {battle->coopPlayers.begin(), battle->coopPlayers.end()};
}

std::string MultiFeverVotingLayerBase::myPeerId() {
    const CoopPlayerModel* own = scene() ? scene()->getMyOwnModel() : nullptr;
    return own ? own->getPeerId() : "";
}

std::string MultiFeverVotingLayerBase::hostPeerId() {
    const CoopPlayerModel* host = scene() ? scene()->getHostModel() : nullptr;
    return host ? host->getPeerId() : "";
}

// Gives -1 for an unknown id and for an empty one, so that a player who has no id yet isn't taken
// for another without one.
int MultiFeverVotingLayerBase::indexOf(const std::string& peerId) {
    const auto all = members();
    const auto found = std::find_if(
        all.begin(), all.end(), [&](const CoopPlayerModel* member) { return member->getPeerId() == peerId; });
    return peerId.empty() || found == all.end() ? -1 : static_cast<int>(found - all.begin());
}

// A vote may open only during the player's input or a vote already under way, and not while skills
// still wait to be carried out.
bool MultiFeverVotingLayerBase::isReady() {
    constexpr int kStates[] = {StateId::PlayerInput, StateId::FeverVoting};
    const BattleManager* battle = BattleManager::getInstance();
    return scene() && battle && !scene()->hasPendingSkillExecutes() &&
           battle->getCurrentState().isAnyState(kStates, 2);
}

RTC::Behavior* MultiFeverVotingLayerBase::getConnection() {
    return scene() ? scene()->getConnection() : nullptr;
}

// The message is an array of the applicant's id and the polls. Its shape is checked before the
// elements are touched; anything else throws, and further elements are ignored.
std::pair<std::string, MultiFeverVotingLayerBase::Polls> MultiFeverVotingLayerBase::readVote(
    const msgpack::object& value) {
    const bool isWhole = value.type == msgpack::type::ARRAY && value.via.array.size > 1;
    if (!isWhole) throw msgpack::type_error();
    return {value.via.array.ptr[0].as<std::string>(), value.via.array.ptr[1].as<Polls>()};
}

// ---- What is said about it ----

MultiFeverVotingLayerBase::MultiFeverVotingBehaviorBase::MultiFeverVotingBehaviorBase(
    MultiFeverVotingLayerBase* layer)
    : layer(layer) {
    // The scene must exist by now. At the end it may be gone before the layer, so the destructor
    // asks for it first.
    scene()->addMessageBehavior(this);
}

MultiFeverVotingLayerBase::MultiFeverVotingBehaviorBase::~MultiFeverVotingBehaviorBase() {
    if (scene()) scene()->removeMessageBehavior(this);
}

void MultiFeverVotingLayerBase::MultiFeverVotingBehaviorBase::onDataReceived(std::string peerId,
                                                                             RTCProtocol protocol,
                                                                             const msgpack::object& value) {
    if (protocol == RTCProtocol::FeverVote) layer->protocol44Received(peerId, value);
}

// The applicant is named in the message and needn't be its sender. He is set before the vote
// opens, because the cards are labelled by him.
void MultiFeverVotingLayerBase::protocol44Received(const std::string&, const msgpack::object& value) {
    const auto [asking, opened] = readVote(value);
    applicant = asking;
    showVote(opened);
}

// ---- The dialog ----

MultiFeverVotingLayerBase::~MultiFeverVotingLayerBase() = default;

bool MultiFeverVotingLayerBase::init() {
    if (!scene() || !Layer::init()) return false;
    auto* layout = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        "asset/interface/battle/CCBDLG_0100_FeverVote.ccbi");
    dialog = layout ? layout->GetChildLayer("m_pDialog") : nullptr;
    if (!dialog) return false;
    const Size window = engine::Director::getInstance()->getWinSize();
    layout->setPosition((window.width - layout->getContentSize().width) / 2,
                        (window.height - layout->getContentSize().height) / 2);
    addChild(layout, 1);
    // The host comes first, and they sit in a ring.
    for (const char* card : {"m_pPlayer1", "m_pPlayer4", "m_pPlayer3", "m_pPlayer2"})
        cards.push_back(layout->GetChildLayer(card));
    initDialog();
    setTouchMode(engine::TouchMode::oneByOne);
    // Comes last, since it needs the dialog, the cards and the buttons: the layer starts hidden
    // and deaf to touches.
    dismiss();
    return true;
}

void MultiFeverVotingLayerBase::initDialog() {
    for (const auto& [label, key] : {std::pair("m_pAsk", "FEVER_ASK"),
                                     {"m_pWait", "FEVER_WAIT"},
                                     {"m_pQuestion", "FEVER_QUESTION"},
                                     {"m_pCancel", "FEVER_CANCELLED"},
                                     {"m_pGo", "FEVER_GO"},
                                     {"m_pRequestYesText", "FEVER_YES"},
                                     {"m_pRequestNoText", "FEVER_NO"},
                                     {"m_pVoteYesText", "FEVER_YES"},
                                     {"m_pVoteNoText", "FEVER_NO"},
                                     {"m_pVoteNoUsed", "FEVER_NO_USED"}})
        dialog->setText(label, text(key));
    dialog->whenTapped(kAskNo, [this] { withdraw(); });
    // Deciding ends first, so that the clock in `updateMonitoring` can't withdraw a request
    // already made. With both buttons off, a second tap doesn't ask again.
    dialog->whenTapped(kAskYes, [this] {
        isDeciding = false;
        applicant = myPeerId();
        setUsable(kAskNo, kAskYes, false);
        play("REQUEST_YES", nullptr);
        onRequested();
    });
    dialog->whenTapped(kYes, [this] { vote(Yes); });
    dialog->whenTapped(kNo, [this] { vote(No); });
}

// Takes a pair of buttons; the same name given twice switches a single one.
void MultiFeverVotingLayerBase::setUsable(const char* first, const char* second, bool on) {
    for (const char* name : {first, second}) {
        if (auto* button = dialog->GetUIComponent<UISpriteButton>(name)) button->setTouchEnabled(on);
    }
}

// Only the last timeline's end counts, and none after `dismiss`.
void MultiFeverVotingLayerBase::play(const char* timeline, Callback then) {
    // Each timeline gets a number of its own. If number 3 ends after number 4 has begun, its
    // `then` is dropped.
    const int number = ++playing;
    Drelm::Framework::UI::playTimelineThen(dialog, timeline,
                                           engine::whileAlive(this, [this, number, then = std::move(then)] {
                                               if (number == playing && then) then();
                                           }));
}

void MultiFeverVotingLayerBase::open(const char* timeline, Callback then) {
    dialog->setVisible(true);
    setTouchEnabled(true);
    isShown = true;
    play(timeline, std::move(then));
    if (shown) shown();
}

void MultiFeverVotingLayerBase::dismiss() {
    // Raising the number silences the timeline still running, so its end can't call back into a
    // closed dialog.
    ++playing;
    unschedule(kCountdown);
    setUsable(kAskNo, kAskYes, false);
    setUsable(kYes, kNo, false);
    dialog->setVisible(false);
    for (UILayer* card : cards) card->setVisible(false);
    setTouchEnabled(false);
    isShown = isDeciding = false;
    polls.clear();
}

// Closing comes before the callback, which may thus open the dialog anew without having it shut
// again.
void MultiFeverVotingLayerBase::end(const Callback& callback) {
    dismiss();
    if (callback) callback();
}

void MultiFeverVotingLayerBase::updateMonitoring(float seconds) {
    if (!isShown || !scene()) return;
    // The others wait for him.
    if (isDeciding) timeLeft -= seconds / engine::Director::getInstance()->getScheduler()->getTimeScale();
    if (isDeciding && timeLeft < 0) withdraw();
    // The number of polls is fixed when the dialog opens. If four were asked and three members
    // remain, the vote can't be completed and is cancelled, as it is when the connection or the
    // company is lost.
    if (scene()->isAloneInRoom() || !scene()->isConnected() || polls.size() != members().size())
        end(cancelled);
}

// ---- Asking ----

void MultiFeverVotingLayerBase::showConfirm() {
    dismiss();
    // The list needs its full length before the next line, because `setPoll` ignores places beyond
    // its end. Who asks has thereby agreed.
    polls.assign(members().size(), Thinking);
    setPoll(myPeerId(), Yes);
    setUsable(kAskNo, kAskYes, true);
    isDeciding = true;
    timeLeft = kDecisionSeconds;
    open("REQUEST_START", nullptr);
}

// Serves both the tap on no and the lapse of time. `cancelled` is called only when the timeline
// has ended.
void MultiFeverVotingLayerBase::withdraw() {
    isDeciding = false;
    setUsable(kAskNo, kAskYes, false);
    play("REQUEST_NO", [this] { end(cancelled); });
}

// ---- The vote ----

void MultiFeverVotingLayerBase::showVote(const Polls& opened) {
    // `opened` must not be this layer's own `polls`, which are emptied here before they are
    // copied.
    dismiss();
    polls = opened;
    initPlayersStates();
    updateVoteTime(kSeconds);
    dialog->setShown("m_pVoteNoUsed", rejectionsLeft < 1);
    if (auto* no = dialog->GetUIComponent<UISpriteButton>(kNo); no && rejectionsLeft < 1)
        no->setTexture("asset/images/battle/SEP_0101_fever_vote/btn_VoteOpposite02.png");
    // Buttons and countdown wait for the opening timeline, so everybody has the full 5 seconds.
    // Without rejections left, the no button stays off.
    open("VOTE_START", [this] {
        timeLeft = kSeconds;
        setUsable(kYes, kYes, true);
        setUsable(kNo, kNo, rejectionsLeft > 0);
        schedule([this](float seconds) { tick(seconds); }, 0, kCountdown);
    });
}

void MultiFeverVotingLayerBase::initPlayersStates() {
    const auto all = members();
    for (std::size_t i = 0; i < std::min(cards.size(), all.size()); ++i) {
        cards[i]->setVisible(true);
        setPlayer(cards[i], all[i]);
        setPlayerState(static_cast<int>(i));
    }
}

void MultiFeverVotingLayerBase::setPlayer(UILayer* card, const CoopPlayerModel* member) {
    card->setText("m_pPlayerNumber", member->getPlayerName());
    auto* picture = card->GetUIComponent<Thumbnail>("m_pUnitThumbnail");
    if (picture && member->getLeader()) picture->set(ThumbnailViewModel::create(member->getLeader()));
}

void MultiFeverVotingLayerBase::setPlayerState(int member) {
    const auto place = static_cast<std::size_t>(member);
    const auto all = members();
    // Also catches a negative place, which becomes a huge number in the cast above.
    if (place >= std::min({cards.size(), polls.size(), all.size()})) return;
    const int poll = polls[place];
    cards[place]->playTimeline(poll == Thinking ? "VOTE_START" : poll == Yes ? "VOTE_TH_YES" : "VOTE_TH_NO");
    const char* key = poll == Thinking ? "POLL_THINKING" : poll == Yes ? "VOTE_OK" : "VOTE_NG";
    // The applicant is labelled as such whatever his poll is; his card's timeline still follows
    // the poll.
    cards[place]->setText("m_pStatus", text(all[place]->getPeerId() == applicant ? "FEVER_APPLICANT" : key));
}

void MultiFeverVotingLayerBase::vote(Poll poll) {
    play(poll == Yes ? "VOTE_SEL_YES" : "VOTE_SEL_NO", nullptr);
    onVoted(poll);
}

void MultiFeverVotingLayerBase::updateVote(const Polls& changed) {
    for (std::size_t i = 0; i < std::min(polls.size(), changed.size()); ++i) {
        // `Thinking` means no news here and never takes back an answer. From Yes, Thinking, No and
        // the news Thinking, Yes, No, only the second card changes.
        if (changed[i] == Thinking || changed[i] == polls[i]) continue;
        polls[i] = changed[i];
        setPlayerState(static_cast<int>(i));
    }
}

// Wraps one answer in a list that is otherwise `Thinking`, so `updateVote` leaves the others
// alone. An unknown peer changes nothing.
void MultiFeverVotingLayerBase::setPoll(const std::string& peerId, Poll poll) {
    Polls changed(polls.size(), Thinking);
    const int place = indexOf(peerId);
    if (place < 0 || static_cast<std::size_t>(place) >= changed.size()) return;
    changed[static_cast<std::size_t>(place)] = poll;
    updateVote(changed);
}

void MultiFeverVotingLayerBase::tick(float seconds) {
    timeLeft -= seconds;
    // Held at 0 for display, while `timeLeft` itself has to fall below it to end the countdown.
    updateVoteTime(std::max(timeLeft, 0.0f));
    if (timeLeft < 0) onVoteCountDownFinished();
}

void MultiFeverVotingLayerBase::updateVoteTime(float seconds) {
    // Seconds and hundredths: 4.25 is shown as "04:25".
    const int whole = static_cast<int>(seconds);
    char shownTime[16];
    std::snprintf(shownTime, sizeof shownTime, "%02d:%02d", whole,
                  static_cast<int>((seconds - static_cast<float>(whole)) * 100));
    dialog->setText("m_pVoteTimer", shownTime);
}

void MultiFeverVotingLayerBase::onVoteCountDownFinished() {
    // Without this the next frame would find the time below 0 and end the countdown once more.
    unschedule(kCountdown);
    setTouchEnabled(false);
    setUsable(kYes, kNo, false);
}

void MultiFeverVotingLayerBase::tally() {
    for (UILayer* card : cards) card->playTimeline("VOTE_END");
    // A single no is enough to reject. Who hasn't answered counts as agreeing: Yes, Thinking, Yes
    // starts the fever.
    if (std::find(polls.begin(), polls.end(), No) == polls.end()) {
        play("FEVER_START", [this] { end(approved); });
        // Called as the timeline starts, whereas `approved` waits for its end.
        if (approving) approving();
        return;
    }
    const auto own = static_cast<std::size_t>(indexOf(myPeerId()));
    // Noted now, because the polls may be gone when the timeline ends. A place of -1 becomes a
    // huge number and counts as no vote of his own.
    const bool wasMine = own < polls.size() && polls[own] == No;
    play("FEVER_CANCEL", [this, wasMine] {
        // A no is used up only when it has counted in a tally and the cancelling was shown to its
        // end. It is taken off before `rejected` runs, which so finds the new number.
        if (wasMine) --rejectionsLeft;
        end(rejected);
    });
}

}  // namespace Battle
