#pragma once

#include "Classes/Battle/View/Fever/FeverFXLayer.h"

namespace Battle {

// The collaboration's fever. It opens the stage of its board (NirraFeverPuzzleLayer), which answers when the
// time can be shown.
class NirraFeverFXLayer : public FeverFXLayer {
public:
    void initComponents() override;
    void onEndCCBIAnimation(const char* name) override;
    using FeverFXLayer::setBlockBreackCount;
    void setBlockBreackCount(float attack, float heal) override;
    void OnEventCallback(Node* layer, const std::string& name) override;
    void onFeverMessage(Message* message) override;
    void showFeverEnd() override;
    void closeCountDown() override;
    virtual void onFeverStartMessage(Message* message);

protected:
    void showForeground() override {}  // it stands already
    void beginFever(float seconds) override;

private:
    void openStage();
    engine::ProgressTimer* addGauge(Node* place, const char* picture, int z);

    engine::ProgressTimer* secondGauge = nullptr;  // beneath the other
    UILayer* countLayer = nullptr;
    UILayer* rushForeground = nullptr;  // in the last two seconds
    int panelTotal = 0;
    bool isTitleOver = false, isStageOpen = false;
};

}  // namespace Battle
