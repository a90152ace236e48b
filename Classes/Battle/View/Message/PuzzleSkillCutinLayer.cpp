/*
 * Plays banners over the board for units that let off a skill, taking the layouts from a small
 * pool. Each start fills a layout with portrait, title and spoken line, plays it and moves
 * cutinIndex on, so that the next banner stands in another band. The layouts report back through
 * OnEventCallback, where the event "loudShout" plays the voice that setSerif has noted.
 */
#include "Classes/Battle/View/Message/PuzzleSkillCutinLayer.h"

#include "Classes/Battle/Common/Resource/EffectResourceManager.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/View/GameUtility.h"
#include "Classes/Battle/View/Message/SkillSerif.h"
#include "Classes/Battle/View/Resource/UILayerPool.h"
#include "Classes/models/Battle/RandomGenerator.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/text/Label.h"

#include <cstdlib>

namespace Battle {
namespace {

constexpr float kBoardWidth = 640, kBoardHeight = 483, kBannerHeight = 133, kPortraitWidth = 768;
constexpr int kBands = 3;

}  // namespace

PuzzleSkillCutinLayer::PuzzleSkillCutinLayer() = default;
PuzzleSkillCutinLayer::~PuzzleSkillCutinLayer() = default;

bool PuzzleSkillCutinLayer::init() {
    if (!Layer::init()) return false;
    setContentSize(Size(kBoardWidth, kBoardHeight));
    generateCutinPool();
    return true;
}

void PuzzleSkillCutinLayer::generateCutinPool() {
    cutinPool = std::make_unique<UILayerPool>("asset/interface/ui/duv_CutinItem.ccbi");
    // As many layouts as bands: a fourth banner would share its band with the first.
    for (int i = 0; i < kBands; ++i) cutinPool->addPlayableUILayer();
}

// Only decoration: it mustn't use up what the battle draws.
float PuzzleSkillCutinLayer::calcCutinPosY() const {
    // The banner's height comes off first, leaving 350 in three bands of about 116.7. Index 0 gets
    // the highest, from about 233 to 350, and index 2 the lowest, from 0 to about 117. Each call
    // draws a new place within the band.
    const float band = (getContentSize().height - kBannerHeight) / kBands;
    const auto share = static_cast<float>(std::rand() / (RAND_MAX + 1.0));
    return (static_cast<float>(kBands - 1 - cutinIndex) + share) * band;
}

void PuzzleSkillCutinLayer::startStandAloneCutinAnimation(UnitNode* unit) {
    UILayer* layout = unit ? cutinPool->getPlayableUILayer() : nullptr;
    // Without a unit or a layout to play, the index stays put and no band is skipped.
    if (!layout) return;
    layout->setPositionY(calcCutinPosY());
    auto* pictures = EffectResourceManager::getInstance();
    const int skin = unit->getSkinId();
    engine::Texture* portrait =
        skin >= 1 ? pictures->addSkinCutinTexture(skin) : pictures->addUnitCutinTexture(unit->getUnitId());
    for (const char* name : {"characterImage", "characterShadow"}) {
        auto* sprite = layout->GetUIComponentAtAll<engine::Sprite>(name);
        if (!sprite) continue;
        // Pooled layouts keep their last look, so a missing portrait has to hide both sprites.
        sprite->setVisible(portrait);
        if (portrait) GameUtility::showPicture(sprite, portrait, kPortraitWidth);
    }
    if (auto* title = layout->GetUIComponentAtAll<engine::Label>("skillTitleLabel")) {
        title->setString(unit->getBombSkillName());
    }
    setSerif(layout, unit->getBombSkillSerifs(), skin);
    layout->playTimeline("Default Timeline");
    layout->setRemoveByComplete(true);
    layout->RemoveDelegate(this);  // pooled ones have it already
    layout->AddDelegate(this);
    addChild(layout);
    cutinIndex = (cutinIndex + 1) % kBands;
}

void PuzzleSkillCutinLayer::setSerif(UILayer* layout, const std::vector<SkillSerifNode*>& lines, int skinId) {
    if (Node* balloon = layout->GetUIComponentAtAll("fukidashi")) balloon->setVisible(!lines.empty());
    serifStruct serif;
    if (!lines.empty()) {
        serif = serifStruct::pick(lines, skinId, RandomKey::Display, "asset/images/ui/", "S");
        // The layer holds a single voice id, so a newer banner's voice replaces one that hasn't
        // been heard yet.
        shoutVoiceId = serif.serifId;
    }
    // Written even without lines: the empty serif clears the text of the layout's previous use.
    serif.write(layout);
}

void PuzzleSkillCutinLayer::OnEventCallback(Node*, const std::string& name) {
    if (name == "loudShout") loudShout();
}

void PuzzleSkillCutinLayer::loudShout() {
    serifStruct::shout(shoutVoiceId, 2, 0.2f, 0.75f);
}

}  // namespace Battle
