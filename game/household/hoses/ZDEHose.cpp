#include "game/household/hoses/ZDEHose.h"
#include <algorithm>
#include <array>
#include <cmath>
#include "engine/core/Clock.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/LineRenderer.h"
#include "engine/render/ParticleRenderer.h"
#include "engine/render/ParticleSystem.h"
#include "engine/scene/Routine.h"
#include "engine/scene/TaggedRoutines.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/resting/LostThings.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/world/ZDRoom.h"
#include "game/kit/Maths.h"

void ZDEHose::Start() {
    if (!end) return;
    end->OnPointerHold.Add(this, &ZDEHose::HandleHold);
    end->OnPointerUp.Add(this, &ZDEHose::HandleRelease);
    end->roomIgnoreInterogations.Add(this, &ZDEHose::RefusesRoom);
    ZDCameraManager::Instance()->onRoomChanged.Add(this, &ZDEHose::HandleRoomChanged);
    if (!particle) particle = end->Owner().Below<ParticleSystem>(Inactive::Include);
    ZDSharing::Instance().onAfterLoad.Add(this, &ZDEHose::FollowHome);  // only then does the nozzle go to its hook
    Follow();
}

// Another finger can go next door while one holds the nozzle, which then falls before the view has moved.
void ZDEHose::HandleRoomChanged(RoomInformations*) {
    ZDCameraManager::Instance()->DropDraggable(end);
    Ref<ZDRoom> home = Owner().Above<ZDRoom>(), where = end ? end->Owner().Above<ZDRoom>() : nullptr;
    if (home && where && home != where) LostThings::BringBack(*end);
}

std::vector<Vec3> ZDEHose::MakeSmoothCurve(std::span<const Vec2> controls, float smoothness) {
    size_t count = controls.size() * static_cast<size_t>(std::nearbyint(std::max(smoothness, 1.f)));
    std::vector<Vec3> curve;
    curve.reserve(count);
    std::vector<Vec2> between;
    for (size_t i = 0; i < count; ++i) {
        float t = count == 1 ? 0 : static_cast<float>(i) / static_cast<float>(count - 1);
        between.assign(controls.begin(), controls.end());
        for (size_t left = between.size() - 1; left > 0; --left)
            for (size_t m = 0; m < left; ++m) between[m] = Kit::Mix(between[m], between[m + 1], t);
        curve.emplace_back(between.front(), 0);
    }
    return curve;
}

void ZDEHose::MoveRope(Vec2 nozzle) {
    float sag = std::clamp(nozzle.Length(), 2.1f, 3.1f);
    std::array<Vec2, 3> controls{Vec2{}, Vec2{nozzle.x / 2, std::max(minPoint, nozzle.y / 2 - sag)}, nozzle};
    points = MakeSmoothCurve(controls, 3);
    if (!backLine || !frontLine || !end) return;

    std::vector<Vec3>& back = backLine->points;
    std::vector<Vec3>& front = frontLine->points;
    back.clear();
    front.clear();
    for (const Vec3& point : points) {
        if (point.Length() <= cutRadius) {
            back.push_back(point);
            continue;
        }
        if (front.empty() && !back.empty()) front.push_back(back.back());
        front.push_back(point);
    }
    SetUpLine(*backLine, layerOrder);
    SetUpLine(*frontLine, end->SortingOrder());
    // A curve that comes back into the circle is drawn by the back line alone.
    if (!front.empty() && !back.empty() && back.back() != front.front()) frontLine->SetEnabled(false);
    SetParticle();
}

void ZDEHose::SetUpLine(LineRenderer& line, int order) const {
    line.SetEnabled(!line.points.empty());
    line.sortingLayer = IRequireOrderAndLayerUpdate::SortingLayerIdentifier(layerName);
    line.sortingOrder = order;
    line.SetWidth(lineWidth, lineWidth);
}

std::vector<Vec3> ZDEHose::Points() const {
    std::vector<Vec3> inWorld = points;
    for (Vec3& point : inWorld) point += WorldPosition3();
    return inWorld;
}

void ZDEHose::MoveRopeEnd(Vec2 position, bool kinematic) {
    if (!end) return;
    end->Physics()->SetKinematic(kinematic);
    end->SetWorldPosition(position);
    Follow();
}

void ZDEHose::Follow() {
    if (end) MoveRope(end->WorldPosition() - WorldPosition());
}

void ZDEHose::HandleRelease(Object*, Vec2) {
    TaggedRoutines::Run(*this, "moverope", YFollowFall(), TaggedRoutines::Phase::Late);
}

void ZDEHose::FollowHome() { TaggedRoutines::Run(*this, "moverope", YFollowHome(), TaggedRoutines::Phase::Late); }

Routine ZDEHose::YFollowHome() {
    co_await Seconds(0.5f);
    Follow();
}

// It goes on for a while after the landing, because the nozzle may bounce, slide or glide into a socket.
Routine ZDEHose::YFollowFall() {
    for (; end && !end->Physics()->IsOnGround() && end->IsFalling(); co_await NextFrame()) Follow();
    for (int left = Clock::Frames(1.5f); left > 0; --left) {
        Follow();
        co_await NextFrame();
    }
}

void ZDEHose::SetParticle(int order) {
    if (!particle) return;
    if (isFlowing) particle->Play();
    else particle->Stop();
    if (Ref<ParticleRenderer> partRenderer = particle->Owner().Get<ParticleRenderer>())
        partRenderer->sortingOrder = order;
}

void ZDEHose::SetParticle() {
    if (end) SetParticle(end->SortingOrder());
}

void ZDEHose::SetParticle(bool flow) {
    if (!end) return;
    isFlowing = flow;
    SetParticle();
}

void ZDEHose::Describe(TypeBuilder<ZDEHose>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEHose");
    type.Base<ZDBehaviour>();
    type.Field("backLine", &ZDEHose::backLine);
    type.Field("frontLine", &ZDEHose::frontLine);
    type.Field("ysin", &ZDEHose::ysin);
    type.Field("xcos", &ZDEHose::xcos);
    type.Field("ampx", &ZDEHose::ampx);
    type.Field("ampy", &ZDEHose::ampy);
    type.Field("minPoint", &ZDEHose::minPoint);
    type.Field("layerName", &ZDEHose::layerName);
    type.Field("layerOrder", &ZDEHose::layerOrder);
    type.Field("end", &ZDEHose::end);
    type.Field("cutRadius", &ZDEHose::cutRadius);
    type.Field("lineWidth", &ZDEHose::lineWidth);
    type.Field("isFlowing", &ZDEHose::isFlowing);
    type.Field("particle", &ZDEHose::particle);
    type.Method("MoveRope", &ZDEHose::MoveRope);
    type.Method("MoveRopeEnd", &ZDEHose::MoveRopeEnd);
    type.Method("SetParticle", static_cast<void (ZDEHose::*)()>(&ZDEHose::SetParticle));
    type.Method("SetParticle", static_cast<void (ZDEHose::*)(int)>(&ZDEHose::SetParticle));
    type.Method("SetParticle", static_cast<void (ZDEHose::*)(bool)>(&ZDEHose::SetParticle));
}
template struct Registered<ZDEHose>;
