/*
 * Takes a code from the box, has the keeper look for it, and puts the first hit before the player
 * before a request goes out. The path is search(), successSearchFriend(), the dialog,
 * sendRequest() on a yes, then successSendRequest() or failSendRequest(). Both keeper calls start
 * by taking a hold in `loading`, and the callbacks let it go. The keeper reports here because
 * init() makes this view its delegate.
 */
#include "Classes/View/Friend/FriendSearchView.h"

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/DialogParts.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Friend/CodeBox.h"
#include "Classes/View/Friend/RequestFailure.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/View/Widget/Panel/FriendListItem.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Text/Formatter.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/Text/MultiColorLabel.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/WhileAlive.h"

using Drelm::Framework::UI::UILayer;

static std::string text(const char* key) {
    return Quorvane::Localized::textOf("FriendSearchView", key);
}

// Whom the code has found, and whether to ask him.
class FriendSearchView::SearchResultDialog : public DialogLayer {
public:
    // The base is set up without texts, and its content is then replaced by a room of fixed size
    // with the found player's row and the question in it. The function returns false if the row
    // cannot be made.
    bool init(FriendModel* found, const Callback& answered) {
        constexpr Size kRoom(560, 240);
        constexpr float kScale = 0.9f;
        if (!DialogLayer::init("", nullptr, nullptr, answered)) return false;
        FriendListItem* item = FriendListItem::create(FriendListItem::ViewType::Search);
        if (!item) return false;
        item->setData(found);
        item->setAnchorPoint(Vec2());
        item->setScale(kScale);
        item->setPosition(kRoom.width / 2, 90);
        Node* question = dialogText(text("REQUEST_CONFIRM"));
        question->setPosition(kRoom.width / 2, 200);
        Node* room = Node::create();
        room->setContentSize(kRoom);
        room->addChild(item);
        room->addChild(question);
        setContent(room);
        setDialogType(DialogType::YesNo, text("REQUEST_YES"), text("REQUEST_NO"), "");
        return true;
    }
};

bool FriendSearchView::init(FriendSearchKeeper* given) {
    constexpr float kFontSize = 30;
    if (!ViewBase::init()) return false;
    keeper = given;
    keeper->setDelegate(this);
    auto* layout =
        Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>("View/Friend_IDSearch.ccbi");
    if (!layout) return false;
    addChild(layout);
    layout->whenTapped("searchButton", [this] { search(); });
    code = CodeBox::add(layout->GetUIComponent("friendId"), text("PLACE_HOLDER"), kFontSize);
    layout->setText("playerId", Formatter::formatFriendCode(My::player()->getFriendCode()));
    return true;
}

void FriendSearchView::onEnter() {
    ViewBase::onEnter();
    Bars{Footer::Home, "SEARCH_FRIENDS", text("CAPTION")}.show();
}

void FriendSearchView::search() {
    code->closeKeyboard();
    // Taken before the call. An answer that came during the call would otherwise clear nothing,
    // and the hold would stay.
    loading = LoadingLayer::hold(this);
    keeper->searchFriend(code->getCode());
}

void FriendSearchView::successSearchFriend() {
    // A search that finds nobody arrives as a success but is treated as a failure. The hold is
    // still there at this point because failSearchFriend() hands it to giveUp().
    if (keeper->getSearchResults().empty()) return failSearchFriend(FriendSearchKeeper::kNobodyFound);
    loading = nullptr;
    // A strong reference, captured below, so the model outlives any change to the keeper's results
    // while the dialog is open.
    const RefPtr<FriendModel> found = keeper->getSearchResults().front();
    auto answered = [this, found](auto*, DialogLayer::ButtonID button) {
        if (button != DialogLayer::Yes) return;
        loading = LoadingLayer::hold(this);
        keeper->sendRequest(found);
    };
    // The wrapped answer does nothing if this view has gone in the meantime.
    if (auto* dialog = engine::make<SearchResultDialog>(found, engine::whileAlive(this, answered)))
        dialog->show();
}

void FriendSearchView::failSearchFriend(int why) {
    giveUp(loading, why);
}

void FriendSearchView::successSendRequest() {
    loading = nullptr;
    DialogLayer::showOKDialog(text("REQUEST_COMPLETE"), nullptr);
}

void FriendSearchView::failSendRequest(int why) {
    loading = nullptr;
    // The words come from the section named like the view id, the same one that text() reads.
    showRequestFailure(why, getViewId());
}
