#include "engine/render/Camera.h"
#include <algorithm>
#include <cmath>
#include "engine/core/LentList.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/core/math/Box.h"
#include "engine/render/CameraEffect.h"
#include "engine/render/Curtain.h"
#include "engine/render/DebugLine.h"
#include "engine/render/RenderTarget.h"
#include "engine/render/Renderer.h"
#include "engine/render/Screen.h"
#include "engine/render/gl/Batch.h"
#include "engine/render/gl/SparePicture.h"
#include "engine/render/order/DrawOrder.h"
#include "engine/render/order/TreeOrder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

namespace engine {

/// Those that woke and live.
static std::vector<Camera*> allCameras;

Ref<Renderer> Curtain::picture;

void Camera::Wake() { allCameras.push_back(this); }
Camera::~Camera() { std::erase(allCameras, this); }

Ref<Camera> Camera::Main() {
    for (Camera* camera : allCameras)
        if (camera->isMain && camera->IsAlive() && camera->Owner().IsActiveInHierarchy()) return camera;
    return nullptr;
}

bool Camera::IsDrawing() const { return IsAlive() && IsEnabled() && Owner().IsActiveInHierarchy(); }

void Camera::DrawAll() {
    static std::vector<Ref<Camera>> inOrder;
    inOrder.clear();
    for (Camera* camera : allCameras)
        if (camera->IsDrawing()) inOrder.push_back(camera);
    std::ranges::sort(inOrder, [](const Camera* a, const Camera* b) {
        return a->depth != b->depth ? a->depth < b->depth : ComesBefore(a->Owner(), b->Owner());
    });
    for (const Ref<Camera>& camera : inOrder)
        if (camera) Log::Try([&] { camera->Draw(); }, camera);
}

bool Camera::AdvanceEffects() {
    bool isWanted = false;
    for (size_t i = 0; i < allCameras.size(); ++i) {  // effects may change the list
        Camera& camera = *allCameras[i];
        if (!camera.IsAlive() || !camera.Owner().IsActiveInHierarchy()) continue;
        camera.FindEffects();
        for (size_t e = 0; e < camera.effects.size(); ++e) {
            Ref<CameraEffect> effect = camera.effects[e];
            if (effect) Log::Try([&] { isWanted |= effect->Advance(); }, effect);
        }
    }
    return isWanted;
}

void Camera::FindEffects() {
    Owner().AllOn(effects);
    std::erase_if(effects, [](const Ref<CameraEffect>& effect) { return !effect->IsEnabled(); });
}

bool Camera::IsAnyShowing(const Renderer& renderer) {
    return std::ranges::any_of(allCameras,
                               [&](const Camera* camera) { return camera->IsDrawing() && camera->Shows(renderer); });
}

bool Camera::IsAnyNear(const Vec3& place) {
    return std::ranges::any_of(allCameras, [&](const Camera* camera) {
        if (!camera->IsDrawing()) return false;
        const Vec3 way = place - camera->Place().World().at;
        const float height = 2 * camera->orthographicSize;
        return std::fabs(way.x) <= height * camera->Aspect() && std::fabs(way.y) <= height;
    });
}

bool Camera::Shows(const Renderer& renderer) const {
    if (!cullingMask.Has(renderer.Owner().Layer())) return false;
    Box bounds = renderer.WorldBounds();
    if (bounds.extents == Vec3{}) return false;
    Vec3 from = bounds.center - Place().World().at;
    return std::fabs(from.x) < orthographicSize * Aspect() + bounds.extents.x &&
           std::fabs(from.y) < orthographicSize + bounds.extents.y && from.z + bounds.extents.z >= nearClip &&
           from.z - bounds.extents.z <= farClip;
}

void Camera::SetOrthographicSize(float size) {
    if (size == orthographicSize) return;
    orthographicSize = size;
    OnViewChanged.Raise();
}

void Camera::SetViewport(const Rect& share) {
    if (share == viewport) return;
    viewport = share;
    OnViewChanged.Raise();
}

void Camera::SetTarget(RenderTarget* picture) {
    float before = Aspect();
    target = picture;
    if (Aspect() != before) OnViewChanged.Raise();
}

Vec2 Camera::TargetSize() const {
    return target ? Vec2{static_cast<float>(target->Width()), static_cast<float>(target->Height())} : Screen::Size();
}

float Camera::Aspect() const {
    Vec2 size = TargetSize();
    return size.x * viewport.width / (size.y * viewport.height);
}

Vec3 Camera::ViewportToWorld(Vec2 share, float distance) const {
    const Vec3& at = Place().World().at;
    return {at.x + (share.x * 2 - 1) * orthographicSize * Aspect(), at.y + (share.y * 2 - 1) * orthographicSize,
            at.z + distance};
}

Vec3 Camera::ScreenToWorld(Vec2 pixel, float distance) const {
    Vec2 size = TargetSize();
    return ViewportToWorld(
        {(pixel.x / size.x - viewport.x) / viewport.width, (pixel.y / size.y - viewport.y) / viewport.height},
        distance);
}

Vec2 Camera::WorldToScreen(const Vec3& point) const {
    const Vec3& at = Place().World().at;
    Vec2 size = TargetSize();
    Vec2 share{((point.x - at.x) / (orthographicSize * Aspect()) + 1) / 2,
               ((point.y - at.y) / orthographicSize + 1) / 2};
    return {(viewport.x + share.x * viewport.width) * size.x, (viewport.y + share.y * viewport.height) * size.y};
}

void Camera::Render() {
    if (isInPicture) return Log::Error("A camera cannot draw from inside its own drawing", this);
    if (!Screen::IsOpen() || (!target && Screen::PutsOffDrawing())) return;
    Draw();
    if (!target) Screen::Show();
}

void Camera::RenderOnly(const SceneObject& root, Vec3 shift) {
    if (isInPicture) return Log::Error("A camera cannot draw from inside its own drawing", this);
    if (Screen::IsOpen()) DrawRoom(target ? *target : Screen::Picture(), &root, shift);
}

static bool IsInTree(const Renderer& renderer, const SceneObject& root) {
    const Transform* place = &renderer.Place();
    while (place && place != &root.Place()) place = place->Parent();
    return place;
}

void Camera::Draw() {
    struct Drawing {
        bool& is;
        explicit Drawing(bool& is) : is(is) { is = true; }
        ~Drawing() { is = false; }
    } drawing(isInPicture);

    RenderTarget& out = target ? *target : Screen::Picture();
    FindEffects();
    std::erase_if(effects, [](const Ref<CameraEffect>& effect) { return !effect->ChangesPicture(); });
    if (effects.empty()) return DrawRoom(out);

    SparePicture picture(out);
    if (!clears || viewport != Rect{0, 0, 1, 1}) out.CopyTo(*picture);
    DrawRoom(*picture);
    for (size_t i = 0; i + 1 < effects.size(); ++i) {
        SparePicture next(out);
        PaintEffect(*effects[i], *picture, *next);
        std::swap(picture, next);
    }
    PaintEffect(*effects.back(), *picture, out);
}

void Camera::PaintEffect(CameraEffect& effect, RenderTarget& picture, RenderTarget& out) {
    try {
        effect.Paint(picture, out);
    } catch (...) {
        Log::Exception(std::current_exception(), &effect);
        picture.CopyTo(out);
    }
}

/// Without what the curtain hides, when it is shown and fills the view.
static std::span<const DrawOrder::Entry*> FromCurtainOn(std::span<const DrawOrder::Entry*> entries, const Vec3& low,
                                                        const Vec3& high) {
    auto curtain = std::ranges::find(entries, Curtain::picture.Get(), &DrawOrder::Entry::renderer);
    if (curtain == entries.end()) return entries;
    const Box bounds = (*curtain)->renderer->WorldBounds();
    const Vec3 from = bounds.center - bounds.extents, to = bounds.center + bounds.extents;
    const bool isFull = from.x <= low.x && from.y <= low.y && to.x >= high.x && to.y >= high.y;
    return isFull ? std::span(curtain, entries.end()) : entries;
}

void Camera::DrawRoom(const RenderTarget& out, const SceneObject* only, Vec3 shift) const {
    // Only the drawn rectangle is rounded to whole pixels; what it shows is exact.
    float width = static_cast<float>(out.Width()), height = static_cast<float>(out.Height());
    float left = std::round(viewport.x * width), right = std::round(viewport.Right() * width);
    float bottom = std::round(viewport.y * height), top = std::round(viewport.Top() * height);
    left = std::max(left, 0.f);
    bottom = std::max(bottom, 0.f);
    right = std::min(right, width);
    top = std::min(top, height);
    if (!(right > left && top > bottom)) return;

    const Rect area{left, bottom, right - left, top - bottom};
    if (clears) out.Clear(background, area);
    Vec3 low = ScreenToWorld({left, bottom}), high = ScreenToWorld({right, top});
    const Vec3 middle = (low + high) / 2 - shift;
    const Vec2 half{(high.x - low.x) / 2, (high.y - low.y) / 2};
    Batch batch({middle, half, nearClip, farClip, (top - bottom) / (high.y - low.y), area}, out);
    LentList<const DrawOrder::Entry*> found;
    DrawOrder::FindInView(*found, cullingMask, middle, half);
    for (const DrawOrder::Entry* entry : only ? std::span(*found) : FromCurtainOn(*found, low, high)) {
        const Renderer& renderer = *entry->renderer;
        if (only ? !IsInTree(renderer, *only) : !entry->IsShownBy(*this)) continue;
        batch.LightBy(light && !only && entry->IsShownBy(*light) ? light->Target() : nullptr);
        batch.Add(renderer);
    }
    batch.LightBy(nullptr);
    if (isMain && !only) DrawDebugLines(batch, 2 * orthographicSize / 400);
    batch.Flush();
}

void Camera::Describe(TypeBuilder<Camera>& type) {
    type.Name("Engine", "Camera");
    type.Base<Component>();
    type.Field("isMain", &Camera::isMain);
    type.Field("nearClip", &Camera::nearClip);
    type.Field("farClip", &Camera::farClip);
    type.Field("depth", &Camera::depth);
    type.Field("cullingMask", &Camera::cullingMask);
    type.Field("clears", &Camera::clears);
    type.Field("background", &Camera::background);
    type.Event("OnViewChanged", &Camera::OnViewChanged);
    type.Property("orthographicSize", &Camera::OrthographicSize, &Camera::SetOrthographicSize);
    type.Property("viewport", &Camera::Viewport, &Camera::SetViewport);
    type.Property("target", &Camera::Target, &Camera::PointAt);
}

}

template struct Registered<engine::Camera>;
