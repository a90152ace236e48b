// The card as others get to see it: a preview, then a picture that leaves the game.
#include "Classes/Keeper/Profile/ProfileRecords.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Profile/ProfileCard.h"
#include "Classes/View/Profile/ProfileView.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Application/BuildSettings.h"
#include "libs/Quorvane/Internal/BrowserWrapper.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/Quorvane/Time/DateTime.h"
#include "libs/Quorvane/View/LabelFactory.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Files.h"
#include "platform/engine/base/SettingsStore.h"
#include "platform/engine/drawing/Image.h"
#include "platform/engine/drawing/NineSlice.h"
#include "platform/engine/drawing/RenderTexture.h"
#include "platform/engine/drawing/SpriteFrameCache.h"
#include "platform/engine/drawing/TextureCache.h"
#include "platform/engine/text/Label.h"

#include <cstdio>
#include <filesystem>

using Drelm::Framework::UI::Component::UIInputComponent;
using engine::SettingsStore;

namespace {

constexpr const char* kPicture = "tessarune_profile_";  // followed by the time

bool isShown(profileRecords::Record record) {
    return SettingsStore::getBool(profileRecords::kAll[record].setting);
}

std::string text(const char* key) {
    return Quorvane::Localized::textOf("ProfileView", key);
}

// Only the newest is needed, and each is large.
void removeEarlierPictures() {
    std::error_code ignored;
    for (const auto& file : std::filesystem::directory_iterator(engine::Files::writablePath(), ignored)) {
        if (file.path().filename().string().rfind(kPicture, 0) == 0)
            std::filesystem::remove(file.path(), ignored);
    }
}

}  // namespace

void ProfileView::updateProfilePreview(UILayer* preview) {
    ProfileCard::showPlayer(preview, "ProfileView", My::player(), keeper->getComment());
    ProfileCard::showRecords(preview, "ProfileView", *keeper);
    preview->GetUIComponent("id")->setVisible(isShown(profileRecords::PlayerId));
    ProfileCard::showLines(preview, isShown);
    if (auto* picture = dynamic_cast<UIInputComponent*>(preview->GetUIComponent("UnitImageAnchor")))
        picture->SetEnabled(false);
    for (int slot = 0; slot < ProfileCard::kSlots; ++slot) {
        const auto color = static_cast<UnitColor>(slot);
        ThumbnailViewModel* lent = ProfileCard::helper(card, color)->getViewModel();
        ProfileCard::showHelper(preview, color, lent ? lent->getUnit() : nullptr);
    }
    ProfileCard::showUnit(preview, shownUnit());
}

void ProfileView::showProfileShareDialog() {
    constexpr float kScale = 0.74f, kTitleSize = 24, kMargin = 80;
    constexpr Size kRim(482, 639);
    auto* picture = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        "View/Mypage_Profile_Share.ccbi");
    if (!picture) return;
    updateProfilePreview(picture->GetChildLayer("profile_card"));
    picture->setScale(kScale);
    picture->ignoreAnchorPointForPosition(false);

    engine::Label* title = Quorvane::LabelFactory::create(text("PREVIEW_DIALOG"), kTitleSize);
    title->setColor({65, 66, 88});
    engine::SpriteFrameCache::getInstance()->addSpriteFramesWithFile("03_mypage/profile/profile.plist");
    auto* rim = engine::NineSlice::createWithSpriteFrameName("bgi_profile_shareline.png");

    const float titleHeight = title->getContentSize().height;
    Node* content = Node::create();
    content->setContentSize(Size(picture->getContentSize().width * kScale + kMargin,
                                 titleHeight + picture->getContentSize().height * kScale + 60));
    auto add = [content](Node* node, float below) {
        node->setAnchorPoint(Vec2(0.5f, 1));
        node->setPosition(content->getContentSize().width / 2, content->getContentSize().height - below);
        content->addChild(node);
    };
    add(title, 30);
    if (rim) {
        rim->setContentSize(kRim);
        add(rim, titleHeight + 47);
    }
    add(picture, titleHeight + 50);
    DialogLayer* dialog = DialogLayer::showOKCancelDialog(
        "", [picture = RefPtr<UILayer>(picture)](auto*, DialogLayer::ButtonID button) {
            if (button == DialogLayer::OK) sharePicture(picture);
        });
    if (dialog) dialog->setContent(content);
}

void ProfileView::sharePicture(UILayer* picture) {
    picture->setScale(1);
    const Size size = picture->getContentSize();
    auto* canvas = engine::RenderTexture::create(static_cast<int>(size.width), static_cast<int>(size.height));
    if (!canvas) return;
    const Vec2 place = picture->getPosition();
    picture->setPosition(picture->getAnchorPointInPoints());
    canvas->begin();
    picture->visit();
    canvas->end();
    picture->setPosition(place);

    removeEarlierPictures();
    const std::string path = engine::Files::writablePath() + kPicture +
                             Quorvane::DateTime::now(true).toString("%Y-%m-%d_%H-%M-%S.png");
    if (!canvas->newImage()->saveToFile(path, false)) return;
    engine::TextureCache::getInstance()->removeTextureForKey(path);
    Quorvane::BrowserWrapper::postWithImage(
        Quorvane::String::format(Quorvane::BuildSettings::installLink, text("TWEET_MESSAGE")), path);
}
