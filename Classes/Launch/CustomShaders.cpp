/*
 * Builds the game's shader programs from their files and puts them into the engine's shader cache,
 * each under its own key.
 */
#include "Classes/Launch/CustomShaders.h"

#include "platform/engine/drawing/Program.h"

using engine::Program;
using engine::ShaderCache;

namespace {

struct Entry {
    const char* key;
    const char* vertexFile;
    const char* fragmentFile;
};

// shader_flat and shader_whiteout share the vertex file whiteAdd.vsh and differ in the fragment
// file.
constexpr Entry kEntries[] = {
    {"shader_glayscale", "shaders/glayscale.vsh", "shaders/glayscale.fsh"},
    {"shader_flat", "shaders/whiteAdd.vsh", "shaders/flat.fsh"},
    {"shader_whiteout", "shaders/whiteAdd.vsh", "shaders/whiteAdd.fsh"},
    {"shader_spiral", "shaders/spiral.vsh", "shaders/spiral.fsh"},
};

}  // namespace

bool CustomShaders::entryShaderCache() {
    ShaderCache* cache = ShaderCache::getInstance();
    for (const Entry& entry : kEntries) {
        // A key already present is left alone, so a second call builds nothing twice.
        if (cache->getProgram(entry.key)) continue;
        cache->addProgram(Program::createWithFiles(entry.vertexFile, entry.fragmentFile), entry.key);
    }
    return true;
}
