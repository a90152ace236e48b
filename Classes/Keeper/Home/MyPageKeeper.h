#pragma once

#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/Model/KeeperBase.h"
#include "libs/Quorvane/Model/ModelBase.h"
#include "libs/Quorvane/Time/DateTime.h"
#include "platform/engine/base/Make.h"

#include <string>
#include <vector>

class BattleInformationModel;

// What the home screen shows: tips, banners, the counts of its badges. Tips, banners and notices outlive the
// screen.
class MyPageKeeper : public Quorvane::KeeperBase {
public:
    struct Delegate {
        virtual ~Delegate() = default;
        virtual void successLoad() {}
        virtual void failLoad(int code) {}
        virtual void successInquireBadgeCounts() {}
        virtual void failInquireBadgeCounts(int code) {}
        virtual void successInquireInformations() {}
        virtual void failInquireInformations(int code) {}
        virtual void successGoBattleDirect() {}
        virtual void failGoBattleDirect(int code) {}
    };
    struct TipsData {
        std::string message, jumpTo;
    };
    struct BannerData {
        std::string url, jumpTo;
    };
    // What a pack gives each day, for as long as it runs.
    struct PayloginData {
        std::string productId, todayImage, tomorrowImage;  // no picture for tomorrow: the last day
        int remainingDays = 0, day = 0, todayValue = 0, tomorrowValue = 0;
    };
    // A notice that opens at home within its dates.
    class EventInformationDate : public Quorvane::ModelBase {
    public:
        std::string id, imageFile, browserType, url;
        Quorvane::DateTime start = Quorvane::DateTime::min(), end = Quorvane::DateTime::min();
    };

    MyPageKeeper();
    ~MyPageKeeper() override;
    bool init();
    static MyPageKeeper* create() { return engine::make<MyPageKeeper>(); }
    void setDelegate(Delegate* screen) { delegate = screen; }
    BattleInformationModel* getBattleInformationModel() const { return information; }

    void load();  // the player's teams, from the local data
    void inquireBadgeCounts();
    // For when home is left: the next screen may keep the gifts or friends themselves where they are counted.
    void forgetBadgeCounts() { ++badgeRequests; }
    // Banners and tips; at most once a minute, unless the cache was cleared.
    void inquireInformations();
    static bool shouldUpdate();
    static void clearCache();
    // Into a battle at once, with a party that the server chooses: its information is then complete.
    void goBattleDirect(int questId, int stageId);
    int getRaidRescueCount() const { return raidRescueCount; }

    static std::vector<TipsData>& getTips() { return tips; }
    static std::vector<BannerData>& getBanners() { return banners; }
    static const std::vector<PayloginData>& getPaylogindatas() { return paylogindatas; }
    static Vector<EventInformationDate*>* getEventInformationDates() { return &eventInformationDates; }
    static EventInformationDate* getValidEventInformationDate();  // null when none is valid now
    // Whether a banner or tip leads to something that is open.
    static bool isValid(const std::string& jumpTo);

private:
    static inline std::vector<TipsData> tips;
    static inline std::vector<BannerData> banners;
    static inline std::vector<PayloginData> paylogindatas;
    static inline Vector<EventInformationDate*> eventInformationDates;
    static inline Quorvane::DateTime lastUpdated = Quorvane::DateTime::min();

    Quorvane::DelegatePtr<Delegate> delegate;
    RefPtr<BattleInformationModel> information;
    int raidRescueCount = 0;
    int badgeRequests = 0;  // the latest counts
};
