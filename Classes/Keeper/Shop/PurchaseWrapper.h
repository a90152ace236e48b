#pragma once

#include "Classes/models/Shop/PurchaseModel.h"
#include "libs/Quorvane/Network/Fields.h"

namespace Quorvane::Internal {

// Between the game's products and the platform's store.
class PurchaseWrapper {
public:
    // A product as answers describe it. Any thread.
    static PurchaseModel* toPurchaseModel(const Fields& record);
};

}  // namespace Quorvane::Internal
