#pragma once

#include "libs/framework/Battle/State.h"
#include "libs/framework/UI/IUILayerDelegate.h"
#include "platform/engine/Names.h"
#include "platform/engine/node/Layer.h"

#include <string>

namespace Drelm::Framework::Battle {
class Message;
}
namespace Drelm::Framework::UI {
class UILayer;
}
namespace Quorvane {
class QuorSprite;
}

namespace Battle {

class AreaNode;
class SetBackgroundStatusNode;

// The stage above the board: its picture, the ground with the number of the floor, and the way from one floor
// to the next. The walk says when the enemies are to be seen; the battle waits for that.
class GroundLayer : public engine::Layer,
                    public Drelm::Framework::UI::IUILayerDelegate,
                    public Drelm::Framework::Battle::IStateDelegate {
public:
    using Message = Drelm::Framework::Battle::Message;

    GroundLayer();
    ~GroundLayer() override;
    bool init() override;

    void setBattleFieldDiskPos(Vec2 position);
    void setTelopPos(Vec2 position);
    void setParticlesPos(Vec2 position);
    Node* getBattleFieldDisk() const;  // with all that stands on the ground; null without the layout
    Node* getDiskImage() const;
    Drelm::Framework::UI::UILayer* getLayout() const { return transitionLayer; }  // null without one
    // The next time the stage darkens only shortly.
    void setIsNotGrayOut(bool on) { notGrayOut = on; }
    float getStageSpriteScale(Size picture) const;  // at which it covers the stage

    void OnEventCallback(Node* layer, const std::string& name) override;

private:
    void registerBattleState();
    void updateLabel();
    void beginProgressionStart();
    void playFloorTransition();
    void walkOn();
    void onBattleStartBoss();
    void updateBattleStartBoss(float seconds);
    void endBattleStartBossAlert(Message* message);
    void endTransition(const std::string& timeline);
    void showEnemies();
    void startGrayOutGround();
    void endGrayOutGround();
    void updateStageSprite(Message* message);
    void switchStageSprite(int mode, float seconds, float scale, const std::string& path);
    void removeIncomingSprite();
    void coverStage(Quorvane::QuorSprite* picture);
    void setNumber(const char* label, int number);
    void stopMusic();
    Size getStageSize() const;

    AreaNode* areaNode = nullptr;
    Node* clipNode = nullptr;  // children, all of them
    Quorvane::QuorSprite* stageSprite = nullptr;
    RefPtr<Quorvane::QuorSprite> incomingSprite;  // while the background changes
    Node* seasonalBackground = nullptr;
    Drelm::Framework::UI::UILayer* transitionLayer = nullptr;  // null without its layout
    engine::ColorLayer* grayOutLayer = nullptr;
    float fadeElapsed = 0;  // of the music before a boss
    bool fading = false, notGrayOut = false;
    bool areEnemiesAwaited = false;
};

}  // namespace Battle
