#pragma once

#include "Classes/Keeper/Home/MyPageKeeper.h"
#include "Classes/Keeper/Quest/QuestKeeper.h"
#include "Classes/models/Guide/UnlockContentsModel.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "libs/framework/UI/IUIInputDelegate.h"
#include "platform/engine/base/Make.h"

#include <functional>
#include <memory>
#include <string>

namespace Drelm::Framework::UI {
class UILayer;
}

// The top of the quests: a tile for each kind. It keeps the list of quests fresh; a tap that comes before the
// list waits for it.
//
// Stand-in: tiles show no quests of their own, no badges and no locks, and the tutorials' forms aren't here
// yet.
class QuestView : public Quorvane::ViewBase,
                  public QuestKeeper::Delegate,
                  public Drelm::Framework::UI::IUIInputDelegate,
                  public Quorvane::HierarchicalScene::Delegate {
public:
    static QuestView* create(QuestKeeper* keeper) { return engine::make<QuestView>(keeper); }
    bool init(QuestKeeper* keeper);

    std::string getViewId() const override { return "QuestView"; }
    void onEnter() override;
    void onExit() override;
    void transitEnter(Node* from, Node* to, engine::Action* done) override;

    void showOnInit() override;
    void questListUpdated() override;
    void failRetrieveQuestList(int code) override;
    void OnTouchEnded(Touch* touch, Node* node) override;

    // True, and a dialog says what opens it, when the feature is locked.
    static bool showUnlockCriteria(UnlockContentsModel::Function function);

private:
    bool isFolderTooFull(std::function<void()> retry);
    void choose(const std::string& button);
    void openEventPage();

    RefPtr<QuestKeeper> keeper;
    Drelm::Framework::UI::UILayer* tileLayer = nullptr;
    bool questListRequested = false, questListReceived = false;
    std::string pendingTouch;  // the button that waits for the list
    std::shared_ptr<void> loading;
};
