#pragma once

#include "Classes/View/Dialog/BossRewardDialogLayer.h"

class RaidCollectModel;

// What a won raid has brought, and for what. If it has raised the finder's rank, that is told a moment later.
class RaidRewardDialogLayer : public BossRewardDialogLayer {
public:
    static RaidRewardDialogLayer* showDialog(RaidCollectModel* model, const Callback& callback,
                                             const engine::Color4B& color);
    bool init(RaidCollectModel* model, const engine::Color4B& color, const Callback& callback);

    static Node* createContents(RaidCollectModel* model);
};
