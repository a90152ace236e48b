#include "Classes/View/Unit/Detail/UnitDetailView.h"

#include "Classes/View/Main/Bars.h"
#include "Classes/View/Widget/Thumbnail/RareStars.h"
#include "Classes/models/Unit/Skill/SkillModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;

namespace {

class AcquiredUnit : public UnitDetailView {
public:
    bool init(UnitModel* unit) {
        auto* layout = CCBManager::getInstance()->readFile<UILayer>("View/Unit_Acquired.ccbi");
        if (!ViewBase::init() || !layout) return false;
        addChild(layout);
        unit->applyImage(layout->GetUIComponent<engine::Sprite>("unit"), false);
        // How many have come: a gift may bring several of a kind.
        const std::string count = unit->getCount() > 1 ? " x" + std::to_string(unit->getCount()) : "";
        layout->setText("name", unit->getName() + count);
        layout->setText("hp", std::to_string(unit->getHpTotal()));
        layout->setText("attack", std::to_string(unit->getAttackTotal()));
        layout->setText("defense", std::to_string(unit->getDefenseTotal()));
        layout->setText("heal", std::to_string(unit->getHealTotal()));
        const SkillModel* skill = unit->getSkill();
        layout->setShown("skill", skill != nullptr);
        if (skill) {
            layout->setText("skill_name", skill->getName());
            layout->setText("skill_text", skill->getDescription());
        }
        RareStars* stars = RareStars::createForThumbnails(unit->getRarity(), false);
        stars->setAnchorPoint(Vec2(0.5f, 0.5f));
        stars->setScale(2);
        layout->GetUIComponent("rarity_anchor")->addChild(stars);
        layout->AddInputDelegate("btn_goBack", this);
        return true;
    }
    void onEnter() override {
        ViewBase::onEnter();
        Bars::hide();
    }
};

}  // namespace

UnitDetailView* UnitDetailView::createForAcquire(UnitModel* unit, std::function<void()> completion) {
    UnitDetailView* view = engine::make<AcquiredUnit>(unit);
    if (view) view->completion = std::move(completion);
    return view;
}

void UnitDetailView::onExit() {
    StandInView::onExit();
    if (completion) engine::Director::getInstance()->getScheduler()->post(std::move(completion));
    completion = nullptr;
}
