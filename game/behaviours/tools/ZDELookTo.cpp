#include "game/behaviours/tools/ZDELookTo.h"
#include <numbers>
#include <utility>
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/behaviours/data/ZDEDataHolder.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/utilities/RenderUtilities.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/kit/Blend.h"
#include "game/kit/Effects.h"
#include "game/kit/Holders.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

namespace {
constexpr float RadiansPerDegree = std::numbers::pi_v<float> / 180;

// The normalised linear blend of two rotations, for turns about z alone.
float BlendTurns(float from, float to, float t) {
    float half = ShortestTurn(from, to) / 2 * RadiansPerDegree;
    return from + 2 * std::atan2(t * std::sin(half), 1 - t + t * std::cos(half)) / RadiansPerDegree;
}

void MirrorSprites(ZDSprites& sprites, bool mirrored) {
    sprites.SetScale({std::copysign(sprites.Scale().x, mirrored ? -1.f : 1.f), sprites.Scale().y});
}
}

void ZDELookTo::OnPointerHold(Object*, Vec2 position) {
    if (!Draggable() || !Draggable()->Sprites()) return;
    constexpr float Puff = 1;  // seconds
    Ref<ZDSocket> socket = FindSocket(position);
    if (socket) Draggable()->NoteWorkBeside(Puff);
    if (socket && socket == currentSocket) return Aim(*socket);
    if (currentSocket) Exit();
    else if (soundAc.IsPlaying() || Kit::IsEffectPlaying(partInst)) Quieten();  // its socket was destroyed
    if (socket) Enter(*socket);
    currentSocket = socket;
}

void ZDELookTo::OnPointerUp(Object*, Vec2) {
    if (!Draggable() || !Draggable()->Sprites()) return;
    Quieten();
    Draggable()->Sprites()->SetLocalRotation(pointerUpRotation);
    if (currentSocket) Exit();
    currentSocket = nullptr;
}

// ---- finding the socket

Ref<ZDSocket> ZDELookTo::FindSocket(Vec2 finger) {
    ZDDraggableObject& tool = *Draggable();
    Vec3 point = (circleCastTarget ? *circleCastTarget : Place()).WorldPosition();
    Vec2 probe{point.x, point.y};
    tool.socketIgnoreInterogations.Add(this, &ZDELookTo::IsOfOtherType);
    Ref<ISensitive> region = tool.Physics()->GetSensitiveUnderMe(&tool, probe, true, radius.y);
    tool.socketIgnoreInterogations.Remove(this, &ZDELookTo::IsOfOtherType);

    auto* socket = dynamic_cast<ZDSocket*>(region.Get());
    if (IsOfOtherType(socket) || IsCovered(*socket, finger)) return nullptr;
    return (socket->WorldPosition() - probe).Length() < radius.x ? nullptr : socket;
}

bool ZDELookTo::IsOfOtherType(ZDSocket* socket) { return !Kit::IsOfType(socket, socketTag.name); }

// Parts of the socket's own object do not cover it, nor do things that lie in sockets.
bool ZDELookTo::IsCovered(ZDSocket& socket, Vec2 finger) {
    auto* front = dynamic_cast<IRequireOrderAndLayerUpdate*>(Draggable()->Physics()->IsOverIInput(finger).Get());
    if (!front || !RenderUtilities::IsAInFront(front->SortingGroup(), socket.SortingGroup())) return false;
    if (Kit::SocketOf(*front)) return false;
    Transform* parent = socket.Place().Parent();
    return !ZDUtilities::IsChildOf(*front, parent ? *parent : socket.Place());
}

// ---- aiming

void ZDELookTo::Enter(const ZDSocket& socket) {
    if (socket.Count() > 0) return;
    if (!std::exchange(isStraightening, false)) defaultRotation = Draggable()->Sprites()->LocalRotation();
    startLerp = 0;
    StopRoutines();
}

void ZDELookTo::Aim(const ZDSocket& socket) {
    if (socket.Count() > 0 && !ignoreSocketChilds && !ZDEDataHolder::FlagOf(this)) return;
    soundAc.Loop(*this, sound);
    Kit::PlayEffect(partInst);
    startLerp = Kit::MoveTowards(startLerp, 1, 4 * Clock::FrameTime);

    ZDSprites& sprites = *Draggable()->Sprites();
    Vec2 way = (socket.WorldPosition() - sprites.WorldPosition()).Normalized();
    float lowest = std::sin(clampRotation.x * RadiansPerDegree), highest = std::sin(clampRotation.y * RadiansPerDegree);
    float aim = std::asin(way.y < lowest ? lowest : std::min(way.y, highest)) / RadiansPerDegree;
    bool isToTheLeft = way.x < 0;
    MirrorSprites(sprites, isToTheLeft);
    float share = Kit::Clamp01(startLerp * animateSpeed * Clock::FrameTime);
    sprites.SetWorldRotation(BlendTurns(sprites.WorldRotation(), isToTheLeft ? -aim : aim, share));
}

void ZDELookTo::Exit() {
    Quieten();
    MirrorSprites(*Draggable()->Sprites(), false);
    StopRoutines();
    StartRoutine(YStraighten());
}

void ZDELookTo::Quieten() {
    soundAc.Stop();
    Kit::StopEffect(partInst);
}

Routine ZDELookTo::YStraighten() {
    Ref<ZDSprites> sprites = Draggable()->Sprites();
    float from = sprites->LocalRotation();
    isStraightening = true;
    for (float t : Kit::Blend(0.1f)) {
        if (Kit::SocketOf(*this)) break;
        sprites->SetLocalRotation(Kit::LerpAngle(from, defaultRotation, t));
        co_await NextFrame();
    }
    isStraightening = false;
}

void ZDELookTo::Describe(TypeBuilder<ZDELookTo>& type) {
    using Self = ZDELookTo;
    type.Name("Game", "Zandrel.Extensions.ZDELookTo");
    type.Base<ZDInteractive>();
    type.Field("animateSpeed", &Self::animateSpeed);
    type.Field("sound", &Self::sound);
    type.Field("partInst", &Self::partInst);
    type.Field("pointerUpRotation", &Self::pointerUpRotation);
    type.Field("clampRotation", &Self::clampRotation);
    type.Field("socketTag", &Self::socketTag);
    type.Field("circleCastTarget", &Self::circleCastTarget);
    type.Field("radius", &Self::radius);
    type.Field("ignoreSocketChilds", &Self::ignoreSocketChilds);
}
template struct Registered<ZDELookTo>;
