#include "game/toys/playthings/ZDEPuzzle.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "game/behaviours/layouts/ZDEPositionInSocket.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Holders.h"

void ZDEPuzzle::Wake() {
    ZDInteractive::Wake();
    Draggable()->socketIgnoreInterogations.Add(this, &ZDEPuzzle::DistanceIsBiggerThanOne);
}

bool ZDEPuzzle::DistanceIsBiggerThanOne(ZDSocket* socket) {
    Ref<ZDEPositionInSocket> board = socket->Owner().Get<ZDEPositionInSocket>();
    Ref<Transform> place = board ? board->GetTransformFromRSceneObject(Draggable()) : nullptr;
    return place && (Vec2(place->WorldPosition()) - WorldPosition()).Length() > 1;
}

void ZDEPuzzle::OnPointerUp(Object*, Vec2) {
    if (puzzleBoxSocket && !Kit::SocketOf(*this)) puzzleBoxSocket->Receive(Draggable(), &puzzleBoxSocketTag);
}

void ZDEPuzzle::Describe(TypeBuilder<ZDEPuzzle>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEPuzzle");
    type.Base<ZDInteractive>();
    type.Field("puzzleBoxSocket", &ZDEPuzzle::puzzleBoxSocket);
    type.Field("puzzleBoxSocketTag", &ZDEPuzzle::puzzleBoxSocketTag);
}
template struct Registered<ZDEPuzzle>;
