// Loaded in front of a program's libraries, it ends the program at the first picture that shows something.
#include <GLES3/gl3.h>
#include <unistd.h>

struct SDL_Window;

extern "C" void SDL_GL_SwapWindow(SDL_Window*) {
    GLint view[4];
    glGetIntegerv(GL_VIEWPORT, view);
    unsigned char pixel[4] = {};
    glReadPixels(view[2] / 2, view[3] / 2, 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, pixel);
    if (pixel[0] || pixel[1] || pixel[2]) _exit(0);
}
