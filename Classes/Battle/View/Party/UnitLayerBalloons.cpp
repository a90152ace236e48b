// What the unit's player says.
#include "Classes/Battle/View/Chat/BattleChat.h"
#include "Classes/Battle/View/GameUtility.h"
#include "Classes/Battle/View/Party/UnitLayer.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/text/Label.h"

using engine::Sprite;

namespace Battle {
namespace {

// Key shared by scheduling, cancelling and isShowMessage(). A timer pending under it is what
// counts as a message on show.
constexpr const char* kCloseTimer = "UnitLayer::OnChatCloseSchedule";
constexpr float kReadingSeconds = 3, kStampScale = 0.7f;

}  // namespace

// View index 1 is the attacker's panel and every other value the waiting one. The result can be
// null, so callers test it.
UnitLayer::UILayer* UnitLayer::getBalloon(int viewIndex, const char* name) const {
    const Look& look = viewIndex == 1 ? attacker : waiting;
    return look.node ? look.node->GetChildLayer(name) : nullptr;
}

// The text closes with its timeline, while the stamp vanishes at once.
void UnitLayer::closeBalloons(int viewIndex) {
    if (UILayer* text = getBalloon(viewIndex, "message_balloon")) text->playTimeline("BalloonClose");
    if (UILayer* stamp = getBalloon(viewIndex, "stamp_balloon")) stamp->setVisible(false);
}

void UnitLayer::showMessage(BattleChatMessages message) {
    // The timer of an earlier message has to go first, or it would close the new balloon too
    // early.
    unschedule(kCloseTimer);
    // Only "1 or not 1" matters in the comparison below: going from 0 to 2 stays on the same
    // panel, going from 1 to 0 closes the old balloons.
    const int side = getViewIndex();
    // The party may have rotated since the last message.
    if (messageBalloonSide != -1 && (messageBalloonSide == 1) != (side == 1))
        closeBalloons(messageBalloonSide);
    messageBalloonSide = side;
    UILayer *text = getBalloon(side, "message_balloon"), *stamp = getBalloon(side, "stamp_balloon");
    if (!text || !stamp) return;

    auto* scene = BattleSceneBase::getInstance();
    const BattleChat* chat = scene ? scene->getChat() : nullptr;
    // An empty picture means plain text. Without a scene or chat, every message is therefore
    // treated as text.
    const std::string picture = chat ? chat->getStampPicture(message) : "";
    const bool isText = picture.empty();
    text->setVisible(isText);
    stamp->setVisible(!isText);
    auto* audio = Quorvane::AudioManager::getInstance();
    if (isText) {
        if (auto* balloon = text->GetUIComponentAtAll<Sprite>("balloon")) {
            balloon->setTexture(GameUtility::getBalloonImagePath(message));
        }
        if (auto* label = text->GetUIComponentAtAll<engine::Label>("message")) {
            GameUtility::scaleBalloonSize(label, message)->setAlignment(engine::HAlign::center);
        }
        text->setScale(1);
        text->playTimeline("BalloonOpen");
        // Text gets a closing timer, a stamp gets none here.
        scheduleOnce([this](float seconds) { OnChatCloseSchedule(seconds); }, kReadingSeconds, kCloseTimer);
    } else {
        if (auto* image = stamp->GetUIComponentAtAll<Sprite>("stamp")) image->setTexture(picture);
        stamp->setScale(kStampScale);
        stamp->playTimeline(GameUtility::getStampTimeline(StampTimeline::Normal));
        // chat can't be null here, since a picture was found through it.
        const std::string voice = chat->getStampVoice(picture);
        if (!voice.empty()) audio->playEffect(voice.c_str());
    }
    audio->playEffect("sse_021");
}

// messageBalloonSide is kept, so that the next message can still tell whether the panel has
// changed.
void UnitLayer::closeMessage() {
    if (messageBalloonSide == -1) return;
    if (UILayer* text = getBalloon(messageBalloonSide, "message_balloon")) text->playTimeline("BalloonClose");
    unschedule(kCloseTimer);
}

// True for text until its timer has run or is cancelled. A stamp starts no timer and so doesn't
// count.
bool UnitLayer::isShowMessage() const {
    return isScheduled(kCloseTimer);
}

// ---- He is still thinking ----

void UnitLayer::showThinkingBalloon() {
    // Recorded even if there is no balloon layer to show.
    thinkingBalloonShown = true;
    if (!thinkingBalloon) return;
    thinkingBalloon->setVisible(true);
    thinkingBalloon->playTimeline("appear");
}

void UnitLayer::closeThinkingBalloon() {
    thinkingBalloonShown = false;
    if (thinkingBalloon) thinkingBalloon->playTimeline("disappear");
}

}  // namespace Battle
