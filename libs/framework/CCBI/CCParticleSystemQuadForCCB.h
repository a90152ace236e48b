#pragma once

#include <map>
#include <string>

namespace Drelm::Framework::CCBI {

// The particle system of layout files.
class CCParticleSystemQuadForCCB {
public:
    // How many particles an emitter gets when effects are reduced, by the path of its property list; below 0:
    // as many as its file says.
    static std::map<std::string, int>& numberOfParticlesForPlists();
};

}  // namespace Drelm::Framework::CCBI
