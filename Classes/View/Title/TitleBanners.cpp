/*
 * Shows the title screen's event pictures as a sliding strip and opens the page of the selected
 * one when the middle picture is tapped. The list given to init() is the single source: pictures,
 * their number and the tapped page are all looked up in it by index. Sliding, frames and selection
 * belong to the base class, which calls back through the overrides.
 */
#include "Classes/View/Title/TitleBanners.h"

#include "Classes/models/Home/EventInformationModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/Internal/BrowserWrapper.h"
#include "libs/Quorvane/Text/String.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/event/Touch.h"

using Quorvane::BrowserWrapper;

namespace {

// Opacity passes from a parent to its children only where cascading is switched on, so the whole
// tree is walked; otherwise a fade of the strip would leave the pictures fully visible.
void fadeAsWhole(Node* node) {
    node->setCascadeOpacityEnabled(true);
    for (Node* child : node->getChildren()) fadeAsWhole(child);
}

}  // namespace

TitleView::Banners::~Banners() = default;

bool TitleView::Banners::init(const List& list) {
    // Stored first, because countPictures() and showPicture() read the list as soon as pictures
    // are laid out.
    contents = list;
    if (!SlidingPictures::init("View/MyPage_BannerStage_title.ccbi")) return false;
    updateImages();
    fadeAsWhole(this);
    return true;
}

void TitleView::Banners::showPicture(engine::Sprite* picture, int index) {
    picture->setTexture(ImageStore::getImage(contents[static_cast<std::size_t>(index)]->getFilename()));
}

bool TitleView::Banners::onTouchBegan(Touch* touch, Event*) {
    // Bounding boxes are given in the parent's coordinates, hence the conversion. A touch beside
    // the middle picture returns false and isn't claimed.
    const engine::Sprite* middle = frames[Center].picture;
    return middle->getBoundingBox().containsPoint(
        middle->getParent()->convertToNodeSpace(touch->getLocation()));
}

void TitleView::Banners::tapped() {
    // With no contents there is no valid index to look up.
    if (contents.empty()) return;
    Quorvane::AudioManager::getInstance()->playEffect("sse_036");
    // The address may carry the player's code: "page?id={fid}" with code 123 becomes
    // "page?id=123".
    const EventInformationModel* content = contents[static_cast<std::size_t>(getSelectIndex())];
    const std::string url =
        Quorvane::String::replace(content->getUrl(), "{fid}", My::player()->getFriendCode());
    // A browser type other than these two opens nothing; only the sound is heard.
    if (content->getBrowserType() == "default_browser") BrowserWrapper::showDefaultBrowser(url);
    if (content->getBrowserType() == "webview") BrowserWrapper::showWebView(url);
}
