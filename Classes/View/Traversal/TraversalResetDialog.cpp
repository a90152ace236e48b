/*
 * Asks with Cancel and OK whether a stage shall be cleared anew, and lays out its content by hand.
 * showDialog makes the dialog, sets its buttons and shows it; init stacks an optional note, the
 * stage's picture, the message and the units from the top down. Texts are measured first, because
 * the height of the content depends on them. The pressed button is passed on to the caller's
 * function.
 */
#include "Classes/View/Traversal/TraversalResetDialog.h"

#include "Classes/View/Dialog/DialogParts.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/models/Unit/List/ThumbnailViewModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/Text/MultiColorLabel.h"
#include "platform/engine/base/Make.h"

using Quorvane::Localized;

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
    constexpr UnitRows kUnits{4, Size(90, 75), 0.75f, 345, 75, 75};
    // Takes a copy of answered, since the button is pressed long after init has returned. An empty
    // function is allowed and simply not called.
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
    auto* text = dialogText(message);
    const float textHeight = text->getContentSize().height;
    // For a message 40 high this is 100 + 40 + 40 + 40 = 220 plus mostHeight. Places are counted
    // down from top, while height becomes the size of the content.
    float top = kStage + kGap + textHeight + kGap + kUnits.mostHeight, height = top;
    if (showUsedNote) {
        auto* note = dialogText(Localized::textOf("TraversalTeamFormationView", "USED_TRAVERSAL"));
        const float noteHeight = note->getContentSize().height;
        add(note, Vec2(kMiddle, top - noteHeight / 2));
        // A note 30 high has its centre 15 below the old top, and top moves down to that centre;
        // height grows by 30 + 40 = 70.
        top -= noteHeight / 2;
        height += noteHeight + kGap;
    }
    auto* picture = Thumbnail::create(kStage, kStage);
    // Changes the caller's own model, and does so before the picture receives it.
    stage->setStatus(ThumbnailViewModel::IndicateStatuses::None);
    picture->set(stage);
    picture->setScale(0.75f);
    // With a message 40 high, the picture's centre lies 70 below top and the text's centre another
    // 80 below that.
    const float pictureY = top - (kStage / 2 + 20), textY = pictureY - (textHeight / 2 + 60);
    add(picture, Vec2(kMiddle, pictureY));
    add(text, Vec2(kMiddle, textY));

    add(dialogUnits(units, kUnits), Vec2(kMiddle - kUnits.width / 2, textY - (kUnits.mostHeight / 2 + 80)));
    content->setContentSize(Size(kWidth, height));
    setContent(content);
    return true;
}
