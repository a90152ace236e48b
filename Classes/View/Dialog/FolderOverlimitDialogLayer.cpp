#include "Classes/View/Dialog/FolderOverlimitDialogLayer.h"

#include "Classes/View/Dialog/FolderExpandDialog.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/WhileAlive.h"

#include <utility>

using Quorvane::Localized;
using Quorvane::Number;

namespace {

constexpr int kNotWanted = -2;
constexpr auto kEnhance = DialogLayer::Button1, kDisposal = DialogLayer::Button2,
               kExpand = DialogLayer::Button3;

FolderOverlimitDialogLayer* instance = nullptr;

std::string text(const char* key) {
    return Localized::textOf("FolderOverlimitDialogLayer", key);
}

bool hasPolygons() {
    return My::player()->getPolygon() > 0;
}

}  // namespace

FolderOverlimitDialogLayer::FolderOverlimitDialogLayer() {
    instance = this;
}

FolderOverlimitDialogLayer::~FolderOverlimitDialogLayer() {
    if (instance == this) instance = nullptr;
}

FolderOverlimitDialogLayer* FolderOverlimitDialogLayer::getInstance() {
    return instance;
}

FolderOverlimitDialogLayer* FolderOverlimitDialogLayer::showDialog(Node* parent, bool replace) {
    auto* dialog = engine::make<FolderOverlimitDialogLayer>();
    if (!dialog) return nullptr;
    dialog->replace = replace;
    dialog->show(parent);
    return dialog;
}

bool FolderOverlimitDialogLayer::init() {
    if (!DialogLayer::init("", nullptr, nullptr, nullptr)) return false;
    setMessage(Number::format(static_cast<int>(My::folder().size()), My::player()->getFolderSize(),
                              text(hasPolygons() ? "MESSAGE_OVERLIMIT" : "MESSAGE_POLYGON_SHORTAGE")));
    setDialogType(DialogType::ThreeButton, text("CAPTION_ENHANCE"), text("CAPTION_DISPOSAL"),
                  text(hasPolygons() ? "CAPTION_EXPAND" : "CAPTION_PURCHASE"));
    return true;
}

FolderOverlimitDialogLayer* FolderOverlimitDialogLayer::setFolderExpandedCallback(
    std::function<void(int)> callback) {
    expanded = std::move(callback);
    return this;
}

FolderOverlimitDialogLayer* FolderOverlimitDialogLayer::setCloseCallback(std::function<void()> callback) {
    closed = std::move(callback);
    return this;
}

void FolderOverlimitDialogLayer::OnTouchEnded(Touch* touch, Node* node) {
    static const std::pair<int, TransitViews> kScreens[] = {{kEnhance, TransitViews::UnitEnhance},
                                                            {kDisposal, TransitViews::UnitDisposal},
                                                            {kExpand, TransitViews::Shop}};
    if (!isVisible()) return;
    if (node->getTag() == kExpand && hasPolygons()) return offerExpansion();
    for (const auto& [button, screen] : kScreens) {
        if (node->getTag() != button) continue;
        DefaultTransition::transitTo(screen, {replace});
        if (const auto function = closed) function();
    }
    DialogLayer::OnTouchEnded(touch, node);
}

// ---- More room: this dialog waits, hidden, until it is clear what comes of it ----

void FolderOverlimitDialogLayer::offerExpansion() {
    setVisible(false);
    auto answered = [this](bool wanted, int polygons) { wanted ? expand(polygons) : endWith(kNotWanted); };
    FolderExpandDialog* dialog = FolderExpandDialog::showDialog(engine::whileAlive(this, answered));
    if (!dialog) return endWith(kNotWanted);
    if (getFixedPriority() != 0) dialog->setFixedPriority(getFixedPriority() - 10);
}

void FolderOverlimitDialogLayer::expand(int polygons) {
    loading = LoadingLayer::hold(this);
    keeper = ShopKeeper::create();
    keeper->setDelegate(this);
    keeper->expandFolder(polygons);
}

void FolderOverlimitDialogLayer::expandFolderSucceeded() {
    tell(Number::format(My::player()->getFolderSize(), text("MESSAGE_COMPLETE")), 0);
}

void FolderOverlimitDialogLayer::expandFolderFailed(int code) {
    tell(Localized::textOf(code), code);
}

void FolderOverlimitDialogLayer::tell(const std::string& message, int code) {
    loading = nullptr;
    auto read = [this, code](DialogLayerBase*, ButtonID) { endWith(code); };
    DialogLayer* dialog = DialogLayer::showOKDialog(message, engine::whileAlive(this, read));
    if (!dialog) return endWith(code);
    if (getFixedPriority() != 0) dialog->setFixedPriority(getFixedPriority() - 10);
}

void FolderOverlimitDialogLayer::endWith(int code) {
    const auto function = std::exchange(expanded, nullptr);
    close();
    if (function) function(code);
}
