#pragma once

#include "Classes/Keeper/Quest/QuestKeeper.h"
#include "Classes/View/Router/DefaultTransition.h"

#include <memory>

// Before a quest's screen opens from elsewhere: brings the quest list up to date, and asks whether the player
// may enter the quest and the stage. One at a time: whoever asks anew takes the place of the one before, who
// hears nothing more.
class DefaultTransition::QuestKeeperDelegate : public Ref, public QuestKeeper::Delegate {
public:
    // The keeper's battle information has the quest and the stage as they are now.
    using Success = std::function<void(QuestKeeper* keeper)>;
    // 2003: more units than the folder holds. Else the request's code, or that of `canSelect`.
    using Failure = std::function<void(int code)>;

    static QuestKeeperDelegate* getInstance();

    // Both may be null. A quest without an id stands for all of its kind, and anybody may see these.
    void inquire(Success success, Failure failure, AreaModel* area = nullptr, StageModel* stage = nullptr);

    bool isAsking() const { return request.keeper != nullptr; }
    // The scene in which somebody waited has gone: nobody hears anything.
    void forget();

    void questListUpdated() override;
    void failRetrieveQuestList(int code) override;

private:
    struct Request {
        RefPtr<QuestKeeper> keeper;
        Success success;
        Failure failure;
        std::shared_ptr<void> loading;
    };
    static int readAnew(BattleInformationModel* battle);

    Request request;  // empty while nobody asks
};
