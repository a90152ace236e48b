#include "Classes/models/Resource/ImageStore.h"

#include "libs/Quorvane/Storage/Path.h"
#include "libs/Quorvane/Text/Number.h"
#include "platform/engine/base/Files.h"

using Quorvane::Number;

namespace {

constexpr int kAnimatedUnit = 1567, kAnimatedUnitFrames = 15;

std::string localPath(const std::string& shortPath) {
    return Quorvane::Path::combine(engine::Files::cachesPath(), "images/", shortPath);
}

}  // namespace

std::vector<std::string> ImageStore::getUnitImagePath(int unitId) {
    std::vector<std::string> paths = {localPath(Number::format(unitId, "Units/Unit%04d.png"))};
    if (unitId != kAnimatedUnit) return paths;
    for (int frame = 1; frame <= kAnimatedUnitFrames; ++frame) {
        paths.push_back(localPath(Number::format(unitId, frame, "Units/Unit%04d_%02d.png")));
    }
    return paths;
}
