#pragma once

#include "Classes/Battle/Puzzle/Block/BlockCoreBase.h"

#include <memory>

class UILayerPool;
namespace engine {
class DrawNode;
}

// A crash panel: it belongs to a unit, has its colour and shows its portrait, and hits the enemies when it
// cracks. A big one doesn't go then: it waits to go off after the burst, as a RemainBurst panel.
class BombBlockCore : public BlockCoreBase {
public:
    using BlockCoreBase::BlockCoreBase;

    // The looks of their blows. From the loading of a battle to its end.
    static void createEffectPool();
    static void destroy();

    static int getBombType(int value);  // 0 a small one, 1 a big one
    static float getBombScale(int value);
    static bool isSealed(int unitIndex, float value);  // by a status of its unit

    bool init() override;
    void crack() override;
    void burst() override;
    void endCrackPreview() override { initBlockParameters(); }
    void showDeterminationArea() override;  // how far a big one reaches, at least
    void hideDeterminationArea() override;
    void onUpdateBlockStatus() override;

    void setDarkOut(bool on) override;
    void setBlockFrozen(bool on) override;
    void onCrackFrozen() override;
    void onCrackVirus(bool cure) override;

    engine::Sprite* createBlockSprite() override;
    engine::Sprite* createBlockStatusSprite() override;
    engine::Sprite* createGrayOutSprite() override;
    // As the panel of another unit, or of one in a skin, looked.
    virtual engine::Sprite* createBlockSprite(int unitId, BlockAttribute attribute, int skinId);
    virtual engine::Sprite* createApplyStatusSprite(int unitId, BlockAttribute attribute, int skinId);
    using BlockCoreBase::createApplyStatusSprite;

protected:
    UILayer* bombLayer = nullptr;  // a child, until it bursts

private:
    void findOwner();
    void hitEnemies();
    void smallBombBurst();
    void bigBombBurst();
    int value() const { return static_cast<int>(block->data.getBlockValue()); }
    bool isBig() const { return getBombType(value()) != 0; }

    static std::unique_ptr<UILayerPool> effectPool;

    engine::DrawNode* determinationArea = nullptr;  // a child, once it was needed
};
