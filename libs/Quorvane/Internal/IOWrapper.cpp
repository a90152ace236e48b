#include "libs/Quorvane/Internal/IOWrapper.h"

#include "libs/Quorvane/Internal/CryptoWrapper.h"
#include "libs/Quorvane/Internal/JavaCall.h"
#include "platform/engine/base/Files.h"

namespace Quorvane::Internal {
namespace {

using Texts = std::vector<std::string>;
constexpr const char* kHelper = "IOHelper";

}  // namespace

Texts IOWrapper::getFilesInDirectory(const std::string& directory) {
    return callJava<Texts>(kHelper, "getFilesIn", "getFiles", directory);
}

Texts IOWrapper::getFilesInDirectory(const std::string& directory, const std::string& extension) {
    return callJava<Texts>(kHelper, "getFilesIn", "getFilesWithExt", directory, extension);
}

Texts IOWrapper::getFilesInResources(const std::string& directory) {
    return callJava<Texts>(kHelper, "getFilesInAssets", "getFilesInResources", directory);
}

Texts IOWrapper::getFilesInResources(const std::string& directory, const std::string& extension) {
    return callJava<Texts>(kHelper, "getFilesInAssets", "getFilesInResourcesWithExt", directory, extension);
}

std::string IOWrapper::getDirectory(const std::string& path) {
    return callJava<std::string>(kHelper, "getDirectory", "getDirectory", path);
}

bool IOWrapper::existsDirectory(const std::string& path) {
    return callJava<bool>(kHelper, "existsDirectory", "existsDirectory", path);
}

void IOWrapper::createDirectory(const std::string& path) {
    callJava<void>(kHelper, "createDirectory", "createDirectory", path);
}

void IOWrapper::removeDirectory(const std::string& path) {
    callJava<void>(kHelper, "removeDirectory", "removeDirectory", path);
}

std::string IOWrapper::getFilenameOfPath(const std::string& path) {
    return callJava<std::string>(kHelper, "getFilename", "getFilename", path);
}

std::string IOWrapper::getFilenameWithoutExtensionOfPath(const std::string& path) {
    return callJava<std::string>(kHelper, "getFilenameWithoutExtension", "getFilenameWithoutExtension", path);
}

void IOWrapper::copyFile(const std::string& source, const std::string& target) {
    callJava<void>(kHelper, "copyFile", "copyFile", source, target);
}

bool IOWrapper::setDoNotBackupAttr(const std::string&) {
    return true;
}

std::string IOWrapper::getMd5Hash(const std::string& path) {
    std::string bytes = engine::Files::readBytes(path);
    return CryptoWrapper::getMd5Hash(reinterpret_cast<const unsigned char*>(bytes.data()),
                                     static_cast<unsigned int>(bytes.size()));
}

}  // namespace Quorvane::Internal
