#pragma once

#include "Classes/Keeper/TotalWar/TotalWarCorpsGetKeeper.h"
#include "Classes/View/Widget/List/PageRing.h"
#include "Classes/models/Coop/BattleInformationModel.h"
#include "libs/Quorvane/View/ViewBase.h"

#include <functional>
#include <memory>
#include <string>

namespace Drelm::Framework::UI {
class UILayer;
namespace Component {
class UINodeButton;
}
}  // namespace Drelm::Framework::UI

// The player's corps, one a page, to choose from. What choosing means says the screen that has it on itself,
// as TotalWarCorpsCopyView: that one takes over the two buttons below, and the controller's answers.
class TotalWarCorpsSelectView : public Quorvane::ViewBase,
                                public TotalWarCorpsGetKeeper::Delegate,
                                protected PageRing::Screen {
public:
    using UINodeButton = Drelm::Framework::UI::Component::UINodeButton;

    static TotalWarCorpsSelectView* create(BattleInformationModel* battle, TotalWarCorpsGetKeeper* keeper) {
        return engine::make<TotalWarCorpsSelectView>(battle, keeper);
    }
    bool init(BattleInformationModel* battle, TotalWarCorpsGetKeeper* keeper);

    std::string getViewId() const override { return "TotalWarCorpsSelectView"; }
    void onEnter() override;

    void successGetCorps() override;
    void failGetCorps(int code) override;

    // ---- For the screen around it ----
    bool initUI();    // once the corps are there
    void updateUI();  // they may have changed
    void moveTo(int index);
    int getIndex() const { return static_cast<int>(pages->getIndex()); }
    void setCorpsCopyLayout();
    UINodeButton* getLeftButton() const { return getButton("btnLeft"); }  // null without one
    UINodeButton* getRightButton() const { return getButton("btnRight"); }
    void setRightButtonEnabled(bool enabled);  // how it looks in the layout for copies
    void setLayerChangeCallback(std::function<void(int)> function) { pageChanged = std::move(function); }

private:
    Node* createPage() override;
    void fillPage(Node* page, long index) override;
    void onPageChanged() override;
    void updateRightButtonState();
    void transitionCorpsForm();
    UINodeButton* getButton(const char* name) const;

    RefPtr<BattleInformationModel> battle;
    RefPtr<TotalWarCorpsGetKeeper> keeper;
    Drelm::Framework::UI::UILayer* layout = nullptr;
    PageRing* pages = nullptr;  // null until the corps are there
    std::function<void(int)> pageChanged;
    std::shared_ptr<void> loading;
};
