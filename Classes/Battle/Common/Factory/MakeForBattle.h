#pragma once

#include "Classes/Battle/Common/Factory/BattleFactory.h"
#include "Classes/Battle/Common/Factory/DebugCreator.h"
#include "platform/engine/base/Make.h"

namespace Battle {

// What the `create` of a scene or a layer of the battle does: a new T, or its debug variant while the debug
// creator is set; initialised, and in the release pool. Null when the initialisation fails.
//
//     static SoloBattleScene* create(BattleModel* model) { return makeForBattle<SoloBattleScene>(model); }
template <class T, class... Given>
T* makeForBattle(Given&&... given) {
    const bool isDebug = BattleFactory::getInstance()->getCreator().kind == BaseCreator::Debug;
    auto object = engine::RefPtr<T>::adopt(isDebug ? DebugCreator::createInstance<T>() : new T);
    return object->init(std::forward<Given>(given)...) ? engine::pooled(object) : nullptr;
}

}  // namespace Battle
