#pragma once

#include "libs/Quorvane/View/List/ThumbnailSprite.h"

#include <functional>

namespace Drelm::Framework::UI {
class UILayer;
}
class WeaponThumbnailSmallViewModel;

// One weapon slot of a unit: its weapon, or a mark that says that it is empty, locked or none.
class WeaponThumbnailSmall : public Quorvane::ThumbnailSprite {
public:
    static WeaponThumbnailSmall* create(float width, float height);
    static WeaponThumbnailSmall* create() { return create(48, 48); }
    WeaponThumbnailSmall();
    ~WeaponThumbnailSmall() override;
    bool init(float width, float height) override;
    void onEnter() override;

    void set(WeaponThumbnailSmallViewModel* model);
    void reset();
    void clear();        // only the view-model
    void setFrame(int);  // the picture of the view-model's weapon
    // Ends a blink without a call.
    void playDefaultAnimation();
    // Calls back at each end, until the next blink or `playDefaultAnimation`.
    void playBlinkAnimation(std::function<void()> done);

private:
    Drelm::Framework::UI::UILayer* layout = nullptr;
    RefPtr<WeaponThumbnailSmallViewModel> viewModel;
};
