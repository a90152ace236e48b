#include "libs/framework/CCBI/CCParticleSystemQuadForCCB.h"

namespace Drelm::Framework::CCBI {

std::map<std::string, int>& CCParticleSystemQuadForCCB::numberOfParticlesForPlists() {
    static auto* numbers = new std::map<std::string, int>;
    return *numbers;
}

}  // namespace Drelm::Framework::CCBI
