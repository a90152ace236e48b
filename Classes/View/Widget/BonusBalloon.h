#pragma once

#include "platform/engine/node/Layer.h"

#include <string>
#include <vector>

namespace Drelm::Framework::UI {
class UILayer;
}

// Says what a quest gives more of at the moment. Several bonuses come one after another.
class BonusBalloon : public engine::Layer {
public:
    enum Type { SuccessRate, Experience, Drop, Link, Bit, Energy, FreeText };
    struct Bonus {
        int type = SuccessRate;  // another number hides the balloon at its turn
        float rate = 0;          // of the first six
        std::string text;        // of the free text
    };

    // Hidden at first.
    static BonusBalloon* create(const std::vector<Bonus>& bonuses);
    static BonusBalloon* create(const Bonus& bonus);
    virtual bool init(const std::vector<Bonus>& bonuses);
    void onEnter() override;

    void show();
    void showAppear();  // with its entrance
    void hide();

private:
    bool init() override { return init({}); }
    void apply(const Bonus& bonus);
    void playLoop();
    void timelineEnded(const std::string& name);

    std::vector<Bonus> bonuses;
    std::size_t index = 0;
    Drelm::Framework::UI::UILayer* layout = nullptr;
};
