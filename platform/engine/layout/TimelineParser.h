#pragma once

#include <memory>
#include <string>
#include <vector>

namespace engine {

class Value;
struct LayoutNode;
struct LayoutTimelines;

// Reads the "timelines" of a layout whose nodes are already parsed, and numbers the nodes that they animate.
std::unique_ptr<const LayoutTimelines> parseTimelines(Value& value, LayoutNode& root,
                                                      std::vector<std::string>& slips);

}  // namespace engine
