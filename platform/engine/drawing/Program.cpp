/*
 * Keeps shader programs by key and creates them as a pair of file names, without touching GL.
 */
#include "platform/engine/drawing/Program.h"

namespace engine {

Program* Program::createWithFiles(const std::string& vertexFile, const std::string& fragmentFile) {
    Program* program = new Program;
    program->vertexFile = vertexFile;
    program->fragmentFile = fragmentFile;
    program->autorelease();
    return program;
}

ShaderCache* ShaderCache::getInstance() {
    static ShaderCache* instance = new ShaderCache;
    return instance;
}

Program* ShaderCache::getProgram(const std::string& key) const {
    auto found = programs.find(key);
    return found == programs.end() ? nullptr : found->second.get();
}

// Null is ignored; a key in use gets the new program, and getProgram returns that one from then
// on.
void ShaderCache::addProgram(Program* program, const std::string& key) {
    if (program) programs[key] = program;
}

}  // namespace engine
