#pragma once

#include "Classes/Keeper/Answer/StandInAnswer.h"
#include "Classes/models/Coop/BattleInformationModel.h"
#include "libs/Quorvane/Model/KeeperBase.h"
#include "libs/Quorvane/Model/ModelBase.h"
#include "libs/Quorvane/Time/DateTime.h"
#include "platform/engine/base/Make.h"

#include <string>
#include <vector>

// What the home screen shows: tips, banners, the counts of its badges.
//
// Stand-in: there are none.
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
    // A notice that opens at home within its dates.
    class EventInformationDate : public Quorvane::ModelBase {
    public:
        std::string id, imageFile, browserType, url;
        Quorvane::DateTime start = Quorvane::DateTime::min(), end = Quorvane::DateTime::min();
    };

    static MyPageKeeper* create() {
        auto* keeper = engine::make<MyPageKeeper>();
        keeper->information = BattleInformationModel::create();
        return keeper;
    }
    void setDelegate(Delegate* screen) { delegate = screen; }
    BattleInformationModel* getBattleInformationModel() const { return information; }

    void load() {
        if (delegate) delegate->successLoad();
    }
    void inquireBadgeCounts() { answerDone(delegate, &Delegate::successInquireBadgeCounts); }
    void inquireInformations() { answerDone(delegate, &Delegate::successInquireInformations); }
    static void clearCache() {}
    // Into a battle at once, with a party that the server chooses.
    void goBattleDirect(int questId, int stageId) { answerDone(delegate, &Delegate::successGoBattleDirect); }
    int getRaidRescueCount() const { return 0; }

    static std::vector<TipsData>& getTips() { return tips; }
    static std::vector<BannerData>& getBanners() { return banners; }
    static Vector<EventInformationDate*>* getEventInformationDates() { return &eventInformationDates; }
    static EventInformationDate* getValidEventInformationDate() { return nullptr; }

private:
    static inline std::vector<TipsData> tips;
    static inline std::vector<BannerData> banners;
    static inline Vector<EventInformationDate*> eventInformationDates;

    Quorvane::DelegatePtr<Delegate> delegate;
    RefPtr<BattleInformationModel> information;
};
