#pragma once
#include <vector>
#include "game/core/objects/ZDInteractive.h"
#include "game/core/sockets/ZDSocket.h"

class ZDAudioController;
class ZDECharacterController;
class ZDECharacterMannequin;
struct CharacterSocketData;
class ZDEInstantiateParticleSystem;

/// Plays its tune while a doll holds or wears it, and keeps the doll's hands busy. The tune pauses while the doll
/// is parked on the shelf. A mannequin only lends its hands.
class ZDEInstrument : public ZDInteractive {
public:
    enum class DisableHands : uint8_t { None = 0, Left = 1, Right = 2, Both = 3 };

    Ref<AudioClip> loopSound;
    bool isPlaying = false;
    DisableHands disableHands = DisableHands::None;
    float volume = 1;  // until the first save, which leaves it at 1

    void BeforeSave();
    void AfterSave();
    void HandleVisible(Object* sender);
    void HandleInvisible(Object* sender);
    void HandleManualAdd(Object* sender);
    void HandleHands(bool enable);  // closing a hand drops what it holds, except this instrument
    void PlayEffects();
    void StopEffects();

    // The tune alone.
    void play();  // goes on where it paused
    void pause();
    void stop();

protected:
    void Wake() override;
    void OnEnabled() override;
    void Start() override;
    void OnOverSocketRecieve(Object* sender, ZDSocket* socket) override;
    void OnRemovedFromSocket(Object* sender, ZDSocket* socket) override;

private:
    Ref<ZDECharacterController> character;
    Ref<ZDECharacterMannequin> mannequin;
    Ref<ZDAudioController> ac;
    Ref<ZDEInstantiateParticleSystem> psInst;
    std::vector<ZDSocket::KeptFree> busyHands;

    void TakeHolder(ZDSocket* socket);
    std::vector<Ref<ZDSocket>> HandsNeededBy(const CharacterSocketData& body) const;

    static void Describe(TypeBuilder<ZDEInstrument>& type);
    friend TypeAccess;
};
