#include "Classes/Battle/View/Message/UnitDetailCutinLayer.h"

#include "Classes/Battle/View/Message/SkillSerif.h"
#include "Classes/models/Unit/SerifModel.h"
#include "Classes/models/Unit/Skill/CrashSkillModel.h"
#include "Classes/models/Unit/Skill/SkillModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/View/QuorSprite.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/PlayTimeline.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/runtime/Director.h"

#include <cstdlib>

using Drelm::Framework::CCBI::CCBManager;

namespace Battle {

void UnitDetailCutinLayer::startCutinAnimation(UnitModel* unit) {
    constexpr float kPictureWidth = 768;
    constexpr int kAboveBlackOut = 20;
    const Size window = engine::Director::getInstance()->getWinSize();
    setContentSize(window);
    playBlackOut();
    auto* layout = CCBManager::getInstance()->readFile<UILayer>("asset/interface/ui/duv_CutinItem.ccbi");
    if (!layout) return play(nullptr, 0);
    // From the upper edge to the lower one.
    const float scale = window.height / window.width;
    layout->setAnchorPoint({});
    layout->setRotation(90);
    layout->setScale(scale);
    layout->setPosition(calcCutinPosX(window.width, scale), window.height);
    for (const char* name : {"characterImage", "characterShadow"}) {
        if (auto* picture = layout->GetUIComponentAtAll<Quorvane::QuorSprite>(name))
            picture->showInWidth(unit->getCutin(), kPictureWidth);
    }
    CrashSkillModel* skill = unit->getCrashSkill();
    layout->setText("skillTitleLabel", skill->getName());
    setSerif(layout, skill->getSerifs(), skill->getSkinId(), false);
    play(layout, kAboveBlackOut);
}

void UnitDetailCutinLayer::onInvokeUnitSkillAnimation(UnitModel* unit) {
    constexpr float kWidth = 720, kHeight = 1136;
    auto* layout = CCBManager::getInstance()->readFile<UILayer>(
        "asset/interface/battle/CCBELM_0201_SkillCast_Detail.ccbi");
    if (!layout) return play(nullptr, 0);
    setSkillInfo(layout, unit);
    layout->setRotation(90);
    const Size window = engine::Director::getInstance()->getWinSize();
    Node* background = layout->GetUIComponent("background");
    if (window.width > kWidth) background->setScale(window.width / kWidth);
    if (window.height > kHeight) background->setScale(window.height / kHeight);
    background->setVisible(false);
    play(layout, 0);
}

void UnitDetailCutinLayer::play(UILayer* layout, int zOrder) {
    if (layout) {
        layout->AddDelegate(this);
        addChild(layout, zOrder);
    }
    Drelm::Framework::UI::playTimelineThen(layout, "Default Timeline",
                                           engine::whileAlive(this, [this] { removeFromParent(); }));
}

void UnitDetailCutinLayer::playBlackOut() {
    constexpr int kBelowPicture = 10;
    constexpr std::uint8_t kDark = 100;
    auto* dark = engine::ColorLayer::create(engine::Color4B(0, 0, 0, kDark));
    addChild(dark, kBelowPicture);
    dark->runAction(engine::Sequence::create(engine::FadeTo::create(0.3f, kDark),
                                             engine::DelayTime::create(0.2f),
                                             engine::FadeTo::create(0.3f, 0)));
}

// Somewhere in one of the bands beside each other.
float UnitDetailCutinLayer::calcCutinPosX(float width, float scale) {
    constexpr int kBands = 5;
    constexpr float kHeight = 133;
    const auto band = static_cast<float>(std::rand() % kBands);
    const auto share = static_cast<float>(std::rand() / (RAND_MAX + 1.0));
    return band * (width - kHeight * scale) / kBands + band * share;
}

void UnitDetailCutinLayer::setSkillInfo(UILayer* layout, UnitModel* unit) {
    for (const char* name : {"m_pUnit001", "m_pUnit002"}) {
        if (auto* picture = layout->GetUIComponentAtAll<engine::Sprite>(name))
            unit->applyImage(picture, true);
    }
    SkillModel* skill = unit->getSkill();
    for (const char* name : {"m_pSkillName001", "m_pSkillName002"}) layout->setText(name, skill->getName());
    tintByElement(layout->GetUIComponentAtAll("m_pSkillNameStage"),
                  static_cast<std::size_t>(unit->getColor()));
    setSerif(layout, skill->getSerifs(), skill->getSkinId(), true);
}

void UnitDetailCutinLayer::setSerif(UILayer* layout, const Vector<SerifModel*>& lines, int skinId,
                                    bool isLarge) {
    layout->setShown(isLarge ? "serif" : "fukidashi", !lines.empty());
    if (lines.empty()) return;
    const serifStruct line = isLarge ? serifStruct::pick(lines, skinId, "asset/images/battle/", "L")
                                     : serifStruct::pick(lines, skinId, "asset/images/ui/", "S");
    voice = line.serifId;
    line.write(layout);
}

void UnitDetailCutinLayer::OnEventCallback(Node*, const std::string& name) {
    if (name == "loudShout") serifStruct::shout(voice, 2, 0.2f, 0.75f);
}

}  // namespace Battle
