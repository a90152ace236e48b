#pragma once

#include "Classes/models/TotalWar/TotalWarCorpsModel.h"
#include "Classes/models/TotalWar/UsedIdInfo.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "libs/framework/UI/IUIInputDelegate.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/widget/EditBox.h"

#include <memory>

class StageModel;
class TotalWarCorpsSaveItem;
enum class TotalWarOptionType;
namespace Drelm::Framework::UI {
class UILayer;
}
namespace engine {
class ClippingRectangleNode;
}

// A union unit: who stands in its places, and what comes of it. All changes stay in the corps until they are
// saved.
class TotalWarUnionUnitView : public Quorvane::ViewBase,
                              public Drelm::Framework::UI::IUIInputDelegate,
                              public engine::EditBoxDelegate {
public:
    // The index counts the team's union units. The stage for which the corps is formed may be null.
    static TotalWarUnionUnitView* create(TotalWarCorpsModel* corps, TotalWarTeamModel* team, int unionIndex,
                                         StageModel* stage) {
        return engine::make<TotalWarUnionUnitView>(corps, team, unionIndex, stage);
    }
    TotalWarUnionUnitView();
    ~TotalWarUnionUnitView() override;
    bool init(TotalWarCorpsModel* corps, TotalWarTeamModel* team, int unionIndex, StageModel* stage);
    std::string getViewId() const override { return "TotalWarUnionUnitView"; }
    void onEnter() override;

    void updateUI();
    void openInputView();  // for another name

private:
    using UILayer = Drelm::Framework::UI::UILayer;
    using Slot = TotalWarUnionSlotType;

    // Another team may have been formed meanwhile, so it is asked for each time.
    TotalWarUnionUnitModel* getUnionUnit() const { return team->getUnionUnitFromIndex(unionIndex); }
    void changed();

    void setupMainSlot();
    void setupSimpleUI();
    void setupDetailUI();
    void changeDisplayMode();

    void showMainUnit(UnitModel* unit);
    void showPlace(Slot slot, UnitModel* unit);
    int faultOf(Slot slot, const UnitModel* unit) const;
    void updateMainBGColor(UnitColor color);
    void updateTags();

    void OnTouchEnded(Touch* touch, Node* node) override;
    void OnPressed(Touch* touch, Node* node, int count) override;
    void selectUnit(Slot slot);
    void place(Slot slot, int seq, const UsedIdInfo& before);
    void editBoxEditingDidEnd(engine::EditBox* box) override;
    void chooseOption(TotalWarOptionType option);
    void disband();

    RefPtr<TotalWarCorpsModel> corps;
    RefPtr<TotalWarTeamModel> team;
    RefPtr<StageModel> stage;
    int unionIndex = 0;
    std::unique_ptr<TotalWarCorpsSaveItem> saveItem;

    UILayer *layout = nullptr, *mainSlot = nullptr, *details = nullptr;
    engine::ClippingRectangleNode* picture = nullptr;
    engine::EditBox* nameBox = nullptr;
    bool isSimple = true;
    int tagPage = 0;
    std::vector<UsedIdInfo> usedPlaces;  // in the whole corps
    RefPtr<engine::CustomEventListener> statusListener;
    bool isOutdated = false;  // a unit has changed elsewhere
};
