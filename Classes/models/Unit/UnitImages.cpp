/*
 * Finds the pictures of a unit, or of the skin that it wears. For paths, a table gives for each
 * kind the calls for units and for skins, and picture() keeps a result in the unit once the image
 * is valid. Sprites are made or changed by ImageStore directly, without that memory.
 */
#include "Classes/models/Resource/ImageStore.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Resource/ResourceManager.h"
#include "libs/Quorvane/View/QuorSprite.h"

#include <cstring>

namespace {

// The table needs a single path where the store gives a list, so the first one serves.
std::string fullImagePath(int unitId) {
    const std::vector<std::string> paths = ImageStore::getUnitImagePath(unitId);
    return paths.empty() ? "" : paths.front();
}

struct PictureRow {
    const char* kind;
    // Where it will lie, and what to show until then.
    std::string (*unitPath)(int);
    std::string (*unitImage)(int);
    std::string (*skinPath)(int);
    std::string (*skinImage)(int);
};
constexpr PictureRow kPictures[] = {
    {"thumbnail", &ImageStore::getUnitThumbImagePath, &ImageStore::getUnitThumbImage,
     &ImageStore::getSkinThumbImagePath, &ImageStore::getSkinThumbImage},
    {"cutin", &ImageStore::getUnitCutinImagePath, &ImageStore::getUnitCutinImage,
     &ImageStore::getSkinCutinImagePath, &ImageStore::getSkinCutinImage},
    {"fullImage", &fullImagePath, &ImageStore::getUnitImage, &ImageStore::getSkinImagePath,
     &ImageStore::getSkinImage},
};

}  // namespace

// Lists ask every unit, so the last path is kept. A stand-in's never equals the expected one.
std::string UnitModel::picture(const char* kind) {
    // The kind must be one of those in kPictures; the search has no other end.
    const PictureRow* row = kPictures;
    while (std::strcmp(row->kind, kind) != 0) ++row;
    const int skin = skinId();
    const std::string expected = skin ? row->skinPath(skin) : row->unitPath(getId());
    const std::string known = getValue<std::string>(kind);
    // The comparison makes a kept path lapse when the skin is changed, since another path is then
    // expected.
    if (!known.empty() && known == expected) return known;
    const std::string path = skin ? row->skinImage(skin) : row->unitImage(getId());
    // A path that is not valid yet is not kept, so the next call asks the store again.
    if (Quorvane::ResourceManager::getInstance()->isValidImage(path)) setValue(kind, path);
    return path;
}

Quorvane::QuorSprite* UnitModel::getSprite(bool animate) {
    const int skin = skinId();
    return skin ? ImageStore::createSkinSprite(skin) : ImageStore::createCharacterSprite(getId(), animate);
}

void UnitModel::applyImage(engine::Sprite* sprite, bool animate) {
    if (const int skin = skinId())
        ImageStore::applySkinImage(sprite, skin);
    else
        ImageStore::applyUnitImage(sprite, getId(), animate);
}
