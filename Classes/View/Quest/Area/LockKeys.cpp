// The player's keys, in the caption bar of all screens of locked quests.
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/DialogParts.h"
#include "Classes/View/Quest/Area/LockAreaCategoryView.h"
#include "Classes/View/Widget/Thumbnail/ItemTableView.h"
#include "Classes/models/Item/ItemThumbnailViewModel.h"
#include "Classes/models/Player/My.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/List/ScrollBar.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/SortByKey.h"

#include <algorithm>
#include <cmath>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Keys = LockAreaCategoryView::LockKeys;
using KeysDialog = LockAreaCategoryView::LockKeysDialogLayer;
using Quorvane::Localized;

class KeysDialog::ThumbnailTableViewDelegate : public Quorvane::SimpleThumbnailTableViewDelegate {
public:
    void thumbnailTapped(int index, Quorvane::ISimpleThumbnail* thumbnail) override;
    void thumbnailLongTapped(int, Quorvane::ISimpleThumbnail*) override {}
};

namespace {

std::string text(const char* key) {
    return Localized::textOf("AreaListView", key);
}

// The size test guards the subtraction, which would wrap around for a word shorter than the
// ending: "abc" against "_solo" stops there.
bool endsWith(const std::string& word, const std::string& end) {
    return word.size() >= end.size() && word.compare(word.size() - end.size(), end.size(), end) == 0;
}

Vector<ItemModel*> ownedKeys() {
    std::vector<std::string> codes = LockAreaModel::getKeys();
    auto isOther = [](const std::string& code) {
        // Empty codes must go, because find() reports an empty string inside every text and each
        // owned item would then count as a key.
        return code.empty() || endsWith(code, "_solo") || endsWith(code, "_line");
    };
    codes.erase(std::remove_if(codes.begin(), codes.end(), isOther), codes.end());
    Vector<ItemModel*> keys;
    // A code matches anywhere within an item's code, so one code can stand for several items.
    // Testing per item adds each item once, even if two codes match it. Items with a count of 0
    // are left out.
    for (ItemModel* item : My::items()) {
        auto isIn = [item](const std::string& code) {
            return item->getCode().find(code) != std::string::npos;
        };
        if (item->getCount() > 0 && std::any_of(codes.begin(), codes.end(), isIn)) keys.pushBack(item);
    }
    return keys;
}

// The grid with what it reads and whom it tells
class KeyGrid : public Node {
public:
    bool init(const Vector<ItemModel*>& items) {
        for (ItemModel* item : items) keys.pushBack(ItemThumbnailViewModel::create(item));
        engine::sortByKey(keys, [](Quorvane::ISimpleThumbnail* key) {
            // The cast holds because the loop above put only ItemThumbnailViewModel objects into
            // the list.
            return static_cast<ItemThumbnailViewModel*>(key)->getId();
        });
        constexpr float kMargin = 20, kHighest = 438.5f;
        // Four keys to a row, divided as floats so that a part row counts in full. 5 keys make 2
        // rows and a height of 2 * 155 + 40 = 350; 9 keys make 3 rows, and 505 is cut to 438.5.
        const float rows = std::ceil(static_cast<float>(keys.size()) / 4);
        const Size size(468, std::min(kHighest, rows * 155 + 2 * kMargin));
        auto* grid = ItemTableView::create(keys, size, kMargin, kMargin);
        // The grid gets the address of a member, since taps arrive long after init has returned.
        grid->setDelegate(&taps);
        auto* bar = Quorvane::ScrollBar::create(grid);
        bar->setVerticalScrollBarVisibility(Quorvane::ScrollBarVisibility::Auto);
        bar->setMargin(Vec2(5, 0));
        bar->setPosition(kMargin, 0);
        addChild(bar);
        // Leaves a margin on both sides of the grid: 468 becomes 508 wide, and a height of 350
        // becomes 390.
        setContentSize(size + Size(2 * kMargin, 2 * kMargin));
        return true;
    }

private:
    Quorvane::SimpleThumbnailTableView::Thumbnails keys;
    KeysDialog::ThumbnailTableViewDelegate taps;
};

}  // namespace

Keys* Keys::create() {
    return engine::make<LockKeys>();
}

bool Keys::init() {
    auto* layout =
        Layer::init() ? CCBManager::getInstance()->readFile<UILayer>("View/LockQuest_KeyList.ccbi") : nullptr;
    // Null if either the base init or the reading of the layout failed; the button isn't built
    // then.
    if (!layout) return false;
    layout->AddInputDelegate("manual", this);
    addChild(layout);
    return true;
}

void Keys::OnTouchEnded(Touch*, Node*) {
    // Gathered at each tap, so keys won or used since the button was made are taken into account.
    const Vector<ItemModel*> keys = ownedKeys();
    if (keys.empty())
        DialogLayer::showOKDialog(text("LOCK_KEYS_DIALOG_NO_KEYS"), nullptr);
    else
        LockKeysDialogLayer::showDialog(keys);
}

DialogLayer* KeysDialog::showDialog(const Vector<ItemModel*>& keys) {
    auto* dialog = DialogLayer::showOneButtonDialog("", text("LOCK_KEYS_DIALOG_CLOSE_BUTTON"), nullptr);
    // Callers get null when no dialog could be opened, and no grid is built.
    if (!dialog) return nullptr;
    dialog->setHeaderTitle(text("LOCK_KEYS_DIALOG_HEADER"));
    dialog->setHeaderVisible(true);
    dialog->setContent(engine::make<KeyGrid>(keys));
    return dialog;
}

void KeysDialog::ThumbnailTableViewDelegate::thumbnailTapped(int, Quorvane::ISimpleThumbnail* thumbnail) {
    auto* key = dynamic_cast<ItemThumbnailViewModel*>(thumbnail);
    // The content is made before the dialog, so a thumbnail of another type or a key without
    // content opens nothing rather than an empty dialog.
    Node* content = key ? dialogItem(*key) : nullptr;
    if (!content) return;
    if (auto* dialog = DialogLayer::showOKDialog("", nullptr)) dialog->setContent(content);
}
