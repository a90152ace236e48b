#include "Classes/Keeper/Traversal/TraversalKeeper.h"

#include "platform/engine/base/Make.h"

TraversalKeeper* TraversalKeeper::create(TraversalModel* event) {
    return engine::make<TraversalKeeper>(event);
}

bool TraversalKeeper::init(TraversalModel* given) {
    event = given;
    return true;
}
