#include "game/village/shop/ZDCVillageDeskDoor.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/kit/Sounds.h"
#include "game/kit/Taps.h"

void ZDCVillageDeskDoor::Start() { Kit::OnTap(this, &ZDCVillageDeskDoor::HandlePointerDown); }

void ZDCVillageDeskDoor::HandlePointerDown(Object*, Vec2) {
    Kit::PlaySoundAt(*this, sound);
    isOpen = !isOpen;
    Tweens::Start(&Owner(), {.to = OnlyY(isOpen ? 0.888f : 1.253f), .speed = 0.5f, .local = true});
}

void ZDCVillageDeskDoor::Describe(TypeBuilder<ZDCVillageDeskDoor>& type) {
    type.Name("Game", "Zandrel.Custom.Village.ZDCVillageDeskDoor");
    type.Base<ZDBehaviour>();
    type.Field("sound", &ZDCVillageDeskDoor::sound);
}
template struct Registered<ZDCVillageDeskDoor>;
