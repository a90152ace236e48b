// The copy of a party: into which team?
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Team/Picker/ClearPartyDialogLayer.h"
#include "Classes/View/Team/Picker/PartyMemberItem.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Team/TeamModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/runtime/Director.h"

#include <algorithm>

using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UIInputComponent;
using CopyDialog = ClearPartyDialogLayer::CopyTeamSelectDialogLayer;

CopyDialog::CopyTeamSelectDialogLayer() = default;
CopyDialog::~CopyTeamSelectDialogLayer() = default;

CopyDialog* CopyDialog::show(Party* party, const Vector<TeamModel*>& teams, long current,
                             const Copied& copied, Node* owner) {
    auto* dialog = engine::make<CopyTeamSelectDialogLayer>(party, teams, current, copied);
    if (!dialog) return nullptr;
    if (MainScene* scene = MainScene::currentScene()) {
        scene->showModal(dialog, owner);
    } else {
        engine::Director::getInstance()->getRunningScene()->addChild(dialog);
    }
    return dialog;
}

bool CopyDialog::init(Party* given, const Vector<TeamModel*>& list, long current, const Copied& function) {
    constexpr engine::Color4B kVeil(255, 255, 255, 204);
    if (!Layer::init()) return false;
    party = given;
    teams = list;
    copied = function;
    currentSeq = teams[static_cast<std::size_t>(current)]->getSeq();
    auto* veil = engine::ColorLayer::create(kVeil);
    addChild(veil);
    layout = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        "View/Quest_clearparty_overwrite_Dialog.ccbi");
    if (!layout) return false;
    layout->setPosition(Vec2(getContentSize()) * 0.5f);
    addChild(layout);
    layout->AddInputDelegate("btn_cancel", this);
    layout->AddInputDelegate("btn_ok", this);
    for (int i = 0; i < kMostTeams; ++i) {
        const std::string name = "party" + std::to_string(i + 1);
        Node* button = layout->GetUIComponent(name);
        if (i >= static_cast<int>(teams.size())) {
            layout->setShown(name, false);
            continue;
        }
        UILayer* cell = createCell(teams[static_cast<std::size_t>(i)]);
        cell->setPosition(Vec2(button->getContentSize()) * 0.5f);
        cell->setScale(button->getContentSize().width / 292);
        button->addChild(cell);
        button->setTag(i);
        layout->AddInputDelegate(name, this);
        cells.push_back(cell);
    }
    choose(static_cast<int>(current));
    showParty();
    auto* all = engine::TouchListener::create();
    all->setSwallowTouches(true);
    all->onTouchBegan = [](Touch*, Event*) { return true; };
    getEventDispatcher()->addListener(all, veil);
    return true;
}

// Who of them the player has.
void CopyDialog::showParty() {
    for (int place = 0; place < 4; ++place) {
        auto* slot =
            layout->GetUIComponent<TeamPickerView::PartyMemberItem>("Slot_" + std::to_string(place + 1));
        UnitModel* unit = party->getUnit(static_cast<std::size_t>(place));
        const auto& folder = My::folder();
        const bool isOwned = unit && std::any_of(folder.begin(), folder.end(), [unit](const UnitModel* own) {
                                 return own->getId() == unit->getId();
                             });
        slot->setUnitVisible(true);
        slot->setSlotNoneVisible(false);
        slot->setThumbnailVisible(unit != nullptr);
        slot->setEnabled(unit != nullptr);
        slot->setUnit(unit, place, nullptr, false);
        slot->setRestricted(unit && !isOwned,
                            Quorvane::Localized::textOf("ClearPartyDialogLayer", "NOT_POSSESSED"));
    }
}

void CopyDialog::choose(int index) {
    chosen = index;
    for (std::size_t i = 0; i < cells.size(); ++i) {
        cells[i]->playTimeline(static_cast<int>(i) == chosen ? "select" : "def");
    }
}

void CopyDialog::onEnter() {
    QuickTeamSelectLayer::onEnter();
    popIn(this, layout);
}

void CopyDialog::OnTouchEnded(Touch*, Node* node) {
    const std::string name = UIInputComponent::nameOf(node);
    if (name == "btn_cancel") {
        close(-1);
    } else if (name == "btn_ok") {
        close(chosen);
    } else if (name.rfind("party", 0) == 0) {
        choose(node->getTag());
    }
}

void CopyDialog::close(int index) {
    if (index >= 0 && copied) {
        std::vector<int> unitIds;
        for (std::size_t place = 0; place < 4; ++place) {
            const UnitModel* unit = party->getUnit(place);
            unitIds.push_back(unit ? unit->getId() : -1);
        }
        copied(index, unitIds);
    }
    QuickTeamSelectLayer::close(-1);
}
