#include "game/behaviours/layouts/ZDEPositionInSocket.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/core/identifiers/ZDIdentifier.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/kit/Objects.h"

void ZDEPositionInSocket::Start() {
    if (!Fill(sock)) return;
    sock->draggableIgnoreInterogations.Add(this, &ZDEPositionInSocket::ShouldBeIgnored);
    sock->OnReceivedObject.Add(this, &ZDEPositionInSocket::HandleReceive);
    if (!rmgList.empty()) StartRoutine(YPlaceWhatIsThere());
}

Routine ZDEPositionInSocket::YPlaceWhatIsThere() {
    while (!rmgList.front().receivedID.IsAssigned()) co_await NextFrame();
    Kit::EachBelow<ZDDraggableObject>(&Owner(), Inactive::Skip,
                                      [this](ZDDraggableObject& each) { HandleReceive(this, &each); });
}

auto ZDEPositionInSocket::PairOf(ZDDraggableObject* draggable) const -> const RSceneObjectTransformPair* {
    Ref<ZDIdentifier> identifier = draggable ? ZDUtilities::GetIdentifier(*draggable) : nullptr;
    for (const RSceneObjectTransformPair& pair : rmgList)
        if (identifier && pair.receivedID.ObjectID == identifier->ID) return &pair;
    return nullptr;
}

Ref<Transform> ZDEPositionInSocket::GetTransformFromRSceneObject(ZDDraggableObject* draggable) const {
    const RSceneObjectTransformPair* pair = PairOf(draggable);
    return pair ? pair->receivedTransform : nullptr;
}

bool ZDEPositionInSocket::ShouldBeIgnored(ZDDraggableObject* draggable, Vec2) { return !PairOf(draggable); }

void ZDEPositionInSocket::HandleReceive(Object*, ZDDraggableObject* draggable) {
    Ref<Transform> place = GetTransformFromRSceneObject(draggable);
    if (!place) return;
    draggable->Place().SetWorldPosition(place->WorldPosition());
    draggable->Place().SetAngles(place->Angles());
    draggable->Place().SetScale(place->Scale());
}

void ZDEPositionInSocket::RSceneObjectTransformPair::Describe(TypeBuilder<RSceneObjectTransformPair>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEPositionInSocket+RSceneObjectTransformPair");
    type.Field("receivedID", &RSceneObjectTransformPair::receivedID);
    type.Field("receivedTransform", &RSceneObjectTransformPair::receivedTransform);
}
template struct Registered<ZDEPositionInSocket::RSceneObjectTransformPair>;

void ZDEPositionInSocket::Describe(TypeBuilder<ZDEPositionInSocket>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEPositionInSocket");
    type.Base<ZDBehaviour>();
    type.Field("rmgList", &ZDEPositionInSocket::rmgList);
}
template struct Registered<ZDEPositionInSocket>;
