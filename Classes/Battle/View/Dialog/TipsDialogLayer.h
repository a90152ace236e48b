#pragma once

#include "Classes/View/Result/LoopCountdown.h"
#include "libs/Quorvane/View/FixedPriorityListener.h"
#include "libs/framework/UI/IUIInputDelegate.h"
#include "platform/engine/node/Layer.h"

#include <functional>
#include <string>

namespace Drelm::Framework::UI {
class UILayer;
}

// A hint after a battle: a card with a text and perhaps a picture or a unit. Nothing behind it can be
// touched.
class TipsDialogLayer : public engine::ColorLayer, public Drelm::Framework::UI::IUIInputDelegate {
public:
    // Null when its layout is missing; then nobody is called. `autoLoop`: a battle that repeats itself. While
    // the loop runs, the card closes by itself, unless the player stops that. `stopLoop`: before the run is
    // counted; without any text the card is only there for that.
    static TipsDialogLayer* create(const std::string& text, const std::string& title,
                                   const std::string& image, int unitId, std::function<void()> closed,
                                   bool withBackground, bool autoLoop, bool stopLoop);
    // On the running scene.
    static TipsDialogLayer* showDialog(const std::string& text, const std::string& title,
                                       const std::string& image, int unitId, std::function<void()> closed,
                                       bool withBackground, bool autoLoop, bool stopLoop);
    void show();
    void close();
    void setFixedPriority(int priority);  // 0: as the scene draws it

    void OnTouchEnded(Touch* touch, Node* node) override { close(); }
    void onKeyReleased(engine::KeyCode code, Event* event) override;
    bool onTouchBegan(Touch* touch, Event* event) override { return true; }

protected:
    virtual bool init(const std::string& text, const std::string& title, const std::string& image, int unitId,
                      std::function<void()> closed, bool withBackground);
    virtual std::string getCcbiName(bool hasImage, bool hasUnit, bool isForLoop) const;
    virtual std::string getBackCcbiName() const { return "View/TipsBack.ccbi"; }

private:
    void addBackground();
    void showText(const std::string& text);
    void setButtonPriority(int priority);
    void leave();
    void showStopLoopButton(bool stopLoop);

    Drelm::Framework::UI::UILayer* card = nullptr;
    std::function<void()> onClose;
    bool isLeaving = false, isForLoop = false;
    LoopCountdown countdown{this};
    Quorvane::FixedPriorityListener shield, ahead;
};
