#include "server/Members.h"

#include <sstream>

namespace world {

std::vector<std::string> members::split(const std::string& names) {
    std::vector<std::string> list;
    std::istringstream stream(names);
    for (std::string name; std::getline(stream >> std::ws, name, ',');) list.push_back(name);
    return list;
}

}  // namespace world
