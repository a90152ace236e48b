// The pictures that EffectResourceManager keeps ready for the battle under way.
#include "Classes/Battle/Common/Resource/EffectResourceManager.h"
#include "Classes/models/Resource/ImageStore.h"
#include "libs/Quorvane/Resource/ResourceDownloadedEvent.h"
#include "libs/Quorvane/Resource/ResourceManager.h"
#include "libs/Quorvane/Text/Number.h"
#include "platform/engine/base/Files.h"
#include "platform/engine/base/RefPtr.h"
#include "platform/engine/drawing/Texture.h"
#include "platform/engine/drawing/TextureCache.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/runtime/Director.h"

#include <algorithm>
#include <map>

using engine::CustomEventListener;
using engine::RefPtr;
using engine::Texture;
using engine::TextureCache;
using Quorvane::ResourceDownloadedEvent;

namespace {

engine::EventDispatcher& events() {
    return *engine::Director::getInstance()->getEventDispatcher();
}

}  // namespace

// Everything that lasts for one battle, kept in one struct so that releaseBattle can drop it by
// replacing the whole.
struct EffectResourceManager::Battle {
    // The function that makes the path serves as the kind: unit 7 and skin 7, or the cut-in and
    // the portrait of unit 7, are separate entries.
    std::map<std::pair<std::string (*)(int), int>, RefPtr<Texture>> pictures;  // of units, by kind and id
    std::map<std::string, RefPtr<Texture>> skillTextureMap;        // null: can't be read; asked for only once
    // The flag is shared with the callback of the load, which may outlive both this entry and the
    // struct.
    std::map<std::string, std::shared_ptr<bool>> loadingTextures;  // in the background; false: not wanted now
    std::vector<std::string> crashSkillAnimationIds;
    std::vector<RefPtr<CustomEventListener>> downloadListeners;
};

EffectResourceManager::EffectResourceManager() : battle(std::make_unique<Battle>()) {}
EffectResourceManager::~EffectResourceManager() = default;

// Listeners and flags come first, because replacing the struct alone wouldn't stop what is still
// under way: a late download or load would write its picture into the next battle's maps. The list
// of preloaded crash skills starts empty again too.
void EffectResourceManager::releaseBattle() {
    for (CustomEventListener* listener : battle->downloadListeners) events().removeListener(listener);
    for (const auto& [path, isWanted] : battle->loadingTextures) *isWanted = false;
    battle = std::make_unique<Battle>();
}

// ---- Units ----

// The transfer's end is announced whether or not it has brought the file.
void EffectResourceManager::whenDownloaded(const std::string& path, std::function<void()> action) {
    // The callback has to remove its own listener, which doesn't exist yet when the lambda is
    // made; this cell is filled in right after. It holds a plain pointer, since a counted one
    // would make the listener keep itself alive.
    const auto own = std::make_shared<CustomEventListener*>(nullptr);
    const RefPtr<CustomEventListener> listener = CustomEventListener::create(
        ResourceDownloadedEvent::name,
        [this, path, action = std::move(action), own](engine::CustomEvent* event) {
            const auto* downloaded = dynamic_cast<ResourceDownloadedEvent*>(event);
            // The event's name is the same for all files, so each listener picks out its own path
            // and goes on waiting otherwise.
            if (!downloaded || downloaded->path != path) return;
            // Keeps the listener, and with it this running lambda and its captures, alive through
            // the removal until the action has been called.
            const RefPtr<CustomEventListener> held = *own;
            auto& listeners = battle->downloadListeners;
            events().removeListener(held);
            listeners.erase(std::remove(listeners.begin(), listeners.end(), held), listeners.end());
            // Last, when the list is in order again, so the action may itself start to wait for
            // another file.
            if (action) action();
        });
    *own = listener;
    battle->downloadListeners.push_back(listener);
    events().addListener(listener, 1);
}

// Looks in the battle's pictures first, then either loads the file at once or waits for its
// download. In the second case it returns null and leaves a null entry, so a further request
// before the file arrives waits with a listener and a callback of its own.
Texture* EffectResourceManager::addPicture(std::string (*pathOf)(int), int id, const Done& done) {
    const auto key = std::make_pair(pathOf, id);
    RefPtr<Texture>& texture = battle->pictures[key];
    if (!texture) {
        const std::string path = pathOf(id);
        // Only paths that begin with the image folder can be awaited. Any other path is loaded
        // directly, even if its file turns out to be missing.
        const bool isBeingFetched = path.find(ImageStore::getLwfImageFolderPath()) == 0 &&
                                    !Quorvane::ResourceManager::getInstance()->isValidImage(path);
        if (isBeingFetched) {
            whenDownloaded(path, [this, key, path, done] {
                // The download may have ended without a usable file. The entry then stays null,
                // which lets a later request try again, and the caller is told all the same.
                if (Quorvane::ResourceManager::getInstance()->isValidImage(path))
                    battle->pictures[key] = TextureCache::getInstance()->addImage(path);
                if (done) done();
            });
            return nullptr;
        }
        texture = TextureCache::getInstance()->addImage(path);
    }
    // Read before the callback: texture refers into the map, and done may release the battle and
    // the entry with it.
    Texture* result = texture;
    if (done) done();
    return result;
}

Texture* EffectResourceManager::addUnitCutinTexture(int unitId, Done done) {
    return addPicture(&ImageStore::getUnitCutinImage, unitId, done);
}
Texture* EffectResourceManager::addUnitTumbTexture(int unitId, Done done) {
    return addPicture(&ImageStore::getUnitThumbImage, unitId, done);
}
Texture* EffectResourceManager::addUnitCrashEffectTexture(int unitId, Done done) {
    return addPicture(&ImageStore::getUnitImage, unitId, done);
}
Texture* EffectResourceManager::addSkinCutinTexture(int skinId, Done done) {
    return addPicture(&ImageStore::getSkinCutinImage, skinId, done);
}
Texture* EffectResourceManager::addSkinTumbTexture(int skinId, Done done) {
    return addPicture(&ImageStore::getSkinThumbImage, skinId, done);
}
Texture* EffectResourceManager::addSkinCrashEffectTexture(int skinId, Done done) {
    return addPicture(&ImageStore::getSkinImage, skinId, done);
}

// ---- Movies ----

// Movies may share the sheets of their folder, and have none of their own.
std::vector<std::string> EffectResourceManager::texturePaths(const std::string& effectId) const {
    constexpr std::string_view kMovie = ".lwf";
    std::vector<std::string> names, paths;
    const auto found = skillEffects().find(effectId);
    if (found == skillEffects().end()) return paths;
    for (const char* extra : found->second.extraTextures) names.push_back(std::string(extra) + ".png");
    const std::string file = getSkillFileName(effectId);
    // The length check keeps the unsigned subtraction from wrapping round on names shorter than
    // the ending.
    if (file.size() > kMovie.size() &&
        file.compare(file.size() - kMovie.size(), kMovie.size(), kMovie) == 0) {
        names.push_back(file.substr(0, file.size() - kMovie.size()) + ".png");
        names.push_back(file.substr(0, file.rfind('/')) + "/common.png");
    }
    for (const std::string& name : names) {
        // The movie folder goes before the bare name. The break leaves only this inner loop, so
        // each name yields one path at most.
        for (const std::string& path : {ImageStore::getLwfPath(name), name}) {
            if (!engine::Files::exists(path)) continue;
            paths.push_back(path);
            break;
        }
    }
    return paths;
}

void EffectResourceManager::addEffectTextureCash(const std::string& effectId, bool inBackground) {
    for (const std::string& path : texturePaths(effectId))
        inBackground ? addChashAsyncLWFTexture(path) : addChashLWFTexture(path);
}

// Users of a sheet aren't counted: a common.png that two effects share goes with the first of them
// to be removed.
void EffectResourceManager::removeEffectTextureCash(const std::string& effectId) {
    for (const std::string& path : texturePaths(effectId)) removeChashLWFTexture(path);
}

void EffectResourceManager::addChashLWFTexture(const std::string& path) {
    if (battle->skillTextureMap.count(path)) return;
    battle->skillTextureMap[path] = TextureCache::getInstance()->addImage(path);
}

void EffectResourceManager::addChashAsyncLWFTexture(const std::string& path) {
    // A path already held, even as null, or still loading isn't requested a second time.
    if (battle->skillTextureMap.count(path) || battle->loadingTextures.count(path)) return;
    const auto isWanted = std::make_shared<bool>(true);
    // Entered before the load starts, so that a callback coming straight from within the call
    // finds the entry it has to erase.
    battle->loadingTextures[path] = isWanted;
    TextureCache::getInstance()->addImageAsync(path, [this, path, isWanted](Texture* texture) {
        // Must come before any use of the maps. If a path was removed and requested again, the old
        // load still sees its own flag, false, and leaves the new one alone.
        if (!*isWanted) return;
        battle->loadingTextures.erase(path);
        RefPtr<Texture>& entry = battle->skillTextureMap[path];
        // The sheet may have been loaded directly in the meantime; that one is kept.
        if (!entry) entry = texture;
        if (entry) entry->getGLName();  // before it is shown, one picture at a time
    });
}

void EffectResourceManager::removeChashLWFTexture(const std::string& path) {
    // A path can be in both maps, when it was loaded directly during a background load, so both
    // are cleared.
    const auto loading = battle->loadingTextures.find(path);
    if (loading != battle->loadingTextures.end()) {
        *loading->second = false;
        battle->loadingTextures.erase(loading);
    }
    const auto found = battle->skillTextureMap.find(path);
    if (found == battle->skillTextureMap.end()) return;
    // The entry still holds its reference here, so the texture is valid while the cache lets go of
    // it; erasing comes after.
    if (found->second) TextureCache::getInstance()->removeTexture(found->second);
    battle->skillTextureMap.erase(found);
}

void EffectResourceManager::preloadCrashSkillTexture(const std::string& effectId) {
    battle->crashSkillAnimationIds.push_back(effectId);
    addEffectTextureCash(effectId, true);
}

// True from the moment preloading was requested until the battle is released; the sheets
// themselves may still be loading.
bool EffectResourceManager::isLoadedCrashSkillTexture(const std::string& effectId) const {
    const auto& ids = battle->crashSkillAnimationIds;
    return std::find(ids.begin(), ids.end(), effectId) != ids.end();
}

std::string EffectResourceManager::getSkillTextureInfo() const {
    std::string report;
    std::size_t bytes = 0, count = 0;
    for (const auto& [path, texture] : battle->skillTextureMap) {
        if (!texture) continue;
        // Counts 16 bits a pixel for RGBA4444 and 32 for every other format. A sheet of 512 x 512
        // makes 1024 KB at 32 bits and 512 KB at 16.
        const std::size_t bits = texture->getPixelFormat() == engine::PixelFormat::RGBA4444 ? 16 : 32;
        const auto width = static_cast<std::size_t>(texture->getContentSize().width);
        const auto height = static_cast<std::size_t>(texture->getContentSize().height);
        const std::size_t size = width * height * bits / 8;
        report += "\"" + path + "\" rc=" + std::to_string(texture->getReferenceCount()) +
                  " id=" + std::to_string(texture->getGLName()) + " " + std::to_string(width) + " x " +
                  std::to_string(height) + " @ " + std::to_string(bits) + " bpp => " +
                  std::to_string(size / 1024) + " KB\n";
        // Bytes are summed before rounding, so the total can exceed the sum of the KB figures in
        // the lines.
        bytes += size;
        ++count;
    }
    return report + "SkillTextureCache dump: " + std::to_string(count) + " textures, for " +
           std::to_string(bytes / 1024) + " KB (" +
           Quorvane::Number::format(static_cast<float>(bytes) / 1048576.0f, "%.2f") + " MB)\n";
}
