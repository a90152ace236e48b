#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "platform/engine/base/Ref.h"
#include "platform/engine/base/RefPtr.h"

#include <string>
#include <vector>

namespace Drelm::Framework::UI {
class UILayer;
}

namespace Battle {

class StatusNodeBase;

// The statuses of some nodes as icons that take turns in one place: a layout with the parts "buf", "icon" and
// "turn". What counts as an icon is up to the kinds below.
class StatusIconUpdater : public engine::Ref {
public:
    using UILayer = Drelm::Framework::UI::UILayer;

    explicit StatusIconUpdater(std::vector<NodeBase*> nodes);
    ~StatusIconUpdater() override;

    std::vector<NodeBase*> nodes;  // whose statuses; they live longer
    void setIconUILayer(UILayer* layer);
    void updateStatus();  // when they have changed
    void startAnimation();

    static bool isOfBoard(StatusNodeBase& status);  // the board tells of it

protected:
    struct Icon {
        std::string frame, background;
        int turns = -1;  // left; below 0: without end
    };
    virtual std::vector<Icon> collect() = 0;

private:
    void letGo();

    engine::RefPtr<UILayer> iconLayer;
    std::vector<Icon> icons;
    std::size_t index = 0;  // the next
};

// What skills have put on a unit, the field's statuses included. Those that only shape the board are shown
// there.
class SkillIconUpdater : public StatusIconUpdater {
public:
    using StatusIconUpdater::StatusIconUpdater;

protected:
    std::vector<Icon> collect() override;
};

// The abilities that count now, unless a status stands in for one.
class AbilityIconUpdater : public StatusIconUpdater {
public:
    using StatusIconUpdater::StatusIconUpdater;

protected:
    std::vector<Icon> collect() override;
};

}  // namespace Battle
