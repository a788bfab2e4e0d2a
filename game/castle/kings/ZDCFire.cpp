#include "game/castle/kings/ZDCFire.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/kit/Effects.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

void ZDCFire::Start() {
    isFireOn = true;
    if (fireClickable) fireClickable->OnPointerDown.Add(this, &ZDCFire::ClickableObject_OnPointerDown);
}

void ZDCFire::ClickableObject_OnPointerDown(Object*, Vec2) {
    isFireOn = !isFireOn;
    if (isFireOn) {
        Kit::PlayEffect(particleSystem);
        crackle.Loop(*this, kingsRoomCampFire, 0.1f);
    } else {
        Kit::StopEffect(particleSystem);
        crackle.Stop();
    }
}

void ZDCFire::Describe(TypeBuilder<ZDCFire>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCFire");
    type.Base<ZDBehaviour>();
    type.Field("isFireOn", &ZDCFire::isFireOn);
    type.Field("fireClickable", &ZDCFire::fireClickable);
    type.Field("particleSystem", &ZDCFire::particleSystem);
    type.Field("kingsRoomCampFire", &ZDCFire::kingsRoomCampFire);
}
template struct Registered<ZDCFire>;
