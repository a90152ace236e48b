#pragma once

#include "Classes/View/Dialog/HintedDialog.h"
#include "Classes/View/Unit/Detail/UnitDetailView.h"
#include "Classes/View/Widget/List/BasicMenuList.h"

// The ways in which the unit can grow now. Each leads to its own screen, in place of the detail.
class UnitDetailView::EnhanceDialogLayer : public HintedDialog {
public:
    static EnhanceDialogLayer* show(UnitDetailView* view, UnitModel* unit);
    bool init(UnitModel* unit);
    std::string getViewId() const override { return "UnitDetailView::EnhanceDialogLayer"; }

private:
    using Function = UnlockContentsModel::Function;

    void addItems(UnitModel* unit);
    BasicMenuList::BasicMenuListItem* add(const std::string& prefix, const char* icon, Function function,
                                          std::function<Node*()> createScreen);

    BasicMenuList::Items items;
};
