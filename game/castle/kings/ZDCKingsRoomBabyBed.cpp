#include "game/castle/kings/ZDCKingsRoomBabyBed.h"
#include <algorithm>
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Body.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/core/objects/ZDPlacementCollider.h"
#include "game/kit/Objects.h"
#include "game/kit/Rest.h"
#include "game/kit/Sounds.h"

constexpr Vec3 CradleHinge{0.001f, -0.015f, 0};
constexpr float Push = 40;  // degrees a second

void ZDCKingsRoomBabyBed::Start() {
    if (front) {
        front->OnPointerDown.Add(this, &ZDCKingsRoomBabyBed::OnPointerDown);
        front->OnPointerHold.Add(this, &ZDCKingsRoomBabyBed::OnPointerHold);
        front->OnPointerUp.Add(this, &ZDCKingsRoomBabyBed::OnPointerUp);
    }
    if (!Fill(babyBedRB)) return;
    babyBedRB->SetAngularDrag(2);
    babyBedRB->SetGravityScale(15);
    // A toy beside the middle would else make it lean to that side for good.
    Kit::EachBelow<ZDPlacementCollider>(&Owner(), Inactive::Include, [](ZDPlacementCollider& bedding) {
        if (!bedding.Owner().Get<Body>()) bedding.Owner().Add<Body>().SetBodyType(BodyType::Kinematic);
    });
    Kit::RestNowAndBeforeSaves(this, &ZDCKingsRoomBabyBed::Rest);
}

void ZDCKingsRoomBabyBed::OnPointerDown(Object*, Vec2) { SetHeld(true); }

void ZDCKingsRoomBabyBed::OnPointerHold(Object*, Vec2 position) {
    float lean = std::clamp((position.x - WorldPositionX()) * -25, -15.f, 15.f);
    SetHeld(true);  // also when another finger has let go
    Place().SetAngles({0, 0, lean});
}

void ZDCKingsRoomBabyBed::OnPointerUp(Object*, Vec2) {
    SetHeld(false);
    // A tap in the middle has not leaned it to either side, and would only creak.
    if (babyBedRB) babyBedRB->SetAngularVelocity(Push);
    Kit::PlaySoundAt(*this, kingsRoomRockingChair, 0.5f);
}

void ZDCKingsRoomBabyBed::SetHeld(bool isHeld) {
    Place().SetPosition(CradleHinge);
    if (!babyBedRB) return;
    babyBedRB->SetBodyType(isHeld ? BodyType::Kinematic : BodyType::Dynamic);  // it takes a baby meanwhile
    babyBedRB->SetVelocity({0, 0});
    babyBedRB->SetAngularVelocity(0);
}

// Saved while held, the cradle would never rock by itself again.
void ZDCKingsRoomBabyBed::Rest() {
    SetHeld(false);
    Place().SetAngles({0, 0, 0});
}

void ZDCKingsRoomBabyBed::Describe(TypeBuilder<ZDCKingsRoomBabyBed>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCKingsRoomBabyBed");
    type.Base<ZDInteractive>();
    type.Field("kingsRoomRockingChair", &ZDCKingsRoomBabyBed::kingsRoomRockingChair);
    type.Field("front", &ZDCKingsRoomBabyBed::front);
}
template struct Registered<ZDCKingsRoomBabyBed>;
