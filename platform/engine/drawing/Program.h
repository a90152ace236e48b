#pragma once

#include "platform/engine/base/Geometry.h"
#include "platform/engine/base/Ref.h"

#include <map>
#include <string>

namespace engine {

// A node's own values for its program's uniforms. They may be set before anything is drawn.
class UniformValues {
public:
    struct Entry {
        int components = 1;
        Vec2 value;
    };
    std::map<std::string, Entry> entries;
};

// A shader program, built from its two files when it is first drawn with. A build error is logged, and the node
// then draws with the default program.
class Program : public Ref {
public:
    static Program* createWithFiles(const std::string& vertexFile, const std::string& fragmentFile);

    const std::string& getVertexFile() const { return vertexFile; }
    const std::string& getFragmentFile() const { return fragmentFile; }

private:
    friend class Renderer;

    std::string vertexFile, fragmentFile;
    unsigned glName = 0;
    bool failed = false;
};

class ShaderCache {
public:
    static ShaderCache* getInstance();
    Program* getProgram(const std::string& key) const;  // null when unknown
    void addProgram(Program* program, const std::string& key);
};

}  // namespace engine
