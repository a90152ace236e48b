#pragma once

#include "Classes/models/TotalWar/TotalWarTeamModel.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/node/Node.h"

namespace Drelm::Framework::UI {
class UILayer;
}

// A team in a row: its number and its main units. Layouts know it by the name of its class.
class TotalWarCorpsMemberItem : public Node {
public:
    static TotalWarCorpsMemberItem* create() { return engine::make<TotalWarCorpsMemberItem>(); }
    bool init() override;

    void setUp(int teamIndex, TotalWarTeamModel* team);

private:
    Drelm::Framework::UI::UILayer* layout = nullptr;
};
