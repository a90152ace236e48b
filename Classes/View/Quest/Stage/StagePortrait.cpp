/*
 * Fills a portrait layout with a large picture, a background card and a coloured name plate. The
 * picture is looked up first, since its outcome settles the rest. With no dweller, or no image for
 * it, the dweller is dropped, and picture, plate and name all follow the kind of quest and the
 * difficulty frame. The name goes back to the caller in full, as only the label on the plate is
 * shortened.
 */
#include "Classes/View/Quest/Stage/StagePortrait.h"

#include "Classes/View/Widget/ViewHelper.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Files.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/text/Label.h"

#include <algorithm>

using Drelm::Framework::UI::UILayer;

namespace {

// Gives the last part of a file name: a raid ends up as "UnitLarge_raid.png". The frame counts
// only for quests outside the three named kinds.
const char* pictureOf(QuestType quest, QuestDifficultyFrame frame) {
    switch (quest) {
        case QuestType::Loop:
            return "tower";
        case QuestType::Ranking:
            return "rank";
        case QuestType::Raid:
            return "raid";
        default:
            return frame == QuestDifficultyFrame::Story ? "story" : "boss";
    }
}

// Behind it lies where the battle will be. Layouts have a card of one size or the other.
void showPlace(UILayer* portrait, int background) {
    // A card the layout lacks is skipped. Background 12 asks for "05_quest/tile_StageBack_12.png"
    // and falls back to "05_quest/tile_StageBack.png" when there is no such file.
    for (const std::string card : {"tile_StageBack", "tile_StageRow"}) {
        if (!portrait->getOptionalComponent(card)) continue;
        const std::string own = "05_quest/" + card + "_" + std::to_string(background) + ".png";
        portrait->setPicture(card, engine::Files::exists(own) ? own : "05_quest/" + card + ".png");
    }
}

// The largest ones would hang over the edge of their place.
void fit(engine::Sprite* unit) {
    constexpr float kRoom = 336;
    // A width of 420 is scaled by 336 / 420 = 0.8, while one of 200 would give 1.68 and is held at
    // 1, so small units aren't blown up. The inner max keeps a width of 0 from being divided by.
    unit->setScale(std::min(1.0f, kRoom / std::max(1.0f, unit->getContentSize().width)));
}

std::string nameOf(AreaModel* area, QuestDifficultyFrame frame) {
    auto text = [](const char* key) { return Quorvane::Localized::textOf("UnlockContentsModel", key); };
    switch (area->getType()) {
        case QuestType::Loop:
            return text("loop");
        case QuestType::Ranking:
            return text("ranking");
        case QuestType::Raid:
            return text("raid");
        default:
            return frame == QuestDifficultyFrame::Story ? text("story") : area->getName();
    }
}

}  // namespace

std::string showStagePortrait(UILayer* portrait, AreaModel* area, StageModel* stage, UnitModel* dweller) {
    const QuestDifficultyFrame frame = stage->getQuestDifficultyFrame();
    std::string picture = dweller ? ImageStore::getUnitLargeImage(stage->getStageCharacterFilename()) : "";
    // Clearing the dweller here keeps the plate in step with the picture: a unit without an image
    // must not lend its name or colour to the quest's picture.
    if (picture.empty()) {
        dweller = nullptr;
        picture = std::string("05_quest/QuestStage_UnitLarge/UnitLarge_") +
                  pictureOf(area->getType(), frame) + ".png";
    }
    portrait->setPicture("unit", picture);
    if (auto* unit = portrait->GetUIComponent<engine::Sprite>("unit")) fit(unit);
    showPlace(portrait, stage->getBackgroundId());

    constexpr float kNameWidth = 270;
    UILayer* plate = portrait->GetChildLayer("name_plate");
    const UnitColor color = dweller ? dweller->getColor() : UnitColor::Colorless;
    // Each plate is set either way, so a layout filled before doesn't keep the plate of its last
    // stage. A dweller of none of these four colours gets none of the five plates.
    plate->setShown("red", color == UnitColor::Red);
    plate->setShown("green", color == UnitColor::Green);
    plate->setShown("blue", color == UnitColor::Blue);
    plate->setShown("yellow", color == UnitColor::Yellow);
    plate->setShown("general", !dweller);
    const std::string name = dweller ? dweller->getName() : nameOf(area, frame);
    plate->setText("name", name);
    ViewHelper::unitLabelShorten(plate->GetUIComponent<engine::Label>("name"), kNameWidth);
    return name;
}
