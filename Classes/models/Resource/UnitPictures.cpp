// The image store's sprites: pictures of units and skins.
#include "Classes/models/Resource/DownloadResourceModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "libs/Quorvane/Resource/ResourceManager.h"
#include "libs/Quorvane/Thread/ThreadHelper.h"
#include "libs/Quorvane/View/QuorSprite.h"
#include "platform/engine/action/Animate.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/RefPtr.h"
#include "platform/engine/drawing/Texture.h"

using engine::Node;
using engine::RefPtr;
using engine::Sprite;
using Quorvane::QuorSprite;
using Quorvane::ResourceManager;

namespace {

constexpr int kAnimatedUnit = 1567, kFrames = 15;
constexpr float kFrameSeconds = 0.1f, kPauseSeconds = 4;
// The tag lets the animation be found and stopped without touching other actions of the sprite.
constexpr int kAnimationTag = 1567;
constexpr float kHighResolutionScale = 0.4f;
constexpr const char* kScaler = "ImageStore::applyUnitImage::scaler";

// Pictures in high resolution are shown as large as the others. The sprite's own scale is its screen's, so a
// node around it does that.
void applyScale(Sprite* sprite, DownloadResourceModel* record) {
    // A missing record counts as ordinary resolution and gives a scale of 1.
    const float scale = record && record->shouldUseHighResolution() ? kHighResolutionScale : 1;
    Node* parent = sprite->getParent();
    // Without a parent there is nowhere to put the extra node, so the sprite's own scale is set
    // instead.
    if (!parent) return sprite->setScale(scale);
    // The name tells a scaler made by an earlier call from the screen's own node. It is used
    // again, so repeated calls do not nest one scaler in another.
    if (parent->getName() != kScaler) {
        Node* scaler = Node::create();
        scaler->setName(kScaler);
        scaler->setCascadeOpacityEnabled(
            true);  // what rules the parent's other pictures rules the sprite too
        scaler->setCascadeColorEnabled(true);
        // Leaving the parent drops its hold on the sprite; this reference keeps the sprite alive
        // until the scaler has taken it.
        RefPtr<Sprite> held = sprite;
        sprite->removeFromParentAndCleanup(false);
        scaler->addChild(sprite);
        parent->addChild(scaler);
        parent = scaler;
    }
    // Set on every call, also to 1, because a scaler left by a high resolution picture would
    // otherwise shrink the ordinary one that follows.
    parent->setScale(scale);
}

void applyUnitScale(Sprite* sprite, int unitId) {
    applyScale(sprite, DownloadResourceModel::create(unitId));
}

void applySkinScale(Sprite* sprite, int skinId) {
    applyScale(sprite, DownloadResourceModel::createFromSkinId(skinId));
}

// Only one unit has an animation; for other ids this does nothing, whatever the caller asks for.
void animateIf(Sprite* sprite, int unitId, bool animate) {
    if (unitId == kAnimatedUnit && animate) ImageStore::applyAnimation(sprite, unitId);
}

void stopAnimation(Sprite* sprite) {
    sprite->stopActionByTag(kAnimationTag);
}

// Stopping first keeps at most one action under the tag, which the check in applyAnimation depends
// on.
void runAnimation(Sprite* sprite, engine::Action* action) {
    stopAnimation(sprite);
    sprite->runAction(action)->setTag(kAnimationTag);
}

// In place of a frame that is missing the sprite keeps its still picture.
engine::Action* makeAnimation(Sprite* sprite, int unitId) {
    RefPtr<engine::SpriteFrame> still = sprite->getSpriteFrame();
    engine::Animation* animation = engine::Animation::create({}, kFrameSeconds);
    const std::vector<std::string> paths = ImageStore::getUnitImagePath(unitId);
    // Starts at 1 because the animation leaves out the first path. Filling gaps with the still
    // picture keeps the number of frames, and so the rhythm, the same.
    for (std::size_t frame = 1; frame < paths.size(); ++frame) {
        if (ResourceManager::getInstance()->isValidImage(paths[frame])) {
            animation->addSpriteFrameWithFile(paths[frame]);
        } else {
            animation->addSpriteFrame(still);
        }
    }
    return engine::RepeatForever::create(engine::Sequence::create(engine::Animate::create(animation),
                                                                  engine::DelayTime::create(kPauseSeconds)));
}

}  // namespace

// The old animation stops first, or its frames would go on covering the new picture. A picture
// that is at hand is set at once. Otherwise a QuorSprite gets it with a callback that starts the
// animation, and a plain Sprite gets just the path and no animation.
void ImageStore::applyUnitImage(Sprite* sprite, int unitId, bool animate) {
    stopAnimation(sprite);
    const std::string path = getUnitImage(unitId);
    auto* waiting = dynamic_cast<QuorSprite*>(sprite);
    if (ResourceManager::getInstance()->isValidImage(path)) {
        sprite->setTexture(path);
        applyUnitScale(sprite, unitId);
        animateIf(sprite, unitId, animate);
        return;
    }
    if (waiting) {
        waiting->setTexture(
            path, [=] { animateIf(waiting, unitId, animate); }, false);
    } else {
        sprite->setTexture(path);
    }
    // The scale depends on the record of the unit and not on the loaded picture, so it need not
    // wait for the callback.
    applyUnitScale(sprite, unitId);
}

// Here both the animation and the scale wait for the picture. The caller's callback runs last and
// may be empty.
void ImageStore::applyUnitImage(QuorSprite* sprite, int unitId, bool animate, const Callback& callback) {
    stopAnimation(sprite);
    auto finish = [=] {
        animateIf(sprite, unitId, animate);
        applyUnitScale(sprite, unitId);
        if (callback) callback();
    };
    sprite->setTexture(getUnitImage(unitId), finish, false);
}

void ImageStore::applySkinImage(Sprite* sprite, int skinId) {
    stopAnimation(sprite);
    sprite->setTexture(getSkinImage(skinId));
    applySkinScale(sprite, skinId);
}

// Stopping the animation matters for skins too, since the same sprite may have shown the animated
// unit before.
void ImageStore::applySkinImage(QuorSprite* sprite, int skinId, const Callback& callback) {
    stopAnimation(sprite);
    auto finish = [=] {
        applySkinScale(sprite, skinId);
        if (callback) callback();
    };
    sprite->setTexture(getSkinImage(skinId), finish, false);
}

// The new sprite has no parent yet, so a scale applied before the caller adds it somewhere falls
// on the sprite itself.
QuorSprite* ImageStore::createCharacterSprite(int unitId, bool animate) {
    QuorSprite* sprite = QuorSprite::create();
    applyUnitImage(sprite, unitId, animate);
    return sprite;
}

QuorSprite* ImageStore::createSkinSprite(int skinId) {
    QuorSprite* sprite = QuorSprite::create();
    applySkinImage(sprite, skinId);
    return sprite;
}

// An empty action keeps the place. When it has gone by the time that all frames are there, the sprite has
// left its screen or shows somebody else.
void ImageStore::applyAnimation(Sprite* sprite, int unitId) {
    // Kept in a RefPtr that the callbacks copy: while they hold it, no other action can take its
    // address, so comparing pointers later is reliable.
    RefPtr<engine::Action> place = engine::RepeatForever::create(engine::DelayTime::create(kPauseSeconds));
    runAnimation(sprite, place);
    RefPtr<Sprite> held = sprite;
    // Shared by the callbacks of all frames. It goes from 15 down to 0, so the first 14 to finish
    // return and the last one builds the animation.
    auto missing = std::make_shared<int>(kFrames);
    for (int frame = 1; frame <= kFrames; ++frame) {
        getUnitImage(unitId, frame, [=] {
            if (--*missing > 0) return;
            Quorvane::ThreadHelper::getInstance()->runInMainThread([=] {
                // Compares the action itself and not just its tag: a second call for the same
                // sprite puts its own placeholder there, and the first call then gives up.
                if (held->getActionByTag(kAnimationTag) != place) return;
                runAnimation(held, makeAnimation(held, unitId));
            });
        });
    }
}
