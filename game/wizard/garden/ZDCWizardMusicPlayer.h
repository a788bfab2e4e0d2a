#pragma once
#include <vector>
#include "game/core/identifiers/RComponent.h"
#include "game/core/objects/ZDBehaviour.h"
#include "game/kit/Voice.h"

struct RoomInformations;
class ScriptableStringValue;
class ZDEInstantiateParticleSystem;

/// The music box of the garden. While it plays, its crank turns, the flowers dance and the dragon sleeps.
class ZDCWizardMusicPlayer : public ZDBehaviour {
public:
    bool isOn = false;
    RComponent rdragon;
    std::vector<RComponent> flowers;   // the first four also dance by turns
    std::vector<Ref<Sprite>> handles;  // of the crank, which is the first renderer at or below this object
    Ref<AudioClip> sound;
    Ref<ScriptableStringValue> LastRoom;

protected:
    void Start() override;

private:
    Kit::Voice ac;
    Ref<SpriteRenderer> handleSR;
    Ref<ZDEInstantiateParticleSystem> particle;

    void Clickable_OnPointerDown(Object* sender, Vec2 position);
    void ZDCameraManager_Instance_onRoomChanged(RoomInformations* room);
    void Play(bool plays);
    Routine RandomDance();
    Routine AnimateHandle();

    static void Describe(TypeBuilder<ZDCWizardMusicPlayer>& type);
    friend TypeAccess;
};
