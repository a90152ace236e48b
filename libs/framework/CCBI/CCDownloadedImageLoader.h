#pragma once

#include "platform/engine/layout/NodeLoader.h"

namespace Drelm::Framework::CCBI {

// Texts of layouts are keys of the section "EmbeddedCcbi", in the font of the player's language.
class CCCustomLabelTTFLoader : public engine::LabelLoader {
public:
    void onText(engine::Node* node, engine::Node* parent, const std::string& property,
                const std::string& text, engine::LayoutReader* reader) override;
    void onFontName(engine::Node* node, engine::Node* parent, const std::string& property,
                    const std::string& name, engine::LayoutReader* reader) override;
};

// Pictures and fonts of layouts come from the downloaded copy where there is one; a picture that is nowhere
// shows "no image".
namespace CCDownloadedImageLoader {

class CCDownloadedImageSpriteLoader : public engine::SpriteLoader {
public:
    engine::SpriteFrame* readFrame(engine::Node* node, engine::Node* parent, const std::string& property,
                                   const std::string& sheet, const std::string& file,
                                   engine::LayoutReader* reader) override;
};

class CCDownloadedImageScale9SpriteLoader : public engine::NineSliceLoader {
public:
    engine::SpriteFrame* readFrame(engine::Node* node, engine::Node* parent, const std::string& property,
                                   const std::string& sheet, const std::string& file,
                                   engine::LayoutReader* reader) override;
};

class CCDownloadedImageMenuItemImageLoader : public engine::MenuItemImageLoader {
public:
    engine::SpriteFrame* readFrame(engine::Node* node, engine::Node* parent, const std::string& property,
                                   const std::string& sheet, const std::string& file,
                                   engine::LayoutReader* reader) override;
};

// Its texts are keys, too.
class CCDownloadedImageLabelBMFontLoader : public engine::BitmapLabelLoader {
public:
    bool setProperty(engine::Node* node, engine::Node* parent, const std::string& name,
                     const engine::Value& value, engine::LayoutReader* reader) override;
    void onFontFile(engine::Node* node, engine::Node* parent, const std::string& property,
                    const std::string& file, engine::LayoutReader* reader) override;
};

// Here the packaged picture comes first.
class CCDownloadedImageParticleSystemQuadLoader : public engine::ParticleSystemLoader {
public:
    engine::Texture* readTexture(engine::Node* node, engine::Node* parent, const std::string& property,
                                 const std::string& file, engine::LayoutReader* reader) override;
};

}  // namespace CCDownloadedImageLoader

}  // namespace Drelm::Framework::CCBI

// The picture of the player's language: layouts name the Japanese one, "logo_ja.png".
class CCLocalizedSpriteLoader : public engine::SpriteLoader {
public:
    engine::SpriteFrame* readFrame(engine::Node* node, engine::Node* parent, const std::string& property,
                                   const std::string& sheet, const std::string& file,
                                   engine::LayoutReader* reader) override;
};
