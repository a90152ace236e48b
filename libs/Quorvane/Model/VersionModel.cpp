/*
 * Makes autoreleased versions, writes them with dots and compares them part by part, so the first
 * pair that differs decides.
 */
#include "libs/Quorvane/Model/VersionModel.h"

#include "libs/Quorvane/Text/Number.h"

namespace Quorvane {

VersionModel* VersionModel::create(int major, int minor, int revision, int build) {
    auto* model = new VersionModel(major, minor, revision, build);
    model->autorelease();
    return model;
}

std::string VersionModel::description() const {
    return Number::format(parts[0], parts[1], parts[2], parts[3], "%d.%d.%d.%d");
}

int VersionModel::compareTo(const VersionModel& other) const {
    for (int i = 0; i < 4; ++i) {
        if (int result = compareValue(parts[i], other.parts[i])) return result;
    }
    return 0;
}

}  // namespace Quorvane
