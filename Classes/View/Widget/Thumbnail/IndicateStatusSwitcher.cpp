#include "Classes/View/Widget/Thumbnail/IndicateStatusSwitcher.h"

#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Widget/Button/ResponsiveUINodeButton.h"
#include "Classes/models/Ranking/DefragEventModel.h"
#include "Classes/models/Storage/TemporaryStoreModel.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

#include <cstdlib>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UIInputComponent;
using Status = IndicateStatusSwitcher::Status;

namespace {

constexpr const char *kLayout = "View/Unit_Status_Switcher.ccbi", *kButton = "switcher_button";

// In the order of the choice: two in a row, from the top.
constexpr struct {
    const char* node;
    Status status;
} kStatuses[] = {{"status_limit", Status::Limit},
                 {"status_level", Status::Level},
                 {"status_bug", Status::Bug},
                 {"status_PotentialAbility", Status::PotentialAbility},
                 {"status_DeepLog", Status::DeepLog},
                 {"status_cost", Status::Cost},
                 {"status_attack", Status::Attack},
                 {"status_heal", Status::Heal},
                 {"status_defense", Status::Defense},
                 {"status_hp", Status::Hp},
                 {"status_ability", Status::Ability},
                 {"status_access", Status::Access},
                 {"status_defragBonus", Status::DefragBonus}};

void showOnly(UILayer* layout, const char* node) {
    for (const auto& row : kStatuses) layout->GetUIComponent(row.node)->setVisible(row.node == node);
}

}  // namespace

// Any key closes it, and so does a touch beside the buttons.
class IndicateStatusSwitcher::OverlayLayer : public engine::ColorLayer {
public:
    static OverlayLayer* create() { return engine::make<OverlayLayer>(); }
    bool init() override {
        constexpr engine::Color4B kShade{0, 0, 0, 50};
        if (!initWithColor(kShade)) return false;
        auto* outside = engine::TouchListener::create();
        outside->setSwallowTouches(true);
        outside->onTouchBegan = [](Touch*, Event*) { return true; };
        outside->onTouchEnded = [this](Touch*, Event*) {
            Quorvane::AudioManager::getInstance()->playEffect("sse_035");
            close();
        };
        getEventDispatcher()->addListener(outside, this);
        return true;
    }
    void onKeyReleased(engine::KeyCode, Event*) override { close(); }
    void close() {
        if (MainScene* scene = MainScene::currentScene()) scene->closeModal(this);
    }
};

bool IndicateStatusSwitcher::init() {
    if (!Layer::init()) return false;
    layout = CCBManager::getInstance()->readFile<UILayer>(kLayout);
    if (!layout) return false;
    setContentSize(layout->getContentSize());
    if (auto* button = layout->GetUIComponent<ResponsiveUINodeButton>(kButton))
        button->setAlwaysUpdateHighlight(true);
    layout->AddInputDelegate(kButton, this);
    addChild(layout);
    return true;
}

void IndicateStatusSwitcher::setIndicateStatus(Status status) {
    indicateStatus = status;
    const char* node = kStatuses[0].node;
    for (const auto& row : kStatuses) {
        if (row.status == status) node = row.node;
    }
    showOnly(layout, node);
}

void IndicateStatusSwitcher::setEnabled(bool enabled) {
    if (auto* button = layout->GetUIComponent<ResponsiveUINodeButton>(kButton)) button->setTouchEnabled(enabled);
}

void IndicateStatusSwitcher::save(const std::string& key) const {
    TemporaryStoreModel::setStringForKey(key, std::to_string(static_cast<int>(indicateStatus)));
}

Status IndicateStatusSwitcher::load(const std::string& key) {
    const std::string stored = TemporaryStoreModel::getStringForKey(key, "");
    return stored.empty() ? Status::Limit : static_cast<Status>(std::atoi(stored.c_str()));
}

void IndicateStatusSwitcher::showButtons() {
    MainScene* scene = MainScene::currentScene();
    OverlayLayer* overlay = scene ? OverlayLayer::create() : nullptr;
    if (!overlay) return;
    const Size cell = layout->getContentSize();
    const Vec2 origin = convertToWorldSpace(layout->getPosition());
    int index = 0, rows = (static_cast<int>(std::size(kStatuses)) + 1) / 2;
    for (const auto& row : kStatuses) {
        auto* choice = CCBManager::getInstance()->readFile<UILayer>(kLayout);
        if (!choice) return;
        showOnly(choice, row.node);
        choice->setPosition(origin + Vec2(static_cast<float>(index % 2) * cell.width,
                                          static_cast<float>(rows - index / 2) * cell.height));
        auto* button = choice->GetUIComponent<ResponsiveUINodeButton>(kButton);
        button->AddDelegate(this);
        button->SetName(row.node);
        overlay->addChild(choice);
        ++index;
        if (row.status != Status::DefragBonus || DefragEventModel::getAvailableDefragEvent()) continue;
        choice->GetUIComponent("grayout")->setVisible(true);
        button->setTouchEnabled(false);
    }
    scene->showModal(overlay);
}

void IndicateStatusSwitcher::OnTouchEnded(Touch*, Node* node) {
    const std::string name = UIInputComponent::nameOf(node);
    if (name == kButton) return showButtons();
    for (const auto& row : kStatuses) {
        if (name != row.node) continue;
        setIndicateStatus(row.status);
        if (callback) callback();
    }
    // The button that was touched is still at work.
    for (Node* parent = node; parent; parent = parent->getParent()) {
        auto* overlay = dynamic_cast<OverlayLayer*>(parent);
        if (!overlay) continue;
        return engine::Director::getInstance()->getScheduler()->post(
            engine::whileAlive(overlay, [overlay] { overlay->close(); }));
    }
}
