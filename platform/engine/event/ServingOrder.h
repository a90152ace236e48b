#pragma once

#include <unordered_map>
#include <vector>

namespace engine {

class Node;

// The given nodes' places from the topmost down, worked out from the tree as it stands: a node's children
// with z >= 0, the last drawn first, then the node, then its other children. Only branches that lead to one
// of the nodes are looked at. Separate trees follow each other in the order of the list.
std::unordered_map<const Node*, std::size_t> placesFromTheTop(const std::vector<const Node*>& nodes);

}  // namespace engine
