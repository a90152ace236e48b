#pragma once

#include "Classes/View/TotalWar/Corps/CorpsFigures.h"
#include "Classes/models/TotalWar/TotalWarCorpsModel.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/widget/EditBox.h"

#include <functional>

class StageModel;
namespace Drelm::Framework::UI {
class UILayer;
}

// A page of the corps form: one corps with its name, its teams and what they are worth.
class TotalWarCorpsFormPanel : public Node, engine::EditBoxDelegate {
public:
    static TotalWarCorpsFormPanel* create() { return engine::make<TotalWarCorpsFormPanel>(); }
    bool init() override;

    void updateUI(TotalWarCorpsModel* corps, StageModel* stage);
    void openInputView();  // for another name

    std::function<void(int corpsNo)> onChange;  // the name
    std::function<void(int corpsNo, int teamIndex)> onTeamEdit;

private:
    using UILayer = Drelm::Framework::UI::UILayer;
    using Folder = TotalWarUnionUnitModel::Folder;

    CorpsFigures showTeam(TotalWarTeamModel* team, int number, const Folder& folder);
    void editBoxEditingDidEnd(engine::EditBox* box) override;

    UILayer* layout = nullptr;
    engine::EditBox* nameBox = nullptr;
    RefPtr<TotalWarCorpsModel> corps;
    RefPtr<StageModel> stage;
};
