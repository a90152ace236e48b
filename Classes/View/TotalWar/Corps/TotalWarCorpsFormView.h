#pragma once

#include "Classes/Keeper/TotalWar/TotalWarCorpsGetKeeper.h"
#include "Classes/View/Widget/List/PageRing.h"
#include "Classes/models/Coop/BattleInformationModel.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "libs/Quorvane/View/ViewBase.h"

#include <memory>
#include <string>

class TotalWarCorpsListModel;
class TotalWarCorpsModel;
class TotalWarCorpsSaveItem;
enum class TotalWarOptionType;

// Forms the player's corps for the total war, one a page. What he changes stays on the device until he saves
// it: TotalWarCorpsSaveItem. On the way: a team (TotalWarTeamFormView), the shares of the folder's strength,
// another corps to copy (TotalWarCorpsCopyView).
class TotalWarCorpsFormView : public Quorvane::ViewBase,
                              public TotalWarCorpsGetKeeper::Delegate,
                              public Quorvane::HierarchicalScene::Delegate,
                              protected PageRing::Screen {
public:
    // `battle`: for which he forms them, or null. `corpsIndex`: the first shown.
    static TotalWarCorpsFormView* create(BattleInformationModel* battle, int corpsIndex) {
        return engine::make<TotalWarCorpsFormView>(battle, corpsIndex);
    }
    TotalWarCorpsFormView();
    ~TotalWarCorpsFormView() override;
    bool init(BattleInformationModel* battle, int corpsIndex);

    std::string getViewId() const override { return "TotalWarCorpsFormView"; }
    void onEnter() override;
    bool overrideBack() override;

    void successGetCorps() override;
    void failGetCorps(int code) override;

private:
    void initUI();
    void refreshFolderTotals();
    Node* createPage() override;
    void fillPage(Node* page, long index) override;
    TotalWarCorpsModel* getShownCorps() const;
    void corpsChanged();
    void choose(TotalWarOptionType option);

    RefPtr<BattleInformationModel> battle;
    RefPtr<TotalWarCorpsGetKeeper> keeper;
    std::unique_ptr<TotalWarCorpsSaveItem> saveItem;
    TotalWarCorpsListModel* corpsList = nullptr;  // the player's
    int firstIndex = 0;
    PageRing* pages = nullptr;  // null until the corps are there
    std::shared_ptr<void> loading;
};
