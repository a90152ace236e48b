#pragma once

// The game's own shader programs, by the keys under which the engine's shader cache keeps them:
// "shader_glayscale", "shader_flat", "shader_whiteout" and "shader_spiral".
class CustomShaders {
public:
    // Adds those that the cache lacks.
    static bool entryShaderCache();
};
