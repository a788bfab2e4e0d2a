#include "game/characters/care/ZDEShampoo.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/TaggedRoutines.h"
#include "game/characters/ZDECharacterController.h"
#include "game/characters/pets/ZDEPetController.h"
#include "game/core/objects/ZDSprites.h"
#include "game/kit/Blend.h"
#include "game/kit/Holders.h"

// It may have been saved in the middle of turning back.
void ZDEShampoo::Start() {
    if (!Draggable()->isMoving && !Kit::SocketOf(*this)) SetLocalRotation(0);
}

void ZDEShampoo::OnPointerDown(Object*, Vec2) { Show(opened); }

void ZDEShampoo::OnPointerUp(Object*, Vec2) {
    Turn(true);
    Show(closed);
}

void ZDEShampoo::OnOverSocketHold(Object*, ZDSocket* socket) {
    bool isHead = Kit::IsOfType(socket, "Default\\CharHat") || Kit::IsOfType(socket, "Pets\\PetWearHats");
    if (isHead && lingering.IsEnough(*Draggable(), *socket) && Foam(*socket)) Turn(false);
}

void ZDEShampoo::OnOverSocketExit(Object*, ZDSocket*) { Turn(true); }

// The nearest owner counts: a pet in a doll's arm is washed itself.
bool ZDEShampoo::Foam(const ZDSocket& head) {
    if (Ref<ZDECharacterController> doll = Kit::OwnerOf<ZDECharacterController>(&head)) {
        const ZDSocket* hat = doll->socketData.hat;
        if ((hat && hat->Count() > 0) || doll->hasShampooPS() || doll->charState() == CharState::Sleeping) return false;
        if (bubbles) doll->addShampoo(bubbles, bubbleSound, resetAfter);
        return true;
    }
    Ref<ZDEPetController> pet = head.Owner().Above<ZDEPetController>();
    if (!pet || pet->IsDressed() || pet->hasShampooPS()) return false;
    if (const Ref<SceneObject>& foam = petBubbles ? petBubbles : bubbles)
        pet->addShampoo(foam, bubbleSound, resetAfter);
    return true;
}

void ZDEShampoo::Show(Sprite* picture) {
    if (Ref<SpriteRenderer> main = Draggable()->Sprites()->MainSprite(); main && picture) main->sprite = picture;
}

void ZDEShampoo::Turn(bool reset) {
    TaggedRoutines::Stop(*this, reset ? "shamp_tilt" : "shamp_reset");
    TaggedRoutines::Run(*this, reset ? "shamp_reset" : "shamp_tilt", YRotate(reset));
}

Routine ZDEShampoo::YRotate(bool reset) {
    float from = LocalRotation();
    for (float t : Kit::Blend(0.2f)) {
        SetLocalRotation(Kit::LerpAngle(from, reset ? 0 : 80, t));
        co_await NextFrame();
    }
}

void ZDEShampoo::Describe(TypeBuilder<ZDEShampoo>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEShampoo");
    type.Base<ZDInteractive>();
    type.Field("bubbles", &ZDEShampoo::bubbles);
    type.Field("petBubbles", &ZDEShampoo::petBubbles);
    type.Field("closed", &ZDEShampoo::closed);
    type.Field("opened", &ZDEShampoo::opened);
    type.Field("bubbleSound", &ZDEShampoo::bubbleSound);
    type.Field("resetAfter", &ZDEShampoo::resetAfter);
}
template struct Registered<ZDEShampoo>;
