#pragma once

#include "platform/engine/layout/LayoutReader.h"
#include "platform/engine/layout/NodeLoader.h"

namespace Drelm::Framework::CCBI {

// Reads layouts whose timelines play the game's sounds.
class CCBIReader : public engine::LayoutReader {
public:
    explicit CCBIReader(engine::LoaderTable* table, engine::LayoutMemberAssigner* assigner = nullptr,
                        engine::LayoutSelectorResolver* resolver = nullptr,
                        engine::LayoutNodeListener* listener = nullptr);
    explicit CCBIReader(engine::LayoutReader* parent);
    CCBIReader();

private:
    void setup();
};

// Embeds one layout file in another. The file may have been downloaded.
class CCBIFileLoader : public engine::LayoutFileLoader {
public:
    engine::Node* readLayout(engine::Node* node, engine::Node* parent, const std::string& property,
                             const std::string& file, engine::LayoutReader* reader) override;
};

}  // namespace Drelm::Framework::CCBI
