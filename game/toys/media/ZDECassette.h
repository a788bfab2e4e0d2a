#pragma once
#include "game/core/identifiers/RSceneObject.h"
#include "game/core/objects/ZDInteractive.h"
#include "game/core/sockets/ZDSocketTag.h"
#include "game/kit/Voice.h"

class ZDEGrandparentsCassettePlayerSprites;

/// A tape that carries its own music, which loops from it while it lies in a player. Held over its own player it
/// opens the door.
class ZDECassette : public ZDInteractive {
public:
    RSceneObject cassettePlayer;  // the object of its player's socket
    ZDSocketTag sock;             // the type of that socket
    Ref<AudioClip> openCasetteSound, closeCassetteSound;
    bool cassetteOpened = false, cassetteClosed = false;  // which of the two sounded last
    Ref<Sprite> inCassettePlayer;
    Ref<Sprite> defaultSprite;  // none: the picture that it starts with
    Ref<AudioClip> music;

protected:
    void Start() override;
    void OnPointerDown(Object* sender, Vec2 position) override;
    void OnPointerUp(Object* sender, Vec2 position) override;
    void OnOverSocketRecieve(Object* sender, ZDSocket* socket) override;
    void OnOverSocketHold(Object* sender, ZDSocket* socket) override;
    void OnOverSocketExit(Object* sender, ZDSocket* socket) override;
    void OnRemovedFromSocket(Object* sender, ZDSocket* socket) override;

private:
    Kit::Voice musicAc;

    bool IsOwnPlayer(ZDSocket& socket);  // and it has room
    void ShowPicture(Sprite* sprite);
    void PlayMusic();

    static void Describe(TypeBuilder<ZDECassette>& type);
    friend TypeAccess;
};
