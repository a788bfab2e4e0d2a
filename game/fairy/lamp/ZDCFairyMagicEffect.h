#pragma once
#include <string>
#include <vector>
#include "engine/core/math/Color32.h"
#include "engine/scene/RoutineHandle.h"
#include "game/core/identifiers/RComponent.h"
#include "game/core/objects/IFixture.h"
#include "game/core/objects/ZDInteractive.h"
#include "game/kit/TapLock.h"
#include "game/kit/Voice.h"

class ZDDraggableObject;
class ZDSocket;
struct RoomInformations;

/// The gem lamp. A tap or a gem lets it rise and float; while it does, the name of the gem in its socket chooses what
/// it shows. It stands among a room's fixed things, because it holds particle systems; its socket is saved.
class ZDCFairyMagicEffect : public ZDInteractive, public IFixture {
public:
    /// One kind of gem. With "red" in its name it brings the rainbow, with "green" the moon; the effects of "green"
    /// and "blue" fade in.
    struct SceneObjectWithString {
        std::string gemName;  // a part of the gem's name, whatever the letter case
        Ref<SceneObject> gemEffect;
        Ref<Sprite> reflectorSprite;
        Color32 glowColor;
        Ref<AudioClip> effectSound;
        Kit::Voice ac{Kit::Voice::Heard::Nearby};  // always loops; only its volume changes

        bool Is(const char* colour) const { return gemName.find(colour) != std::string::npos; }
        static void Describe(TypeBuilder<SceneObjectWithString>& type);
    };

    bool isOn = false;              // turns when a move begins
    Ref<SpriteRenderer> reflector;  // what rises, and takes the taps
    std::vector<SceneObjectWithString> gems;
    Ref<Sprite> defaultReflector;
    Ref<AudioClip> levitateSound;  // while it floats without a gem
    Ref<SceneObject> rainbow;      // hangs tilted from its top, and appears by passing through the camera's near plane
    Ref<SceneObject> moon;
    Ref<ParticleSystem> glow, rainbowGlow;
    Vec3 reflectionLookAtPoints{};   // stored only
    Ref<SpriteRenderer> reflection;  // the moon's
    RComponent rSocket;

    void EnableGemEffect();
    void DisableAllGemEffect();
    SceneObjectWithString* GetEffectByName(const std::string& effectName);

    bool HasGem() const;
    int KeptState() const override { return isOn; }
    void TakeUpState(int) override { OnPointerDown(nullptr, {}); }

protected:
    void Start() override;
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    Kit::Voice mainAc;
    Kit::TapLock moveLock;
    Vec3 beginPosition{};
    Vec3 moonAngles{}, rainbowAngles{};  // at rest
    Ref<ZDSocket> sock;
    RoutineHandle floating, rainbowAnimation, moonAnimation, fadeInAnimation;

    Routine YFindSocket();
    void ListenToSocket();
    Ref<ZDDraggableObject> Gem() const;
    void Sock_OnReceivedObject(Object* sender, ZDDraggableObject* draggable);
    void Sock_OnRemovedObject(Object* sender, ZDDraggableObject* draggable);
    void ZDCameraManager_Instance_onRoomChanged(RoomInformations* info);
    void ZDSharing_OnBeforeSave();
    void ZDSharing_OnAfterLoad();

    float Height() const;  // where the reflector belongs
    void StopFloating();
    void Switch(bool on);
    void Settle();
    void EnableBoxCollider(bool shouldHover);
    Routine RotatingAndHoweringTogether();
    void Howering(float tempY);

    void RotateRainbow(float tempY);
    void RotateMoon(float tempY);
    void Swing(SceneObject* object, float degrees, void (ZDCFairyMagicEffect::*again)(float));
    void StopFades();
    Routine RainbowAnimation();
    Routine MoonAnimation();
    Routine FadeInAnimation(Ref<SceneObject> effect);

    static void Describe(TypeBuilder<ZDCFairyMagicEffect>& type);
    friend TypeAccess;
};
