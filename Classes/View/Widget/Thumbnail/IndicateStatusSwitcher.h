#pragma once

#include "Classes/View/Widget/Button/ChoiceSwitcher.h"
#include "Classes/models/Unit/List/ThumbnailViewModel.h"
#include "platform/engine/base/Make.h"

#include <string>

// Chooses which second value the thumbnails of a list show. All lists share the choice:
//
//     switcher->setIndicateStatus(switcher->load("FOLDER_INDICATE_STATUS_INFO"));
//     switcher->setSwitchCallback([this] {
//         update();
//         switcher->save("FOLDER_INDICATE_STATUS_INFO");
//     });
class IndicateStatusSwitcher : public ChoiceSwitcher {
public:
    using Status = ThumbnailViewModel::SubIndicateStatuses;

    static IndicateStatusSwitcher* create() { return engine::make<IndicateStatusSwitcher>(); }
    bool init() override;

    void setIndicateStatus(Status status) { setValue(static_cast<int>(status)); }
    Status getIndicateStatus() const { return static_cast<Status>(getValue()); }
    static Status load(const std::string& key);  // without an entry: the plus value

private:
    bool isOpen(int choice) const override;
};
