#include "Classes/View/Traversal/TraversalResetDialog.h"

#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/models/Unit/List/ThumbnailViewModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/List/ScrollBar.h"
#include "libs/Quorvane/View/List/ScrollView.h"
#include "libs/Quorvane/View/Text/MultiColorLabel.h"
#include "platform/engine/base/Make.h"

using Quorvane::Localized;
using Quorvane::MultiColorLabel;

namespace {

constexpr float kPicture = 75, kColumn = 90, kScale = 0.75f;
constexpr Size kPanel(345, kPicture);
constexpr int kColumns = 4;

MultiColorLabel* makeText(const std::string& text) {
    auto* label = engine::make<MultiColorLabel>();
    label->setDefaultColor(engine::Color3B(65, 66, 88));
    label->setDefaultSize(22);
    label->setHorizontalAlignment(engine::HAlign::center);
    label->setVerticalAlignment(engine::VAlign::bottom);
    label->setString(text);
    label->setAnchorPoint(Vec2(0.5f, 0.5f));
    return label;
}

}  // namespace

TraversalResetDialog* TraversalResetDialog::showDialog(ThumbnailViewModel* stage, Units units,
                                                       const std::string& message, bool showUsedNote,
                                                       const Answered& answered) {
    auto* dialog = engine::make<TraversalResetDialog>(stage, units, message, showUsedNote, answered);
    if (!dialog) return nullptr;
    dialog->setDialogType(DialogType::CancelOK, Localized::textOf("TraversalTopView", "RESET"),
                          Localized::textOf("DialogLayer", "BUTTON_RETURN"), "");
    dialog->show();
    return dialog;
}

bool TraversalResetDialog::init(ThumbnailViewModel* stage, const Units& units, const std::string& message,
                                bool showUsedNote, const Answered& answered) {
    constexpr float kWidth = 528, kMiddle = kWidth / 2, kGap = 40, kStage = 100;
    auto report = [answered](DialogLayerBase*, ButtonID button) {
        if (answered) answered(button);
    };
    if (!DialogLayer::init("", nullptr, nullptr, report)) return false;
    setCloseButtonVisible(false);
    setBackgroundColor(engine::Color4B(255, 255, 255, 204));

    auto* content = Node::create();
    auto add = [content](Node* node, Vec2 place) {
        node->setPosition(place);
        content->addChild(node);
    };
    auto* text = makeText(message);
    const float textHeight = text->getContentSize().height;
    float top = kStage + kGap + textHeight + kGap + kPanel.height, height = top;
    if (showUsedNote) {
        auto* note = makeText(Localized::textOf("TraversalTeamFormationView", "USED_TRAVERSAL"));
        const float noteHeight = note->getContentSize().height;
        add(note, Vec2(kMiddle, top - noteHeight / 2));
        top -= noteHeight / 2;
        height += noteHeight + kGap;
    }
    auto* picture = Thumbnail::create(kStage, kStage);
    stage->setStatus(ThumbnailViewModel::IndicateStatuses::None);
    picture->set(stage);
    picture->setScale(kScale);
    const float pictureY = top - (kStage / 2 + 20), textY = pictureY - (textHeight / 2 + 60);
    add(picture, Vec2(kMiddle, pictureY));
    add(text, Vec2(kMiddle, textY));

    auto* list = Quorvane::ScrollView::create(kPanel, createPanel(units));
    list->setDirection(engine::ScrollDirection::vertical);
    list->setGLContentOffset(Vec2());
    auto* bar = Quorvane::ScrollBar::create(list);
    bar->setVerticalScrollBarVisibility(Quorvane::ScrollBarVisibility::Auto);
    bar->setHorizontalScrollBarVisibility(Quorvane::ScrollBarVisibility::Never);
    bar->setMargin(Vec2(10, 0));
    add(bar, Vec2(kMiddle - kPanel.width / 2, textY - (kPanel.height / 2 + 80)));
    content->setContentSize(Size(kWidth, height));
    setContent(content);
    return true;
}

Node* TraversalResetDialog::createPanel(const Units& units) {
    auto* panel = Node::create();
    const int rows = (static_cast<int>(units.size()) + kColumns - 1) / kColumns;
    const float height = static_cast<float>(rows) * kPicture;
    panel->setContentSize(Size(kPanel.width, height));
    int place = 0;
    for (const ThumbnailViewModel* unit : units) {
        ThumbnailViewModel* shown = ThumbnailViewModel::create(unit->getUnit());
        shown->setAutoEnhanceIconVisible(true);
        auto* picture = Thumbnail::create();
        picture->set(shown);
        picture->setScale(kScale);
        picture->setPosition(kPicture / 2 + kColumn * static_cast<float>(place % kColumns),
                             height - kPicture / 2 - kPicture * static_cast<float>(place / kColumns));
        panel->addChild(picture);
        ++place;
    }
    return panel;
}
