#include "libs/Quorvane/Resource/DownloadFileBaseModel.h"

namespace Quorvane {

std::string DownloadFileBaseModel::getUrl() const {
    std::lock_guard guard(lock);
    return url;
}

void DownloadFileBaseModel::setUrl(const std::string& newUrl) {
    std::lock_guard guard(lock);
    url = newUrl;
}

std::string DownloadFileBaseModel::getPath() const {
    std::lock_guard guard(lock);
    return path;
}

void DownloadFileBaseModel::setPath(const std::string& newPath) {
    std::lock_guard guard(lock);
    path = newPath;
}

std::string DownloadFileBaseModel::getSanitizedUrl() const {
    static constexpr char digits[] = "0123456789abcdef";
    std::string encoded;
    for (unsigned char byte : getUrl()) {
        if (byte > 0x20 && byte < 0x7f) {
            encoded += static_cast<char>(byte);
        } else {
            encoded += {'%', digits[byte >> 4], digits[byte & 15]};
        }
    }
    return encoded;
}

}  // namespace Quorvane
