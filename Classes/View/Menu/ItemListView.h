#pragma once

#include "Classes/Keeper/Menu/ItemListKeeper.h"
#include "libs/Quorvane/View/List/SimpleThumbnailTableView.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "platform/engine/base/Make.h"

#include <memory>
#include <string>

class ItemTableView;
class ItemThumbnailViewModel;

// The player's bag: all items that are good now. A tap tells about one, and uses it if that is possible from
// here.
class ItemListView : public Quorvane::ViewBase,
                     public ItemListKeeper::Delegate,
                     public Quorvane::SimpleThumbnailTableViewDelegate {
public:
    static ItemListView* create() { return engine::make<ItemListView>(); }
    bool init() override;
    std::string getViewId() const override { return "ItemListView"; }
    void onEnter() override;

    void thumbnailTapped(int index, Quorvane::ISimpleThumbnail* thumbnail) override;
    void thumbnailLongTapped(int index, Quorvane::ISimpleThumbnail* thumbnail) override {
        thumbnailTapped(index, thumbnail);
    }

private:
    void collectItems();
    void use(const std::string& code);
    void successUse() override;
    void failUse(int code) override;

    RefPtr<ItemListKeeper> keeper;
    Quorvane::SimpleThumbnailTableView::Thumbnails thumbnails;
    ItemTableView* table = nullptr;
    std::string usedCode;
    std::shared_ptr<void> loading;
};
