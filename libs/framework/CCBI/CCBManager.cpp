/*
 * Reads layout files into layers through the engine's loader table, and keeps marker files for
 * layouts that might end the process. readFile puts its own loaders into the table, lets a
 * CCBIReader build the nodes, then hands out the source name and the animation managers. The names
 * noted by addLoader decide what deleteLoader may take out again. A marker lives from tryLoad to
 * successLoad, so both need the same path.
 */
#include "libs/framework/CCBI/CCBManager.h"

#include "libs/Quorvane/Storage/File.h"
#include "libs/Quorvane/View/QuorSpriteLoader.h"
#include "libs/framework/CCBI/CCBIReader.h"
#include "libs/framework/CCBI/CCDownloadedImageLoader.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Files.h"
#include "platform/engine/runtime/Director.h"

#include <algorithm>
#include <cstdio>
#include <filesystem>

using Drelm::Framework::UI::UILayer;
using engine::LoaderTable;

namespace Drelm::Framework::CCBI {

namespace {

template <class Loader>
void install(const char* className) {
    // One object for each Loader class, made at its first use and kept, so that every further read
    // registers the same one again.
    static auto* loader = new Loader;
    LoaderTable::getInstance()->registerLoader(className, loader);
}

// Whatever else has been registered under these names.
void installOwnLoaders() {
    using namespace CCDownloadedImageLoader;
    install<CCBIFileLoader>(engine::layoutClass::layout);
    install<CCCustomLabelTTFLoader>(engine::layoutClass::label);
    install<Quorvane::QuorSpriteLoader>(engine::layoutClass::sprite);
    install<CCDownloadedImageLabelBMFontLoader>(engine::layoutClass::bitmapLabel);
    install<CCDownloadedImageScale9SpriteLoader>(engine::layoutClass::nineSlice);
    install<CCDownloadedImageMenuItemImageLoader>(engine::layoutClass::menuItemImage);
    install<CCDownloadedImageParticleSystemQuadLoader>(engine::layoutClass::particleSystem);
}

// Names of packaged layouts are relative: their markers lie under the writable folder.
std::string markerOf(const std::string& path) {
    // "View/Title.ccbi" gives the writable folder plus "View/Title.ccbi.load"; an absolute path
    // only gets the ending.
    return (engine::Files::isAbsolute(path) ? "" : engine::Files::writablePath()) + path + ".load";
}

}  // namespace

CCBManager* CCBManager::getInstance() {
    static auto* instance = new CCBManager;
    return instance;
}

template <>
UILayer* CCBManager::readFile(std::string name) {
    installOwnLoaders();
    auto reader = RefPtr<CCBIReader>::adopt(new CCBIReader(LoaderTable::getInstance()));
    Node* root = reader->readFile(name, engine::Director::getInstance()->getWinSize());
    if (!root) return nullptr;
    auto layer = dynamic_cast<UILayer*>(root);
    if (!layer) {
        // The wrapper isn't in the reader's map, so the loop below gives it no animation manager.
        layer = UILayer::create();
        layer->addChild(root);
    }
    layer->setSource(name);
    for (const auto& entry : *reader->animationManagers()) {
        if (auto part = dynamic_cast<UILayer*>(entry.first)) part->setSource(name);
        if (auto layout = dynamic_cast<CCBILayer*>(entry.first)) layout->setCCBAnimationManager(entry.second);
    }
    return layer;
}

void CCBManager::addLoader(const std::string& name, engine::NodeLoader* loader) {
    auto earlier = std::find(names.begin(), names.end(), name);
    // A name stands in the list at most once, so the single erase in deleteLoader is enough.
    if (earlier != names.end()) names.erase(earlier);
    names.push_back(name);
    LoaderTable::getInstance()->registerLoader(name.c_str(), loader);
}

void CCBManager::deleteLoader(const std::string& name) {
    auto known = std::find(names.begin(), names.end(), name);
    // A name that addLoader hasn't noted is left alone in the table.
    if (known == names.end()) return;
    names.erase(known);
    LoaderTable::getInstance()->unregisterLoader(name.c_str());
}

void CCBManager::deleteLoaders() {
    for (const std::string& name : names) LoaderTable::getInstance()->unregisterLoader(name.c_str());
}

void CCBManager::tryLoad(const std::string& path) {
    const std::string marker = markerOf(path);
    std::error_code ignored;
    // A relative name can hold folders that don't exist yet under the writable one. The error code
    // keeps a failure from throwing.
    std::filesystem::create_directories(std::filesystem::path(marker).parent_path(), ignored);
    Quorvane::File::create(marker);
}

void CCBManager::successLoad(const std::string& path) {
    // This is the std::remove of <cstdio>, which deletes the file; a missing one is no error here.
    std::remove(markerOf(path).c_str());
}

bool CCBManager::didFailLoad(const std::string& path) const {
    return Quorvane::File::isExist(markerOf(path));
}

}  // namespace Drelm::Framework::CCBI
