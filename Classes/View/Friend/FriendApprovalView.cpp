/*
 * Lists the requests that others have sent to the player and puts a question before each answer.
 * Accepting and denying run alike: tap, question, keeper, then answered() or failAnswer(). The
 * list and counts are redrawn from the keeper's entries after each success.
 */
#include "Classes/View/Friend/FriendApprovalView.h"

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/Quorvane/View/Text/MultiColorLabel.h"
#include "libs/framework/UI/UILayer.h"

FriendApprovalView::FriendApprovalView()
    : FriendListFrame({FriendListItem::ViewType::Approvals, "FRIENDS_APPROVAL", SortOrder::Favorite}) {}

bool FriendApprovalView::init(FriendApprovalKeeper* given) {
    keeper = given;
    keeper->setDelegate(this);
    if (!FriendListFrame::init()) return false;
    keeper->inquireReceived();
    return true;
}

void FriendApprovalView::successInquireReceived() {
    end(0);
    showRequests();
    popIn();
}

void FriendApprovalView::showRequests() {
    updateContents();
    showCounts(My::friendsApplied());
}

void FriendApprovalView::fillRow(FriendListItem* row, FriendModel* entry) {
    // Counted, because both tap functions and the questions they open may outlast this row's place
    // in the list.
    const RefPtr<FriendModel> request = entry;
    const std::string name = Quorvane::MultiColorLabel::withoutMarkup(entry->getPlayer()->getName());
    // Copied into both tap functions together with the name, so the wording is put together only
    // at the tap.
    const auto question = [this, name](const char* key) { return Quorvane::String::format(name, text(key)); };
    row->getLayout()->whenTapped("btnAgree", [this, request, question] {
        ask(question("APPROVE_CONFIRM"), [this, request] { keeper->accept(request); });
    });
    row->getLayout()->whenTapped("btnDisAgree", [this, request, question] {
        ask(question("DENY_CONFIRM"), [this, request] { keeper->deny(request); });
    });
}

void FriendApprovalView::answered(const char* news) {
    end(0);
    DialogLayer::showOKDialog(text(news), nullptr);
    showRequests();
}

void FriendApprovalView::failAnswer(int code) {
    end(code);
    // The request no longer exists, so the list is redrawn as after a success. Other codes leave
    // it as it is.
    if (code == FriendApprovalKeeper::kRequestIsGone) showRequests();
}
