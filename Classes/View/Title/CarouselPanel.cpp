#include "Classes/View/Title/CarouselPanel.h"

#include "Classes/models/Resource/DownloadResourceModel.h"
#include "Classes/models/Resource/LoadPageModel.h"
#include "libs/Quorvane/Storage/File.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/drawing/SpriteFrame.h"
#include "platform/engine/drawing/Texture.h"

namespace TalvekGUI {

bool CarouselPanel::init(const std::vector<int>& ids) {
    constexpr Size kFrame(415, 400);
    if (!SlidingPictures::init("TalvekGUI/Caroucel.ccbi")) return false;
    for (Node* frame : layout->GetUIComponentAtAllArray("frame")) {
        frame->setContentSize(kFrame);
        frame->setVisible(false);
    }
    unitIds = ids;
    loadUnitScaleList();
    showFromStart();
    return true;
}

void CarouselPanel::loadUnitScaleList() {
    constexpr float kHighResolution = 0.4f;
    for (int id : unitIds) {
        const DownloadResourceModel* record = DownloadResourceModel::create(id);
        const bool isLarge = record && record->isDownloaded() && record->shouldUseHighResolution() &&
                             Quorvane::File::isExist(record->getPath());
        normalScales[id] = isLarge ? kHighResolution : 1;
        LoadPageModel::getInstance()->getUnitTexture(id);
    }
}

void CarouselPanel::onEnter() {
    SlidingPictures::onEnter();
    schedule(&CarouselPanel::panelSlideLeft, slideInterval);
}

void CarouselPanel::onExit() {
    unschedule(&CarouselPanel::panelSlideLeft);
    SlidingPictures::onExit();
}

void CarouselPanel::selectionChanges(int from, int to) {
    unschedule(&CarouselPanel::panelSlideLeft);
    if (selectChangedCallback) selectChangedCallback(from, to);
}

void CarouselPanel::pictureHasComeIn() {
    schedule(&CarouselPanel::panelSlideLeft, slideInterval);
}

void CarouselPanel::showPicture(engine::Sprite* picture, int index) {
    engine::Texture* texture =
        LoadPageModel::getInstance()->getUnitTexture(unitIds[static_cast<std::size_t>(index)]);
    if (!texture) return;
    picture->setSpriteFrame(
        engine::SpriteFrame::createWithTexture(texture, Rect(Vec2(), texture->getContentSize())));
}

float CarouselPanel::scaleOf(int index, bool isInMiddle) const {
    constexpr float kBeside = 0.65f;
    const float normal = normalScales.at(unitIds[static_cast<std::size_t>(index)]);
    return isInMiddle ? normal : kBeside * normal;
}

}  // namespace TalvekGUI
