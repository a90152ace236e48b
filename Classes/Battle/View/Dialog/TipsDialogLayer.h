#pragma once

#include "Classes/View/Guide/CardLayer.h"
#include "Classes/View/Result/LoopCountdown.h"

#include <functional>
#include <string>

// A hint after a battle, perhaps with a picture or a unit.
class TipsDialogLayer : public CardLayer {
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
    void onKeyReleased(engine::KeyCode code, Event* event) override;

protected:
    virtual bool init(const std::string& text, const std::string& title, const std::string& image, int unitId,
                      std::function<void()> closed, bool withBackground);
    virtual std::string getCcbiName(bool hasImage, bool hasUnit, bool isForLoop) const;
    virtual std::string getBackCcbiName() const { return "View/TipsBack.ccbi"; }

private:
    int getZ() const override { return 99999998; }
    void setButtonPriority(int priority) override;
    void willClose() override { countdown.cancel(); }
    void addBackground();
    void showStopLoopButton(bool stopLoop);

    bool isForLoop = false;
    LoopCountdown countdown{this};
};
