#include "game/toys/excavation/ZDEBrushForDinos.h"
#include <array>
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/PhysicsLayer.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDSprites.h"
#include "game/kit/Blend.h"
#include "game/kit/Effects.h"
#include "game/kit/Sounds.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"
#include "game/toys/excavation/ZDEDinoBones.h"

Transform& ZDEBrushForDinos::Picture() { return Draggable()->Sprites()->Place(); }

void ZDEBrushForDinos::Start() { defaultRotation = Picture().Angles(); }

Ref<ZDEDinoBones> ZDEBrushForDinos::BoneUnderBristles() const {
    constexpr Vec2 Bristles{0.6f, 0.4f};
    std::array<Ref<Collider>, 32> hits;
    Physics::OverlapBox(WorldPosition() + Vec2{0, Bristles.y / 2}, Bristles, LayerMask::Of(PhysicsLayer::L_INTERACTIVE),
                        hits);
    Ref<ZDEDinoBones> clean;
    for (const Ref<Collider>& hit : hits)
        if (Ref<ZDEDinoBones> bone = hit ? hit->Owner().Get<ZDEDinoBones>() : nullptr) {
            if (!bone->hasBeenWashed) return bone;
            clean = bone;
        }
    return clean;
}

void ZDEBrushForDinos::OnPointerHold(Object*, Vec2) {
    constexpr float Once = 0.1f;  // seconds for the bone to show its first stroke
    Ref<ZDEDinoBones> bone = BoneUnderBristles();
    if (!bone) return Rest();
    if (bone->hasBeenWashed) return StopBrushing();
    Draggable()->NoteWorkBeside(animSpeed + Once);
    if (hasBeenCalled) return;
    hasBeenCalled = true;
    Kit::RestartEffect(Owner().Below<ZDEInstantiateParticleSystem>());
    StartRoutine(CleanDinoBone(bone));
    StartRoutine(MovingAnimation());
}

void ZDEBrushForDinos::OnPointerUp(Object*, Vec2) { Rest(); }

void ZDEBrushForDinos::StopBrushing() {
    hasBeenCalled = false;
    Kit::StopEffect(Owner().Below<ZDEInstantiateParticleSystem>());
    StopRoutines();
}

void ZDEBrushForDinos::Rest() {
    StopBrushing();
    Picture().SetAngles(defaultRotation);
}

Routine ZDEBrushForDinos::CleanDinoBone(Ref<ZDEDinoBones> bones) {
    while (bones && !bones->hasBeenWashed) {
        co_await Seconds(animSpeed);
        if (bones) bones->CleaningWithBrush();
    }
    StopBrushing();
}

Routine ZDEBrushForDinos::MovingAnimation() {
    while (hasBeenCalled) {
        co_await YTurnBy(45, 0.25f);
        Kit::PlaySoundAt(*this, brushingSound);
        co_await YTurnBy(-90, 0.5f);
        Kit::PlaySoundAt(*this, brushingSound);
        co_await YTurnBy(45, 0.25f);
    }
}

Routine ZDEBrushForDinos::YTurnBy(float degrees, float seconds) {
    Vec3 from = Picture().Angles();
    for (float t : Kit::Blend(seconds)) {
        Picture().SetAngles({from.x, from.y, from.z + degrees * t});
        co_await NextFrame();
    }
}

void ZDEBrushForDinos::Describe(TypeBuilder<ZDEBrushForDinos>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEBrushForDinos");
    type.Base<ZDInteractive>();
    type.Field("brushingSound", &ZDEBrushForDinos::brushingSound);
    type.Field("hasBeenCalled", &ZDEBrushForDinos::hasBeenCalled);
    type.Field("animSpeed", &ZDEBrushForDinos::animSpeed);
    type.Field("defaultRotation", &ZDEBrushForDinos::defaultRotation);
}
template struct Registered<ZDEBrushForDinos>;
