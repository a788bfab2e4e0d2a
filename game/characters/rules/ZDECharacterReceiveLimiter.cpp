#include "game/characters/rules/ZDECharacterReceiveLimiter.h"
#include <algorithm>
#include "engine/core/TypeBuilder.h"
#include "game/characters/wearables/Wearer.h"

void ZDECharacterReceiveLimiter::Wake() {
    Fill(draggable);
    draggable->OnOverSocketRecieve.Add(this, &ZDECharacterReceiveLimiter::Discard);
    draggable->socketIgnoreInterogations.Add(this, &ZDECharacterReceiveLimiter::Ignore);
}

bool ZDECharacterReceiveLimiter::Ignore(ZDSocket* socket) {
    Wearer owner(socket);
    if (!owner) return true;
    return socket->HasTag(targetSocketTag) &&
           std::ranges::any_of(owner.SocketsOfTypes(checkSocketTags, Inactive::Skip),
                               [](const Ref<ZDSocket>& other) { return other->Count() > 0; });
}

void ZDECharacterReceiveLimiter::Discard(Object*, ZDSocket* socket) {
    Wearer owner(socket);
    if (!owner.character || socket->isRestoring) return;  // what she was given since, she keeps
    for (const Ref<ZDSocket>& other : owner.SocketsOfTypes(checkSocketTags, Inactive::Skip))
        if (other) other->DiscardThings();
}

void ZDECharacterReceiveLimiter::Describe(TypeBuilder<ZDECharacterReceiveLimiter>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDECharacterReceiveLimiter");
    type.Base<ZDBehaviour>();
    type.Field("checkSocketTags", &ZDECharacterReceiveLimiter::checkSocketTags);
    type.Field("targetSocketTag", &ZDECharacterReceiveLimiter::targetSocketTag);
}
template struct Registered<ZDECharacterReceiveLimiter>;
