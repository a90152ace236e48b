#pragma once

#include "Classes/Keeper/Unit/UnitAutoEnhanceKeeper.h"
#include "Classes/View/Dialog/LayoutDialog.h"
#include "Classes/View/Unit/Detail/UnitDetailView.h"

#include <functional>
#include <memory>

// Whether new units of a line are spent on this one at once. Only one unit of a line can grow so.
class UnitDetailView::AutoEnhanceSettingDialogLayer : public LayoutDialog,
                                                      public UnitAutoEnhanceKeeper::Delegate {
public:
    // `closed` runs once it has gone, whatever the player chose. Null, after a word about it, for a unit that
    // has all its bugs; then nobody is called.
    static AutoEnhanceSettingDialogLayer* show(UnitDetailView* view, UnitModel* unit,
                                               std::function<void()> closed);
    bool init(UnitModel* unit, std::function<void()> closed);
    void onEnter() override;

    void successSetAutoEnhance() override;
    void failSetAutoEnhance(int code) override;

private:
    void backPressed() override { leave(closed); }
    void showState();
    void confirm();
    void send();

    RefPtr<UnitModel> unit;
    std::function<void()> closed;
    RefPtr<UnitAutoEnhanceKeeper> keeper;
    std::shared_ptr<void> loading;
    bool wasEnabled = false;
};
