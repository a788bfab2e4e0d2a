#include "engine/render/Screen.h"
#include <cmath>
#include <vector>
#include "engine/core/Stopwatch.h"
#include "engine/core/math/Rect.h"
#include "engine/device/App.h"
#include "engine/device/Window.h"
#include "engine/render/Camera.h"
#include "engine/render/DebugLine.h"
#include "engine/render/RenderTarget.h"
#include "engine/render/gl/Batch.h"
#include "engine/render/gl/DrawQueue.h"
#include "engine/render/gl/PixelBoxes.h"
#include "engine/render/order/DrawOrder.h"

namespace engine {

static float drawingMilliseconds = 0;
static int pictureCount = 0;
static bool isPictureOwed = false, isPictureShown = false;
static PixelBoxes unshownParts;  // of the picture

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
    RenderTarget& picture = Picture();
    Vec2 size = Size();
    DrawQueue::BeginPicture();
    picture.Clear({0, 0, 0, 1}, {0, 0, size.x, size.y});
    Camera::DrawAll();

    Batch batch({{size / 2, 0}, size / 2}, picture);
    for (const DrawOrder::Entry& entry : DrawOrder::Overlay()) batch.Add(*entry.renderer);
    batch.Flush();
    ForgetDebugLines();
    if (DrawQueue::FinishPicture(picture)) {
        isPictureShown = false;
        unshownParts.Add(DrawQueue::DrawnParts());
        ++pictureCount;
    }
    drawingMilliseconds = static_cast<float>(watch.Milliseconds());
}

/// Where that part of the picture lies in the window. What is scaled mixes neighbouring pixels.
static PixelBox InWindow(const PixelBox& part, const Rect& shown) {
    const float scale = shown.width / Screen::Size().x;
    return PixelBox::Around(
        {shown.x + static_cast<float>(part.left - 1) * scale, shown.y + static_cast<float>(part.bottom - 1) * scale,
         static_cast<float>(part.Width() + 2) * scale, static_cast<float>(part.Height() + 2) * scale});
}

void Screen::Show() {
    DrawQueue::CatchUp();
    const Rect shown = Window::ShownArea();
    const PixelBox all{0, 0, static_cast<int>(std::lround(shown.Right() + shown.x)),
                       static_cast<int>(std::lround(shown.Top() + shown.y))};
    static std::vector<PixelBox> parts;
    const auto show = [&] {
        parts.clear();
        if (Window::ShowsParts() && DrawQueue::IsTrusted()) {
            for (const PixelBox& part : unshownParts) parts.push_back(InWindow(part, shown).Within(all));
        } else {
            Window::Clear();
            parts.push_back(all);
        }
        for (const PixelBox& part : parts) Picture().Show(shown, part);
        Window::Swap(parts);
    };
    show();
    if (Window::WantsPicture()) show();  // the first may have been cut to the window's old size
    unshownParts.Clear();
    isPictureShown = true;
}

bool Screen::IsShown() { return isPictureShown && !Window::WantsPicture(); }

Texture* Screen::Capture() {
    if (isPictureOwed) Draw();
    return IsOpen() ? Picture().Read() : nullptr;
}

Screen::Stats Screen::LastStats() {
    if (isPictureOwed) Draw();
    const Vec2 size = Size();
    return {DrawQueue::DrawCalls(), DrawQueue::DrawnPixels() / (size.x * size.y), drawingMilliseconds, pictureCount};
}

}
