#include "engine/device/WindowParts.h"
#include <SDL.h>
#include <string_view>
#include <type_traits>

namespace engine {

namespace {

/// Functions of the X window system.
struct PartCopier {
    void* (*CurrentDisplay)();
    unsigned long (*CurrentDrawable)();
    void (*Query)(void* display, unsigned long drawable, int attribute, unsigned* value);
    void (*Copy)(void* display, unsigned long drawable, int x, int y, int width, int height);
    bool answers = false, isOffered = false;  // the queries, and the copying

    PartCopier() {
        const char* system = SDL_GetCurrentVideoDriver();
        // SDL has loaded it already. Asked itself, SDL has an answer for every name, also for what does not exist.
        void* library = system && system == std::string_view("x11") ? SDL_LoadObject("libGL.so.1") : nullptr;
        if (!library) return;
        auto find = [&](auto& function, const char* name) {
            function = reinterpret_cast<std::remove_reference_t<decltype(function)>>(SDL_LoadFunction(library, name));
            return function != nullptr;
        };
        void* (*currentContext)();
        int (*queryContext)(void* display, void* context, int attribute, int* value);
        const char* (*listExtensions)(void* display, int screen);
        if (!find(CurrentDisplay, "glXGetCurrentDisplay") || !find(CurrentDrawable, "glXGetCurrentDrawable") ||
            !find(Query, "glXQueryDrawable") || !find(currentContext, "glXGetCurrentContext") ||
            !find(queryContext, "glXQueryContext") || !find(listExtensions, "glXQueryExtensionsString") ||
            !currentContext())
            return;
        answers = true;
        constexpr int ScreenOfContext = 0x800C;
        int screen = 0;
        queryContext(CurrentDisplay(), currentContext(), ScreenOfContext, &screen);
        const char* extensions = listExtensions(CurrentDisplay(), screen);
        const std::string_view all = extensions ? extensions : "";
        // Where buffers have an age, a graphics chip exchanges them whole, which costs less than any copy.
        if (all.find("GLX_MESA_copy_sub_buffer") == all.npos || all.find("GLX_EXT_buffer_age") != all.npos) return;
        Copy = reinterpret_cast<decltype(Copy)>(SDL_GL_GetProcAddress("glXCopySubBufferMESA"));
        isOffered = Copy;
    }
};

const PartCopier& Copier() {
    static const PartCopier copier;
    return copier;
}

}

bool WindowParts::CanShow() { return Copier().isOffered; }

bool WindowParts::HasSize(int width, int height) {
    if (!Copier().answers) return true;
    auto ask = [&](int attribute) {
        unsigned value = 0;
        Copier().Query(Copier().CurrentDisplay(), Copier().CurrentDrawable(), attribute, &value);
        return static_cast<int>(value);
    };
    constexpr int Width = 0x801D, Height = 0x801E;
    return ask(Width) == width && ask(Height) == height;
}

void WindowParts::Show(std::span<const PixelBox> parts) {
    const PartCopier& copier = Copier();
    for (const PixelBox& part : parts)
        copier.Copy(copier.CurrentDisplay(), copier.CurrentDrawable(), part.left, part.bottom, part.Width(),
                    part.Height());
}

}
