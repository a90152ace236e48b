#include "Classes/Launch/CCBIAutoLoader.h"

#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/CCBI/CCDownloadedImageLoader.h"
#include "libs/framework/UI/UILayer.h"
#include "libs/framework/UI/UINodeButton.h"
#include "libs/framework/UI/UISpriteButton.h"

using engine::LayoutReader;

namespace Drelm::Framework::CCBI {
namespace {

// Makes nodes with a factory function; their properties are set as by `Base`.
template <class Base, auto create>
class Loader : public Base {
public:
    Node* makeNode(Node*, LayoutReader*) override { return create(); }
};

Node* makeSpriteButton() {
    auto* button = new UI::Component::UISpriteButton;
    button->init();
    button->autorelease();
    return button;
}

template <class T>
void add(const char* className) {
    CCBManager::getInstance()->addLoader(className, RefPtr<T>::adopt(new T));
}

}  // namespace

void CCBIAutoLoader::Init() {
    using namespace UI::Component;
    using DownloadedSprite = CCDownloadedImageLoader::CCDownloadedImageSpriteLoader;
    add<Loader<engine::LayerLoader, UI::UILayer::create>>("UILayer");
    add<CCLocalizedSpriteLoader>("CCLocalizedSprite");
    add<Loader<engine::NodeLoader, UINodeButton::Create>>("UINodeButton");
    add<Loader<DownloadedSprite, makeSpriteButton>>("UISpriteButton");
    add<Loader<DownloadedSprite, makeSpriteButton>>("NormalUISpriteButton");
}

}  // namespace Drelm::Framework::CCBI
