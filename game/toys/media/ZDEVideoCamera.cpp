#include "game/toys/media/ZDEVideoCamera.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Sounds.h"

void ZDEVideoCamera::OnOverSocketRecieve(Object*, ZDSocket* socket) {
    if (socket->isRestoring) return;
    if (socket->HasTag(rightHand.socketTag) || socket->HasTag(leftHand.socketTag)) Kit::PlaySound(startRecording);
}

void ZDEVideoCamera::Describe(TypeBuilder<ZDEVideoCamera>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEVideoCamera");
    type.Base<ZDInteractive>();
    type.Field("startRecording", &ZDEVideoCamera::startRecording);
    type.Field("recordingSound", &ZDEVideoCamera::recordingSound);
    type.Field("rightHand", &ZDEVideoCamera::rightHand);
    type.Field("leftHand", &ZDEVideoCamera::leftHand);
}
template struct Registered<ZDEVideoCamera>;
