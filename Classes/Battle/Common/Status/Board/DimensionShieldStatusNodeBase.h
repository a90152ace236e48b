#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"
#include "platform/engine/Names.h"
#include "platform/engine/drawing/Image.h"

class Block;
namespace Drelm::Framework::UI {
class UILayer;
}

namespace Battle {

// On the board: an area that protects the panels under it.
class DimensionShieldStatusNodeBase : public StatusNodeBase {
public:
    static constexpr const char* kTypeName = "DimensionShieldStatusNodeBase";
    DimensionShieldStatusNodeBase() : StatusNodeBase(kTypeName) { statusType = Debuff; }
    std::string getIconName() const override { return "ico_D-shield.png"; }
    std::string getDescription(bool showTurns, bool showCount) override {
        return getDescriptionWithKey("DIMENSION_SHIELD", showTurns, showCount);
    }
    bool canCureOnContinue() override { return false; }

    virtual bool decisionDimensionShield(Block* block) { return decisionByImage(block); }
    bool decisionByImage(Block* block);  // does the shape's picture cover the panel's middle?

    int getGenerateNumber() const { return generateNumber; }  // which picture is whose
    Vec2 getDimensionShieldPosition() const;                  // its centre, on the board
    Size getDimensionShieldSize() const;
    float getAngle() const { return real("angle"); }  // degrees

    // A new picture of its shape; null without its file. The scale makes it as large as the shield.
    Drelm::Framework::UI::UILayer* getAreaLayer();
    Vec2 getDimensionShieldScale() const { return shieldScale; }

private:
    void readMask();

    static inline int generateCounter = 0;
    int generateNumber = generateCounter++;
    Vec2 shieldScale;
    RefPtr<engine::Image> shieldImage;  // null before the first question, and without a picture
    bool isMaskRead = false;
};

}  // namespace Battle
