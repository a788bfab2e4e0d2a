#include "game/village/cinema/ZDEFilmCap.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Holders.h"

void ZDEFilmCap::Start() {
    if (!Fill(capSocket) || !filmSocket) return;
    capSocket->OnReceivedObject.Add(this, &ZDEFilmCap::HandleReceivedObject);
    capSocket->OnRemovedObject.Add(this, &ZDEFilmCap::HandleRemovedObject);
    if (!ZDSharing::Instance().IsLoading) Close();  // a new can is capped; a saved one is as it was left
}

void ZDEFilmCap::Close() {
    if (auto reel = filmSocket->Owner().Below<ZDDraggableObject>()) reel->SetActive(false);
    filmSocket->SetEnabled(false);
}

void ZDEFilmCap::HandleRemovedObject(Object*, ZDDraggableObject*) {
    filmSocket->SetEnabled(true);
    Ref<ZDDraggableObject> reel = filmSocket->Owner().Below<ZDDraggableObject>(Inactive::Include);
    if (!reel) return;
    reel->SetActive(true);
    Kit::MoveToSocket(reel, filmSocket);  // a socket that starts does not take what lies hidden in it
}

void ZDEFilmCap::Describe(TypeBuilder<ZDEFilmCap>& type) {
    type.Name("Game", "Zandrel.Custom.Cinema.ZDEFilmCap");
    type.Base<ZDBehaviour>();
    type.Field("filmSocket", &ZDEFilmCap::filmSocket);
}
template struct Registered<ZDEFilmCap>;
