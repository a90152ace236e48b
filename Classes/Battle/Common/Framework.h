// The battle framework's everyday names, for code in the namespace Battle. Declarations only: include
// libs/framework/Battle/... for what you use of a class.
#pragma once

namespace Drelm::Framework::Battle {
class DefaultManager;
class Director;
class IParameter;
class IStateDelegate;
class Message;
class State;
template <class T>
class Parameter;
namespace Model {
class Model;
}
namespace Node {
class NodeBase;
}
}  // namespace Drelm::Framework::Battle

namespace Battle {
using Drelm::Framework::Battle::DefaultManager;
using Drelm::Framework::Battle::Director;
using Drelm::Framework::Battle::IParameter;
using Drelm::Framework::Battle::IStateDelegate;
using Drelm::Framework::Battle::Message;
using Drelm::Framework::Battle::Parameter;
using Drelm::Framework::Battle::State;
using Drelm::Framework::Battle::Model::Model;
using Drelm::Framework::Battle::Node::NodeBase;
}  // namespace Battle
