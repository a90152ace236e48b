#include "Classes/View/Result/BattleResultFriendView.h"

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Result/LeaveResult.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Detail/UnitDetailView.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/View/Widget/Panel/HelperPanel.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/Quorvane/View/Text/MultiColorLabel.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "libs/framework/UI/UINodeButton.h"
#include "platform/engine/base/WhileAlive.h"

#include <algorithm>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::Component::UIInputComponent;
using Drelm::Framework::UI::Component::UINodeButton;
using Quorvane::Localized;
using Quorvane::Number;

namespace {

constexpr int kFull = 4001, kIsFriend = 4002, kIsAsked = 4003;

std::string text(const std::string& key) {
    return Localized::textOf("BattleResultFriendView", key);
}

std::string reasonOf(int code) {
    return code == kFull       ? text("ERROR_RECEIVER_LIMIT")
           : code == kIsFriend ? text("ERROR_ALREADY_FRIEND")
           : code == kIsAsked  ? text("ERROR_ALREADY_SENT")
                               : "";
}

bool isFriend(const FriendModel* helper) {
    return helper->getType() == HelperType::Friend;
}

std::string buttonOf(std::size_t index) {
    return "friendButton" + std::to_string(index + 1);
}

}  // namespace

bool BattleResultFriendView::init(BattleResultKeeper* keeper) {
    if (!ViewBase::init()) return false;
    resultKeeper = keeper;
    resultKeeper->setBattleResultFriendDelegate(this);
    layoutLayer = CCBManager::getInstance()->readFile<UILayer>("View/BattleResultFriendConfirm.ccbi");
    if (!layoutLayer) return false;
    addChild(layoutLayer);

    const Vector<FriendModel*>& helpers = resultKeeper->getHelpers();
    for (std::size_t i = 0; i < kPanels; ++i) {
        UILayer* panel = layoutLayer->GetChildLayer("friend" + std::to_string(i + 1));
        const bool isThere = i < helpers.size() && helpers[i]->getHelper();
        panel->setVisible(isThere);
        layoutLayer->AddInputDelegate(buttonOf(i), this);
        setAskable(i, isThere && !isFriend(helpers[i]));
        if (isThere) fillPanel(panel, i);
    }
    layoutLayer->setText("getLinkLbl", Number::toString(resultKeeper->getGainedLink()));
    layoutLayer->setText("currentLinkLbl", Number::toString(My::player()->getLink()));
    for (const char* button : {"closeBtn", "applyAllBtn"}) layoutLayer->AddInputDelegate(button, this);
    if (std::all_of(helpers.begin(), helpers.end(), isFriend)) {
        layoutLayer->setShown("messageLbl", false);
        layoutLayer->setShown("applyAllBtn", false);
        layoutLayer->GetUIComponent("closeBtn")->setPositionX(0);
    }
    resultKeeper->initBattleResultFriend();
    return true;
}

void BattleResultFriendView::onEnter() {
    ViewBase::onEnter();
    Bars{Footer::Quest, "RESULT_FRIEND_REQUEST", text("CAPTION"), false}.show();
}

void BattleResultFriendView::showOnInit() {
    if (resultKeeper->getExistFirstMeetingGift())
        DialogLayer::showOKDialog(text("MESSAGE_FIRST_MET_BONUS"), nullptr);
}

// ---- A helper ----

void BattleResultFriendView::fillPanel(UILayer* panel, std::size_t index) {
    FriendModel* helper = resultKeeper->getHelpers()[index];
    UnitModel* unit = helper->getHelper();
    panel->setShown("new", false);
    panel->setShown("adventurer", false);
    panel->setShown("friend", isFriend(helper));
    HelperPanel::showPlayer(panel, helper->getPlayer());
    HelperPanel::showUnit(panel, unit);
    HelperPanel::showLastLogin(panel, *helper, "BattleResultFriendView");

    auto* thumbnail = panel->GetUIComponent<Thumbnail>("helperThumb");
    thumbnail->set(ThumbnailViewModel::create(unit));
    thumbnail->setTag(static_cast<int>(index));
    thumbnail->setTarget(this, &BattleResultFriendView::thumbnailTapped, nullptr);
}

void BattleResultFriendView::thumbnailTapped(int index) {
    UnitModel* unit = resultKeeper->getHelpers()[static_cast<std::size_t>(index)]->getHelper();
    DefaultTransition::pushTo(UnitDetailView::create(unit), true);
}

// ---- Requests ----

void BattleResultFriendView::setAskable(std::size_t index, bool value) {
    askable[index] = value;
    auto* button = layoutLayer->GetUIComponent<UINodeButton>(buttonOf(index));
    button->setVisible(value);
    button->setTouchEnabled(value);
}

void BattleResultFriendView::OnTouchEnded(Touch*, Node* node) {
    const std::string name = UIInputComponent::nameOf(node);
    const Vector<FriendModel*>& helpers = resultKeeper->getHelpers();
    if (name == "closeBtn") exit();
    if (name == "applyAllBtn") confirm("CONFIRM_REQUEST_ALL", helpers);
    for (std::size_t i = 0; i < std::min(kPanels, helpers.size()); ++i) {
        if (name == buttonOf(i)) confirm("CONFIRM_REQUEST", {helpers[i]});
    }
}

void BattleResultFriendView::confirm(const char* question, const Vector<FriendModel*>& helpers) {
    DialogLayer::showOKCancelDialog(
        text(question), engine::whileAlive(this, [this, helpers](auto*, DialogLayer::ButtonID button) {
            if (button != DialogLayer::OK) return;
            loading = LoadingLayer::hold(this);
            resultKeeper->requestFriends(helpers);
        }));
}

void BattleResultFriendView::successRequestFriend(const std::map<int, int>& codes) {
    loading = nullptr;
    std::string message;
    const Vector<FriendModel*>& helpers = resultKeeper->getHelpers();
    for (const auto& [id, code] : codes) {
        for (std::size_t i = 0; i < helpers.size(); ++i) {
            const PlayerModel* player = helpers[i]->getPlayer();
            if (player->getId() != id) continue;
            const std::string reason = reasonOf(code);
            message += message.empty() ? "" : "\n";
            message += Quorvane::String::format(Quorvane::MultiColorLabel::withoutMarkup(player->getName()),
                                                text(code == 0 ? "SUCCESS_REQUEST" : "FAIL_REQUEST"));
            if (!reason.empty()) message += "(" + reason + ")";
            if (code == 0 && i < kPanels) setAskable(i, false);
            break;
        }
    }
    const bool isLast = std::count(askable.begin(), askable.end(), true) == 0;
    DialogLayer::showOKDialog(message, engine::whileAlive(this, [this, isLast](auto*, auto) {
                                  if (isLast) exit();
                              }));
}

void BattleResultFriendView::failRequestFriend(int code) {
    loading = nullptr;
    const std::string reason = reasonOf(code);
    DialogLayer::showOKDialog(reason.empty() ? Localized::textOf(code) : reason, nullptr);
}

void BattleResultFriendView::exit() {
    DefaultTransition::popToPrevious(true, showIfFolderIsFull);
}
