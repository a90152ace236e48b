/*
 * Paints batches of quads through OpenGL ES 2 and looks after the targets, textures and programs
 * this takes. The constructor sets up what later calls rely on: the index buffer, the four vertex
 * arrays, the built-in programs, and isSoftware, which decides the byte order of textures. draw
 * sets its other state anew for each batch, so clearing, reading or uploading in between needs no
 * restoring. Targets go round: takeTarget hands one out cleared, addStencil equips it, and
 * giveBack keeps it for the next taker of the same size. The GL calls need a current context.
 */
#include "platform/engine/drawing/GLPainter.h"

#include "platform/engine/base/Files.h"
#include "platform/engine/base/Log.h"

#include <GLES2/gl2.h>
#include <GLES2/gl2ext.h>

#include <cstddef>
#include <cstring>

namespace engine {

namespace {

// The painter made last; null before the first one and once that last one is destroyed.
GLPainter* currentPainter = nullptr;

// 16384 quads of 4 vertices make 65536, so the highest index is 65535, the largest a GLushort
// holds.
constexpr std::size_t kQuadsPerCall = 16384;  // as many as 16-bit indices reach
constexpr std::size_t kMostSpareTargets = 16;

// The same slots for each program: build binds the names to them, so the constructor can enable
// the arrays once and drawVertices need not ask the program.
enum Attribute : GLuint { kPosition, kTexCoord, kColor, kTexLimits };

// Shared by the built-in picture, colour and stencil programs; a Program brings its own vertex
// shader from a file.
const char* const kVertexShader = R"(
attribute vec4 a_position;
attribute vec2 a_texCoord;
attribute vec4 a_color;
attribute vec4 a_texLimits;
uniform mat4 u_matrix;
varying vec4 v_color;
varying vec2 v_texCoord;
varying vec4 v_texLimits;
void main() {
    gl_Position = u_matrix * a_position;
    v_texCoord = a_texCoord;
    v_color = a_color;
    v_texLimits = a_texLimits;
}
)";

// Put before the built-in fragment shaders, because OpenGL ES gives floats no default precision
// there.
const char* const kPrecision = R"(
#ifdef GL_FRAGMENT_PRECISION_HIGH
precision highp float;
#else
precision mediump float;
#endif
)";

// Built with and without the lines that few pictures need. Without "highp" the texels would have 16 bits, and
// with the colour behind the coordinate the two would share a vector: Mesa's software renderer has a quicker
// way for upright quads, but for neither of these.
const char* const kPictureShader = R"(
uniform highp sampler2D u_texture;
varying vec4 v_color;
varying vec2 v_texCoord;
varying vec4 v_texLimits;
void main() {
    vec2 place = v_texCoord;
#ifdef LIMITED
    place = clamp(place, v_texLimits.xy, v_texLimits.zw);
#endif
    gl_FragColor = texture2D(u_texture, place);
#ifdef TINTED
    gl_FragColor *= v_color;
#endif
}
)";

const char* const kColorShader = R"(
varying vec4 v_color;
void main() {
    gl_FragColor = v_color;
}
)";

// The picture's own alpha counts: a stencil keeps its shape whatever its node's opacity is.
const char* const kStencilShader = R"(
uniform sampler2D u_texture;
uniform float u_alpha;
varying vec2 v_texCoord;
varying vec4 v_texLimits;
void main() {
    if (texture2D(u_texture, clamp(v_texCoord, v_texLimits.xy, v_texLimits.zw)).a <= u_alpha) discard;
    gl_FragColor = vec4(1.0);
}
)";

// Gives 0 after a logged error; otherwise the caller has to delete the shader.
GLuint compile(GLenum kind, const std::string& source, const std::string& what) {
    GLuint shader = glCreateShader(kind);
    const char* text = source.c_str();
    glShaderSource(shader, 1, &text, nullptr);
    glCompileShader(shader);
    GLint good = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &good);
    if (good) return shader;
    char message[1024] = "";
    glGetShaderInfoLog(shader, sizeof message, nullptr, message);
    log(LogPriority::error, "Program", "%s does not compile: %s", what.c_str(), message);
    glDeleteShader(shader);
    return 0;
}

// 0 after a logged error.
GLuint build(const std::string& vertexSource, const std::string& vertexName,
             const std::string& fragmentSource, const std::string& fragmentName) {
    // After a failed vertex shader the fragment shader isn't tried, and glDeleteShader ignores the
    // 0.
    GLuint vertex = compile(GL_VERTEX_SHADER, vertexSource, vertexName);
    GLuint fragment = vertex ? compile(GL_FRAGMENT_SHADER, fragmentSource, fragmentName) : 0;
    if (!fragment) {
        glDeleteShader(vertex);
        return 0;
    }
    GLuint program = glCreateProgram();
    glAttachShader(program, vertex);
    glAttachShader(program, fragment);
    // Bound locations take effect at the next link, so these calls must come before glLinkProgram.
    glBindAttribLocation(program, kPosition, shader_names::position);
    glBindAttribLocation(program, kTexCoord, shader_names::texCoord);
    glBindAttribLocation(program, kColor, shader_names::color);
    glBindAttribLocation(program, kTexLimits, "a_texLimits");
    glLinkProgram(program);
    // Attached shaders are only marked here; they go when the program is deleted.
    glDeleteShader(vertex);
    glDeleteShader(fragment);
    GLint good = 0;
    glGetProgramiv(program, GL_LINK_STATUS, &good);
    if (good) return program;
    char message[1024] = "";
    glGetProgramInfoLog(program, sizeof message, nullptr, message);
    log(LogPriority::error, "Program", "%s and %s do not link: %s", vertexName.c_str(), fragmentName.c_str(),
        message);
    glDeleteProgram(program);
    return 0;
}

void setUniforms(GLuint program, const UniformValues& values) {
    for (const auto& [name, entry] : values.entries) {
        // The location is -1 for a name the program doesn't use, and such values are skipped.
        // glUniform writes to the program in use, so draw calls glUseProgram first.
        GLint location = glGetUniformLocation(program, name.c_str());
        if (location < 0) continue;
        if (entry.components == 1) {
            glUniform1f(location, entry.value.x);
        } else {
            glUniform2f(location, entry.value.x, entry.value.y);
        }
    }
}

// Blue before red, as screens have it, or the other way round.
std::vector<std::uint8_t> swapped(const std::uint8_t* pixels, std::size_t count) {
    // The count is in pixels: for 2 pixels, 8 bytes are copied, then bytes 0 and 2 and bytes 4 and
    // 6 change places. Green and alpha stay.
    std::vector<std::uint8_t> result(pixels, pixels + count * 4);
    for (std::size_t i = 0; i < result.size(); i += 4) std::swap(result[i], result[i + 2]);
    return result;
}

void applyClip(const GLPainter::Settings& settings) {
    if (settings.clipped) {
        // An empty clip rectangle lets nothing through, whereas settings that aren't clipped let
        // everything through.
        glEnable(GL_SCISSOR_TEST);
        glScissor(settings.clip.x, settings.clip.y, settings.clip.width, settings.clip.height);
    } else {
        glDisable(GL_SCISSOR_TEST);
    }
}

void applyStencil(const GLPainter::Settings& settings) {
    // Shapes that write the stencil must not show in the picture.
    GLboolean colors = settings.stencilWritten ? GL_FALSE : GL_TRUE;
    glColorMask(colors, colors, colors, colors);
    if (!settings.stencilTested && !settings.stencilWritten) {
        glDisable(GL_STENCIL_TEST);
        return;
    }
    glEnable(GL_STENCIL_TEST);
    glStencilMask(static_cast<GLuint>(settings.stencilWritten));
    // The comparison looks at the tested bits only, and the write reaches the written bits only,
    // so one reference serves both. With tested 1 and written 2 it is 3: where bit 1 is set, bit 2
    // gets set too. With stencilClears it is 1, and bit 2 becomes 0 there.
    int reference = settings.stencilTested | (settings.stencilClears ? 0 : settings.stencilWritten);
    glStencilFunc(GL_EQUAL, reference, static_cast<GLuint>(settings.stencilTested));
    glStencilOp(GL_KEEP, GL_KEEP, settings.stencilWritten ? GL_REPLACE : GL_KEEP);
}

void drawVertices(const std::vector<BatchVertex>& vertices) {
    // With no buffer bound, the pointers below are plain addresses inside the vector, read during
    // glDrawElements.
    glBindBuffer(GL_ARRAY_BUFFER, 0);
    constexpr GLsizei stride = sizeof(BatchVertex);
    // The pointers move on with each round, so the indices start from 0 again: 20000 quads go out
    // as 16384 and then 3616, the latter with 21696 indices.
    for (std::size_t first = 0, count = vertices.size() / 4; first < count; first += kQuadsPerCall) {
        const char* data = reinterpret_cast<const char*>(&vertices[first * 4]);
        glVertexAttribPointer(kPosition, 3, GL_FLOAT, GL_FALSE, stride,
                              data + offsetof(BatchVertex, position));
        glVertexAttribPointer(kTexCoord, 2, GL_FLOAT, GL_FALSE, stride, data + offsetof(BatchVertex, uv));
        glVertexAttribPointer(kColor, 4, GL_UNSIGNED_BYTE, GL_TRUE, stride,
                              data + offsetof(BatchVertex, color));
        // Four floats from uvLow on take in uvHigh as well, so the two must stay next to each
        // other in BatchVertex.
        glVertexAttribPointer(kTexLimits, 4, GL_FLOAT, GL_FALSE, stride, data + offsetof(BatchVertex, uvLow));
        auto indices = static_cast<GLsizei>(std::min(kQuadsPerCall, count - first) * 6);
        glDrawElements(GL_TRIANGLES, indices, GL_UNSIGNED_SHORT, nullptr);
    }
}

void attachStencil(const GLTarget& target, GLuint stencil) {
    glBindFramebuffer(GL_FRAMEBUFFER, target.framebuffer);
    // One packed renderbuffer serves both points, as OpenGL ES 2 has no combined one. A stencil of
    // 0 detaches it.
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, stencil);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_STENCIL_ATTACHMENT, GL_RENDERBUFFER, stencil);
}

}  // namespace

GLPainter::GLPainter() {
    static unsigned contexts = 0;
    // Each painter gets a new number, from 1 on, by which programFor tells its own program names
    // from those of an earlier painter.
    context = ++contexts;
    currentPainter = this;

    std::vector<GLushort> indices;
    indices.reserve(kQuadsPerCall * 6);
    for (std::size_t quad = 0; quad < kQuadsPerCall; ++quad) {
        // Two triangles that share the edge from lower right to upper left; quad 1 gets 4, 5, 6,
        // 6, 5, 7. The buffer stays bound for drawVertices, which passes only an offset of 0.
        for (std::size_t corner : {0, 1, 2, 2, 1, 3})
            indices.push_back(static_cast<GLushort>(quad * 4 + corner));
    }
    glGenBuffers(1, &indexBuffer);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indices.size() * sizeof(GLushort)),
                 indices.data(), GL_STATIC_DRAW);
    const char* renderer = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    const char* extensions = reinterpret_cast<const char*>(glGetString(GL_EXTENSIONS));
    // Must be settled before the first createTexture, which chooses the byte order by it.
    isSoftware = renderer && std::strstr(renderer, "llvmpipe") && extensions &&
                 std::strstr(extensions, "GL_EXT_texture_format_BGRA8888");
    const std::uint8_t pixel[4] = {255, 255, 255, 255};
    // draw binds this for a batch without a texture, so a shader that samples anyway reads opaque
    // white.
    white = createTexture(1, 1, pixel);
    for (bool limited : {false, true}) {
        for (bool tinted : {false, true}) {
            // Four variants, so that a picture pays only for the clamping and tinting it needs.
            // The defines must come before the shader text that tests them.
            std::string source = kPrecision;
            if (limited) source += "#define LIMITED\n";
            if (tinted) source += "#define TINTED\n";
            pictureProgram[limited][tinted] =
                build(kVertexShader, "default", source + kPictureShader, "default");
        }
    }
    colorProgram = build(kVertexShader, "color", std::string(kPrecision) + kColorShader, "color");
    stencilProgram = build(kVertexShader, "stencil", std::string(kPrecision) + kStencilShader, "stencil");
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    glEnable(GL_BLEND);
    glEnableVertexAttribArray(kPosition);
    glEnableVertexAttribArray(kTexCoord);
    glEnableVertexAttribArray(kColor);
    glEnableVertexAttribArray(kTexLimits);
}

GLPainter::~GLPainter() {
    // A newer painter may already have taken the place, and must keep it.
    if (currentPainter == this) currentPainter = nullptr;
}

GLPainter* GLPainter::current() {
    return currentPainter;
}

unsigned GLPainter::programFor(Program& program) const {
    if (program.glContext != context) {
        // Noted before the result is known: a program that fails to build keeps its 0 and isn't
        // compiled and logged again at each draw. A new painter has another number and so builds
        // afresh.
        program.glContext = context;
        program.glName = build(Files::readText(program.vertexFile), program.vertexFile,
                               Files::readText(program.fragmentFile), program.fragmentFile);
    }
    return program.glName;
}

// The program is chosen in this order: the stencil program while a stencil is written, then the
// batch's own, then a built-in one, which also steps in where the batch's own didn't build. A
// batch whose texture has no GL name is left out.
void GLPainter::draw(const Settings& settings, const Batch& batch) {
    GLuint texture = batch.texture ? batch.texture->getGLName() : white;
    if (!texture) return;
    const bool isSlow = batch.isTurned || (!batch.isSolid && batch.blend != BlendFunc::premultiplied);
    // On the software renderer, quick and slow batches are handed over apart: the commands so far
    // are flushed whenever the kind changes.
    if (isSoftware && isSlow != drewSlowly) glFlush();
    drewSlowly = isSlow;
    glBindFramebuffer(GL_FRAMEBUFFER, settings.framebuffer);
    glViewport(settings.viewport.x, settings.viewport.y, settings.viewport.width, settings.viewport.height);
    applyClip(settings);
    applyStencil(settings);
    if (batch.isSolid) {
        glDisable(GL_BLEND);
    } else {
        glEnable(GL_BLEND);
        glBlendFunc(batch.blend.src, batch.blend.dst);
    }
    glBindTexture(GL_TEXTURE_2D, texture);
    // The filter belongs to the texture, not to the draw call, so it is set each time: another
    // batch may have read the same texture the other way. A batch with its own program gets linear
    // reading whatever its quads need.
    const bool isBlended = batch.reading != Batch::Reading::texels || batch.program;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, isBlended ? GL_LINEAR : GL_NEAREST);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, isBlended ? GL_LINEAR : GL_NEAREST);

    GLuint program = batch.program ? programFor(*batch.program) : 0;
    const bool isOwn = program != 0;
    // This overrides even the batch's own program, so that the stencil's shape depends on the
    // texture's alpha alone.
    if (settings.stencilWritten) {
        program = stencilProgram;
    } else if (!program) {
        const bool isLimited = batch.reading == Batch::Reading::limited;
        program = batch.texture ? pictureProgram[isLimited][batch.isTinted] : colorProgram;
    }
    glUseProgram(program);
    glUniformMatrix4fv(glGetUniformLocation(program, shader_names::matrix), 1, GL_FALSE,
                       settings.projection.m.data());
    if (program == stencilProgram) {
        glUniform1f(glGetUniformLocation(program, "u_alpha"), settings.stencilAlpha);
    } else if (batch.uniforms && isOwn) {
        // The values are meant for the batch's own program; a built-in one that steps in doesn't
        // get them.
        setUniforms(program, *batch.uniforms);
    }

    drawVertices(batch.vertices);
}

// Copies a finished frame to framebuffer 0 without blending, using the plainest picture program,
// which ignores the corners' colours and limits.
void GLPainter::show(const GLTarget& frame) const {
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    glViewport(0, 0, frame.width, frame.height);
    applyClip({});
    applyStencil({});
    glDisable(GL_BLEND);
    glBindTexture(GL_TEXTURE_2D, frame.texture);
    glUseProgram(pictureProgram[false][false]);
    glUniformMatrix4fv(glGetUniformLocation(pictureProgram[false][false], shader_names::matrix), 1, GL_FALSE,
                       Mat4::identity.m.data());
    std::vector<BatchVertex> corners(4);
    for (std::size_t i = 0; i < 4; ++i) {
        // Corner 0 has uv (0, 0) and lands at (-1, -1), corner 3 has uv (1, 1) and lands at (1,
        // 1). With the identity matrix the quad fills the whole viewport.
        corners[i].uv = Vec2(i % 2 ? 1 : 0, i / 2 ? 1 : 0);
        corners[i].position = {corners[i].uv.x * 2 - 1, corners[i].uv.y * 2 - 1, 0};
    }
    drawVertices(corners);
}

void GLPainter::clear(unsigned framebuffer, const Color4F& color) {
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
    // glClear obeys the scissor and the colour mask, and the last draw may have left either of
    // them closed.
    glDisable(GL_SCISSOR_TEST);
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    glClearColor(color.r, color.g, color.b, color.a);
    glClear(GL_COLOR_BUFFER_BIT);
}

void GLPainter::clearStencilBit(const Settings& settings, int bit, bool set) {
    glBindFramebuffer(GL_FRAMEBUFFER, settings.framebuffer);
    applyClip(settings);
    // The mask confines the clear to this bit, so 0xff sets just the one and the other bits keep
    // their values. The clip confines it to the rectangle in the settings.
    glStencilMask(static_cast<GLuint>(bit));
    glClearStencil(set ? 0xff : 0);
    glClear(GL_STENCIL_BUFFER_BIT);
}

GLTarget GLPainter::takeTarget(int width, int height) {
    GLTarget target;
    for (auto candidate = spare.begin(); candidate != spare.end(); ++candidate) {
        // Only an exact match in size will do. It leaves the spare list, so no two takers share a
        // target.
        if (candidate->width != width || candidate->height != height) continue;
        target = *candidate;
        spare.erase(candidate);
        break;
    }
    if (!target.texture) {
        target.width = width;
        target.height = height;
        target.texture = createTexture(width, height, nullptr);
        glGenFramebuffers(1, &target.framebuffer);
        glBindFramebuffer(GL_FRAMEBUFFER, target.framebuffer);
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, target.texture, 0);
    }
    // A new texture has undefined content and a reused one its old picture. Only the colour is
    // cleared; a reused target's stencil keeps its bits.
    clear(target.framebuffer, {});
    return target;
}

void GLPainter::giveBack(const GLTarget& target) {
    spare.push_back(target);
    // The new one is already counted, so the 17th spare target pushes out the one that has waited
    // longest.
    if (spare.size() <= kMostSpareTargets) return;
    const GLTarget& oldest = spare.front();
    glDeleteFramebuffers(1, &oldest.framebuffer);
    // A target that never had a stencil has 0 here, which GL ignores.
    glDeleteRenderbuffers(1, &oldest.stencil);
    glDeleteTextures(1, &oldest.texture);
    spare.erase(spare.begin());
}

void GLPainter::addStencil(GLTarget& target) {
    if (target.hasStencil) return;
    // After removeStencil the renderbuffer is still there, and attaching it again is enough.
    if (!target.stencil) {
        glGenRenderbuffers(1, &target.stencil);
        glBindRenderbuffer(GL_RENDERBUFFER, target.stencil);
        glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH24_STENCIL8_OES, target.width, target.height);
    }
    attachStencil(target, target.stencil);
    target.hasStencil = true;
}

void GLPainter::removeStencil(GLTarget& target) const {
    // Detaches on the software renderer only. Elsewhere the stencil stays attached and hasStencil
    // stays true, so the next addStencil returns at once.
    if (!target.hasStencil || !isSoftware) return;
    attachStencil(target, 0);
    target.hasStencil = false;
}

std::vector<std::uint8_t> GLPainter::readPixels(unsigned framebuffer, const PixelRect& area) {
    // Four bytes a pixel in RGBA order, even where textures are stored as BGRA, with the lowest
    // row first. The area must lie within the framebuffer, as GL leaves pixels outside it
    // undefined.
    std::vector<std::uint8_t> pixels(std::size_t(area.width) * std::size_t(area.height) * 4);
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    glReadPixels(area.x, area.y, area.width, area.height, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
    return pixels;
}

unsigned GLPainter::createTexture(int width, int height, const std::uint8_t* pixels) const {
    GLuint name = 0;
    glGenTextures(1, &name);
    glBindTexture(GL_TEXTURE_2D, name);
    // Clamped, linear and without smaller copies: the only kind that OpenGL ES 2 has for every size.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    // The BGRA extension wants the same name as internal format and as format, hence the one
    // constant for both. Null pixels only reserve the memory, as takeTarget needs it.
    const GLenum format = isSoftware ? GL_BGRA_EXT : GL_RGBA;
    std::vector<std::uint8_t> other;
    if (isSoftware && pixels) other = swapped(pixels, std::size_t(width) * std::size_t(height));
    glTexImage2D(GL_TEXTURE_2D, 0, static_cast<GLint>(format), width, height, 0, format, GL_UNSIGNED_BYTE,
                 other.empty() ? pixels : other.data());
    return name;
}

void GLPainter::updateRows(unsigned texture, int width, int firstRow, int rows,
                           const std::uint8_t* pixels) const {
    // The pixels start with the first row to be replaced, not with the picture's top row, and must
    // not be null. The format has to be the one createTexture chose, so both go by isSoftware.
    glBindTexture(GL_TEXTURE_2D, texture);
    std::vector<std::uint8_t> other;
    if (isSoftware) other = swapped(pixels, std::size_t(width) * std::size_t(rows));
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, firstRow, width, rows, isSoftware ? GL_BGRA_EXT : GL_RGBA,
                    GL_UNSIGNED_BYTE, other.empty() ? pixels : other.data());
}

void GLPainter::deleteTexture(unsigned texture) {
    glDeleteTextures(1, &texture);
}

}  // namespace engine
