#pragma once

#include "libs/framework/Battle/State.h"
#include "libs/framework/UI/IUILayerDelegate.h"
#include "platform/engine/Names.h"
#include "platform/engine/node/Layer.h"

#include <string>

namespace Drelm::Framework::UI {
class UILayer;
}
namespace engine {
class Label;
class ProgressTimer;
}  // namespace engine

namespace Battle {

// Over everything while a fever lasts: its level, the time left, and what the taps broke. It keeps the
// fever's time and ends it.
class FeverFXLayer : public engine::Layer,
                     public Drelm::Framework::Battle::IStateDelegate,
                     public Drelm::Framework::UI::IUILayerDelegate {
public:
    using Message = Drelm::Framework::Battle::Message;
    using UILayer = Drelm::Framework::UI::UILayer;

    static FeverFXLayer* create();
    bool init() override;

    virtual void initComponents();
    virtual void onEndCCBIAnimation(const char* name);
    virtual void setBlockBreackCount(int count);
    // After each tap: the panels that attack, and those that heal.
    virtual void setBlockBreackCount(float attack, float heal);
    void OnEventCallback(Node* layer, const std::string& name) override;
    virtual void tick(float seconds);
    virtual void updateFeverTime(float secondsLeft);
    virtual void onFeverMessage(Message* message);
    virtual void showFeverEnd();
    virtual void closeCountDown();

    float getFeverTime() const { return feverTime; }

protected:
    static UILayer* readLayout(const char* name);  // "0117_FeverFXFeverFG"
    static void play(UILayer* layout, const char* timeline);
    static void write(engine::Label* label, const std::string& text);
    static void pop(Node* node);
    static float levelFactor();
    static std::string levelText();
    static std::string clockText(const char* form, float seconds);  // whole seconds and hundredths

    void measureTime();
    void readStartTelop(const char* file);
    virtual void showForeground();  // as the fever begins
    virtual void beginFever(float seconds);
    void countBroken(float attack, float heal);

private:
    void registerStates();
    void readTimer();
    void receiveFeverResult(Message* message);
    void flashGauge();
    void colorLevel();

protected:
    void onTimelineEnd(const std::string& name);

    UILayer* startTelop = nullptr;
    UILayer* foreground = nullptr;
    UILayer* timer = nullptr;
    UILayer* timeGauge = nullptr;  // a layout of its own inside the timer
    engine::Label* counterLabel = nullptr;
    Node* timeBar = nullptr;
    engine::Label* countLabel = nullptr;
    Node* countNode = nullptr;
    engine::Label* heartCountLabel = nullptr;
    Node* heartCountNode = nullptr;
    engine::ProgressTimer* colorGauge = nullptr;
    Node* arrow = nullptr;

    float feverTime = 0, elapsed = 0, bonusTime = 0;
    float count = 0, heartCount = 0;  // each panel counts as much as the fever's level is worth
    int flashLevel = 1, rushPhase = 0;
    bool isCountedDown = false;
};

}  // namespace Battle
