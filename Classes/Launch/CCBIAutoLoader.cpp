#include "Classes/Launch/CCBIAutoLoader.h"

namespace Drelm::Framework::CCBI {

void CCBIAutoLoader::Init() {}

}  // namespace Drelm::Framework::CCBI
