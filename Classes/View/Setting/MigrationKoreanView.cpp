/*
 * Sends the password typed in to the keeper and, if it is accepted, shows it together with the
 * friend code before the way back to the title. The view hears both the button of the layout and
 * the answers of the keeper. A loading hold spans the time from the touch to the answer.
 */
#include "Classes/View/Setting/MigrationKoreanView.h"

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Menu/ReturnToTitle.h"
#include "Classes/View/Setting/TextField.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Text/Formatter.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/widget/EditBox.h"

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;

namespace {

std::string text(const char* key) {
    return Quorvane::Localized::textOf("MigrationKoreanView", key);
}

}  // namespace

bool MigrationKoreanView::init(MigrationKoreanKeeper* given) {
    if (!Layer::init()) return false;
    keeper = given;
    if (keeper) keeper->setDelegate(this);
    auto* layout = CCBManager::getInstance()->readFile<UILayer>("View/Menu_Migration_Korean.ccbi");
    if (!layout) return false;
    // OnTouchEnded compares against this same name, so the two have to change together.
    layout->AddInputDelegate("migrationButton", this);
    addChild(layout);
    constexpr int kLongest = 16;
    constexpr float kFontSize = 18;
    password = addTextField(layout->GetUIComponent("friendId"), text("PLACE_HOLDER"), kLongest, kFontSize);
    password->setInputMode(engine::EditBoxInputMode::url);
    layout->setText("playerId", Formatter::formatFriendCode(My::player()->getFriendCode()));
    layout->setText("migration", text("MIGRATION_BUTTON"));
    layout->setText("passwordInfo", text("PASSWORD_INFO"));
    return true;
}

void MigrationKoreanView::onEnter() {
    Layer::onEnter();
    Bars{Footer::Home, "MIGRATION_KOREAN", text("CAPTION")}.show();
}

void MigrationKoreanView::OnTouchEnded(Touch*, Node* node) {
    if (Drelm::Framework::UI::Component::UIInputComponent::nameOf(node) != "migrationButton") return;
    loading = LoadingLayer::hold(this);
    keeper->migrationKorean(password->getText());
}

void MigrationKoreanView::successMigration() {
    loading = nullptr;
    auto left = [this](auto*, auto) {
        // Nothing here drops this second hold, so it lasts until the view itself goes.
        loading = LoadingLayer::hold(this);
        returnToTitle();
    };
    // The password is read from the field once more, as no copy of it is kept. The callback uses
    // the view, so whileAlive ties it to the life of the view.
    DialogLayer::showOKDialog(Quorvane::String::format(My::player()->getFriendCode(), password->getText(),
                                                       text("SUCCESS_MIGRATION")),
                              engine::whileAlive(this, left));
}

void MigrationKoreanView::failMigration(int code) {
    constexpr int kInvalid = 10001;
    loading = nullptr;
    // Only 10001 means a password that was turned down and gets a text of its own; every other
    // code takes the common path.
    if (code != kInvalid) return showFailure(code);
    DialogLayer::showOKDialog(text("ERROR_PASSWORD_INVALID"), nullptr);
}
