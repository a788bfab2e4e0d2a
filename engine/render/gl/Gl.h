#pragma once
#include <GLES3/gl3.h>

// The graphics device, for the files of this folder only. A context is current on the main thread from the
// moment the window exists; everything on the device is made when it is first needed.

namespace engine {

/// Attributes of a vertex in the order in which all shaders take them.
enum VertexAttribute : GLuint { PlaceAttribute, TextureAttribute, TintAttribute, EffectAttribute };

/// Throws std::runtime_error with the compiler's words.
GLuint CompileShaders(const char* vertex, const char* fragment);

}
