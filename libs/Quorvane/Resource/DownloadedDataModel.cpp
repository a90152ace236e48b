/*
 * Holds a copy of a block of bytes; `create` returns an autoreleased object, so whoever keeps it
 * needs a reference.
 */
#include "libs/Quorvane/Resource/DownloadedDataModel.h"

namespace Quorvane {

DownloadedDataModel* DownloadedDataModel::create() {
    auto* model = new DownloadedDataModel;
    model->autorelease();
    return model;
}

void DownloadedDataModel::setData(const void* data, unsigned int size) {
    if (!data) return;
    bytes.assign(static_cast<const char*>(data), size);
    // Even with size 0, so `getData` then gives an empty string, not null.
    isFilled = true;
}

}  // namespace Quorvane
