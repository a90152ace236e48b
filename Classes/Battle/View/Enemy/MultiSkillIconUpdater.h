#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "Classes/Battle/View/Enemy/IconRow.h"

#include <string>
#include <vector>

namespace Battle {

class StatusNodeBase;

// The statuses that lie on an enemy, those of the field included: an icon for each kind.
class MultiSkillIconUpdater : public IconRow {
public:
    struct StatusModel {
        std::string iconName;
        int statusType = 0;  // 0: it helps
        bool operator==(const StatusModel& o) const {
            return iconName == o.iconName && statusType == o.statusType;
        }
        bool operator!=(const StatusModel& o) const { return !(*this == o); }
    };

    explicit MultiSkillIconUpdater(engine::Node* anchor);  // without a place for the row it knows nothing

    void addOwner(NodeBase* owner) { owners.push_back(owner); }
    void updateStatus(bool reload);
    bool hasVirus();
    bool hasCounter();
    const std::vector<StatusModel>& getIcons() const { return icons; }

private:
    long countIcons() const override { return static_cast<long>(icons.size()); }
    void showIcon(UILayer* layer, long icon) const override;
    std::string timelineOf(long icon, bool takesTurns) const override {
        return takesTurns ? "Skill Change 02" : "Skill 02";
    }
    template <class Status>
    bool has();

    std::vector<NodeBase*> owners;
    std::vector<StatusNodeBase*> statuses;  // of the last update: those that have an icon
    std::vector<StatusModel> icons;
    bool isRowOld = false;  // it shows others than `icons`
};

}  // namespace Battle
