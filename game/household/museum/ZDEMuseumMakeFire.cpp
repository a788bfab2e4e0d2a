#include "game/household/museum/ZDEMuseumMakeFire.h"
#include "engine/audio/AudioClip.h"
#include "engine/content/ContentName.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/behaviours/targets/ZDESimpleSensitiveTargetLists.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/spawners/Stocks.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/household/fire/ZDEFire.h"
#include "game/household/museum/ZDECookHam.h"
#include "game/kit/Objects.h"

static const ContentName<ZDEMuseumMakeFire> Fireplace("FirePlace_Socket");

void ZDEMuseumMakeFire::Wake() {
    if (!Fill(draggable) || !sock) return;
    draggable->socketIgnoreInterogations.Add(this, &ZDEMuseumMakeFire::FireIsOn);
    draggable->OnDestroyEvent.Add(this, &ZDEMuseumMakeFire::HandleLeavesPlay);
    sock->OnDiscardObject.Add(this, &ZDEMuseumMakeFire::HandleDiscarded);
}

void ZDEMuseumMakeFire::Start() {
    if (!sock) return;
    if (hasBeenDestroyed) {
        // The socket starts last, so its list does not know them yet.
        Kit::EachBelow<ZDDraggableObject>(&sock->Owner(), Inactive::Skip,
                                          [this](ZDDraggableObject& piece) { sock->Discard(&piece); });
        PutOwnFireOut();
    } else if (isOn) {
        Light();
    }
    sock->OnReceivedObject.Add(this, &ZDEMuseumMakeFire::HandleReceived);
    sock->OnRemovedObject.Add(this, &ZDEMuseumMakeFire::HandleRemoved);
}

void ZDEMuseumMakeFire::HandleReceived(Object*, ZDDraggableObject*) {
    if (sock->Count() != nrOfObjects) return;
    for (const Ref<ZDDraggableObject>& piece : sock->DraggablesList())
        Kit::Enable(piece->Physics()->DraggableCollider(), false);
    if (sock->isRestoring) return;
    isOn = true;
    hasBeenDestroyed = false;
    ac2.Play(*this, intoSocketSound);
    StartRoutine(YLight());
}

Routine ZDEMuseumMakeFire::YLight() {
    co_await Seconds(1);
    ac.Play(*this, startingFireSound);
    Light();
}

void ZDEMuseumMakeFire::Light() {
    isOn = true;
    FetchFire();
    if (fire) fire->FireUp();
}

void ZDEMuseumMakeFire::FetchFire() {
    Ref<ZDSprites> sprites = Owner().Below<ZDSprites>(Inactive::Include);
    if (!fire || !sprites) return;
    if (ZDECookHam::Keeps(fire->Owner())) fire = Stocks::Another(fire->Owner(), &sprites->Owner()).Get<ZDEFire>();
    fire->Place().SetParent(&sprites->Place(), Keep::Local);
    fire->Place().SetPosition({});
}

void ZDEMuseumMakeFire::PutOwnFireOut() {
    if (!fire || !ZDUtilities::IsChildOf(*fire, *this)) return;
    fire->fireHealth = 0;
    fire->PutOut();
}

void ZDEMuseumMakeFire::HandleRemoved(Object*, ZDDraggableObject*) { StopRoutines(); }

// Dropped where they are, the pieces would seem to lie on the plank still.
void ZDEMuseumMakeFire::HandleDiscarded(Object*, ZDDraggableObject* piece) {
    if (piece) piece->ResetToInitialPosition(true);
}

// Out of the bin it comes back cold.
void ZDEMuseumMakeFire::HandleLeavesPlay(Object*) {
    StopRoutines();
    if (!hasBeenDestroyed) isOn = false;
    PutOwnFireOut();
}

bool ZDEMuseumMakeFire::FireIsOn(ZDSocket* socket) {
    return !socket->HasTag(socketTag) && socket->Owner().name == Fireplace && sock->Count() != 2;
}

bool ZDEMuseumMakeFire::HasSimpleSensitiveTarget(ZDSocket* socket) {
    return socket && socket->Owner().Below<ZDESimpleSensitiveTargetLists>();
}

void ZDEMuseumMakeFire::Describe(TypeBuilder<ZDEMuseumMakeFire>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEMuseumMakeFire");
    type.Base<ZDBehaviour>();
    type.Field("sock", &ZDEMuseumMakeFire::sock);
    type.Field("nrOfObjects", &ZDEMuseumMakeFire::nrOfObjects);
    type.Field("isOn", &ZDEMuseumMakeFire::isOn);
    type.Field("hasBeenDestroyed", &ZDEMuseumMakeFire::hasBeenDestroyed);
    type.Field("startingFireSound", &ZDEMuseumMakeFire::startingFireSound);
    type.Field("intoSocketSound", &ZDEMuseumMakeFire::intoSocketSound);
    type.Field("socketTag", &ZDEMuseumMakeFire::socketTag);
    type.Field("fire", &ZDEMuseumMakeFire::fire);
}
template struct Registered<ZDEMuseumMakeFire>;
