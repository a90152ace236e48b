#pragma once

#include "Classes/Keeper/Shop/ShopKeeper.h"
#include "Classes/View/Dialog/DialogLayer.h"

#include <memory>

// The player has more units than the folder holds, and has to make room before anything else: strengthen or
// sell some, or expand the folder here. Without polygons it leads to the shop.
class FolderOverlimitDialogLayer : public DialogLayer, public ShopKeeper::Delegate {
public:
    // `replace`: the screen that the player chooses takes the place of the current one.
    static FolderOverlimitDialogLayer* showDialog(Node* parent, bool replace);
    static FolderOverlimitDialogLayer* getInstance();  // the open one, or null

    FolderOverlimitDialogLayer();
    ~FolderOverlimitDialogLayer() override;
    bool init();

    // The folder was expanded (0), or that failed with a code; -2: the player has thought better of it.
    FolderOverlimitDialogLayer* setFolderExpandedCallback(std::function<void(int code)> callback);
    // The player leaves for another screen.
    FolderOverlimitDialogLayer* setCloseCallback(std::function<void()> callback);

    void OnTouchEnded(Touch* touch, Node* node) override;
    void expandFolderSucceeded() override;
    void expandFolderFailed(int code) override;

private:
    void offerExpansion();
    void expand(int polygons);
    void tell(const std::string& message, int code);
    void endWith(int code);

    std::function<void(int)> expanded;
    std::function<void()> closed;
    RefPtr<ShopKeeper> keeper;
    std::shared_ptr<void> loading;
    bool replace = false;
};
