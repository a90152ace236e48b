#pragma once

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Mission/MissionView.h"

// A mission with its reward. Its button receives that, or leads to where the mission is done.
class MissionView::MissionDetailDialog : public DialogLayer {
public:
    static constexpr engine::Color4B kVeil{255, 255, 255, 204};

    static MissionDetailDialog* showDialog(MissionKeeper* keeper, MissionModel* mission,
                                           const engine::Color4B& veil = kVeil);
    virtual bool init(MissionKeeper* keeper, MissionModel* mission, const engine::Color4B& veil);
    virtual void challenge(bool replace);

protected:
    void showButtons();

private:
    void closed(DialogLayerBase* dialog, ButtonID button);
    void receive();
    void showReward();
    void adjustSize();

    RefPtr<MissionKeeper> keeper;
    RefPtr<MissionModel> mission;
    Drelm::Framework::UI::UILayer* board = nullptr;
};
