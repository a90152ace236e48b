#include "libs/Quorvane/Resource/DownloadFileModel.h"

#include "libs/Quorvane/Resource/DownloadModel.h"
#include "libs/Quorvane/Storage/File.h"

namespace Quorvane {

DownloadFileModel* DownloadFileModel::create(const std::string& url, const std::string& path,
                                             const std::string& md5, double fileSize,
                                             const CompleteCheck& completeCheck) {
    auto* file = new DownloadFileModel(url, path, md5, fileSize, completeCheck);
    file->autorelease();
    return file;
}

DownloadFileModel::DownloadFileModel(const std::string& url, const std::string& path, const std::string& md5,
                                     double fileSize, CompleteCheck completeCheck)
    : DownloadFileBaseModel(url, path),
      completeCheck(std::move(completeCheck)),
      listedSize(fileSize),
      fileSize(fileSize),
      md5(md5) {}

void DownloadFileModel::setFileSize(double size) {
    if (!(size >= 1)) return;
    auto difference = static_cast<std::int64_t>(size - fileSize);
    DownloadModel* list = owner;
    if (difference != 0 && list) list->updateDownloadSize(difference);
    fileSize = size;
}

void DownloadFileModel::setCurrentDownloadSize(double size) {
    auto difference = static_cast<std::int64_t>(size - currentDownloadSize);
    DownloadModel* list = owner;
    if (difference != 0 && list) list->updateCurrentDownloadSize(difference);
    currentDownloadSize = size;
}

void DownloadFileModel::prepare(const std::string& newPartExtension) {
    partExtension = newPartExtension;
    retryCount = 0;
    completed = false;
    reset();
}

void DownloadFileModel::reset() {
    setCurrentDownloadSize(0);
    downloadSpeedAverage = 0;
    std::fill_n(errorBuffer, errorBufferSize, '\0');
}

bool DownloadFileModel::hashCheck(const std::string& copy) const {
    return md5.empty() || File::hashCheck(copy, md5);
}

bool DownloadFileModel::completeAfterCheck() {
    return !completeCheck || completeCheck(this);
}

}  // namespace Quorvane
