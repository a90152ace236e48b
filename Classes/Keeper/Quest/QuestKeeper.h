#pragma once

#include "Classes/models/Coop/BattleInformationModel.h"
#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/Model/KeeperBase.h"

#include <optional>
#include <string>

// The list of quests, as the server has it: it asks when the list is half an hour old, when the hour has
// changed or when an event has ended. Set the delegate, then `init`, then ask.
class QuestKeeper : public Quorvane::KeeperBase {
public:
    struct Delegate {
        virtual ~Delegate() = default;
        virtual void showOnInit() {}
        virtual void questListUpdated() {}
        virtual void failRetrieveQuestList(int code) {}
    };

    class EventTileData;  // these four: QuestTiles.h
    class StoryTileData;
    class DailyTileData;
    class SpecialTileData;

    Delegate* getDelegate() const { return delegate; }
    void setDelegate(Delegate* screen) { delegate = screen; }
    BattleInformationModel* getBattleInformationModel() const { return information; }

    bool init();       // with a new battle information
    int canExplore();  // 2003: too many units, else 0
    void select(BattleInformationModel::PlayMode mode);
    void requestQuestList();

    static bool shouldUpdate();
    // The next `requestQuestList` asks the server again, however recent the list is.
    static void clearCache();
    static std::string getRewardUrl(int questId);  // "" for none

    // What the tiles of the quest top show now; null for nothing of their own.
    static EventTileData* getEventTileData();
    static StoryTileData* getStoryTileData();
    static DailyTileData* getDailyTileData();
    static Vector<SpecialTileData*> getSpecialTileData();

private:
    // Stores an answer, if there is a new one, and reads the lists of `My` from the local data.
    void refresh(const std::optional<Fields>& answer);
    static void take(const Fields& answer);
    void requestQuestsFailed(int code);

    Quorvane::DelegatePtr<Delegate> delegate;
    RefPtr<BattleInformationModel> information;
};
