#include "game/toys/playthings/CheerWhenFull.h"
#include <utility>
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Sounds.h"
#include "game/menus/currency/Joys.h"

void CheerWhenFull::OnReceivedObject(Object*, ZDDraggableObject*) {
    if (Socket()->isRestoring || Socket()->Count() != Socket()->maxAcceptedItems) return;
    Kit::PlaySoundAt(*this, sound);
    if (!std::exchange(isRewarded, true)) Joys::Celebrate(WorldPosition());
    OnFull.Raise();
}

void CheerWhenFull::OnRemovedObject(Object*, ZDDraggableObject*) {
    if (Socket()->Count() == 0) isRewarded = false;
}

void CheerWhenFull::Describe(TypeBuilder<CheerWhenFull>& type) {
    type.Name("Game", "CheerWhenFull");
    type.Base<ZDResponse>();
    type.Field("sound", &CheerWhenFull::sound);
    type.Field("isRewarded", &CheerWhenFull::isRewarded);
    type.Event("OnFull", &CheerWhenFull::OnFull);
}
template struct Registered<CheerWhenFull>;
