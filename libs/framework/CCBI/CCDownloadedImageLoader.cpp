/*
 * Loaders that step in while a layout is read and change where its texts, fonts and pictures come
 * from. Texts go through Localized. Frames for sprites, nine-slices and menu images share
 * readDownloadedFrame, which prefers the downloaded copy, while particle textures try the packaged
 * one first. File names ending in the Japanese suffix are switched to the current language before
 * the lookup.
 */
#include "libs/framework/CCBI/CCDownloadedImageLoader.h"

#include "libs/Quorvane/Resource/DownloadedFiles.h"
#include "libs/Quorvane/Storage/Path.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/LocalizedPicture.h"
#include "libs/Quorvane/Text/StringUtil.h"
#include "platform/engine/Names.h"
#include "platform/engine/drawing/SpriteFrame.h"
#include "platform/engine/drawing/SpriteFrameCache.h"
#include "platform/engine/drawing/Texture.h"
#include "platform/engine/drawing/TextureCache.h"
#include "platform/engine/layout/LayoutReader.h"
#include "platform/engine/text/Label.h"

using engine::LayoutReader;
using engine::SpriteFrame;
using engine::Texture;
using engine::TextureCache;
using Quorvane::DownloadedFiles;
using Quorvane::Localized;
using Quorvane::Path;

namespace Drelm::Framework::CCBI {

void CCCustomLabelTTFLoader::onText(Node* node, Node*, const std::string&, const std::string& text,
                                    LayoutReader*) {
    if (auto label = dynamic_cast<engine::Label*>(node))
        label->setString(Localized::textOf("EmbeddedCcbi", text));
}

void CCCustomLabelTTFLoader::onFontName(Node* node, Node*, const std::string&, const std::string&,
                                        LayoutReader*) {
    // The font name in the layout is ignored: the language alone decides.
    if (auto label = dynamic_cast<engine::Label*>(node))
        label->setSystemFontName(Localized::textOf("SettingFonts", Localized::currentLanguage()));
}

namespace CCDownloadedImageLoader {

namespace {

SpriteFrame* readDownloadedFrame(const std::string& sheet, const std::string& file, LayoutReader* reader) {
    // No name means no frame, not the "no image" picture.
    if (file.empty()) return nullptr;
    if (!sheet.empty()) {
        auto* frames = engine::SpriteFrameCache::getInstance();
        std::string path = DownloadedFiles::findOrPackaged(reader->rootPath + sheet);
        // The insert succeeds only for the first frame of a sheet, so the reader loads each sheet
        // once. It comes before the test for an empty path, so that a sheet that wasn't found is
        // remembered as well.
        if (reader->loadedSheets.insert(path).second && !path.empty()) frames->addSpriteFramesWithFile(path);
        return frames->getSpriteFrameByName(file);
    }
    // Asking for the texture tells whether there is a picture; looking for the file first would cost as much
    // again.
    const std::string name = reader->rootPath + file, downloaded = DownloadedFiles::find(name);
    // An empty result of find means that there is no downloaded copy, and the packaged name is
    // tried.
    Texture* texture = TextureCache::getInstance()->addImage(downloaded.empty() ? name : downloaded);
    if (!texture) texture = TextureCache::getInstance()->addImage(DownloadedFiles::noImage);
    // The frame covers the whole texture. Null is left for the case that even the replacement
    // picture can't be loaded.
    return texture ? SpriteFrame::createWithTexture(texture, Rect({}, texture->getContentSize())) : nullptr;
}

}  // namespace

// The three readFrame overrides differ only in their base class, so a change of the lookup belongs
// in readDownloadedFrame.
SpriteFrame* CCDownloadedImageSpriteLoader::readFrame(Node*, Node*, const std::string&,
                                                      const std::string& sheet, const std::string& file,
                                                      LayoutReader* reader) {
    return readDownloadedFrame(sheet, file, reader);
}

SpriteFrame* CCDownloadedImageScale9SpriteLoader::readFrame(Node*, Node*, const std::string&,
                                                            const std::string& sheet, const std::string& file,
                                                            LayoutReader* reader) {
    return readDownloadedFrame(sheet, file, reader);
}

SpriteFrame* CCDownloadedImageMenuItemImageLoader::readFrame(Node*, Node*, const std::string&,
                                                             const std::string& sheet,
                                                             const std::string& file, LayoutReader* reader) {
    return readDownloadedFrame(sheet, file, reader);
}

bool CCDownloadedImageLabelBMFontLoader::setProperty(Node* node, Node* parent, const std::string& name,
                                                     const engine::Value& value, LayoutReader* reader) {
    // Only the text is a key. Every other property goes on to the base loader unchanged.
    const bool isText = name == "string";
    return BitmapLabelLoader::setProperty(
        node, parent, name,
        isText ? engine::Value(Localized::textOf("EmbeddedCcbi", value.asString())) : value, reader);
}

void CCDownloadedImageLabelBMFontLoader::onFontFile(Node* node, Node*, const std::string&,
                                                    const std::string& file, LayoutReader* reader) {
    auto label = dynamic_cast<engine::Label*>(node);
    if (!label) return;
    // As with pictures: a font whose letters stand for words may have a file for each language.
    std::string own = file;
    // With the language "en", "title_ja.fnt" becomes "title_en.fnt". A name without that ending
    // stays as it is.
    Quorvane::StringUtil::replace(own, "_ja.fnt", ("_" + Localized::currentLanguage() + ".fnt").c_str());
    std::string path = DownloadedFiles::findOrPackaged(reader->rootPath + own);
    // Without a file for the language, the one that the layout names has to do.
    if (path.empty()) path = DownloadedFiles::findOrPackaged(reader->rootPath + file);
    if (label->setBMFontFilePath(path)) return;
    // The label refused the full path, so it gets a second try without the root: with the root
    // "View/", "View/title_en.fnt" becomes "title_en.fnt".
    label->setBMFontFilePath(Quorvane::StringUtil::replace(path, reader->rootPath.c_str(), ""));
}

Texture* CCDownloadedImageParticleSystemQuadLoader::readTexture(Node*, Node*, const std::string&,
                                                                const std::string& file,
                                                                LayoutReader* reader) {
    if (file.empty()) return nullptr;
    std::string path = reader->rootPath + file;
    // Downloaded files are asked only when this gives no texture. There is no replacement picture
    // at the end, so the result may be null.
    if (Texture* texture = TextureCache::getInstance()->addImage(path)) return texture;
    return TextureCache::getInstance()->addImage(
        DownloadedFiles::pathOf(Path::getFilenameWithParentDirectory(path, 1)));
}

}  // namespace CCDownloadedImageLoader

}  // namespace Drelm::Framework::CCBI

SpriteFrame* CCLocalizedSpriteLoader::readFrame(Node* node, Node* parent, const std::string& property,
                                                const std::string& sheet, const std::string& file,
                                                LayoutReader* reader) {
    std::string localized = file;
    const std::string ending = "_" + Localized::currentLanguage() + ".png";
    Quorvane::StringUtil::replace(localized, "_ja.png", ending.c_str());
    // Unchanged means that the name lacks "_ja.png" or that the language is "ja" itself. With
    // "en", "logo_ja.png" has become "logo_en.png" and skips this step, while "logo.png" is left
    // to localizedPicture.
    if (localized == file) localized = Quorvane::localizedPicture(file);
    return SpriteLoader::readFrame(node, parent, property, sheet, localized, reader);
}
