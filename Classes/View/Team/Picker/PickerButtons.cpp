// What the picker's buttons do, and which of them there are.
#include "Classes/View/Battle/AutoPlaySettingDialogLayer.h"
#include "Classes/View/Battle/AutomaticallyLoopDialogLayer.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Quest/Detail/StageInfoButton.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Team/Formation/TeamFormationView.h"
#include "Classes/View/Team/Picker/TeamPickerView.h"
#include "Classes/View/Widget/OutlinedCaption.h"
#include "Classes/models/AutoPlay/AutoPlayModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/EventAreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/text/Label.h"

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::Component::UIInputComponent;

namespace {

std::string text(const char* key) {
    return Quorvane::Localized::textOf("TeamPickerView", key);
}

}  // namespace

// Finds the action by the name of the touched node. Without teams nothing is done, since the
// actions work on the shown team. Turning the ring, changing members and showing others' parties
// go through saveTeamAndDoAction(), which gets the step as a function to run.
void TeamPickerView::OnTouchEnded(Touch*, Node* node) {
    const std::string name = UIInputComponent::nameOf(node);
    if (name.empty() || keeper->getTeams().empty()) return;
    if (name == "CarouselBack") {
        saveTeamAndDoAction([this] { ring->movePrevious(); }, "");
    } else if (name == "CarouselNext") {
        saveTeamAndDoAction([this] { ring->moveNext(); }, "");
    } else if (name == "btn_Start") {
        onQuestStart();
    } else if (name == "btn_ChangeMember") {
        saveTeamAndDoAction([this] { changeMembers(); }, "");
    } else if (name == "btn_AutomaticallyLoop") {
        startAutoPlay();
    } else if (name == "btn_automatically_loop_quests") {
        chooseLoop();
    } else if (name == "DEBUG") {
        chooseDebugBattle();
    } else if (name == "btn_RecommendedMember") {
        recommendMembers();
    } else if (name == "btn_LastPT_on" || name == "btn_LastPTr_off") {
        // Loads into the team that the ring shows now.
        keeper->loadLastSelectedMembers(ring->getIndex());
    } else if (name == "btn_LastPT_none") {
        DialogLayer::showOKDialog(text("UNAVAILABLE_LAST_SELECTED_MEMBERS"), nullptr);
    } else if (name == "clear_party") {
        // What is left is offered to the room's header first. Only if that doesn't know the name
        // is it taken for a gimmick's key, and a name unknown there too has no effect.
        saveTeamAndDoAction([this] { showClearParties(); }, "");
    } else if (!tapRoomHeader(name)) {
        showGimmickDialog(name);
    }
}

// The shown team becomes the player's current one before the formation screen is created.
void TeamPickerView::changeMembers() {
    listenForTeamChanges();
    My::player()->setCurrentTeamSeq(shownTeam()->getSeq());
    DefaultTransition::pushTo(TeamFormationView::create(battle()), true);
}

// ---- Beside the caption ----

// Further buttons stand to the left of the first.
void TeamPickerView::addToHeader(UILayer* item, const char* neighbour) {
    // Accepts a null item, so that a layout that couldn't be read simply leaves its button out.
    // soloHeader must be loaded already, for the neighbour is looked up in it.
    constexpr float kGap = 10;
    if (!item) return;
    const Node* right = soloHeader->GetUIComponent(neighbour);
    // Starts at the neighbour's left edge: one centred at 500 and 100 wide gives 500 - 50 - 10 =
    // 440.
    item->setPosition(right->getPositionX() - right->getContentSize().width / 2 - kGap, 0);
    soloHeader->addChild(item);
}

void TeamPickerView::initSoloHeader() {
    soloHeader = CCBManager::getInstance()->readFile<UILayer>("View/Quest_PartySelect_hedder.ccbi");
    if (!soloHeader) return;
    soloHeader->AddInputDelegate("btn_LastPT_on", this);
    soloHeader->AddInputDelegate("btn_LastPT_none", this);
    // Hidden, yet still of use: its position and width tell below where a further button goes.
    soloHeader->setShown("btn_RecommendedMember", false);
    const bool hasClearParties = offersClearParties();
    if (hasClearParties) {
        auto* parties = CCBManager::getInstance()->readFile<UILayer>("View/Quest_clearparty_btn_item.ccbi");
        if (parties) parties->AddInputDelegate("clear_party", this);
        addToHeader(parties, "btn_LastPT_none");
    }
    // The info button takes the place next to "btn_LastPT_none" if the parties' button doesn't,
    // and otherwise moves one further, to the left of the hidden button. This depends on the offer
    // alone, even if the parties' layout couldn't be read.
    addToHeader(stageInfoButton(keeper->getSelectedArea(), keeper->getSelectedStage()),
                hasClearParties ? "btn_RecommendedMember" : "btn_LastPT_none");
}

// Others show how they did it only where it is hard.
bool TeamPickerView::offersClearParties() const {
    // Three conditions must hold together: an area not of the four kinds below, a hard stage, and
    // a frame other than Story. A stage of undefined difficulty counts as hard only in an area
    // with a special tile.
    const QuestType type = keeper->getSelectedArea()->getType();
    const StageModel* stage = keeper->getSelectedStage();
    const bool isOfItsOwnKind = type == QuestType::Ranking || type == QuestType::Raid ||
                                type == QuestType::RaidEncount || type == QuestType::Traversal;
    const QuestDifficulty difficulty = stage->getQuestDifficulty();
    const bool isHard = difficulty == QuestDifficulty::Disaster ||
                        difficulty == QuestDifficulty::ChoDisaster ||
                        (difficulty == QuestDifficulty::Undefined &&
                         keeper->getSelectedArea()->getTileType() == QuestTileType::Special);
    return !isOfItsOwnKind && isHard && stage->getQuestDifficultyFrame() != QuestDifficultyFrame::Story;
}

// ---- The stage plays itself, again and again ----

bool TeamPickerView::isHelperOwn() const {
    // Compares player ids. Without a helper the answer is no, so a loop can't be started without
    // one.
    const FriendModel* helper = keeper->getHelper();
    return helper && helper->getPlayer()->getId() == My::player()->getId();
}

void TeamPickerView::updateAutoButton() {
    AreaModel* area = keeper->getSelectedArea();
    StageModel* stage = keeper->getSelectedStage();
    constexpr int kOffered = 2;
    // The pointers are tested before the stage is asked. If one is null, isOffered is false, and
    // the short circuit in the loop below keeps the area from being used as well.
    bool isOffered = isSolo() && area && stage && stage->getAutoplayStatus() == kOffered;
    for (QuestType other : {QuestType::Ranking, QuestType::Raid, QuestType::RaidEncount, QuestType::Accessor,
                            QuestType::DailyAccessor, QuestType::WeeklyAccessor}) {
        isOffered = isOffered && area->getType() != other;
    }
    layout->setShown("btn_AutomaticallyLoop", isOffered);
    if (!isOffered) return;

    const bool isCleared = stage->getStatus() == QuestStatus::Clear, isOwn = isHelperOwn();
    // A helper is one too many in an area for three members, or if he already stands in the team.
    const bool isTooMany = (area->isThreeMembers() && keeper->getHelper()) || keeper->isHelperInTeam();
    // Any of the three reasons greys the button, but the caption explains only the first two. With
    // one helper too many it is greyed without a text.
    layout->setShown("DIsabled_Auto", !isCleared || !isOwn || isTooMany);
    auto* label = layout->GetUIComponentAtAll<engine::Label>("Disabled_Auto_Label");
    constexpr engine::Color4B kRim(136, 127, 3, 255);
    outlineCaption(label, 21, kRim, -2);
    using engine::DelayTime, engine::FadeIn, engine::FadeOut;
    // This method may run repeatedly on the same label; without the stop, each run would add
    // another endless fade. One round takes 0.5 + 2 + 0.5 + 2 = 5 seconds.
    label->stopAllActions();
    label->runAction(engine::RepeatForever::create(engine::Sequence::create(
        FadeIn::create(0.5f), DelayTime::create(2), FadeOut::create(0.5f), DelayTime::create(2))));
    label->setVisible(!isCleared || !isOwn);
    // A stage not yet cleared goes before a foreign helper, the same order as in startAutoPlay(),
    // so caption and dialog name the same reason.
    label->setString(text(isCleared ? "DISABLE_AUTO_BUTTON_FRIEND" : "DISABLE_AUTO_BUTTON_CLEAR"));
}

// What the player may spend on a loop that goes on until he ends it. It begins with the next battle.
void TeamPickerView::chooseLoop() {
    constexpr int kMostRuns = 99;
    // An id of 0 means that the stage brings no help unit, so the helper is the player's choice.
    const bool hasOwnHelper = keeper->getSelectedStage()->getHelpUnitStatusId() == 0;
    // Tied to the picker's life, because the function reads its keeper when the dialog is
    // answered.
    const auto chosen = engine::whileAlive(this, [this](auto*, DialogLayer::ButtonID) {
        // The button's id is ignored; the stored setting decides. If the loop is off there, area,
        // stage and counts stay as they were.
        if (!AutoPlayModel::getAutomaticallyLoop()) return;
        AutoPlayModel::setAreaId(keeper->getSelectedArea()->getAreaId());
        AutoPlayModel::setStageId(keeper->getSelectedStage()->getStageId());
        // Counting begins at 1, the coming battle, out of 99.
        AutoPlayModel::setLoopCount(1);
        AutoPlayModel::setLoopTotalCount(kMostRuns);
    });
    AutomaticallyLoopDialogLayer::showOKCancelDialog(this, chosen, hasOwnHelper);
}

// The button can be tapped while greyed, so the reasons are tested again and told in a dialog.
// canStart() is asked only after both have passed, and `true` marks the start as an automatic one
// in both calls.
void TeamPickerView::startAutoPlay() {
    if (keeper->getSelectedStage()->getStatus() != QuestStatus::Clear) {
        DialogLayer::showOKDialog(text("DISABLE_AUTO_BUTTON_CLEAR_DIALOG"), nullptr);
    } else if (!isHelperOwn()) {
        DialogLayer::showOKDialog(text("DISABLE_AUTO_BUTTON_FRIEND_DIALOG"), nullptr);
    } else if (canStart(true)) {
        continueStart(true);
    }
}
