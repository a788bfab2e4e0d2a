#include "engine/device/WindowParts.h"
#include <SDL.h>
#include <string_view>

namespace engine {

namespace {

/// Functions of the X window system, which is asked for them by name, because other systems have none of them.
struct PartCopier {
    void* (*CurrentDisplay)();
    void* (*CurrentContext)();
    unsigned long (*CurrentDrawable)();
    int (*QueryContext)(void* display, void* context, int attribute, int* value);
    const char* (*Extensions)(void* display, int screen);
    void (*Copy)(void* display, unsigned long drawable, int x, int y, int width, int height);
    bool isOffered = false;

    PartCopier() {
        auto find = [](auto& function, const char* name) {
            function = reinterpret_cast<std::remove_reference_t<decltype(function)>>(SDL_GL_GetProcAddress(name));
            return function != nullptr;
        };
        void* (*otherDisplay)();
        if (find(otherDisplay, "eglGetCurrentDisplay")) return;
        if (!find(CurrentDisplay, "glXGetCurrentDisplay") || !find(CurrentContext, "glXGetCurrentContext") ||
            !find(CurrentDrawable, "glXGetCurrentDrawable") || !find(QueryContext, "glXQueryContext") ||
            !find(Extensions, "glXQueryExtensionsString") || !find(Copy, "glXCopySubBufferMESA"))
            return;
        constexpr int ScreenOfContext = 0x800C;
        int screen = 0;
        QueryContext(CurrentDisplay(), CurrentContext(), ScreenOfContext, &screen);
        const char* extensions = Extensions(CurrentDisplay(), screen);
        const std::string_view all = extensions ? extensions : "";
        // Where buffers have an age, a graphics chip exchanges them whole, which costs less than any copy.
        isOffered = all.find("GLX_MESA_copy_sub_buffer") != all.npos && all.find("GLX_EXT_buffer_age") == all.npos;
    }
};

const PartCopier& Copier() {
    static const PartCopier copier;
    return copier;
}

}

bool WindowParts::CanShow() { return Copier().isOffered; }

void WindowParts::Show(std::span<const PixelBox> parts) {
    const PartCopier& copier = Copier();
    for (const PixelBox& part : parts)
        copier.Copy(copier.CurrentDisplay(), copier.CurrentDrawable(), part.left, part.bottom, part.Width(),
                    part.Height());
}

}
