#pragma once
#include "game/core/objects/ZDInteractive.h"
#include "game/core/sockets/ZDSocketTag.h"

/// Starts to record, audibly, when a hand takes it.
class ZDEVideoCamera : public ZDInteractive {
public:
    Ref<AudioClip> startRecording;
    Ref<AudioClip> recordingSound;  // stored only
    ZDSocketTag rightHand, leftHand;

protected:
    void OnOverSocketRecieve(Object* sender, ZDSocket* socket) override;

private:
    static void Describe(TypeBuilder<ZDEVideoCamera>& type);
    friend TypeAccess;
};
