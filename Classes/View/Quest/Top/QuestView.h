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

class Badge;
namespace Drelm::Framework::UI {
class UILayer;
}

// The top of the quests: a tile for each kind. It keeps the list of quests fresh; a tap that comes before the
// list waits for it.
//
// The files: QuestView.cpp the screen and its taps, QuestTopTiles.cpp what the story, event and daily tiles
// show, SpecialTile.cpp the special one, TileLock.h the locks on them, TutorialQuestView.h its forms in
// lessons.
class QuestView : public Quorvane::ViewBase,
                  public QuestKeeper::Delegate,
                  public Drelm::Framework::UI::IUIInputDelegate,
                  public Quorvane::HierarchicalScene::Delegate {
public:
    // In the form that a lesson asks for, if one is due.
    static QuestView* create(QuestKeeper* keeper);
    virtual bool init(QuestKeeper* keeper);

    std::string getViewId() const override { return "QuestView"; }
    bool canDisplayGuidance() const override;
    void onEnter() override;
    void onExit() override;
    void transitEnter(Node* from, Node* to, engine::Action* done) override;

    void showOnInit() override;
    void questListUpdated() override;
    void failRetrieveQuestList(int code) override;
    void OnTouchEnded(Touch* touch, Node* node) override;

    // True, and a dialog says what opens it, when the feature is locked.
    static bool showUnlockCriteria(UnlockContentsModel::Function function);

protected:
    // After a tile has come in
    virtual void revealTile(Drelm::Framework::UI::UILayer* tile, UnlockContentsModel::Function function);
    // False, and a dialog says why, while the tile's feature is locked.
    virtual bool mayOpen(UnlockContentsModel::Function function) { return !showUnlockCriteria(function); }
    void updateButtons(bool withLockState);
    virtual void updateStoryButtons();
    virtual void updateDailyButtons();
    virtual void updateEventButtons();
    virtual void updateSpecialButtons(bool withEntries);

    Drelm::Framework::UI::UILayer* tileLayer = nullptr;

private:
    using EventInformation = MyPageKeeper::EventInformationDate;

    bool isFolderTooFull(std::function<void()> retry);
    void tapped(const std::string& button);
    void choose(const std::string& button);
    void openEventPage();
    void showEventPage(Drelm::Framework::UI::UILayer* tile);

    RefPtr<QuestKeeper> keeper;
    bool questListRequested = false, questListReceived = false;
    std::string pendingTouch;  // the button that waits for the list
    std::shared_ptr<void> loading;

    RefPtr<EventInformation> eventInformation;  // of the event on the tile; null for none
    // On the tiles, once they are first updated
    Badge *eventBadge = nullptr, *dailyBadge = nullptr, *specialBadge = nullptr;
    Node* accessorDailyBadge = nullptr;
};
