#pragma once

#include "Classes/View/Dialog/BossRewardDialogLayer.h"

class TotalWarCollectModel;

// What a won battle of the total war has brought, and for what. A new rank is told a moment later.
class TotalWarRewardDialogLayer : public BossRewardDialogLayer {
public:
    // Null without its layout. It leaves and comes back with the owner.
    static TotalWarRewardDialogLayer* showDialog(TotalWarCollectModel* collect, const Callback& callback,
                                                 const engine::Color4B& background, Node* owner);
    bool init(TotalWarCollectModel* collect, const engine::Color4B& background, const Callback& callback);

    static Node* createContents(TotalWarCollectModel* collect);
};
