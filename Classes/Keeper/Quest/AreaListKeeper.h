#pragma once

#include "Classes/models/Coop/BattleInformationModel.h"
#include "Classes/models/Quest/Area/LockAreaModel.h"
#include "libs/Quorvane/Model/DelegatePtr.h"

// The quests of one list, from those that `QuestKeeper` has fetched, and whether the player may enter one.
class AreaListKeeper : public Ref {
public:
    struct Delegate {
        virtual ~Delegate() = default;
        virtual void showOnInit() {}
        virtual void successSelect() {}
        virtual void failSelect(int code) {}
    };
    enum class AreaListType : int {
        Normal,
        Event,
        Lock,
        Ranking,
        Raid,
        EventSchedule,
        Tower,
        Weapon,
        Story,
        Daily,
        Enhance,
        EnhanceSchedule,
        Traversal,
        TotalWar,
    };

    static AreaListKeeper* create(BattleInformationModel* information);
    bool init(BattleInformationModel* information);

    Delegate* getDelegate() const { return delegate; }
    void setDelegate(Delegate* screen) { delegate = screen; }
    BattleInformationModel* getBattleInformationModel() const { return information; }
    AreaListType getAreaListType() const { return type; }
    void setAreaListType(AreaListType value) { type = value; }

    void init();  // fills `areas`
    Vector<AreaModel*> areas;
    // Its two halves, which add what isn't there yet: quests of now, and those announced.
    void initAreas();
    void initPreviewAreas();

    BattleInformationModel::PlayMode getSelectedPlayMode() const;
    AreaModel* getSelectedArea() const;  // null when nobody has chosen one
    int canSelect(AreaModel* area);      // 0, else the code of the text that says why not
    void select(AreaModel* area);
    void select(const LockAreaModel::Category& category);  // narrows the list
    void select(int chapterId);                            // narrows the list

private:
    bool belongs(AreaModel* area) const;
    bool isAnnounced(AreaModel* area) const;

    Quorvane::DelegatePtr<Delegate> delegate;
    RefPtr<BattleInformationModel> information;
    AreaListType type = AreaListType::Normal;
    LockAreaModel::Category selectedCategory;
    int selectedChapterId = -1;
};
