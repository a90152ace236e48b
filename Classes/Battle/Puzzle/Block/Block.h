#pragma once

#include "Classes/Battle/Puzzle/Block/BlockData.h"
#include "platform/engine/Names.h"
#include "platform/engine/node/Node.h"

#include <cstdint>
#include <functional>
#include <string>

class BlockCoreBase;
class b2World;
class BlockManager;
namespace Battle {
class StatusPanelStatusNode;
}
namespace engine {
class Sprite;
}

// One panel on the board: a round body in the board's physics world, its own record, and the marks of the
// chain that it is in. What it looks like and how it reacts is up to its core, which changes with its kind.
//
// The board's children hold the panels. Whoever keeps one from frame to frame holds it in a RefPtr and skips
// it once isOnBoard() is false.
class Block : public Node {
public:
    enum class BlockState {
        Idle = 0,  // on the board, can be touched
        Cracked = 2,
        Bursting = 3,
        BurstEnd = 4,
        Destroyed = 5,  // may be removed
        Waiting = 6,    // armed: the board fires it after the burst
    };

    // The same for all panels; BlockManager::initParameters sets them for each board. Lengths in points.
    static float BlockScale, Friction, Restitution, Density;
    static float ChainRange, ChainLineLength, ChainLineWidth, BombExplosiveRange, FeverRange;
    static constexpr float kDiameter = 80;  // at a scale of 1
    // Slower hits than this, in metres per second, don't bounce: else some boards never rest.
    static constexpr float kRestitutionThreshold = 2;
    static constexpr float kPointsPerMetre = 64;  // the world counts in metres

    static Block* create(BlockManager* manager, const Battle::BlockData& record);
    Block() = default;
    ~Block() override;

    virtual bool init(BlockManager* manager, const Battle::BlockData& record);
    virtual void updateAppearance();  // takes the core of the record's kind
    virtual void setBlockScale(float scale);
    virtual BlockState getCurrentState() const;
    virtual BlockType getBlockType() const { return data.getType(); }
    virtual BlockAttribute getBlockAttribute() const { return data.getAttribute(); }

    virtual void crack();
    virtual void burst();
    virtual void vanish();
    virtual void startCrackPreview();
    virtual void endCrackPreview();
    virtual void startGimmickAction(int kind);  // kinds: BlockManager::BLOCK_GIMMICK

    void setPosition(Vec2 position) override;  // the record follows
    using Node::setPosition;
    void update(float seconds) override;  // the manager calls it every frame

    BlockManager* getManager() const { return manager; }  // null once it has left the board
    BlockCoreBase* getCore() const { return core; }
    bool isOnBoard() const { return getParent() != nullptr; }
    // No chain, no parent, no cause: always the three together.
    void resetChain();

    // The body. Without one these change the node and the record only.
    void setGravityFreeze(bool frozen);
    void setMaskBits(std::uint16_t bits);
    void setCategoryBits(std::uint16_t bits);
    void destroyBody();
    void moveTo(b2World* world);  // with a new body, as a stored battle makes it; the old world goes

    // The board removes it in its next update.
    void coercionDestroy() { coercionDestroyed = true; }
    bool canDestroy() const;

    // Marks: the record's flag, and how the core shows it.
    void setGrayOut(bool on);
    void setDisBomb(bool on);
    void setDarkOut(bool on);
    void setEnhanced(bool on);  // by data.enhanceValue: set that first
    void setStatusEnhanced(bool on, Battle::StatusPanelStatusNode* status);
    void setFrozenStatus(int count);
    void setVirusStatus(bool on, float rate, int fix);
    void setColorGained(bool on) { data.colorGained = on; }
    void setLaserBreak(bool on) { data.laserBreak = on; }
    void setBomBreak(bool on) { data.bomBreak = on; }

    bool isFrozenStatus() const { return data.getFrozenCount() != 0; }
    bool isVirusStatus() const { return data.getVirus() != 0; }
    bool isDurableStatus() const;           // stands more than one hit
    bool isDurableBreakableStatus() const;  // stands a hit at all
    bool isBreakable() const { return getBlockType() != BlockType::Magnet; }
    bool isVisibleOnPuzzleBoard() const;

    // Handed on to the core.
    void onPuzzleEnd();
    int onInvokeMagnet();
    void onInvokeWorm();
    void playTimeLine(const std::string& name, std::function<void()> done);
    void onChangeBlockAnimationEnd();
    void onCheckCrackable();
    void onUpdateBlockStatus();
    int playChangeBombRangeEffect();
    void onEmitLaserEffect();
    void onAllEndLaserEffect();
    void showUnDispanelEffect();
    void onCrackFrozen();
    void onCrackVirus(bool cure);
    engine::Sprite* getBlockSprite();
    engine::Sprite* createApplyStatusSprite();
    bool isValidMagnet();
    bool isGimmick();
    bool canGimmickAction(int kind);
    bool isPlayingGimmick() const;

    Battle::BlockData data;
    Block* chainParent = nullptr;           // the panel through which the chain reached this one
    BlockType crackedBy = BlockType::None;  // whose effect cracked it; Normal: the tapped chain
    int chainDepth = -1;                    // links from the tapped panel; -1 outside any chain

protected:
    BlockManager* manager = nullptr;

    // The old core lives on until the frame ends: it may be what asked for the change.
    template <class Core>
    BlockCoreBase* changeBlockCore();
    BlockCoreBase* replaceCore(BlockCoreBase* (*make)(Block*));

private:
    friend class BlockManager;  // forgets itself in panels that leave
    void initPhysics();

    bool coercionDestroyed = false;
    BlockCoreBase* core = nullptr;  // a child
};
