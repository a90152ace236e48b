#pragma once

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Gift/GiftView.h"

// Which kinds of gifts to receive at once. What the player has chosen is offered again the next time.
class GiftView::CollectivelyReceiveDialogLayer : public DialogLayer {
public:
    using FilterInfo = GiftKeeper::CollectivelyReceiveFilterInfo;
    using GiftKind = GiftKeeper::GiftKind;

    static CollectivelyReceiveDialogLayer* showDialog(std::function<void(const FilterInfo&)> callback,
                                                      Node* parent = nullptr);
    virtual bool init(std::function<void(const FilterInfo&)> callback);
    void OnTouchEnded(Touch* touch, Node* node) override;

    static FilterInfo getLastChoice();  // all kinds at first
    static std::string getName(GiftKind kind);

private:
    void loadReceiveSetting();
    void saveReceiveSetting();

    Drelm::Framework::UI::UILayer* content = nullptr;
    FilterInfo filter;
    std::function<void(const FilterInfo&)> callback;
};
