#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "Classes/debug/Menu/DebugLayer.h"
#include "platform/engine/base/Make.h"

#include <vector>

namespace Battle {

// Changes the values of the party's units.
//
// Stand-in: only the way back is there.
class PartyDebugLayer : public DebugLayer {
public:
    static PartyDebugLayer* create(const std::vector<Model*>& models) {
        return engine::make<PartyDebugLayer>();
    }
    void nodeSetting() override { setLabelButton("もどる", {245, 20}, 1); }
    void didTapButtonCallBack(Ref* sender, int tag) override { returnMainDebugLayer(); }
};

}  // namespace Battle
