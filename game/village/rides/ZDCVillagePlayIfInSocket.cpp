#include "game/village/rides/ZDCVillagePlayIfInSocket.h"
#include <algorithm>
#include "engine/core/TypeBuilder.h"
#include "game/behaviours/frames/ZDEObjectAnimation.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Lists.h"
#include "game/kit/Taps.h"

void ZDCVillagePlayIfInSocket::Start() {
    if (!Fill(anim)) return;
    Kit::OnTap(this, &ZDCVillagePlayIfInSocket::HandlePointerDown);
    for (const Ref<ZDSocket>& socket : sockets) {
        if (!socket) continue;
        socket->OnReceivedObject.Add(this, &ZDCVillagePlayIfInSocket::ListenTo);
        socket->OnRemovedObject.Add(this, &ZDCVillagePlayIfInSocket::Leave);
    }
}

void ZDCVillagePlayIfInSocket::ListenTo(Object*, ZDDraggableObject* filling) {
    filling->OnTapped.Add(this, &ZDCVillagePlayIfInSocket::HandlePointerDown);
}

void ZDCVillagePlayIfInSocket::Leave(Object*, ZDDraggableObject* filling) {
    filling->OnTapped.Remove(this, &ZDCVillagePlayIfInSocket::HandlePointerDown);
}

void ZDCVillagePlayIfInSocket::HandlePointerDown(Object*, Vec2) {
    bool isOpen =
        std::ranges::all_of(sockets, [](const Ref<ZDSocket>& socket) { return socket && socket->Count() > 0; });
    if (isOpen || anim->index + 1 == Kit::Count(anim->objects)) anim->PlayTheAnimation();
}

void ZDCVillagePlayIfInSocket::Describe(TypeBuilder<ZDCVillagePlayIfInSocket>& type) {
    type.Name("Game", "Zandrel.Custom.Village.ZDCVillagePlayIfInSocket");
    type.Base<ZDBehaviour>();
    type.Field("sockets", &ZDCVillagePlayIfInSocket::sockets);
}
template struct Registered<ZDCVillagePlayIfInSocket>;
