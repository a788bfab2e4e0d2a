#pragma once
#include <vector>
#include "game/core/objects/ZDInteractive.h"
#include "game/kit/Voice.h"

class ZDECharacterController;
class ZDEInstantiateParticleSystem;
class ZDSocket;

/// A microphone. The doll that is handed it sings the next of four phrases, with a man's voice or a woman's.
class ZDEVoiceAmp : public ZDInteractive {
public:
    std::vector<Ref<AudioClip>> maleVoices, femaleVoices;
    bool loopSound = false, is3D = false;
    Ref<ZDEInstantiateParticleSystem> instPart;  // the sound waves

    void HandleMenu();  // silent while its holder is on the shelf, else singing

protected:
    void Start() override;
    void OnOverSocketRecieve(Object* sender, ZDSocket* socket) override;
    void OnRemovedFromSocket(Object* sender, ZDSocket* socket) override;

private:
    Ref<ZDECharacterController> Singer() const;
    Kit::Voice voice;
    bool voiceIsPlaying = false;
    int soundCount = 0;  // the next phrase, whoever sings it

    void PlayMySound();
    void FallSilent();
    void HandleBeforeSave();

    static void Describe(TypeBuilder<ZDEVoiceAmp>& type);
    friend TypeAccess;
};
