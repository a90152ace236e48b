#pragma once

#include "Classes/models/Unit/List/ThumbnailViewModel.h"
#include "libs/framework/UI/IUIInputDelegate.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/node/Layer.h"

#include <functional>
#include <string>

namespace Drelm::Framework::UI {
class UILayer;
}

// Chooses which second value the thumbnails of a list show. All lists share the choice:
//
//     switcher->setIndicateStatus(switcher->load("FOLDER_INDICATE_STATUS_INFO"));
//     switcher->setSwitchCallback([this] {
//         update();
//         switcher->save("FOLDER_INDICATE_STATUS_INFO");
//     });
class IndicateStatusSwitcher : public engine::Layer, public Drelm::Framework::UI::IUIInputDelegate {
public:
    using Status = ThumbnailViewModel::SubIndicateStatuses;

    static IndicateStatusSwitcher* create() { return engine::make<IndicateStatusSwitcher>(); }
    bool init() override;

    void setIndicateStatus(Status status);
    Status getIndicateStatus() const { return indicateStatus; }
    void setEnabled(bool enabled);
    void setSwitchCallback(std::function<void()> function) { callback = std::move(function); }
    void save(const std::string& key) const;
    static Status load(const std::string& key);  // without an entry: the plus value

    void showButtons();
    void OnTouchEnded(Touch* touch, Node* node) override;

private:
    class OverlayLayer;

    Drelm::Framework::UI::UILayer* layout = nullptr;
    Status indicateStatus = Status::Limit;
    std::function<void()> callback;
};
