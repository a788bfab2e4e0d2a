#include "game/castle/hallway/ZDCCastleHallwayChandelier.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"
#include "game/kit/Taps.h"

void ZDCCastleHallwayChandelier::Start() {
    Kit::OnTap(this, &ZDCCastleHallwayChandelier::ClickableObject_OnPointerDown);
}

void ZDCCastleHallwayChandelier::ClickableObject_OnPointerDown(Object*, Vec2) {
    isOn = !isOn;
    Kit::Show(lightGo, isOn);
    Kit::PlaySoundAt(*this, isOn ? twinsRoomMushroomLampon : twinsRoomMushroomLampOff);
}

void ZDCCastleHallwayChandelier::Describe(TypeBuilder<ZDCCastleHallwayChandelier>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCCastleHallwayChandelier");
    type.Base<Component>();
    type.Field("isOn", &ZDCCastleHallwayChandelier::isOn);
    type.Field("lightGo", &ZDCCastleHallwayChandelier::lightGo);
    type.Field("twinsRoomMushroomLampOff", &ZDCCastleHallwayChandelier::twinsRoomMushroomLampOff);
    type.Field("twinsRoomMushroomLampon", &ZDCCastleHallwayChandelier::twinsRoomMushroomLampon);
}
template struct Registered<ZDCCastleHallwayChandelier>;
