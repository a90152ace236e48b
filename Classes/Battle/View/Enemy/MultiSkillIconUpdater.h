#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "platform/engine/Names.h"
#include "platform/engine/base/Ref.h"
#include "platform/engine/base/RefPtr.h"
#include "platform/engine/widget/TableView.h"

#include <string>
#include <vector>

namespace Drelm::Framework::UI {
class UILayer;
}

namespace Battle {

class StatusNodeBase;

// The statuses that lie on an enemy, those of the field included: a row of icons, one for each kind. Where
// they don't all fit, each place shows several in turn.
class MultiSkillIconUpdater : public engine::Ref, private engine::TableViewDataSource {
public:
    struct StatusModel {
        std::string iconName;
        int statusType = 0;  // 0: it helps
        bool operator==(const StatusModel& o) const {
            return iconName == o.iconName && statusType == o.statusType;
        }
    };

    explicit MultiSkillIconUpdater(engine::Node* anchor);  // the row's place; without one it knows nothing
    ~MultiSkillIconUpdater() override;

    void addOwner(NodeBase* owner) { owners.push_back(owner); }
    void updateStatus(bool reload);
    bool hasVirus();
    bool hasCounter();
    const std::vector<StatusModel>& getIcons() const { return icons; }

private:
    using UILayer = Drelm::Framework::UI::UILayer;

    engine::Size cellSizeForTable(engine::TableView* table) override;
    long numberOfCellsInTableView(engine::TableView* table) override;
    engine::TableViewCell* tableCellAtIndex(engine::TableView* table, long index) override;
    void show(UILayer* cell, long item) const;
    void showNext(UILayer* cell);
    template <class Status>
    bool has();

    engine::Node* anchor;
    std::vector<NodeBase*> owners;
    std::vector<StatusNodeBase*> statuses;  // of the last update: those that have an icon
    std::vector<StatusModel> icons;
    engine::RefPtr<engine::TableView> tableView;
};

}  // namespace Battle
