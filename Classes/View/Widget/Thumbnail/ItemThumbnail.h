#pragma once

#include "libs/Quorvane/View/List/ThumbnailSprite.h"

namespace Drelm::Framework::UI {
class UILayer;
}
class Badge;
class ItemThumbnailViewModel;

// The picture of an item, with its count and the time that is left. What the view-model says is shown again
// at each entry.
class ItemThumbnail : public Quorvane::ThumbnailSprite {
public:
    static ItemThumbnail* create(float width, float height);
    static ItemThumbnail* create() { return create(100, 100); }
    ItemThumbnail();
    ~ItemThumbnail() override;
    bool init(float width, float height) override;
    void onEnter() override;

    void set(ItemThumbnailViewModel* model);
    ItemThumbnailViewModel* getViewModel() const { return viewModel; }
    void reset();
    void clear();

    // Without a view-model none of these parts shows.
    bool isEnabled() const { return enabled; }
    void setEnabled(bool on);
    void setFrame(bool on);
    void setSmallFrame(bool on);
    void setGrayout(bool on);
    void setCursor(bool on);
    void setCount(bool on);
    void setSmallCount(bool on);
    void setTimer(bool on);  // only on what has a limit
    void setLimit(bool on);
    void setNumber(int number);  // a badge; negative: none
    void clearNumber();

    // "12 days left"; "" without a limit.
    static std::string remainingTimeOf(const ItemThumbnailViewModel& item);

private:
    Drelm::Framework::UI::UILayer* layout = nullptr;
    RefPtr<ItemThumbnailViewModel> viewModel;
    Badge* numberBadge = nullptr;
    bool enabled = true;
};
