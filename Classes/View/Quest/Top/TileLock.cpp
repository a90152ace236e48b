/*
 * Brings the nodes of a tile on the quest top in line with the state of its feature: covered,
 * locked with its criteria, bursting open, or open. applyTileLockState sets the still look, and
 * revealTileLockState plays what follows. Both ask UnlockContentsModel for the state, and it is
 * written back only when the opening timeline has ended. A pending unlock that doesn't get that
 * far therefore stays pending and is shown again.
 */
#include "Classes/View/Quest/Top/TileLock.h"

#include "Classes/View/Widget/OutlinedCaption.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "libs/framework/UI/PlayTimeline.h"
#include "libs/framework/UI/UILayer.h"

using Drelm::Framework::UI::UILayer;
using Function = UnlockContentsModel::Function;
using State = UnlockContentsModel::State;

namespace {

// Tiles don't all have the same nodes, so a missing one is passed over.
void showIfThere(UILayer* tile, const char* name, bool on) {
    if (tile->getOptionalComponent(name)) tile->setShown(name, on);
}

// Some tiles keep their cover.
void showOpen(UILayer* tile) {
    // The cover stays only where a "Gray" node exists and is visible.
    const Node* gray = tile->getOptionalComponent("Gray");
    showIfThere(tile, "OFF", gray && gray->isVisible());
    showIfThere(tile, "nodeWithUnlock", true);
}

void finishTileUnlock(Function function, UILayer* tile) {
    // Saved so that the next reveal finds Unlocked and doesn't burst the lock again. The tile
    // opens even if there is no model to save.
    if (UnlockContentsModel* feature = UnlockContentsModel::createFrom(function)) {
        feature->setState(State::Unlocked);
        feature->save();
    }
    showOpen(tile);
}

void showCriteria(UILayer* tile, Function function) {
    auto* label = tile->getOptionalComponent<engine::Label>("unlock_countdown4");
    if (!label) return;
    UnlockContentsModel* feature = UnlockContentsModel::createFrom(function);
    if (feature && feature->getState() == State::Locked) label->setString(feature->getUnlockCriteriaText());
    outlineCaption(label, 20, {136, 127, 3, 255});
    label->setVisible(true);
}

void moveAbove(UILayer* tileLayer, UILayer* lock) {
    // Taken while the lock still has its old parent, since its position counts from there. It is
    // converted for the new parent at the end, so the lock doesn't jump.
    const Vec2 place = lock->getParent()->convertToWorldSpace(lock->getPosition());
    // Leaving the parent could give up the last reference and destroy the lock before it is added
    // again.
    const RefPtr<UILayer> kept = lock;
    lock->removeFromParentAndCleanup(false);
    tileLayer->addChild(lock);
    lock->setPosition(tileLayer->convertToNodeSpace(place));
}

}  // namespace

void applyTileLockState(UILayer* tile, Function function) {
    showIfThere(tile, "lock_animation", false);
    // Locked and Pending look alike at this stage: only the cover shows, until the reveal tells
    // them apart.
    if (UnlockContentsModel::getState(function) == State::Unlocked) return showOpen(tile);
    showIfThere(tile, "OFF", true);
    for (const char* name : {"unlock_countdown4", "lock", "nodeWithUnlock"}) showIfThere(tile, name, false);
}

void revealTileLockState(UILayer* tileLayer, UILayer* tile, Function function) {
    UILayer* lock = tile->GetChildLayer("lock_animation");
    switch (UnlockContentsModel::getState(function)) {
        case State::Locked:
            showIfThere(tile, "OFF", true);
            showIfThere(tile, "lock", true);
            showCriteria(tile, function);
            showIfThere(tile, "lock_animation", false);
            tile->playTimeline("lock_loop");
            showIfThere(tile, "nodeWithUnlock", false);
            break;
        case State::Pending:
            // The closure keeps the tile alive and touches held until the timeline has ended and
            // the closure is gone.
            Drelm::Framework::UI::playTimelineThen(
                tile, "OpenLock", [=, tile = RefPtr<UILayer>(tile), touches = TouchInterceptor::hold(tile)] {
                    finishTileUnlock(function, tile);
                });
            showIfThere(tile, "OFF", true);
            showIfThere(tile, "lock", false);
            showIfThere(tile, "unlock_countdown4", false);
            // A tile without this layer still plays "OpenLock" and is unlocked at its end.
            if (!lock) break;
            moveAbove(tileLayer, lock);
            lock->setVisible(true);
            lock->playTimeline("Default Timeline");
            break;
        case State::Unlocked:
            showOpen(tile);
            if (tile->hasTimeline("start Timeline"))
                tile->playTimeline("start Timeline");
            else if (lock)
                lock->stopAllActions();
            break;
    }
}
