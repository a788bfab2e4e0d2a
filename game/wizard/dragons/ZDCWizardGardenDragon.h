#pragma once
#include <vector>
#include "game/core/objects/ZDBehaviour.h"
#include "game/kit/Voice.h"

struct RoomInformations;
class ScriptableStringValue;
class ZDEInstantiateParticleSystem;

/// The big dragon of the garden. Awake it breathes fire at a tap; asleep it snores, and a tap makes it cough. Its own
/// renderer shows it asleep and in between, `wakedUpState` awake. It is awake whenever the scene starts.
class ZDCWizardGardenDragon : public ZDBehaviour {
public:
    Ref<AudioClip> coughSound, fireBreathingSound, snoringSound;
    bool isAwake = false;
    Ref<SceneObject> wakedUpState;
    std::vector<Ref<Sprite>> wakeSprites;  // from asleep to awake
    std::vector<Ref<Sprite>> pokeSprites;
    Ref<ZDEInstantiateParticleSystem> particleForPoke1, particleForPoke2;
    Ref<SpriteRenderer> headSR;
    Ref<Sprite> nonAngryHead, angryHead;
    Ref<ZDEInstantiateParticleSystem> fireParticle, zzzParticle;
    Ref<ScriptableStringValue> LastRoom;

    void ChangeState(bool toAwake);  // breaks off whatever it is doing

protected:
    void Start() override;

private:
    Ref<SpriteRenderer> spriteRenderer;
    Ref<Animator> anim;
    Kit::Voice acFireBreathing, acSnoringSound;
    bool isPoked = false;

    void Clickable_OnPointerDown(Object* sender, Vec2 position);
    void HandleRoomChanged(RoomInformations* room);
    void Calm();
    void Snore(bool snores);
    void BreatheFire(bool breathes);
    void ShowAwakeFigure(bool shown);
    Routine YShowFrames(std::vector<Ref<Sprite>> frames, bool forward, float secondsEach);
    Routine YWakeUp();
    Routine MakeAngry();
    Routine PokeDragon();

    static void Describe(TypeBuilder<ZDCWizardGardenDragon>& type);
    friend TypeAccess;
};
