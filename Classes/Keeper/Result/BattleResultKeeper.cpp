#include "Classes/Keeper/Result/BattleResultKeeper.h"

#include "Classes/Keeper/Answer/StandInAnswer.h"

void BattleResultKeeper::sendResult(BattleInformationModel* reported) {
    battle = reported;
    answerDone(sendResultDelegate, &SendResultDelegate::successSendResult);
}

void BattleResultKeeper::requestFriends(const Vector<FriendModel*>&) {
    engine::Director::getInstance()->getScheduler()->post([delegate = friendDelegate] {
        if (delegate) delegate->successRequestFriend({});
    });
}

void BattleResultKeeper::confirmResumingBattleIsEnabled(int, int, int continueCount, int,
                                                        const engine::ValueVector&) {
    engine::Director::getInstance()->getScheduler()->post([delegate = confirmResumeDelegate, continueCount] {
        if (delegate) delegate->successConfirmResume(continueCount);
    });
}
