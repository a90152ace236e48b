#pragma once

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Home/MyPageView.h"
#include "Classes/models/ItemStore/ItemStoreModel.h"

// Which traders leave soon. A row leads to its trader, and then nobody hears of an answer.
class MyPageView::RemindItemStoreDialogLayer : public DialogLayer {
public:
    using Stores = engine::Vector<ItemStoreModel*>;

    // Button1: to all traders. Null when its layout is missing.
    static RemindItemStoreDialogLayer* showDialog(const Stores& stores, const Callback& closed);
    void OnTouchEnded(Touch* touch, Node* node) override;

private:
    bool init(const Stores& given, const Callback& closed);
    Node* createList();

    Stores stores;
};
