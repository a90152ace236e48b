#pragma once

#include "platform/engine/base/Geometry.h"
#include "platform/engine/base/Ref.h"
#include "platform/engine/base/RefPtr.h"

#include <map>
#include <string>

namespace engine {

// The names that every shader file finds. Vertices come in the target's points, colours as the blend function
// wants them (premultiplied for the usual one), texture coordinates from the upper left corner.
//
//     attribute vec4 a_position;   attribute vec2 a_texCoord;   attribute vec4 a_color;
//     uniform mat4 u_matrix;       uniform sampler2D u_texture;
namespace shader_names {
constexpr const char* position = "a_position";
constexpr const char* texCoord = "a_texCoord";
constexpr const char* color = "a_color";
constexpr const char* matrix = "u_matrix";
constexpr const char* texture = "u_texture";
}  // namespace shader_names

// A node's own values for its program's uniforms. They may be set before anything is drawn.
class UniformValues {
public:
    struct Entry {
        int components = 1;
        Vec2 value;
    };
    std::map<std::string, Entry> entries;
};

// A shader program, built from its two files when it is first drawn with. A build error is logged, and the
// node then draws with the default program.
class Program : public Ref {
public:
    static Program* createWithFiles(const std::string& vertexFile, const std::string& fragmentFile);

private:
    friend class GLPainter;

    std::string vertexFile, fragmentFile;
    unsigned glName = 0,
             glContext = 0;  // the name counts only in the context that made it; 0 there: a build error
};

class ShaderCache {
public:
    static ShaderCache* getInstance();
    Program* getProgram(const std::string& key) const;  // null when unknown
    void addProgram(Program* program, const std::string& key);

private:
    ShaderCache() = default;

    std::map<std::string, RefPtr<Program>> programs;
};

}  // namespace engine
