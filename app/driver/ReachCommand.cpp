/*
 * Tells what a player can see and touch of the things in a room. The base is SeenPlaces: it draws
 * the surroundings of a thing with and without it and keeps the places where the two pictures
 * differ. Held measures from those places to the fingers, Reach asks at each one which object a
 * touch would take, and Gap compares the lowest with the surface below. Surfaces needs no pictures
 * and lists the colliders on which things can be put.
 */
#include <algorithm>
#include <cmath>
#include <map>
#include <memory>
#include <stdexcept>
#include <string>
#include "app/driver/Commands.h"
#include "app/driver/Paths.h"
#include "engine/core/math/Box.h"
#include "engine/device/Fingers.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/render/RenderTarget.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/objects/IInput.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPlacementCollider.h"

using namespace engine;

// Coarse, since Reach does a lookup for each seen pixel; one square unit has 20 * 20 = 400 of
// them.
static constexpr float PixelsPerUnit = 20;
static constexpr float FinePixelsPerUnit = 108;  // as pictures are drawn
static constexpr float Margin = 0.2f;            // around the thing, so that its rim is in the picture

namespace {
/// A small view of the room that is shown, without the canvases in front of it.
class Glimpse {
public:
    // The members are set up in the order of their declaration: PixelsFor needs pixelsPerUnit, and
    // the camera needs the stand it is added to. Keep that order when adding fields.
    Glimpse(const Box& around, float pixelsPerUnit)
        : pixelsPerUnit(pixelsPerUnit), low(around.Min() - Vec2{Margin, Margin}),
          target(RenderTarget::Create(PixelsFor(around.Size().x), PixelsFor(around.Size().y))),
          stand(SceneObject::Create("Glimpse")) {
        const Camera& view = ZDCameraManager::Instance()->GameCamera();
        camera.nearClip = view.nearClip;
        camera.farClip = view.farClip;
        camera.cullingMask = view.cullingMask;
        // Switched off, so that it draws when Look asks for it and not along with the game's
        // cameras.
        camera.SetEnabled(false);
        camera.SetTarget(target.get());
        // The orthographic size is half the height in units: 50 pixels at 20 per unit give 1.25.
        camera.SetOrthographicSize(static_cast<float>(target->Height()) / pixelsPerUnit / 2);
        // Measured from the target and not from the box, because the pixel counts were rounded up.
        // This keeps the corner of the first pixel exactly at low, on which PlaceOf relies.
        Vec2 middle =
            low + Vec2(static_cast<float>(target->Width()), static_cast<float>(target->Height())) / (2 * pixelsPerUnit);
        stand.Place().SetWorldPosition({middle, view.Place().WorldPosition().z});
    }
    // The stand and its camera go before the target does, which the camera points to.
    ~Glimpse() { DestroyNow(&stand); }

    std::unique_ptr<Texture> Look() {
        camera.Render();
        return std::unique_ptr<Texture>(target->Read());
    }
    // The half leads to the middle of the pixel: at 20 pixels per unit, pixel 0 lies 0.025 from
    // low. Rows count upwards.
    Vec2 PlaceOf(int x, int y) const {
        return low + Vec2(static_cast<float>(x) + 0.5f, static_cast<float>(y) + 0.5f) / pixelsPerUnit;
    }

private:
    int PixelsFor(float length) const { return static_cast<int>(std::ceil((length + 2 * Margin) * pixelsPerUnit)); }

    float pixelsPerUnit;
    Vec2 low;
    std::unique_ptr<RenderTarget> target;
    SceneObject& stand;
    Camera& camera = stand.Add<Camera>();
};

/// Where some of it can be seen: there the picture changes without it.
std::vector<Vec2> SeenPlaces(const SceneObject& thing, float pixelsPerUnit = PixelsPerUnit) {
    std::vector<Ref<Renderer>> renderers;
    thing.AllBelow(renderers, Inactive::Skip);
    // Only enabled renderers stay in the list, so switching all of them on again below restores
    // just what was there. Those without extent would only stretch the box.
    std::erase_if(renderers,
                  [](const Ref<Renderer>& each) { return !each->IsEnabled() || each->WorldBounds().Size() == Vec2{}; });
    if (renderers.empty()) return {};
    Box around = renderers[0]->WorldBounds();
    for (const Ref<Renderer>& each : renderers) around = around.Joined(each->WorldBounds());
    Glimpse glimpse(around, pixelsPerUnit);
    std::unique_ptr<Texture> with = glimpse.Look();
    // Nothing steps the game between the two pictures, so a difference comes from the thing itself
    // and not from movement.
    for (const Ref<Renderer>& each : renderers) each->SetEnabled(false);
    std::unique_ptr<Texture> without = glimpse.Look();
    for (const Ref<Renderer>& each : renderers) each->SetEnabled(true);

    std::vector<Vec2> places;
    const RoomInformations* room = ZDCameraManager::Instance()->CurrentRoom();
    for (int i = 0, count = with->Width() * with->Height(); i < count; ++i) {
        // Small differences up to 8 are passed over; 9 in red, green or blue is enough. Alpha is
        // not compared.
        auto differs = [&](int channel) {
            int a = std::to_integer<int>(with->Bytes()[i * 4 + channel]),
                b = std::to_integer<int>(without->Bytes()[i * 4 + channel]);
            return std::abs(a - b) > 8;
        };
        Vec2 place = glimpse.PlaceOf(i % with->Width(), i / with->Width());
        // The box may reach beyond what the player gets to see, so places outside the height from
        // 0 to 10 or beyond the room's limits are dropped.
        bool isInView =
            place.y > 0 && place.y < 10 && (!room || (place.x > room->leftLimit && place.x < room->rightLimit));
        if (isInView && (differs(0) || differs(1) || differs(2))) places.push_back(place);
    }
    return places;
}
}

void Commands::Held(Words&, Answer& answer) {
    Ref<ZDCameraManager> manager = ZDCameraManager::Instance();
    answer.BeginList();
    for (SceneObject* object : Paths::All()) {
        Ref<ZDDraggableObject> thing = object->Get<ZDDraggableObject>();
        if (!thing || !thing->isMoving || !manager) continue;
        answer.BeginMap();
        answer.Name("path");
        answer.Path(object);
        answer.Name("away");
        // Stays infinite when nothing of the thing is seen or no finger is down, and is then
        // answered as null.
        float away = INFINITY;
        for (Vec2 place : SeenPlaces(*object))
            for (const Finger& finger : Fingers::All())
                away = std::min(away, (Vec2(manager->GameCamera().ScreenToWorld(finger.position)) - place).Length());
        if (std::isinf(away)) answer.Null();
        else answer.Float(away);
        answer.EndMap();
    }
    answer.EndList();
}

void Commands::Reach(Words& words, Answer& answer) {
    auto* thing = dynamic_cast<SceneObject*>(&Paths::Find(words.Rest()));
    Ref<ZDCameraManager> manager = ZDCameraManager::Instance();
    if (!thing || !manager) throw std::invalid_argument("only things in rooms can be reached");

    // Gives the object a touch at this place would take, or null when there is none or the taker
    // is no component.
    auto takenAt = [&](Vec2 place) {
        Ref<IInput> taken = ZDCameraManager::GetObjectAtPosition(place, manager->interactiveLayer);
        auto* component = dynamic_cast<Component*>(taken.Get());
        return component ? &component->Owner() : nullptr;
    };
    const std::vector<Vec2> seen = SeenPlaces(*thing);
    std::vector<Vec2> free;
    std::map<std::string, size_t> others;
    Ref<Collider> area = thing->Get<Collider>();
    constexpr size_t Trace = 12;  // pixels of it may still be seen beside what hides the rest
    // With fewer than 12 pixels seen, which is 0.03 square units, the seen places say little about
    // what hides the thing, so the middle of its collider is asked as well.
    SceneObject* inFront = seen.size() < Trace && area ? takenAt(area->Bounds().center) : nullptr;
    if (inFront == thing && !seen.empty()) inFront = nullptr;  // without a picture of its own it names itself
    Vec2 sum;
    for (Vec2 place : seen) {
        SceneObject* taken = takenAt(place);
        if (taken != thing) {
            // The last other object found wins. A place where nothing is taken leaves the earlier
            // answer alone, and is neither free nor counted for anyone.
            inFront = taken ? taken : inFront;
            if (taken) ++others[taken->Path()];
            continue;
        }
        free.push_back(place);
        sum += place;
    }
    // With nothing free the sum is divided by 1 and not by 0.
    const Vec2 middle = sum / static_cast<float>(std::max<size_t>(free.size(), 1));
    // The average may lie outside the thing, as in the hole of a ring, so the free place nearest
    // to it is chosen.
    auto best = std::ranges::min_element(free, {}, [&](Vec2 place) { return (place - middle).Length(); });

    constexpr float Pixel = 1 / (PixelsPerUnit * PixelsPerUnit);
    answer.BeginMap();
    answer.Name("seen");
    answer.Float(static_cast<float>(seen.size()) * Pixel);
    answer.Name("free");
    answer.Float(static_cast<float>(free.size()) * Pixel);
    answer.Name("at");
    // Has to be answered before the sorting below, which moves other places to where this iterator
    // points.
    if (best == free.end()) answer.Null();
    else answer.Plain(*best);
    answer.Name("ends");
    answer.BeginList();
    for (auto axis : {&Vec2::x, &Vec2::y}) {
        std::ranges::stable_sort(free, {}, axis);
        // Without this, size() - 1 would wrap around and index far outside the list.
        if (free.empty()) break;
        // Of 200 free places 10 are skipped at either end, so indices 10 and 189 are given: first
        // left and right, then bottom and top.
        const size_t rim = free.size() / 20;  // a finger takes it a little inside
        for (size_t end : {rim, free.size() - 1 - rim}) answer.Plain(free[end]);
    }
    answer.EndList();
    answer.Name("behind");
    answer.Path(inFront);
    answer.Name("movable");
    answer.Bool(inFront && inFront->Above<ZDDraggableObject>());
    answer.Name("others");
    answer.BeginList();
    for (const auto& [path, pixels] : others)
        if (pixels >= Trace) answer.Text(path);
    answer.EndList();
    answer.EndMap();
}

/// How far above what a thing stands on one sees the lowest bit of it: less than 0 where it sinks in.
void Commands::Gap(Words& words, Answer& answer) {
    auto* thing = dynamic_cast<SceneObject*>(&Paths::Find(words.Rest()));
    Ref<ZDDraggableObject> carried = thing ? thing->Get<ZDDraggableObject>() : nullptr;
    Ref<ZDPlacementCollider> surface = carried ? ZDPlacementCollider::Under(*carried) : nullptr;
    // Null also where the path names an asset or a thing that cannot be dragged, as each lookup
    // above passes its null on. Trigger surfaces have no solid top to measure from.
    if (!surface || surface->Collider()->IsTrigger()) return answer.Null();
    const std::vector<Vec2> seen = SeenPlaces(*thing, FinePixelsPerUnit);
    if (seen.empty()) return answer.Null();
    // If the lowest seen place is at 2.5 and the top at 2.6, the answer is -0.1. It is exact to
    // about a pixel, 1/108 of a unit.
    answer.Float(std::ranges::min(seen, {}, &Vec2::y).y - surface->Top());
}

void Commands::Surfaces(Words& words, Answer& answer) {
    const std::string room = words.Rest();
    answer.BeginList();
    for (SceneObject* object : Paths::All()) {
        Ref<ZDPlacementCollider> surface = object->Get<ZDPlacementCollider>();
        // The slash keeps "Room1" from also taking what is in "Room10". With no room given, the
        // surfaces of all loaded scenes are listed.
        if (!surface || !object->IsActiveInHierarchy() || (!room.empty() && !object->Path().starts_with(room + "/")))
            continue;
        Ref<Collider> collider = surface->Collider();
        if (!collider || !collider->IsEnabled()) continue;
        answer.BeginMap();
        answer.Name("path");
        answer.Path(object);
        answer.Name("from");
        answer.Plain(Vec2(collider->Bounds().Min()));
        answer.Name("to");
        answer.Plain(Vec2(collider->Bounds().Max()));
        answer.Name("area");
        answer.Bool(collider->IsTrigger());
        answer.EndMap();
    }
    answer.EndList();
}
