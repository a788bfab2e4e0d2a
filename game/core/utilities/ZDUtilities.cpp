#include "game/core/utilities/ZDUtilities.h"
#include <algorithm>
#include <chrono>
#include <cmath>
#include "engine/core/Log.h"
#include "engine/core/math/Box.h"
#include "engine/device/Fingers.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/render/MeasureSprites.h"
#include "engine/render/Mesh.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/order/SortingGroup.h"
#include "engine/render/order/SortingLayers.h"
#include "engine/scene/Assets.h"
#include "game/core/camera/ZDCameraBounds.h"
#include "game/core/identifiers/ZDIdentifier.h"
#include "game/core/objects/PhysicsLayer.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/utilities/StringExtensions.h"

namespace ZDUtilities {

Vec2 PointerWorldPosition() { return Camera::Main()->ScreenToWorld(Fingers::PointerPosition()); }

uint32_t Hash(std::string_view text) { return static_cast<uint32_t>(Hash2(text)); }
int32_t Hash2(std::string_view text) { return StringExtensions::GetInt32Hash(text); }

void QuickSort(SortingGroup* sg, int order) {
    if (!sg) return;
    sg->sortingLayer = SortingLayers::Number("S_INTERACTIVE");
    sg->sortingOrder = order;
}

int GetOrderByY(float y) {
    return GetOrderByY(y, y < 0 ? 0 : ZDCameraBounds::Instance()->GameCamera()->OrthographicSize());
}

int GetOrderByY(float y, float halfHeight) {
    if (y < 0) return 31000;
    return static_cast<int>((1 - (y + 0.001f) / (2 * halfHeight)) * 31000);
}

Ref<ZDIdentifier> GetIdentifier(SceneObject& object) {
    Ref<ZDIdentifier> identifier = object.Get<ZDIdentifier>();
    if (!identifier) Log::Info(object.name + " is missing a ZDIdentifier!", &object);
    return identifier;
}
Ref<ZDIdentifier> GetIdentifier(Component& component) { return GetIdentifier(component.Owner()); }
bool GetIdentifier(SceneObject& object, Ref<ZDIdentifier>& identifier) { return Fill(object, identifier); }
bool GetIdentifier(Component& component, Ref<ZDIdentifier>& identifier) { return Fill(component, identifier); }

int IndexOnSceneObject(const Component& component) {
    const auto& all = component.Owner().Components();
    auto found = std::find(all.begin(), all.end(), &component);
    return found == all.end() ? -1 : static_cast<int>(found - all.begin());
}

bool IsBlueprint(const SceneObject& object) { return !object.InScene(); }

bool IsChildOf(const Component& obj, const Component& target) { return obj.Place().IsPartOf(target.Place()); }

bool HasParent(const Component* obj) { return obj && obj->Place().Parent(); }
void SetParent(Component& obj, Component* parent) { obj.Place().SetParent(parent ? &parent->Place() : nullptr); }
void SetParentUpright(Component& obj, Component* parent) {
    const Vec3 facing = obj.Place().Scale();  // a skateboard is mirrored where it rolls to the right
    SetParent(obj, parent);
    obj.Place().SetAngles({});
    obj.Place().SetScale({std::copysign(1.f, facing.x), std::copysign(1.f, facing.y), 1});
}
void FreeTransform(Component& obj) { SetParentUpright(obj, nullptr); }

Ref<Transform> FindParent(Transform& transform, std::string_view name) {
    for (Transform* place = &transform; place; place = place->Parent())
        if (place->Owner().name == name) return place;
    return nullptr;
}

float GetDepth(const Transform& transform) {
    auto below = transform.Owner().AllBelow<Transform>();
    float deepest = 0, z = transform.WorldPosition().z;
    for (const Ref<Transform>& each : below)
        if (float distance = std::abs(each->WorldPosition().z - z); distance <= 10)
            deepest = std::max(deepest, distance);
    return deepest;
}

std::vector<Ref<Transform>> GetAllSceneObjects() { return FindAllComponentsOfType<Transform>(false); }
std::vector<Ref<Component>> GetAllComponents() { return FindAllComponentsOfType<Component>(false); }

namespace {
// What cannot be measured is a point at the object's place; only an object without any sprite gives all zero.
Rectangle MeasuredRectangle(const SceneObject& object, const SpriteRenderer* custom,
                            const std::function<bool(const SpriteRenderer&)>& skip) {
    if (!object.Below<SpriteRenderer>()) return {};
    Box box{object.Place().WorldPosition(), {}};
    auto counts = [&](const SpriteRenderer& renderer) { return !skip(renderer); };
    if (custom) box = MeasureSprite(object, *custom);
    else MeasureSprites(object, counts, MeasureScale::UnitScale, box);
    return {box.center.x, box.center.y, box.Size().x, box.Size().y};
}

bool OnUnmeasuredLayer(const SpriteRenderer& renderer) {
    int layer = renderer.Owner().Layer();
    return layer == PhysicsLayer::L_IGNOREBOUNDS || layer == PhysicsLayer::OnTop || !renderer.sprite;
}
}

Rectangle CalculateBoundsFromRenderers(const SceneObject& object, const SpriteRenderer* customSpriteRenderer,
                                       const std::function<bool(const SpriteRenderer&)>& shouldIgnore) {
    return MeasuredRectangle(object, customSpriteRenderer, [&](const SpriteRenderer& renderer) {
        return OnUnmeasuredLayer(renderer) || renderer.Owner().tag == "IgnoreBounds" || !renderer.IsEnabled() ||
               (shouldIgnore && shouldIgnore(renderer));
    });
}

Rectangle CalculateBoundsFromRenderers(const Component& component, const SpriteRenderer* customSpriteRenderer) {
    return MeasuredRectangle(component.Owner(), customSpriteRenderer, OnUnmeasuredLayer);
}

Ref<Mesh> SpriteToMesh(const Sprite& sprite) {
    Mesh& mesh = static_cast<Mesh&>(Assets::Create(TypeOf<Mesh>()));
    for (Vec2 corner : sprite.Corners()) mesh.points.push_back({corner, 0});
    for (Vec2 corner : sprite.TextureCorners()) mesh.uv.push_back(corner);
    mesh.triangles.assign(Sprite::Triangles.begin(), Sprite::Triangles.end());
    Assets::Finish(mesh);
    return &mesh;
}

double MeasureTime(const std::function<void()>& method) {
    auto start = std::chrono::steady_clock::now();
    method();
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
}

double MeasureTime(const std::function<void()>& method, const std::string& text) {
    double elapsed = MeasureTime(method);
    Log::Info(text + "  Elapsed miliseconds: " + std::to_string(elapsed));
    return elapsed;
}

void SocketTagTransform(ZDSocket* socket, ZDDraggableObject* draggable, bool disableDragCollider) {
    if (!socket || !draggable) return;
    const ZDSocketTag* tag = draggable->ContainsSocketTag(socket->socketTag);
    if (disableDragCollider)
        if (Ref<Collider> pick = draggable->Physics()->DraggableCollider()) pick->SetEnabled(false);
    if (!tag) {
        Log::Info("Something gone horribly wrong with ZDUtilities.SocketTagTransform(socket, draggable) on " +
                      draggable->Owner().name,
                  draggable);
        return;
    }
    Vec2 offset = tag->offset;
    if (socket->CalcFromBase) offset.y += draggable->WorldPositionY() - draggable->Physics()->Foot();
    if (socket->GoToAnchorX) draggable->SetLocalPositionX(offset.x);
    if (socket->GoToAnchorY) draggable->SetLocalPositionY(offset.y);
    draggable->SetLocalRotation(tag->rotate);
    draggable->Sprites()->SetMirror(tag->flipping);
}

}
