#pragma once

#include "Classes/Keeper/Guide/TutorialKeeper.h"
#include "Classes/View/Unit/Folder/BugmaxEffectDialog.h"

#include <functional>
#include <memory>

// The lesson on the effects: what the rows say, then the list of all levels. The player's yes to both ends
// it, once the server knows; who is experienced may skip it.
class TutorialBugmaxEffectView : public BugmaxEffectView, public TutorialKeeper::Delegate {
public:
    class TutorialListDialog;

    static TutorialBugmaxEffectView* create();
    std::string getViewId() const override { return "TutorialBugmaxEffectView"; }
    void onEnter() override;

    void successComplete() override;  // skipped
    void failComplete(int code) override;

private:
    void begin();
    void skip();
    void light(long row, std::function<void()> then);
    void pointAtButton();

    RefPtr<TutorialKeeper> keeper;
    std::shared_ptr<void> touches, loading;
    bool hasBegun = false;
};

class TutorialBugmaxEffectView::TutorialListDialog : public ListDialog, public TutorialKeeper::Delegate {
public:
    void onEnter() override;
    void successComplete() override;
    void failComplete(int code) override;

private:
    void buttonTapped() override;

    RefPtr<TutorialKeeper> keeper;
    std::shared_ptr<void> touches, loading;
};
