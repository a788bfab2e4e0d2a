#include "game/wizard/runes/CheerWhenAllFilled.h"
#include <algorithm>
#include <utility>
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"
#include "game/menus/currency/Joys.h"

void CheerWhenAllFilled::Wake() {
    for (const Ref<ZDSocket>& socket : sockets) {
        socket->OnReceivedObject.Add(this, &CheerWhenAllFilled::HandleReceived);
        socket->OnRemovedObject.Add(this, &CheerWhenAllFilled::HandleRemoved);
    }
}

void CheerWhenAllFilled::HandleReceived(Object*, ZDDraggableObject*) {
    if (!std::ranges::all_of(sockets, [](ZDSocket* socket) { return socket->Count() > 0; })) return;
    Kit::Show(glow);
    if (std::ranges::any_of(sockets, [](ZDSocket* socket) { return socket->isRestoring; })) return;
    Kit::PlaySoundAt(*this, sound);
    if (!std::exchange(isRewarded, true)) Joys::Celebrate(WorldPosition());
    OnFilled.Raise();
}

void CheerWhenAllFilled::HandleRemoved(Object*, ZDDraggableObject*) {
    Kit::Hide(glow);
    if (std::ranges::all_of(sockets, [](ZDSocket* socket) { return socket->Count() == 0; })) isRewarded = false;
}

void CheerWhenAllFilled::Describe(TypeBuilder<CheerWhenAllFilled>& type) {
    type.Name("Game", "CheerWhenAllFilled");
    type.Base<ZDBehaviour>();
    type.Field("sockets", &CheerWhenAllFilled::sockets);
    type.Field("glow", &CheerWhenAllFilled::glow);
    type.Field("sound", &CheerWhenAllFilled::sound);
    type.Field("isRewarded", &CheerWhenAllFilled::isRewarded);
    type.Event("OnFilled", &CheerWhenAllFilled::OnFilled);
}
template struct Registered<CheerWhenAllFilled>;
