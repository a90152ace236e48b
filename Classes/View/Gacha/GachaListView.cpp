/*
 * Shows the open gachas as a table of banners and leads from a tapped row to its gacha. The first
 * activation sends the inquiry, and its success builds the table and lets the rows enter; a later
 * return only refreshes the table that is there. Count, row size, row content and taps each read
 * getModels() anew, so the tutorial variant changes the whole list by overriding that one method.
 * It also replaces the reactions to an empty list and to a failure, so that the inquiry can be
 * repeated.
 */
#include "Classes/View/Gacha/GachaListView.h"

#include "Classes/Keeper/Gacha/RareGachaKeeper.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Gacha/DrawNews.h"
#include "Classes/View/Guide/GuidedTap.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Main/TutorialFooter.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Widget/List/DeviceMargins.h"
#include "Classes/View/Widget/List/ListPlace.h"
#include "Classes/View/Widget/List/ListRow.h"
#include "Classes/View/Widget/List/ResponsiveTableView.h"
#include "Classes/View/Widget/List/ResponsiveTableViewTransitions.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/Guide/TutorialStep.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "Classes/models/Text/Formatter.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/Notification/NotificationChecker.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/QuorSprite.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/drawing/ClippingNode.h"

#include <utility>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using engine::whileAlive;
using Quorvane::HierarchicalScene;
using Quorvane::Localized;
using Quorvane::QuorSprite;

namespace {

struct Form {
    const char* layout;
    Size row, picture;
    float edge;  // of the picture itself; the row has a frame already
};
const Form kLarge{"View/Gacha_list_Banner_L.ccbi", {582, 406}, {542, 336}, 10};
const Form kMedium{"View/Gacha_list_Banner_M.ccbi", {582, 250}, {542, 180}, 0};

// Decides both the height of a row and the layout put into it, so the two must go on asking here
// with the same index. With "l_top" only row 0 is large, but a gacha without a small banner is
// large wherever it stands, as there is nothing to show in the medium form.
bool isLarge(const GachaModel& gacha, long index) {
    const std::string& rule = gacha.getBannerRule();
    return rule == "l_only" || (rule == "l_top" && index == 0) || gacha.getSmallBanner().empty();
}

// As wide as its place; what is too high is cut off.
void showPicture(UILayer* row, const Form& form, const std::string& name) {
    Node* place = row->GetUIComponent("banner");
    if (!place) return;
    place->setVisible(false);
    auto* stencil =
        engine::ColorLayer::create(engine::Color4B::white, form.picture.width, form.picture.height);
    // A layer is placed by its lower left corner. Moved back by half its size, (-271, -168) for
    // the large form, it lies centred on the window's origin, which is where the layout's own
    // banner was.
    stencil->setPosition(Vec2(form.picture) * -0.5f);
    auto* window = engine::ClippingNode::create(stencil);
    window->setPosition(place->getPosition());
    // The negative order draws the picture beneath those siblings that have the default order.
    place->getParent()->addChild(window, -1);
    QuorSprite* picture = QuorSprite::create();
    window->addChild(picture);
    // The large form asks for 542 + 20 = 562 in a window of 542, so the edge of the picture falls
    // outside; the medium one fits its width exactly.
    picture->showInWidth(ImageStore::getImage(name), form.picture.width + 2 * form.edge);
}

}  // namespace

GachaListView* GachaListView::create(std::function<void()> completion) {
    // Asked once, when the screen is made: it stays the kind it was even if the lessons end
    // meanwhile.
    if (TutorialRareGachaKeeper::isDue()) return engine::make<TutorialGachaListView>(std::move(completion));
    return engine::make<GachaListView>(std::move(completion));
}

bool GachaListView::init(std::function<void()> whenBack) {
    if (!ViewBase::init()) return false;
    completion = std::move(whenBack);
    keeper = RareGachaKeeper::create(nullptr);
    keeper->setDelegate(this);
    return true;
}

void GachaListView::onEnter() {
    ViewBase::onEnter();
    const HierarchicalScene* scene = HierarchicalScene::currentScene();
    Bars{Footer::Gacha, "GACHA", Localized::textOf("GachaView", "CAPTION_GACHA_LIST"),
         scene && scene->getPreviousLayer()}
        .show();
    // Disabled while this screen is on, as it would lead to where the player already is. onExit()
    // enables it again, or it would stay dead on the next screen.
    if (Footer* footer = Footer::getInstance()) footer->setButtonEnabled(Footer::Gacha, false);
    if (MainScene* main = MainScene::currentScene()) main->setNormalBackGround();
}

void GachaListView::onExit() {
    if (Footer* footer = Footer::getInstance()) footer->setButtonEnabled(Footer::Gacha, true);
    ViewBase::onExit();
}

// No movement of its own: the scale is set to its final value and the closing action runs at once.
void GachaListView::transitEnter(Node*, Node*, engine::Action* done) {
    setScale(1);
    runAction(done);
}

void GachaListView::nodeActivated(bool returned) {
    if (!returned) return inquire();
    // A gacha may have had music of its own.
    Quorvane::AudioManager::getInstance()->playCurrentBgm();
    // There is no table if the list was empty or has not come yet.
    if (table) {
        // A draw may have used one up, or brought another in its place.
        table->updateContents();
        enterRows();
    }
    // The function is taken out before it runs, so it runs on the first return only, even if it
    // leads back here. The draw news waits for a return that has no function to run.
    if (auto function = std::exchange(completion, nullptr)) return function();
    showDrawNewsThen(this, [] {});
}

// ---- The list ----

void GachaListView::inquire() {
    // Held until either answer sets it to null.
    loading = LoadingLayer::hold(this);
    keeper->inquire();
}

Vector<GachaModel*> GachaListView::getModels() const {
    return My::gachas();
}

void GachaListView::successInquire() {
    loading = nullptr;
    if (getModels().empty()) return showEmpty();
    makeTable();
    // The answer may come while the screen is off. The table is made all the same, and the rows
    // enter when nodeActivated() is told of the return.
    if (isRunning()) enterRows();
}

// It may come while a show lies over this screen: the player reads it afterwards.
void GachaListView::failInquire(int code) {
    loading = nullptr;
    HierarchicalScene::whenStill(this, [this, code] { tellFailure(code); });
}

void GachaListView::tellFailure(int code) {
    showFailure(code);
}

void GachaListView::showEmpty() {
    auto* notice = CCBManager::getInstance()->readFile<UILayer>("View/Tips_TextOnly_monthly.ccbi");
    if (!notice) return;
    notice->setText("NaviText", Localized::textOf("GachaView", "NO_GACHA_EXISTS"));
    addChild(notice);
}

void GachaListView::enterRows() {
    ResponsiveTableViewTransitions::transit(table, whileAlive(this, [this] { rowsEntered(); }));
}

void GachaListView::makeTable() {
    constexpr float kTopMargin = 20;
    auto* layout = CCBManager::getInstance()->readFile<UILayer>("View/ScrollViewAnchor.ccbi");
    if (!layout) return;
    addChild(layout);
    Node* place = layout->GetUIComponent("scrollViewAnchor");
    table = ResponsiveTableView::create(this, fitBetweenMargins(place), nullptr, kTopMargin);
    table->setDelegate(this);
    placeList(place, table);
}

long GachaListView::numberOfCellsInTableView(engine::TableView*) {
    return static_cast<long>(getModels().size());
}

Size GachaListView::tableCellSizeForIndex(engine::TableView*, long index) {
    const auto gachas = getModels();
    // Worked out for each index, since large rows (406) and medium ones (250) can be mixed in one
    // list.
    return (isLarge(*gachas[static_cast<std::size_t>(index)], index) ? kLarge : kMedium).row;
}

engine::TableViewCell* GachaListView::tableCellAtIndex(engine::TableView* list, long index) {
    // The vector is a temporary that ends with this statement; the reference keeps the gacha for
    // the rest of the method.
    const RefPtr<GachaModel> gacha = getModels()[static_cast<std::size_t>(index)];
    const bool large = isLarge(*gacha, index);
    const Form& form = large ? kLarge : kMedium;
    auto row = listRow(list, index, form.layout);
    showPicture(row.content, form, large ? gacha->getBanner() : gacha->getSmallBanner());
    const bool isGold = gacha->getFrameType() == "gold";
    row.content->setShown("frame_gold", isGold);
    row.content->setShown("frame_blue", !isGold);
    row.content->setText("title", gacha->getDescription());
    row.content->setText("description", gacha->getEndDate().isUnlimited()
                                            ? Localized::textOf("GachaView", "GACHA_PERIOD_UNLIMITED")
                                            : Formatter::toPeriodEnd(gacha->getEndDate()));
    row.content->setShown("new_badge", !NotificationChecker::isChecked(NotificationChecker::Gacha,
                                                                       std::to_string(gacha->getId())));
    return row.cell;
}

void GachaListView::tableCellTouched(engine::TableView*, engine::TableViewCell* cell) {
    const auto gachas = getModels();
    const auto index = static_cast<std::size_t>(cell->getIndex());
    // The list is read anew at the tap and may be shorter than when the cell was made: with two
    // gachas left, a tap on a cell of index 2 does nothing.
    if (index < gachas.size()) DefaultTransition::transitTo(gachas[index]);
}

// ---- The first egg ----

void TutorialGachaListView::nodeActivated(bool returned) {
    GachaListView::nodeActivated(returned);
    if (!returned) return;
    // Nothing happens before the egg is open.
    if (auto* footer = dynamic_cast<TutorialFooter*>(Footer::getInstance());
        footer && My::player()->getTutorialProgress() == TutorialStep::TeamMissing)
        footer->startTutorial();
}

Vector<GachaModel*> TutorialGachaListView::getModels() const {
    constexpr int kFirstEgg = 8;
    GachaModel* first = My::gachaOf(kFirstEgg);
    // With the first egg present the table has exactly one row. Without it the whole list is
    // shown, and if that is empty too, showEmpty() takes over.
    return first ? Vector<GachaModel*>{first} : GachaListView::getModels();
}

void TutorialGachaListView::showEmpty() {
    // Only at the Named step does an empty list lead to a dialog whose answer sends the inquiry
    // again, and so on until gachas come. At other steps the plain notice is enough.
    if (My::player()->getTutorialProgress() != TutorialStep::Named) return GachaListView::showEmpty();
    DialogLayer::showOKDialog(Localized::textOf("GachaView", "NO_GACHA_EXISTS"),
                              whileAlive(this, [this](auto*, auto) { inquire(); }));
}

void TutorialGachaListView::tellFailure(int code) {
    // Unlike the empty list, a failure is followed by a new inquiry at any step.
    showFailure(code, whileAlive(this, [this] { inquire(); }));
}

void TutorialGachaListView::rowsEntered() {
    // Called when the rows have finished entering, so row 0 is in its place when it is pointed
    // out. Rows enter again after a return, hence the look at the step: once the player is past
    // Named, nothing is pointed out.
    if (My::player()->getTutorialProgress() == TutorialStep::Named) GuidedTap::row(this, table, 0);
}
