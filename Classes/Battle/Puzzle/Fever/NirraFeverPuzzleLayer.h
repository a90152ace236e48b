#pragma once

#include "Classes/Battle/Puzzle/Fever/FeverPuzzleLayer.h"

#include <array>

// The collaboration's fever board: a character on a stage of her own, who rates each tap. Panels fan out from
// the middle to their lanes, which their tags keep.
class NirraFeverPuzzleLayer : public FeverPuzzleLayer {
public:
    static NirraFeverPuzzleLayer* create(int feverChangeUnitId);
    explicit NirraFeverPuzzleLayer(int feverChangeUnitId = 0) : feverChangeUnitId(feverChangeUnitId) {}

    bool onTouchBegan(Touch* touch, Event* event) override;
    void initBackGround() override;
    void registBattleState() override;
    void OnEventCallback(Node* layer, const std::string& name) override;
    void initFeverBackground() override;
    void onFeverEnd() override;

protected:
    bool isHealGroup(float roll) const override { return roll > healShare; }
    Battle::BlockData makeRingRecord(FeverBlockType type) override;
    void onPanelMade(Block* panel) override;
    float fallingX(const Block* panel, float y) const override;

private:
    using UILayer = Drelm::Framework::UI::UILayer;
    void onMessage(Message* message);
    void showTapEffect(Touch* touch);
    void addStageParts();
    static bool isHit(Node* node, Vec2 point);  // of the world

    UILayer* stage = nullptr;  // a child
    Node* excellentArea = nullptr;
    Node* coolArea = nullptr;
    std::array<Node*, 8> touchLights{};
    int feverChangeUnitId;
};
