/*
 * Builds a page with a strip of thumbnails at the top and one hidden set of edit boxes for each
 * model. A tap on a thumbnail stores the chosen model and shows its boxes; a level picked in the
 * small window fills them. Nothing reaches the models until OK lets each set write its texts back
 * and then calls updateBattle. The derived page's virtual methods are already called during init,
 * so they can't rely on what its own init sets up later.
 */
#include "Classes/debug/Character/CharacterDebugLayer.h"

#include "Classes/debug/Character/LvSettingLayer.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/text/Label.h"
#include "platform/engine/widget/Menu.h"

using engine::Label;

namespace Battle {
namespace {

enum Tag : int { kOk = 0, kCancel = 1 };

constexpr float kImageWidth = 500, kImageHeight = 150;

}  // namespace

bool CharacterDebugLayer::init(const std::vector<Model*>& characters) {
    if (!DebugLayer::init()) return false;
    models = characters;
    setCharacterImage();
    // Models without a thumbnail get their boxes too, so OK also writes their unchanged texts
    // back.
    for (Model* model : models) {
        auto* status = CharacterStatusLayer::create(model, getParameterList());
        status->setPosition(70, 100);
        status->setVisible(false);
        addChild(status);
        statusLayers.push_back(status);
    }
    unitIdLabel = setLabel("unit_id", 32, {100, 580});
    levelLabel = setLabel("level", 32, {450, 580});
    for (Label* label : {unitIdLabel, levelLabel}) label->setAnchorPoint(Vec2(0, 0.5f));
    setLine({0, 600}, {640, 600});
    setLabelButton("OK", {450, 30}, kOk);
    setLabelButton("CANCEL", {100, 30}, kCancel);
    return true;
}

void CharacterDebugLayer::setCharacterImage() {
    characterImageLayer = engine::ColorLayer::create(engine::Color4B::white, kImageWidth, kImageHeight);
    characterImageLayer->setPosition(70, 750);
    addChild(characterImageLayer);
    auto* images = engine::Menu::create();
    images->setPosition(Vec2());
    characterImageLayer->addChild(images);
    for (Model* model : models) {
        auto* thumbnail =
            Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>("View/Thumbnail.ccbi");
        const int index = thumbnail ? showCharacter(thumbnail, *model) : 0;
        // A thumbnail that failed to load counts as 0 and is left out of the strip.
        if (index < 1) continue;
        auto* image = engine::MenuItem::create([this, model](Ref* sender) {
            // This reads the level button, so a derived page must call addLevelButton before the
            // first tap. The choice is locked while the level window is open because levelModels
            // belongs to the selected model.
            if (isChoosingLevel()) return;
            selected = model;
            didTapCharacterImage(static_cast<engine::MenuItem*>(sender));
        });
        image->setContentSize(thumbnail->getContentSize());
        image->addChild(thumbnail);
        // Index 1 stands at x 70, index 3 at 2 * 120 + 70 = 310.
        image->setPosition(static_cast<float>(index - 1) * 120 + 70, kImageHeight / 2);
        images->addChild(image);
    }
    selectMarker = Label::createWithSystemFont("select", "arial", 30);
    selectMarker->setColor(engine::Color3B::red);
    selectMarker->setVisible(false);
    characterImageLayer->addChild(selectMarker);
}

CharacterStatusLayer* CharacterDebugLayer::statusOf(const Model* character) const {
    for (CharacterStatusLayer* status : statusLayers) {
        if (status->getModel() == character) return status;
    }
    return nullptr;
}

// What was typed for another one stays.
void CharacterDebugLayer::didTapCharacterImage(engine::MenuItem* image) {
    selectMarker->setPosition(image->getPosition().x, 12);
    selectMarker->setVisible(true);
    unitIdLabel->setString("unit_id " + std::to_string(getUnitId(*selected)));
    // This is the level in the model. One picked in the level window changes only the label and
    // the boxes, so a new tap shows the model's level again.
    levelLabel->setString("lv " + std::to_string(selected->GetValue<int>("level")));
    for (CharacterStatusLayer* status : statusLayers) status->setVisible(status->getModel() == selected);
}

void CharacterDebugLayer::didTapButtonCallBack(Ref*, int tag) {
    if (tag != kOk && tag != kCancel) return;
    if (tag == kOk) {
        // The models must hold the new values before updateBattle derives anything from them.
        for (CharacterStatusLayer* status : statusLayers) status->dataUpdate();
        updateBattle();
    }
    returnMainDebugLayer();
}

// ---- Another level ----

engine::MenuItem* CharacterDebugLayer::addLevelButton(Vec2 position) {
    return lvSettingButton = setLabelButton(
               "LV設定", position, [this](Ref*) { didTapLvSettingButton(); }, 0);
}

void CharacterDebugLayer::didTapLvSettingButton() {
    if (!selected) return;
    levelModels = getLevels(*selected);
    auto* choice =
        LvSettingLayer::create(selected->GetValue<int>("level"), static_cast<int>(levelModels.size()));
    choice->onChangeLv = [this](int level) { onChangeLv(level); };
    choice->onClose = [this] { lvSettingButton->setEnabled(true); };
    choice->setPosition(70, 605);
    addChild(choice);
    lvSettingButton->setEnabled(false);
}

void CharacterDebugLayer::onChangeLv(int level) {
    levelLabel->setString("lv " + std::to_string(level));
    // With no level records the window can still report level 1, which has no entry here.
    if (level < 1 || level > static_cast<int>(levelModels.size())) return;  // no level is known
    // Level 5 reads entry 4. Values without a box are skipped, and boxes without a value keep
    // their text.
    for (const auto& [name, value] : levelModels[static_cast<std::size_t>(level - 1)]) {
        if (auto* box = statusOf(selected)->getEditBox(name)) box->setText(std::to_string(value));
    }
}

}  // namespace Battle
