#pragma once

#include "platform/engine/base/Make.h"
#include "platform/engine/layout/NodeLoader.h"

namespace Drelm::Framework::CCBI {

// Makes the nodes of a class of the game's own; the base loader sets their properties.
template <class Base, class Made>
class LoaderFor : public Base {
public:
    engine::Node* makeNode(engine::Node*, engine::LayoutReader*) override { return engine::make<Made>(); }
};

// The same for classes whose `create` does more: it may choose another class.
template <class Base, class Made>
class CreatingLoaderFor : public Base {
public:
    engine::Node* makeNode(engine::Node*, engine::LayoutReader*) override { return Made::create(); }
};

}  // namespace Drelm::Framework::CCBI
