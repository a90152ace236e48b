#pragma once

#include "libs/Quorvane/View/List/ThumbnailSprite.h"

namespace Drelm::Framework::UI {
class UILayer;
}
class WeaponThumbnailViewModel;

// The picture of a weapon. What the view-model says is shown again at each entry.
class WeaponThumbnail : public Quorvane::ThumbnailSprite {
public:
    static WeaponThumbnail* create(float width, float height);
    static WeaponThumbnail* create() { return create(100, 100); }
    WeaponThumbnail();
    ~WeaponThumbnail() override;
    bool init(float width, float height) override;
    void onEnter() override;

    void set(WeaponThumbnailViewModel* model);
    WeaponThumbnailViewModel* getViewModel() const { return viewModel; }
    bool isEnabled() const { return enabled; }
    void setEnabled(bool on);
    void setBack(bool shown);  // the picture
    void reset();
    void clear();

private:
    Drelm::Framework::UI::UILayer* layout = nullptr;
    RefPtr<WeaponThumbnailViewModel> viewModel;
    bool enabled = true;
};
