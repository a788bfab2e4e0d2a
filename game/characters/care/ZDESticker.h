#pragma once
#include "game/core/objects/ZDInteractive.h"
#include "game/core/sockets/SensitiveType.h"
#include "game/kit/Voice.h"

class ZDEInstantiateParticleSystem;
class ZDSprites;

/// Let go over a doll's bare face it sticks to the nearer cheek; a mask would hide it. It leaves for another sticker,
/// with the makeup, or when a finger peels it off. Its tag for the face's socket must be `onlyDetectHover`.
class ZDESticker : public ZDInteractive {
public:
    enum class State : int32_t { none = 0, left = -1, right = 1 };  // also the sign by which it is mirrored

    static inline Event<> OnStickerApplied;

    SensitiveType myTag;      // of the face's socket
    Vec3 offset{0, 0, 0.1f};  // with `scale` and `rotation`, its place on the right side of the makeup
    Vec2 scale{1, 1};
    float rotation = 0;
    State state = State::none;
    bool reserveBothSide = false;              // shares the face with no other sticker
    Ref<ZDEInstantiateParticleSystem> effect;  // none: that of its own object
    Ref<AudioClip> sound;

    void CheckIfAble();
    void CheckSide(SpriteRenderer* makeup);
    void Execute(SpriteRenderer* makeup, State newState);
    void RemoveLast(SpriteRenderer* makeup, State myState);
    void PlayParticleSystem();
    void PlaySound();
    void KillMe();
    Routine DestroyCreatedPs(Ref<ParticleSystem> particleSystem, float delay);
    static Color AverageColorFromTexture(const Texture& texture);  // opaque, in steps of 1/255

protected:
    void Start() override;
    void OnPointerDown(Object* sender, Vec2 position) override;
    void OnPointerUp(Object* sender, Vec2 position) override;
    void OnOverSocketExit(Object* sender, ZDSocket* socket) override;
    void OnOverSocketEnter(Object* sender, ZDSocket* socket) override;

private:
    Ref<ZDSocket> currentSocket;
    Ref<ZDSprites> sprites;
    Kit::Voice soundController{Kit::Voice::Heard::Everywhere};

    void HandleLeavesPlay(Object* sender);

    static void Describe(TypeBuilder<ZDESticker>& type);
    friend TypeAccess;
};
