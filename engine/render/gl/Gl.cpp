#include "engine/render/gl/Gl.h"
#include <stdexcept>
#include <string>

namespace engine {

static GLuint CompileShader(GLenum kind, const char* source) {
    GLuint shader = glCreateShader(kind);
    glShaderSource(shader, 1, &source, nullptr);
    glCompileShader(shader);
    GLint good = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &good);
    if (!good) {
        char text[1000] = "";
        glGetShaderInfoLog(shader, sizeof text, nullptr, text);
        throw std::runtime_error(std::string("A shader does not compile: ") + text);
    }
    return shader;
}

GLuint CompileShaders(const char* vertex, const char* fragment) {
    GLuint program = glCreateProgram();
    GLuint shaders[] = {CompileShader(GL_VERTEX_SHADER, vertex), CompileShader(GL_FRAGMENT_SHADER, fragment)};
    for (GLuint shader : shaders) {
        glAttachShader(program, shader);
        glDeleteShader(shader);
    }
    glBindAttribLocation(program, PlaceAttribute, "place");
    glBindAttribLocation(program, TextureAttribute, "corner");
    glBindAttribLocation(program, TintAttribute, "tint");
    glBindAttribLocation(program, EffectAttribute, "effect");
    glLinkProgram(program);
    GLint good = 0;
    glGetProgramiv(program, GL_LINK_STATUS, &good);
    if (!good) {
        char text[1000] = "";
        glGetProgramInfoLog(program, sizeof text, nullptr, text);
        throw std::runtime_error(std::string("Shaders do not link: ") + text);
    }
    return program;
}

}
