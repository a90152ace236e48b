#pragma once

#include "Classes/View/Unit/Enhance/EnhanceResultView.h"
#include "Classes/View/Unit/Enhance/GrowthFigures.h"
#include "Classes/View/Unit/Enhance/UnitEnhanceView.h"

#include <string>

class MaterialUnitPanel10;

// One unit, what is spent on it, and what comes out of it. The materials lie with the controller, which the
// choice of materials shares. What happens to them then is in `EnhanceResultView`.
class UnitEnhanceView::EnhanceDetailView : public EnhanceResultView {
public:
    class CustomSettingDialogLayer;  // CustomSettingDialogLayer.h

    // The controller has the unit. While a lesson runs: its form.
    static EnhanceDetailView* create(UnitEnhanceKeeper* keeper);
    virtual bool init(UnitEnhanceKeeper* keeper);

    std::string getViewId() const override { return "UnitEnhanceView::EnhanceDetailView"; }
    void onEnter() override;
    void onExit() override;
    void nodeActivated(bool returned) override;
    void transitEnter(Node* from, Node* to, engine::Action* done) override;

    virtual void updateThumbnails();  // from the controller
    void updateThumbnails(UnitModel* now, UnitModel* after) override;
    virtual void baseThumbTapped(int);
    virtual void materialThumbTapped(int place);
    virtual void materialThumbPressed(int place);

protected:
    // Where materials are chosen by hand.
    virtual Node* createMaterialList();
    // By the panel's switches, of which the kind was just switched on.
    void selectMaterials(bool full, bool half, bool attack, bool hp, bool heal, bool skill, bool rainbow,
                         bool bug, SelectMaterialType type);

    void updateExperience(float experience, int needed) override;
    void resetChoices() override;

    MaterialUnitPanel10* panel = nullptr;
    SelectMaterialType lastSelection = SelectMaterialType::None;

private:
    void dropTakenMaterials();
    void showIcons(UnitModel* now, UnitModel* after);
    void showMaterials(UnitModel* now);
    void showToast(int code, SelectMaterialType type);
    void selectAsUsual();
    void showCustomEnhanceHint();

    GrowthFigures figures;
};
