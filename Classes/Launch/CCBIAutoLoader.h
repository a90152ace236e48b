#pragma once

namespace Drelm::Framework::CCBI {

// Makes the game's own node classes known to layout files.
class CCBIAutoLoader {
public:
    static void Init();
};

}  // namespace Drelm::Framework::CCBI
