#pragma once

#include "Classes/models/Quest/PushNotificationQuestScheduleModel.h"
#include "libs/Quorvane/View/Dialog/DialogLayerBase.h"
#include "libs/framework/UI/IUIInputDelegate.h"

#include <string>

namespace Drelm::Framework::UI {
class UILayer;
}
namespace Quorvane {
class ScrollBar;
class ScrollView;
}  // namespace Quorvane

class AreaModel;
class BattleInformationModel;
class StageModel;
class TraversalKeeper;

// What awaits the player in a quest or one of its stages: a column of items, from the boss down to who would
// do well there. A quest that opens later has a button that reminds the player of it.
//
// The files: QuestDetailItems.h the items, StageDetailItems.cpp what is met, RewardDetailItems.cpp what is
// won.
class QuestDetailDialogLayer : public Quorvane::DialogLayerBase,
                               public Drelm::Framework::UI::IUIInputDelegate {
public:
    // These: QuestDetailItems.h
    class QuestDetailItemBase;
    class BossDetailItem;
    class GimmickDetailItem;
    class SpecialRuleDetailItem;
    class IntroductionDetailItem;
    class RecommendUnitDetailItem;
    class TreasureDetailItem;
    class DropDetailItem;
    class BonuseDetailItem;
    class FormationBonusUnitDetailItem;
    enum class BonuseType { Limit, Clear, Bug, NoContinue, Multi };

    // The dialog leaves and comes back with the owner.
    static QuestDetailDialogLayer* showDialog(AreaModel* area, Node* owner);
    static QuestDetailDialogLayer* showDialog(StageModel* stage, Node* owner);

    QuestDetailDialogLayer();
    ~QuestDetailDialogLayer() override;
    bool init() override;

    void setArea(AreaModel* area);
    void setStage(StageModel* stage);
    void settingLayout();  // places the items; who reads on keeps his place

    void onEnter() override;
    void onExit() override;
    void OnTouchEnded(Touch* touch, Node* node) override;

protected:
    virtual const char* layoutFile() const { return "View/Quest_info_Dialog.ccbi"; }
    void addStageItems(StageModel* stage);
    void add(QuestDetailItemBase* item);
    void setTitle(const char* key);

    Drelm::Framework::UI::UILayer* layout = nullptr;
    RefPtr<AreaModel> area;
    RefPtr<StageModel> stage;

private:
    void addRewardItems(StageModel* stage);
    void recommendUnits();
    void updateReservation();
    void askForReminder(QuestPushStatus current);
    void setQuestPushSchedule(QuestPushStatus current);

    Quorvane::ScrollView* scrollView = nullptr;
    Quorvane::ScrollBar* scrollBar = nullptr;
    Node* container = nullptr;
    Vector<QuestDetailItemBase*> items;
    Vector<PushNotificationQuestScheduleModel*> schedules;
};

// The same on a traversal's board, with a button that leads into the stage.
class TraversalQuestDetailDialogLayer : public QuestDetailDialogLayer {
public:
    static TraversalQuestDetailDialogLayer* showDialog(BattleInformationModel* battle,
                                                       TraversalKeeper* keeper, Node* owner);
    ~TraversalQuestDetailDialogLayer() override;
    void OnTouchEnded(Touch* touch, Node* node) override;

protected:
    const char* layoutFile() const override { return "View/Quest_info_Dialog_Traversal.ccbi"; }

private:
    RefPtr<BattleInformationModel> battleInformation;
    RefPtr<TraversalKeeper> traversalKeeper;
};
