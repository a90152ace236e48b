/*
 * Puts a board with filters, a reset button and a "keep existing" tick into a dialog and hands the
 * chosen options to a callback. The options start from the caller's filter info, with the tick
 * taken from the temporary store under the key of the asking screen. Changes in the column are
 * read back into the options as they happen. On OK the tick is stored, the column is read once
 * more and the callback gets a pointer to the options; other answers leave both the store and the
 * caller untouched.
 */
#include "Classes/View/TotalWar/Form/TotalWarCorpsAutoFormDialog.h"

#include "Classes/View/TotalWar/Form/TotalWarFormingColumn.h"
#include "Classes/View/Widget/List/ListPlace.h"
#include "Classes/models/Storage/TemporaryStoreModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/List/ScrollBar.h"
#include "libs/Quorvane/View/List/ScrollView.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/NineSlice.h"

using Quorvane::Localized;

namespace {

// By the type of the dialog.
constexpr const char* kCheckKeys[] = {"TOTALWAR_AUTOFORM_CHECK_CORPS", "TOTALWAR_AUTOFORM_CHECK_TEAMS",
                                      "TOTALWAR_AUTOFORM_CHECK_UNION", "TOTALWAR_AUTOFORM_CHECK_SLOT"};

}  // namespace

TotalWarCorpsAutoFormDialog* TotalWarCorpsAutoFormDialog::showDialog(TotalWarAutoFormDialogType type,
                                                                     const TotalWarFilterInfo& info,
                                                                     const Decided& decided, Node* parent,
                                                                     Node* owner) {
    auto* dialog = engine::make<TotalWarCorpsAutoFormDialog>(type, info, decided);
    if (!dialog) return nullptr;
    // The dialog brings no buttons of its own, because "ok" and "reset" are on the board.
    dialog->setDialogType(DialogType::ZeroButton, "", "", "");
    dialog->show(parent, owner);
    return dialog;
}

bool TotalWarCorpsAutoFormDialog::init(TotalWarAutoFormDialogType type, const TotalWarFilterInfo& info,
                                       const Decided& decided) {
    const Size kSize(640, 900);
    constexpr float kMiddle = 0.52f;
    // The callback is captured by value, as the reference given to init() need not last until the
    // player answers.
    const auto answered = [this, decided](auto*, ButtonID button) {
        if (button == OK) confirm(decided);
    };
    if (!DialogLayer::init("", nullptr, nullptr, answered)) return false;
    options = info;
    // Indexed by the enum, so the keys have to stay in the order of its values: Teams is 1 and
    // takes the second key. A new type needs a key at the same position.
    checkKey = kCheckKeys[static_cast<std::size_t>(type)];
    // Comes after the copy of the info, so the stored tick wins over whatever the info holds.
    options.keepExisting = TemporaryStoreModel::getBoolForKey(checkKey, false);
    setCloseButtonVisible(true);
    setDialogSize(kSize);

    board = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<Drelm::Framework::UI::UILayer>(
        "View/TotalWar/TotalWar_CorpsForm_AutoFormDialog.ccbi");
    Node* place = board ? board->GetUIComponent("filter_scroll_anchor") : nullptr;
    if (!place) return false;
    // Counted from the frame's position: 320 to the right and 900 * 0.52 = 468 up.
    board->setPosition(frame->getPosition() + Vec2(kSize.width * 0.5f, kSize.height * kMiddle));
    layout->addChild(board);
    for (const char* button : {"ok", "reset", "btnCheckBox"}) board->AddInputDelegate(button, this);
    board->setText("text_reset", Localized::textOf("SortDialogLayer", "BUTTON_RESET"));
    board->setText("text_ok", Localized::textOf("DialogLayer", "BUTTON_OK"));
    board->setText("txtCheckBoxMsg", Localized::textOf("TotalWar", "AUTO_FORM_CHECK_MESSAGE"));
    // The box and its words stand in the middle together.
    if (Node* row = board->GetUIComponent("nodeCheckBox")) {
        // The row becomes as wide as its two parts: words of 300 and a box of 40 make 340. The
        // height stays.
        row->setContentSize(Size(board->GetUIComponent("txtCheckBoxMsg")->getContentSize().width +
                                     board->GetUIComponent("btnCheckBox")->getContentSize().width,
                                 row->getContentSize().height));
    }

    const Size room = place->getContentSize();
    // The callback goes through the member, which is null until make() returns, so the column must
    // not call it while it is being built.
    column = engine::make<TotalWarFormingColumn>(room.width, options, [this] { column->read(options); });
    auto* scroll = Quorvane::ScrollView::create(room, column);
    scroll->setDirection(engine::ScrollDirection::vertical);
    scroll->setGLContentOffset(Vec2());
    placeList(place, scroll)->setMargin(Vec2(-5, 0));
    // Brings the options in line with the column before the player has touched anything.
    column->read(options);
    showCheck();
    return true;
}

void TotalWarCorpsAutoFormDialog::showCheck() {
    board->setShown("sprCheck", options.keepExisting);
}

void TotalWarCorpsAutoFormDialog::confirm(const Decided& decided) {
    // The tick is stored only here, so one that was changed and then abandoned is forgotten.
    TemporaryStoreModel::setBoolForKey(checkKey, options.keepExisting);
    column->read(options);
    if (decided) decided(&options);
}

void TotalWarCorpsAutoFormDialog::OnTouchEnded(Touch* touch, Node* node) {
    const std::string name = Drelm::Framework::UI::Component::UIInputComponent::nameOf(node);
    // Closes with OK, the one answer that the callback given to DialogLayer::init() passes on to
    // confirm().
    if (name == "ok") return pushButtonToClose(OK);
    if (name == "reset") {
        column->reset();
        // Without this the options would keep the filters from before the reset.
        column->read(options);
    } else if (name == "btnCheckBox") {
        options.keepExisting = !options.keepExisting;
        showCheck();
    } else {
        DialogLayer::OnTouchEnded(touch, node);
    }
}
