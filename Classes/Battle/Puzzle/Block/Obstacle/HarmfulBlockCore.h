#pragma once

#include "Classes/Battle/Puzzle/Block/Obstacle/ObstacleBlockCore.h"
#include "libs/framework/UI/IUILayerDelegate.h"

#include <string>

// Panels that harm the party when they break, unless it is protected: then they are only cleared away. The
// look tells; the harm comes with the records of the burst, but for poison.
class HarmfulBlockCore : public ObstacleBlockCore, public Drelm::Framework::UI::IUILayerDelegate {
public:
    using ObstacleBlockCore::ObstacleBlockCore;
    ~HarmfulBlockCore() override;
    bool init() override;
    void update(float seconds) override;
    void burst() override;
    void onChangeBlockAnimationEnd() override;
    engine::Sprite* createBlockSprite() override;
    void initBlockSprite() override;
    void startBurstAnimation() override {}
    void OnEventCallback(Node* layer, const std::string& name) override;

protected:
    virtual UILayer* readPanelLayer() const = 0;
    virtual std::string pictureFile() const = 0;
    virtual void showExplosion() {}
    virtual void onBroken() {}  // it has harmed the party

    RefPtr<UILayer> panelLayer;  // null when its file is missing
    bool shownOnBoard = true;    // else it waits above the board
};

class DamageBlockCore : public HarmfulBlockCore {
public:
    using HarmfulBlockCore::HarmfulBlockCore;

protected:
    UILayer* readPanelLayer() const override;
    std::string pictureFile() const override;
    void showExplosion() override;
};

// Takes taps from the unit in front.
class HackingBlockCore : public HarmfulBlockCore {
public:
    using HarmfulBlockCore::HarmfulBlockCore;
    void showBreakablePreview() override;

protected:
    UILayer* readPanelLayer() const override;
    std::string pictureFile() const override;
};
