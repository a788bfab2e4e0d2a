#include "game/characters/wearables/ZDEGasMaskSound.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "game/characters/wearables/Wearer.h"

void ZDEGasMaskSound::OnOverSocketRecieve(Object*, ZDSocket* socket) {
    if (socket->isRestoring || !socket->socketTag.IsEqual(DefaultSocketTags::CharMask) || !Wearer(socket).character)
        return;
    ac.Loop(*this, kvornSound);
    CallLater(&ZDEGasMaskSound::DisableSound, 3);
}

void ZDEGasMaskSound::OnRemovedFromSocket(Object*, ZDSocket*) {
    CancelCalls();
    DisableSound();
}

void ZDEGasMaskSound::DisableSound() { ac.Stop(); }

void ZDEGasMaskSound::Describe(TypeBuilder<ZDEGasMaskSound>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEGasMaskSound");
    type.Base<ZDInteractive>();
    type.Field("kvornSound", &ZDEGasMaskSound::kvornSound);
    type.Method("DisableSound", &ZDEGasMaskSound::DisableSound);
}
template struct Registered<ZDEGasMaskSound>;
