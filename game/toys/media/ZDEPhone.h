#pragma once
#include "game/core/objects/ZDInteractive.h"
#include "game/core/sockets/ZDSocketTag.h"
#include "game/kit/Voice.h"

/// A telephone or its receiver. Held against the socket that it talks to, a doll's ear, it turns towards it, and
/// somebody is on the line.
class ZDEPhone : public ZDInteractive {
public:
    enum class PhoneTypes : int32_t { ModernPhone = 0, OldPhone = 1, WallmountedPhone = 2 };

    PhoneTypes type = PhoneTypes::ModernPhone;
    ZDSocketTag sock;         // what it talks to
    ZDSocketTag phoneSocket;  // stored only
    float rotatePos = 0;      // the old phone's tilt
    Ref<AudioClip> phoneSound;
    bool isNotMuted = false;
    Ref<Sprite> inPlace, atMousePosition;  // the modern phone at rest and carried
    ZDSocketTag phonePlaceSocket;          // its cradle
    bool flipIt = false;                   // the wall phone is mirrored on the other side

protected:
    void Start() override;
    void OnPointerDown(Object* sender, Vec2 position) override;
    void OnPointerUp(Object* sender, Vec2 position) override;
    void OnOverSocketRecieve(Object* sender, ZDSocket* socket) override;
    void OnOverSocketHold(Object* sender, ZDSocket* socket) override;
    void OnOverSocketExit(Object* sender, ZDSocket* socket) override;

private:
    Kit::Voice ac;
    Vec3 defaultRot;
    Ref<SpriteRenderer> picture;

    void Talk(bool talks);
    void ShowModern(Sprite* sprite);
    void StandOldUpright();
    void Rest();

    static void Describe(TypeBuilder<ZDEPhone>& type);
    friend TypeAccess;
};
