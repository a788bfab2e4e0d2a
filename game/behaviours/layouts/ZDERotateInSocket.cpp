#include "game/behaviours/layouts/ZDERotateInSocket.h"
#include <algorithm>
#include "engine/core/TypeBuilder.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Objects.h"

void ZDERotateInSocket::Start() {
    if (!Fill(socket)) return;
    socket->OnReceivedObject.Add(this, &ZDERotateInSocket::HandleRecieve);
    if (onlyAcceptList) socket->draggableIgnoreInterogations.Add(this, &ZDERotateInSocket::IgnoreDraggable);
}

bool ZDERotateInSocket::IgnoreDraggable(ZDDraggableObject* draggable, Vec2) {
    return std::ranges::none_of(rotateList, [&](const DraggRotate& entry) {
        return draggable->Owner().name.find(entry.containName) != std::string::npos;
    });
}

void ZDERotateInSocket::HandleRecieve(Object*, ZDDraggableObject* draggable) {
    for (const DraggRotate& entry : rotateList)
        if (entry.containName.empty() || Kit::NameContains(draggable->Owner().name, entry.containName))
            return draggable->SetLocalRotation(entry.rotate);
}

void ZDERotateInSocket::DraggRotate::Describe(TypeBuilder<DraggRotate>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDERotateInSocket+DraggRotate");
    type.Field("containName", &DraggRotate::containName);
    type.Field("rotate", &DraggRotate::rotate);
}
template struct Registered<ZDERotateInSocket::DraggRotate>;

void ZDERotateInSocket::Describe(TypeBuilder<ZDERotateInSocket>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDERotateInSocket");
    type.Base<ZDBehaviour>();
    type.Field("rotateList", &ZDERotateInSocket::rotateList);
    type.Field("onlyAcceptList", &ZDERotateInSocket::onlyAcceptList);
}
template struct Registered<ZDERotateInSocket>;
