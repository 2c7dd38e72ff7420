// How pixels get their colour.
#pragma once

#include <array>
#include <map>
#include <string>

#include "engine/Ref.h"
#include "engine/Types.h"

namespace engine {

// A program of the game's own. The vertex part is the engine's; the fragment part
// reads `varying vec2 v_texCoord`, `varying vec4 v_color`, `uniform sampler2D u_texture`
// (premultiplied alpha) and writes gl_FragColor.
class Shader : public Ref {
public:
    static Shader* create(const std::string& fragmentSource);
    static Shader* grey();
    static Shader* normal();
    ~Shader() override;
    void setUniform(const std::string& name, float value);
    void setUniform(const std::string& name, const Vec2& value);
    void setUniform(const std::string& name, float x, float y, float z, float w);
    bool isValid() const { return program != 0; }

private:
    friend class Renderer;
    void build();
    std::string fragmentSource;
    std::map<std::string, std::array<float, 5>> uniforms; // count, values
    unsigned program = 0;
    int projectionPlace = -1;
};

} // namespace engine
