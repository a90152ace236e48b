#pragma once

#include "platform/engine/base/Make.h"
#include "platform/engine/node/Node.h"

#include <functional>

class TotalWarCorpsModel;
namespace Drelm::Framework::UI {
class UILayer;
}

// A page of TotalWarCorpsSelectView: a corps with its teams and what it is worth.
class TotalWarCorpsSelectPanel : public Node {
public:
    static TotalWarCorpsSelectPanel* create(const std::function<void()>& edit) {
        return engine::make<TotalWarCorpsSelectPanel>(edit);
    }
    bool init(const std::function<void()>& edit);

    void setUp(TotalWarCorpsModel* corps);

private:
    Drelm::Framework::UI::UILayer* layout = nullptr;
};
