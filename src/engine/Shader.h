// How pixels get their colour.
#pragma once

#include <array>
#include <map>
#include <memory>
#include <string>

#include "engine/Ref.h"
#include "engine/Types.h"

namespace engine {

// A program of the game's own. The vertex part is the engine's; the fragment part
// reads `varying vec2 v_texCoord`, `varying vec4 v_color`, `uniform sampler2D u_texture`
// (both colours with premultiplied alpha) and writes gl_FragColor. Several nodes may
// share one and set its uniforms anew before each draws.
class Shader : public Ref {
public:
    static Shader* create(const std::string& fragmentSource);
    static Shader* grey();
    static Shader* normal();
    ~Shader() override;
    void setUniform(const std::string& name, float value);
    void setUniform(const std::string& name, const Vec2& value);
    void setUniform(const std::string& name, float x, float y, float z, float w);
    // False, after a log line, when the source does not compile.
    bool isValid();

private:
    friend class Renderer;
    using Uniforms = std::map<std::string, std::array<float, 5>>; // count, values
    void build();
    void set(const std::string& name, const std::array<float, 5>& value);
    void apply(const std::shared_ptr<const Uniforms>& values);

    std::string fragmentSource;
    // Draws that are still waiting keep the values they were given.
    std::shared_ptr<Uniforms> uniforms = std::make_shared<Uniforms>();
    std::shared_ptr<const Uniforms> applied;
    unsigned program = 0;
    unsigned context = 0; // the one it was built for
};

} // namespace engine
