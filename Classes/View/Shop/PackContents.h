#pragma once

#include "Classes/models/Shop/PurchaseModel.h"
#include "platform/engine/Names.h"

// What a product brings, the same things together: first the polygons, if it has some beside.
Vector<GiftItemModel*> giftsOf(const Quorvane::PurchaseModel& product);

// One of them with its count, around its middle. A long press tells what it is.
Node* createGift(GiftItemModel* gift);

// All of them, and what there is to say, in a place where they scroll.
void createPackDetail(Node* place, const Quorvane::PurchaseModel& product);
