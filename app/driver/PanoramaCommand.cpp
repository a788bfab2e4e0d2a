/*
 * Draws a whole room into one picture file, from its left limit to its right one, at the height of
 * the game's view. A camera made for this copies the game camera's settings and draws once into a
 * target of its own. It shows either the lit room, for which the game's light camera is borrowed
 * and put back, or the plain room with the outlines of its enabled colliders.
 */
#include <memory>
#include <stdexcept>
#include "app/driver/Commands.h"
#include "engine/core/math/Box.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/EdgeCollider.h"
#include "engine/physics/Layers.h"
#include "engine/physics/PolygonCollider.h"
#include "engine/render/Camera.h"
#include "engine/render/DebugLine.h"
#include "engine/render/RenderTarget.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Transform.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/runtime/light/ZDLightingSecondaryLayer.h"

static constexpr float PixelsPerUnit = 108;

// Solid colliders are red whatever their layer, because that test comes first. Among triggers,
// sockets are blue, interactive ones green and the rest magenta.
static Color ColorOf(const Collider& collider) {
    if (!collider.IsTrigger()) return {1, 0, 0, 1};
    if (collider.Owner().Layer() == Layers::Number("L_SOCKET")) return {0, 0.3f, 1, 1};
    if (collider.Owner().Layer() == Layers::Number("L_INTERACTIVE")) return {0, 0.8f, 0, 1};
    return {1, 0, 1, 1};
}

/// Round shapes are shown by their bounds, thick edges by their upper side.
static void DrawOutline(const Collider& collider) {
    // A closed shape gets its first point again at the end, so four corners become five points and
    // four lines; an open edge of four points gets three.
    auto draw = [&](std::vector<Vec2> points, bool isClosed) {
        if (isClosed && !points.empty()) points.push_back(points.front());
        for (size_t i = 1; i < points.size(); ++i) DebugLine(points[i - 1], points[i], ColorOf(collider));
    };
    // The offset is added before the transform and goes through it with the point, while the lift
    // is added afterwards and stays straight up in world units.
    auto inWorld = [&](std::vector<Vec2> points, float lift = 0) {
        for (Vec2& point : points)
            point = Vec2(collider.Place().ToWorld({point + collider.Offset(), 0})) + Vec2{0, lift};
        return points;
    };
    auto corners = [](Vec2 low, Vec2 high) { return std::vector<Vec2>{low, {high.x, low.y}, high, {low.x, high.y}}; };

    if (auto* box = dynamic_cast<const BoxCollider*>(&collider)) {
        draw(inWorld(corners(-box->Size() / 2, box->Size() / 2)), true);
    } else if (auto* edge = dynamic_cast<const EdgeCollider*>(&collider)) {
        draw(inWorld(edge->Points(), edge->EdgeRadius()), false);
    } else if (auto* polygon = dynamic_cast<const PolygonCollider*>(&collider)) {
        for (const std::vector<Vec2>& path : polygon->Paths()) draw(inWorld(path), true);
    } else {
        draw(corners(collider.Bounds().Min(), collider.Bounds().Max()), true);
    }
}

/// The game's light camera looks through the eyes of this one while it draws.
static void RenderLit(Camera& camera) {
    // Without the layer, its camera or that camera's target, the room is drawn with no light pass.
    Ref<ZDLightingSecondaryLayer> layer = ZDLightingSecondaryLayer::Instance;
    Ref<Camera> light = layer ? layer->LightRenderingCamera() : nullptr;
    if (!light || !light->Target()) return camera.Render();

    RenderTarget& map = *light->Target();
    int width = map.Width(), height = map.Height();
    // The size, position and viewport are kept because the light camera belongs to the game and
    // gets them back below.
    Vec3 position = light->Place().Position();
    Rect viewport = light->Viewport();
    map.Resize(camera.Target()->Width(), camera.Target()->Height());
    light->Place().SetWorldPosition(camera.Place().WorldPosition());
    light->SetViewport(camera.Viewport());
    // The light goes first, so that its target is filled when the room's camera, which is handed
    // it next, draws.
    light->Render();
    camera.light = light;
    camera.Render();
    light->SetViewport(viewport);
    light->Place().SetPosition(position);
    map.Resize(width, height);
}

void Commands::Panorama(Words& words, Answer&) {
    std::string file = words.Next("a file");
    bool showsColliders = words.TakeIf("colliders");
    Ref<ZDCameraManager> manager = ZDCameraManager::Instance();
    const RoomInformations* room = manager ? manager->CurrentRoom() : nullptr;
    if (!room) throw std::invalid_argument("no room is shown");

    // A camera of its own, which does not see the canvases that belong to the game's.
    const Camera& view = manager->GameCamera();
    SceneObject& stand = SceneObject::Create("Panorama");
    Vec3 position = view.Place().WorldPosition();
    stand.Place().SetPosition({(room->leftLimit + room->rightLimit) / 2, position.y, position.z});
    Camera& camera = stand.Add<Camera>();
    camera.isMain = showsColliders;  // only a main camera draws debug lines
    camera.nearClip = view.nearClip;
    camera.farClip = view.farClip;
    camera.cullingMask = view.cullingMask;
    camera.background = view.background;
    camera.SetOrthographicSize(view.OrthographicSize());

    if (showsColliders) {
        std::vector<Ref<Collider>> colliders;
        Scenes::All(colliders, Where::ActiveScene, Inactive::Skip);
        for (const Ref<Collider>& collider : colliders)
            if (collider->IsEnabled()) DrawOutline(*collider);
    }

    // A room from -10 to 10 seen with an orthographic size of 5 gives 20 * 108 = 2160 by 2 * 5 *
    // 108 = 1080 pixels.
    int width = static_cast<int>((room->rightLimit - room->leftLimit) * PixelsPerUnit);
    int height = static_cast<int>(2 * view.OrthographicSize() * PixelsPerUnit);
    std::unique_ptr<RenderTarget> picture(RenderTarget::Create(width, height));
    camera.SetTarget(picture.get());
    if (showsColliders) camera.Render();
    else RenderLit(camera);
    ForgetDebugLines();
    // The stand goes while the picture still lives, because its camera points to it.
    DestroyNow(&stand);
    WritePicture(file, *std::unique_ptr<Texture>(picture->Read()));
}
