#include "engine/render/gl/Shaders.h"
#include <string>
#include "engine/render/RenderTarget.h"
#include "engine/render/gl/Gl.h"

namespace engine {

// Mesa's software renderer reads inputs of medium precision as 0.
static const char* const vertexShader = R"(#version 300 es
in vec2 place;
in vec2 corner;
in vec4 tint;
in vec4 effect;
uniform vec2 size;
out vec2 at;
flat out vec4 color;                       // the same at all corners
out vec4 surface;
void main() {
    gl_Position = vec4(place * size, 0.0, 1.0);
    at = corner;
    color = tint * (65535.0 / 32767.0);
    surface = effect;
})";

static const char* const fragmentStart = R"(#version 300 es
precision highp float;
uniform sampler2D picture, below;
uniform vec2 pixel;                        // its share of the target
in vec2 at;
flat in vec4 color;
in vec4 surface;
out vec4 result;
void main() {
    vec4 texel = texture(picture, at);
)";

static const char* const fragments[] = {
    "result = texel * color;",

    // Texel and tint are multiplied by alpha already, so full brightness is the alpha of both.
    "result = texel * color; result.rgb = min(result.rgb, vec3(result.a));",

    // `surface`: height above the liquid's level, place across, and half the height of the surface seen as an
    // ellipse; a negative one shows only its front half.
    R"(result = texel * color;
    result.rgb = min(result.rgb, vec3(result.a));
    float half_ = abs(surface.z) * 4.0;
    vec2 inside = vec2(surface.y, surface.x / max(half_, 1e-4));
    bool onSurface = half_ > 1e-3 && dot(inside, inside) <= 1.0;
    if (surface.x > 0.0 && (!onSurface || surface.z < 0.0)) discard;
    if (onSurface) result.rgb = mix(result.rgb, vec3(result.a), 0.25);)",

    "if (texel.a <= surface.w) discard; result = texel;",

    // Light is kept at an eighth, so full light changes nothing.
    R"(vec4 old = texelFetch(below, ivec2(gl_FragCoord.xy), 0);
    result = vec4(min(old.rgb * texel.rgb * 8.0, vec3(1.0)), old.a);)",
};

// Sprite by sprite it looks as if it fell on the whole picture.
static const char* const lightFragment =
    "result.rgb = min(result.rgb * texture(below, gl_FragCoord.xy * pixel).rgb * 8.0, vec3(result.a));";

void UseProgram(Program program, Vec2 halfView, const RenderTarget* lit) {
    static struct {
        GLuint program;
        GLint size, pixel;
    } programs[2][std::size(fragments)] = {};
    auto& entry = programs[lit != nullptr][static_cast<int>(program)];
    if (!entry.program) {
        std::string fragment =
            std::string(fragmentStart) + fragments[static_cast<int>(program)] + (lit ? lightFragment : "") + "}";
        entry.program = CompileShaders(vertexShader, fragment.c_str());
        entry.size = glGetUniformLocation(entry.program, "size");
        entry.pixel = glGetUniformLocation(entry.program, "pixel");
        glUseProgram(entry.program);
        glUniform1i(glGetUniformLocation(entry.program, "below"), 1);
    }
    glUseProgram(entry.program);
    glUniform2f(entry.size, 1 / halfView.x, 1 / halfView.y);
    if (lit) glUniform2f(entry.pixel, 1.f / static_cast<float>(lit->Width()), 1.f / static_cast<float>(lit->Height()));
}

}
