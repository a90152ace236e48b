#pragma once

#include "Classes/Keeper/Shop/ShopKeeper.h"

#include <functional>
#include <vector>

class DialogLayer;

namespace Battle {

class BattleSceneBase;

// What a player is asked after a defeat: whether he pays to go on, or gives up. Part of a scene; every "no"
// leads back to its first question.
class ContinueQuestions : ShopKeeper::Delegate {
public:
    struct Answers {
        std::function<void()> askAgain;  // the first question
        std::function<void()> goOn;      // it's paid
        std::function<void()> giveUp;
    };

    ContinueQuestions(BattleSceneBase& scene, Answers answers);
    ~ContinueQuestions() override;

    // The others who fight along get theirs from the server, too.
    void offerContinue(const std::vector<int>& otherPlayers = {});
    void confirmGiveup();

    // Over a question the log can still be read.
    void liftLogButton(bool on);
    // In the middle of the board, which stays in sight.
    static void placeOverBoard(DialogLayer* dialog);
    static void placeAheadOverBoard(DialogLayer* dialog);

private:
    void pay();
    void confirmContinue();
    void confirmPurchase();
    void continueSucceeded() override;
    void continueFailed(int code) override;

    BattleSceneBase& scene;
    const Answers answers;
    std::vector<int> helpers;
    engine::RefPtr<ShopKeeper> shopKeeper;  // of the last payment
};

}  // namespace Battle
