#include "engine/ui/Canvas.h"
#include <algorithm>
#include <vector>
#include "engine/core/TypeBuilder.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/ui/UIRectangle.h"

namespace engine {

static std::vector<Canvas*> allCanvases;  // inactive ones too

Canvas::Canvas() {
    sortingLayer = 2;
    allCanvases.push_back(this);
}

Canvas::~Canvas() { std::erase(allCanvases, this); }

Ref<Canvas> Canvas::Root(const SceneObject& element) {
    Ref<Canvas> root;
    for (const Transform* place = &element.Place(); place; place = place->Parent())
        if (Ref<Canvas> canvas = place->Owner().Get<Canvas>()) root = canvas;
    return root;
}

Ref<Camera> Canvas::ShowingCamera() const { return camera ? camera : Camera::Main(); }

bool Canvas::IsShownBy(const Camera& by) const {
    const Canvas& root = *Root(Owner());
    return root.place != CanvasPlace::Camera || root.ShowingCamera() == &by;
}

/// Of what one unit of the world measures in the camera's picture.
static float PixelsPerWorldUnit(const Camera& camera) {
    return camera.WorldToScreen({0, 1, 0}).y - camera.WorldToScreen({0, 0, 0}).y;
}

static float ScreenAspect() { return Screen::Size().x / Screen::Size().y; }

/// In canvas units.
static float HeightFor(const Canvas& root, float aspect) {
    return root.referenceResolution.y * std::max(1.f, root.narrowest / aspect);
}

float Canvas::WorldPerUnit() const {
    const Canvas& root = *Root(Owner());
    if (root.place == CanvasPlace::Room) return root.Place().WorldScale().y;
    if (root.place == CanvasPlace::Screen) return Screen::Size().y / HeightFor(root, ScreenAspect());
    Ref<Camera> by = root.ShowingCamera();
    return by ? 2 * by->OrthographicSize() / HeightFor(root, by->Aspect()) : root.Place().WorldScale().y;
}

float Canvas::ScaleFactor() const {
    const Canvas& root = *Root(Owner());
    if (root.place == CanvasPlace::Screen) return WorldPerUnit();
    Ref<Camera> by = root.ShowingCamera();
    return by ? WorldPerUnit() * PixelsPerWorldUnit(*by) : Screen::Size().y / root.referenceResolution.y;
}

Vec2 Canvas::ToWorld(const SceneObject& element, Vec2 screen) {
    Ref<Canvas> root = Root(element);
    if (root && root->place == CanvasPlace::Screen) return screen;
    Ref<Camera> by = root ? root->ShowingCamera() : Camera::Main();
    if (!by) return screen;
    Vec3 point = by->ScreenToWorld(screen);
    return {point.x, point.y};
}

// A disabled canvas stays in the draw order, or its elements would lie loose in the room.

void Canvas::OnEnabled() { SortAnew(); }

void Canvas::OnDisabled() {
    if (IsEnabled()) Sortable::OnDisabled();  // its object was switched off
    else SortAnew();
}

void Canvas::OnDestroyed() { Sortable::OnDisabled(); }

void Canvas::FitAll() {
    for (size_t i = 0; i < allCanvases.size(); ++i)  // a rectangle that is told of its new size may make some
        if (Canvas& canvas = *allCanvases[i]; canvas.IsAlive() && canvas.Owner().InScene()) canvas.Fit();
}

void Canvas::Fit() {
    if (Owner().IsActiveInHierarchy()) Sortable::OnEnabled();
    if (sortedPlace != place) {
        sortedPlace = place;
        SortAnew();
    }
    bool isRoot = Root(Owner()) == this;
    Ref<Camera> by = isRoot && place == CanvasPlace::Camera ? ShowingCamera() : nullptr;
    if (by.Id() != followed.Id()) Follow(by);
    if (!isRoot || place == CanvasPlace::Room) return;

    Transform& own = Place();
    Vec2 screen = Screen::Size();
    if (place == CanvasPlace::Screen) own.SetWorldPosition({screen / 2, own.WorldPosition().z});
    if (by || place == CanvasPlace::Screen) {
        float scale = WorldPerUnit();
        own.SetScale({scale, scale, scale});
    }
    lastPlace = own.WorldPosition();
    const float aspect = by ? by->Aspect() : ScreenAspect(), height = HeightFor(*this, aspect);
    Owner().Get<UIRectangle>()->SetSizeDelta({height * aspect, height});
}

void Canvas::Follow(Ref<Camera> by) {
    if (followed) followed->OnViewChanged.Remove(this, &Canvas::Fit);
    followed = by;
    Transform& own = Place();
    own.SetFrame(by ? &by->Place() : nullptr);
    if (!by) return own.SetWorldPosition(lastPlace);
    by->OnViewChanged.Add(this, &Canvas::Fit);
    own.SetPosition({0, 0, own.Position().z});
}

void Canvas::Describe(TypeBuilder<Canvas>& type) {
    type.Name("Engine", "Canvas");
    type.Base<Sortable>();
    type.Requires<UIRectangle>();
    type.Field("place", &Canvas::place);
    type.Field("camera", &Canvas::camera);
    type.Field("referenceResolution", &Canvas::referenceResolution);
    type.Field("narrowest", &Canvas::narrowest);
}

static void Describe(TypeBuilder<CanvasPlace>& type) {
    type.Name("Engine", "CanvasPlace");
    type.Choice("Camera", CanvasPlace::Camera);
    type.Choice("Screen", CanvasPlace::Screen);
    type.Choice("Room", CanvasPlace::Room);
}

}

template struct Registered<engine::Canvas>;
template struct Registered<engine::CanvasPlace>;
