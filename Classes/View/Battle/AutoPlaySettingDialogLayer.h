#pragma once

#include "Classes/models/Coop/BattleInformationModel.h"
#include "libs/Quorvane/View/Dialog/DialogLayerBase.h"
#include "libs/framework/UI/IUIInputDelegate.h"

#include <functional>

namespace Drelm::Framework::UI {
class UILayer;
}
class CountSlider;

// How often a stage plays itself, as far as energy, keys and its limit reach, and what ends that.
class AutoPlaySettingDialogLayer : public Quorvane::DialogLayerBase,
                                   public Drelm::Framework::UI::IUIInputDelegate {
public:
    // `start` begins the first battle. The loop is switched on before, and the battle has a helper.
    static AutoPlaySettingDialogLayer* showDialog(BattleInformationModel* battle,
                                                  std::function<void()> start);
    bool init(BattleInformationModel* battle, std::function<void()> start);

    void onEnter() override;
    void OnTouchEnded(Touch* touch, Node* node) override;

private:
    bool init(Ref* target, Selector selector) override { return DialogLayerBase::init(target, selector); }
    void updateMaxCount();
    void updateLabels();
    void toggle(const char* mark, void (*set)(bool));
    void chargeEnergy();
    void settingAutoPlay();

    RefPtr<BattleInformationModel> battle;
    std::function<void()> start;
    Drelm::Framework::UI::UILayer* layout = nullptr;
    CountSlider* runs = nullptr;
};
