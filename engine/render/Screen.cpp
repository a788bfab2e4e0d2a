#include "engine/render/Screen.h"
#include "engine/core/Rect.h"
#include "engine/core/Stopwatch.h"
#include "engine/device/App.h"
#include "engine/device/Window.h"
#include "engine/render/Batch.h"
#include "engine/render/Camera.h"
#include "engine/render/DebugLine.h"
#include "engine/render/DrawOrder.h"
#include "engine/render/Gl.h"
#include "engine/render/RenderTarget.h"

namespace engine {

static Screen::Stats lastStats;
static bool isPictureOwed = false;

bool Screen::IsOpen() { return Window::Width() > 0; }

Vec2 Screen::Size() {
    if (!IsOpen()) return {1920, 1080};
    return {static_cast<float>(Window::Width()), static_cast<float>(Window::Height())};
}

RenderTarget& Screen::Picture() {
    static Ref<RenderTarget> picture;
    int width = Window::Width(), height = Window::Height();
    if (!picture) picture = RenderTarget::Create(width, height);
    picture->Resize(width, height);
    return *picture;
}

bool Screen::PutsOffDrawing() { return isPictureOwed = !App::isWatched; }

void Screen::Draw() {
    isPictureOwed = false;
    Stopwatch watch;
    int callsBefore = QuadBuffer::DrawCalls();
    RenderTarget& picture = Picture();
    Vec2 size = Size();
    picture.Clear({0, 0, 0, 1}, {0, 0, size.x, size.y});
    Camera::DrawAll();

    picture.Bind();
    glViewport(0, 0, picture.Width(), picture.Height());
    Batch batch({{size / 2, 0}, size / 2}, picture);
    for (const DrawOrder::Entry& entry : DrawOrder::Overlay()) batch.Add(*entry.renderer);
    batch.Flush();
    ForgetDebugLines();
    lastStats = {QuadBuffer::DrawCalls() - callsBefore, static_cast<float>(watch.Milliseconds())};
}

void Screen::Show() {
    Picture().Show(Window::ShownArea());
    Window::Swap();
}

Texture* Screen::Capture() {
    if (isPictureOwed) Draw();
    return IsOpen() ? Picture().Read() : nullptr;
}

Screen::Stats Screen::LastStats() {
    if (isPictureOwed) Draw();
    return lastStats;
}

}
