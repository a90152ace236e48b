#pragma once

#include "Classes/debug/Menu/DebugLayer.h"
#include "platform/engine/widget/EditBox.h"

#include <array>
#include <string>
#include <vector>

namespace engine {
class Menu;
class MenuItemLabel;
class Slider;
}  // namespace engine

// Puts panels where one taps the board: of any kind, with what belongs to it. It lies above the board, which
// stays in sight.
class BlockPositioningDebugLayer : public DebugLayer, public engine::EditBoxDelegate {
public:
    enum class CHANGE_TARGET { Point = 0, AllPanels = 1 };
    static constexpr float kAboveBoard = 550;

    BlockPositioningDebugLayer();
    void nodeSetting() override;
    bool onTouchBegan(Touch* touch, Event* event) override;
    void didTapButtonCallBack(Ref* sender, int tag) override;
    void editBoxEditingDidEnd(engine::EditBox* box) override;

    void menuChanger(int index);  // shows what belongs to this kind
    void changeTargetBlock(CHANGE_TARGET target, Vec2 position);

private:
    struct Number {
        engine::Label* label = nullptr;
        engine::EditBox* box = nullptr;
        engine::Slider* slider = nullptr;
    };
    void addNumber(Number& number, float x, const std::string& caption, engine::ControlHandler changed);
    void slider1Changed(Ref* sender, ControlEvent event);
    void slider2Changed(Ref* sender, ControlEvent event);
    void setSliderRange(engine::Slider* slider, float minimum, float maximum);
    void step(Number& number, int by);
    void choose(int index);
    void openSelector();
    void chooseAttribute(int attribute);
    void setOptionLabels(const std::vector<std::string>& labels);
    void setVisibleAttribute(bool visible);
    void setUnitThumbnails();
    void removeUnitThumbnails();
    void chooseUnit(std::size_t index);
    void close();

    int menuIndex = 0;
    int selectedAttribute = 1;
    signed char optionFlags = 127;  // a bit for each option
    engine::MenuItemLabel* menuButton = nullptr;
    Number subOption1, subOption2;
    std::array<engine::MenuItemLabel*, 5> attributeButtons{};
    std::array<engine::MenuItemLabel*, 7> optionButtons{};
    engine::Menu* unitThumbnailMenu = nullptr;  // null while no unit can be chosen
    std::vector<UILayer*> unitThumbnails;
};
