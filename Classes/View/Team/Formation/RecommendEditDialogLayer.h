#pragma once

#include "Classes/Keeper/Team/TeamFormationKeeper.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/models/Unit/UnitColor.h"

#include <functional>
#include <map>
#include <string>
#include <vector>

namespace engine {
class EditBox;
}
class CheckBox;
class StageModel;
class ToggleLabelButton;

// By which conditions the game puts a team together. For a stage it begins with what helps there, and marks
// it.
class RecommendEditDialogLayer : public DialogLayer {
public:
    using Decided = std::function<void(TeamModel* team)>;

    // The battle may be null. `ownHelper`: a fourth unit of the player's helps.
    static RecommendEditDialogLayer* showDialog(const Decided& decided, BattleInformationModel* battle,
                                                bool ownHelper);
    RecommendEditDialogLayer();
    ~RecommendEditDialogLayer() override;
    bool init(const Decided& decided, BattleInformationModel* battle, bool ownHelper);
    std::string getViewId() const override { return "RecommendEditDialogLayer"; }
    void OnTouchEnded(Touch* touch, Node* node) override;

    TeamFormationKeeper::RecommendOptions getOptions() const;

private:
    struct Ability;
    static const Ability kAbilities[];

    Node* createContents(const Size& size);
    Node* createColorPanel();
    Node* createOptionPanel(CheckBox*& box, const char* key);
    Node* createCostPanel();
    engine::EditBox* addCostBox(Node* panel, float x, const char* placeholder);
    Node* createAbilityPanel();
    void reset();
    void chooseForStage(StageModel* stage);
    void addEffective(Node* control);
    void choose(ToggleLabelButton* toggle);
    void showNumbers();
    int weightOf(ToggleLabelButton* toggle) const;
    void recommend();

    Decided decided;
    RefPtr<BattleInformationModel> battleInformation;
    bool ownHelperMode = false;
    CheckBox *allColorsBox = nullptr, *bugMaxBox = nullptr, *potentialBugMaxBox = nullptr,
             *formationBonusBox = nullptr, *defragBonusBox = nullptr;
    std::map<UnitColor, CheckBox*> colorBoxes;
    engine::EditBox *minCostBox = nullptr, *maxCostBox = nullptr;
    std::vector<ToggleLabelButton*> toggles;        // as the table has them
    std::vector<ToggleLabelButton*> priorityOrder;  // those that are on, as they were chosen
};
