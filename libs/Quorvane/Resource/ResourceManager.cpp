#include "libs/Quorvane/Resource/ResourceManager.h"

#include "libs/Quorvane/Network/NetworkManager.h"
#include "libs/Quorvane/Thread/ThreadHelper.h"
#include "platform/engine/drawing/TextureCache.h"
#include "platform/engine/layout/LWFNode.h"

#include <filesystem>

using engine::RefPtr;

namespace Quorvane {
namespace {

constexpr int kRetries = 3;

RefPtr<ResourceManager>& instance() {
    static auto* manager = new RefPtr<ResourceManager>;
    return *manager;
}

}  // namespace

ResourceManager* ResourceManager::getInstance() {
    if (!instance()) instance() = RefPtr<ResourceManager>::adopt(new ResourceManager);
    return instance();
}

void ResourceManager::setInstance(ResourceManager* manager) {
    instance() = manager;
}

ResourceManager::~ResourceManager() = default;

void ResourceManager::run() {}

// Lists are not fetched yet.
void ResourceManager::startForeground(DownloadFileList) {}

void ResourceManager::startBackground(DownloadFileList) {}

void ResourceManager::stopBackground() {}

DownloadModel* ResourceManager::getForegroundDownloadModel() {
    return nullptr;
}

DownloadModel* ResourceManager::getBackgroundDownloadModel() {
    return nullptr;
}

bool ResourceManager::isValidImage(const std::string& path) {
    return askMainThread([&] { return engine::TextureCache::getInstance()->addImage(path) != nullptr; });
}

bool ResourceManager::isValidLwf(const std::string& path) {
    return askMainThread([&] { return engine::LWFNode::create(path) != nullptr; });
}

bool ResourceManager::downloadImage(const std::string& url, const std::string& path) {
    return download(path, &ResourceManager::isValidImage, [&] { NetworkManager::downloadImage(url, path); });
}

bool ResourceManager::downloadLwf(const std::string& url, const std::string& path) {
    return download(path, &ResourceManager::isValidLwf,
                    [&] { NetworkManager::downloadFile(url, path, false); });
}

bool ResourceManager::download(const std::string& path, bool (ResourceManager::*isValid)(const std::string&),
                               const std::function<void()>& transfer) {
    for (int budget = kRetries; budget >= 0 && !(this->*isValid)(path); --budget) {
        std::error_code ignored;
        std::filesystem::remove(path, ignored);
        transfer();
    }
    return (this->*isValid)(path);
}

bool ResourceManager::downloadFile(const std::string& url, const std::string& path) {
    return NetworkManager::downloadFile(url, path, false);
}

void ResourceManager::addListener(Listener* listener) {
    listeners.push_back(listener);
}

void ResourceManager::removeListener(Listener* listener) {
    auto found = std::find(listeners.begin(), listeners.end(), listener);
    if (found != listeners.end()) listeners.erase(found);
}

bool ResourceManager::isExist(const std::string&) {
    return false;
}

std::vector<std::string> ResourceManager::checkExists(std::vector<std::string>) {
    return {};
}

}  // namespace Quorvane
