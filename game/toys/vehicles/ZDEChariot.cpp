#include "game/toys/vehicles/ZDEChariot.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/PolygonCollider.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/behaviours/motion/ZDERepelObject.h"
#include "game/core/objects/PhysicsLayer.h"
#include "game/kit/Holders.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"
#include "game/kit/Rest.h"
#include "game/toys/vehicles/Road.h"

namespace {
constexpr float TrotSpeed = 6;
constexpr Vec2 GroundAhead{1, 0};
}

void ZDEChariot::Start() { Kit::RestNowAndBeforeSaves(this, &ZDEChariot::Rest); }
void ZDEChariot::OnEnabled() { Halt(); }

// At the front edge of the ground it falls the last bit.
void ZDEChariot::OnGroundDroped(Object* sender, const Collision&) {
    if (Ref<PolygonCollider> road = Road::Under(*Draggable())) OnGroundPlaced(sender, road);
}

void ZDEChariot::OnGroundPlaced(Object*, Collider* surface) {
    Halt();
    Ref<PolygonCollider> ground = surface->Owner().Get<PolygonCollider>();
    if (!ground || Kit::SocketOf(*this) || ZDSharing::Instance().beforeSave) return;
    if (!StandsAgainstObstacle()) StartRoutine(YTrot(ground));
}

bool ZDEChariot::StandsAgainstObstacle() const {
    if (!front) return false;
    std::array<Ref<Collider>, 16> hits;
    engine::Physics::OverlapCircle(front->WorldPosition(), 0, LayerMask::Of(PhysicsLayer::L_INTERACTIVE), hits);
    return std::ranges::any_of(hits,
                               [](const Ref<Collider>& hit) { return hit && hit->Owner().Below<ZDERepelObject>(); });
}

Routine ZDEChariot::YTrot(Ref<Collider> ground) {
    double nextFrame = Clock::Now() + animSpeed;
    while (ground && ground->Contains(WorldPosition() + GroundAhead) && !Draggable()->IsUnderFinger()) {
        SetWorldPositionX(WorldPositionX() + TrotSpeed * Clock::FrameTime);
        soundIsOn = true;
        ac.Loop(*this, movingSound);
        if (Clock::Now() > nextFrame) {
            ShowFrame(curr + 1);
            nextFrame = Clock::Now() + animSpeed;
        }
        if (ground->Owner().Get<ZDERepelObject>()) break;
        co_await NextFrame();
    }
    Halt();
    Draggable()->ComeToRest();
}

void ZDEChariot::ShowFrame(int frame) {
    if (!animationTransf) return;
    const std::vector<Transform*>& frames = animationTransf->Children();
    curr = Kit::Wrapped(frame, Kit::Count(frames));
    for (Transform* each : frames) Kit::Enable(each->Owner().Get<SpriteRenderer>(), each->Index() == curr);
}

void ZDEChariot::Halt() {
    StopRoutines();
    ac.Stop();
    soundIsOn = false;
}

void ZDEChariot::Rest() {
    Halt();
    ShowFrame(0);
}

void ZDEChariot::Describe(TypeBuilder<ZDEChariot>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEChariot");
    type.Base<ZDInteractive>();
    type.Field("movingSound", &ZDEChariot::movingSound);
    type.Field("soundIsOn", &ZDEChariot::soundIsOn);
    type.Field("front", &ZDEChariot::front);
    type.Field("animSpeed", &ZDEChariot::animSpeed);
    type.Field("animationTransf", &ZDEChariot::animationTransf);
}
template struct Registered<ZDEChariot>;
