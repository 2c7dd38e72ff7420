/*
 * Builds GL programs from a fixed vertex part and a given fragment part, and feeds them their
 * uniforms. Creating a shader and setting values touch no GL; build() compiles at the first need
 * and once more for each new context. The values live in a shared map that is copied before a
 * change whenever somebody else holds it. So apply() can tell by the pointer alone whether the
 * program already has them.
 */
#include "engine/Shader.h"

#include <GLES2/gl2.h>

#include "engine/Log.h"
#include "engine/Renderer.h"

namespace engine {

namespace {

// Points arrive mapped to the screen already.
const char* const kVertexSource = R"(
attribute vec2 a_position;
attribute vec2 a_texCoord;
attribute vec4 a_color;
varying vec2 v_texCoord;
varying vec4 v_color;
void main() {
    v_texCoord = a_texCoord;
    v_color = a_color;
    gl_Position = vec4(a_position, 0.0, 1.0);
}
)";

// GLSL ES gives fragment floats no default precision, and highp is optional there, so one is
// chosen by the macro. The #line at the end starts the count over, so that messages speak of lines
// in the game's source.
const char* const kFragmentHead = R"(
#ifdef GL_FRAGMENT_PRECISION_HIGH
precision highp float;
#else
precision mediump float;
#endif
varying vec2 v_texCoord;
varying vec4 v_color;
uniform sampler2D u_texture;
#line 1
)";

const char* const kNormalSource = R"(
void main() { gl_FragColor = texture2D(u_texture, v_texCoord) * v_color; }
)";

// The weights add up to 1: white stays white, pure red becomes 0.299, and a premultiplied colour
// never exceeds its alpha.
const char* const kGreySource = R"(
void main() {
    vec4 color = texture2D(u_texture, v_texCoord) * v_color;
    gl_FragColor = vec4(vec3(dot(color.rgb, vec3(0.299, 0.587, 0.114))), color.a);
}
)";

// The declarations of the head may stand in the game's source too.
std::string withoutDeclarations(std::string source) {
    // Declaring a name twice in one scope is an error in GLSL, so the game's copy is cut. Only
    // this exact spelling is found. The line break stays, which keeps the line numbers right.
    for (const char* line : {"varying vec2 v_texCoord;", "varying vec4 v_color;", "uniform sampler2D u_texture;"}) {
        const size_t at = source.find(line);
        if (at != std::string::npos) source.erase(at, strlen(line));
    }
    return source;
}

// Gives 0 on failure, which GL never uses as the name of a shader.
unsigned compile(unsigned kind, const std::string& source) {
    const unsigned shader = glCreateShader(kind);
    const char* text = source.c_str();
    glShaderSource(shader, 1, &text, nullptr);
    glCompileShader(shader);
    int compiled = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &compiled);
    if (compiled) return shader;
    // Starts empty, so the log line has a proper string even if the driver writes nothing.
    char message[512] = "";
    glGetShaderInfoLog(shader, sizeof(message), nullptr, message);
    log("A shader does not compile: %s", message);
    glDeleteShader(shader);
    return 0;
}

unsigned link(unsigned vertexPart, unsigned fragmentPart) {
    const unsigned program = glCreateProgram();
    glAttachShader(program, vertexPart);
    glAttachShader(program, fragmentPart);
    // Bindings count only when made before the link. They give each program built here the same
    // three slots.
    glBindAttribLocation(program, 0, "a_position");
    glBindAttribLocation(program, 1, "a_texCoord");
    glBindAttribLocation(program, 2, "a_color");
    glLinkProgram(program);
    int linked = 0;
    glGetProgramiv(program, GL_LINK_STATUS, &linked);
    if (linked) return program;
    log("A shader does not link");
    glDeleteProgram(program);
    return 0;
}

} // namespace

// Compiles nothing yet, so it needs no context. The result is autoreleased: whoever keeps it must
// retain it.
Shader* Shader::create(const std::string& fragmentSource) {
    Shader* shader = new Shader();
    shader->autorelease();
    shader->fragmentSource = fragmentSource;
    return shader;
}

Shader* Shader::grey() {
    static Shader* const shader = [] {
        Shader* made = create(kGreySource);
        // The static pointer outlives the autorelease pool, so it needs a reference of its own.
        made->retain();
        return made;
    }();
    return shader;
}

Shader* Shader::normal() {
    static Shader* const shader = [] {
        Shader* made = create(kNormalSource);
        made->retain();
        return made;
    }();
    return shader;
}

Shader::~Shader() {
    // A program of a lost context is gone with it, and its number may by now name another one in
    // the new context.
    if (program && context == Renderer::context) glDeleteProgram(program);
}

void Shader::setUniform(const std::string& name, float value) { set(name, {1, value, 0, 0, 0}); }
void Shader::setUniform(const std::string& name, const Vec2& value) { set(name, {2, value.x, value.y, 0, 0}); }
void Shader::setUniform(const std::string& name, float x, float y, float z, float w) { set(name, {4, x, y, z, w}); }

void Shader::set(const std::string& name, const std::array<float, 5>& value) {
    const auto found = uniforms->find(name);
    // An equal value leaves the map untouched, so the next apply() has nothing to send.
    if (found != uniforms->end() && found->second == value) return;
    // Waiting draws may share the map, and so does `applied` after an upload. Copying first keeps
    // their values as they were, and gives apply() a new pointer to notice.
    if (uniforms.use_count() > 1) uniforms = std::make_shared<Uniforms>(*uniforms);
    (*uniforms)[name] = value;
}

bool Shader::isValid() {
    build();
    return program != 0;
}

void Shader::build() {
    if (context == Renderer::context) return;
    // Noted before compiling, so a source that fails is not tried again until the context changes.
    // The former program is not deleted, as it belonged to the former context.
    context = Renderer::context;
    applied = nullptr;
    program = 0;
    const unsigned vertexPart = compile(GL_VERTEX_SHADER, kVertexSource);
    const unsigned fragmentPart = compile(GL_FRAGMENT_SHADER, kFragmentHead + withoutDeclarations(fragmentSource));
    if (vertexPart && fragmentPart) program = link(vertexPart, fragmentPart);
    // A linked program keeps its attached parts alive; they are only marked here and go when it
    // does.
    if (vertexPart) glDeleteShader(vertexPart);
    if (fragmentPart) glDeleteShader(fragmentPart);
}

// The program is in use.
void Shader::apply(const std::shared_ptr<const Uniforms>& values) {
    if (applied == values) return;
    applied = values;
    // A name the program does not use gets location -1, which glUniform calls ignore.
    for (const auto& [name, value] : *values) {
        const int at = glGetUniformLocation(program, name.c_str());
        if (value[0] == 1)
            glUniform1f(at, value[1]);
        else if (value[0] == 2)
            glUniform2f(at, value[1], value[2]);
        else
            glUniform4f(at, value[1], value[2], value[3], value[4]);
    }
}

} // namespace engine
