#pragma once
#include "game/core/objects/ZDInteractive.h"

class ZDAudioController;
class ZDECharacterController;

/// A drum that is worn as an accessory, and is heard while its wearer has `ZDEDrumSticks` in a hand. Its rhythm
/// runs on all the time: only the volume is switched.
class ZDEDrum : public ZDInteractive {
public:
    Ref<AudioClip> loopSound;
    Ref<ZDAudioController> ac;
    bool isPlaying = false;
    Ref<ZDECharacterController> tempChar;  // whose trips to the shelf it follows

    void PlayMusic();  // from the first beat
    void StopMusic();
    void HandleAfterLoad();
    void HandleVisible(Object* sender);
    void HandleInvisible(Object* sender);
    void HandleManualAdd(Object* sender);

protected:
    void Start() override;
    void OnPointerDown(Object* sender, Vec2 position) override;
    void OnPointerUp(Object* sender, Vec2 position) override;
    void OnOverSocketRecieve(Object* sender, ZDSocket* socket) override;
    void OnRemovedFromSocket(Object* sender, ZDSocket* socket) override;

private:
    void Follow(ZDECharacterController* drummer);  // none: nobody any more
    void SetSounding(bool sounding);

    static void Describe(TypeBuilder<ZDEDrum>& type);
    friend TypeAccess;
};
