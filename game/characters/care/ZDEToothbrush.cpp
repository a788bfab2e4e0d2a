#include "game/characters/care/ZDEToothbrush.h"
#include <cmath>
#include <numbers>
#include "engine/audio/AudioClip.h"
#include "engine/core/Clock.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/sockets/ZDHovering.h"
#include "game/core/sound/ZDAudioController.h"
#include "game/kit/Objects.h"

static constexpr float SecondsToBrush = 0.8f;

Vec2 ZDEToothbrush::BrushPoint() {
    ZDSprites& sprites = *Draggable()->Sprites();
    Vec2 tip{sprites.MainSprite()->flipX ? -brushLocation.x : brushLocation.x, brushLocation.y};
    float angle = sprites.LocalRotation() * std::numbers::pi_v<float> / 180;
    return WorldPosition() +
           Vec2{tip.x * std::cos(angle) - tip.y * std::sin(angle), tip.x * std::sin(angle) + tip.y * std::cos(angle)};
}

void ZDEToothbrush::Mirror(bool mirrored) { Draggable()->Sprites()->MainSprite()->flipX = mirrored; }

void ZDEToothbrush::OnOverHoverEnter(Object*, ZDHovering*) {
    canBrush = true;
    Mirror(false);
}

void ZDEToothbrush::OnOverHoverHold(Object*, ZDHovering* hover) {
    if (hover->hoverTag != mouthSocket) return;
    Mirror(left ? leftMirror : rightMirror);
    Draggable()->Sprites()->SetLocalRotation(left ? leftSideRotate : rightSideRotate);
    SetWorldPosition(WorldPosition() + hover->WorldPosition() - BrushPoint());
    if (canBrush && Draggable()->TimeHoverSocket() > brushDelay) StartBrushing(*hover);
    if (!canBrush) Draggable()->NoteWork(SecondsToBrush);
}

void ZDEToothbrush::OnOverHoverExit(Object*, ZDHovering*) {
    StopBrushing();
    Mirror(false);
    ZDDraggableObject& dho = *Draggable();
    dho.Sprites()->SetLocalRotation(dho.isMoving ? dho.draggableRotation : dho.defaultRotation);
}

void ZDEToothbrush::OnPointerUp(Object*, Vec2) { StopBrushing(); }
void ZDEToothbrush::OnDisabled() { StopBrushing(); }

void ZDEToothbrush::StartBrushing(const ZDHovering& mouth) {
    StopBrushing();
    canBrush = false;
    StartRoutine(YBrush());
    if (!toothpasteParticle) return;
    tempPart = &Copy(*toothpasteParticle, mouth.WorldPosition3(), {});
    Kit::NeverSave(tempPart);
    tempPart->Place().SetParent(mouth.Place().Parent());
    if (Ref<ParticleSystem> foam = tempPart->Below<ParticleSystem>()) foam->Play();
}

void ZDEToothbrush::StopBrushing() {
    canBrush = true;
    aud.Stop();
    StopRoutines();
    Destroy(tempPart);
}

// Each frame the mouth pulls it back first, so the sway does not add up.
Routine ZDEToothbrush::YBrush() {
    if (Ref<ZDAudioController> voice = aud.Prepare(*this, brushSound)) {
        voice->SetDistance(21);
        voice->SetMaxDistance(26);
        voice->SetSpread(0.5f);
        voice->SetRolloff(2);
    }
    aud.Loop(*this, brushSound);
    while (!canBrush) {
        SetWorldPositionX(WorldPositionX() + static_cast<float>(std::sin(brushSpeed * Clock::Now())) / 5);
        co_await NextFrame();
    }
}

void ZDEToothbrush::HandleResize(Object*) {
    Draggable()->Physics()->UpdateDragCollider();
    Draggable()->Physics()->UpdateSupportCollider();
}

void ZDEToothbrush::Describe(TypeBuilder<ZDEToothbrush>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEToothbrush");
    type.Base<ZDInteractive>();
    type.Field("leftSideRotate", &ZDEToothbrush::leftSideRotate);
    type.Field("leftMirror", &ZDEToothbrush::leftMirror);
    type.Field("left", &ZDEToothbrush::left);
    type.Field("rightSideRotate", &ZDEToothbrush::rightSideRotate);
    type.Field("rightMirror", &ZDEToothbrush::rightMirror);
    type.Field("brushDelay", &ZDEToothbrush::brushDelay);
    type.Field("brushLength", &ZDEToothbrush::brushLength);
    type.Field("brushSpeed", &ZDEToothbrush::brushSpeed);
    type.Field("brushLocation", &ZDEToothbrush::brushLocation);
    type.Field("toothpasteParticle", &ZDEToothbrush::toothpasteParticle);
    type.Field("brushSound", &ZDEToothbrush::brushSound);
    type.Field("mouthSocket", &ZDEToothbrush::mouthSocket);
    type.Method("HandleResize", &ZDEToothbrush::HandleResize);
}
template struct Registered<ZDEToothbrush>;
