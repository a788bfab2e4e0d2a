#include "game/household/museum/ZDEPharaohOpeningEyes.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Effects.h"
#include "game/kit/Sounds.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"
#include "game/menus/currency/Joys.h"

void ZDEPharaohOpeningEyes::Start() {
    if (jewelSocket) jewelSocket->OnReceivedObject.Add(this, &ZDEPharaohOpeningEyes::HandleReceive);
    if (sendItAway) CloseEyes();
}

void ZDEPharaohOpeningEyes::CloseEyes() {
    sendItAway = true;
    if (moveThis) moveThis->SetWorldPosition({0, 5.99f, 0});  // x 0 lies in no room
}

void ZDEPharaohOpeningEyes::HandleReceive(Object*, ZDDraggableObject*) {
    if (jewelSocket->Count() != jewelSocket->maxAcceptedItems) return;
    if (!hasPlayed) {
        hasPlayed = true;
        Kit::PlaySound(explosionSound);
        Kit::RestartEffect(Owner().Below<ZDEInstantiateParticleSystem>());
        Joys::Celebrate(jewelSocket->WorldPosition());
    }
    sendItAway = false;
    if (moveThis) moveThis->SetPosition({});
}

void ZDEPharaohOpeningEyes::Describe(TypeBuilder<ZDEPharaohOpeningEyes>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEPharaohOpeningEyes");
    type.Base<ZDBehaviour>();
    type.Field("jewelSocket", &ZDEPharaohOpeningEyes::jewelSocket);
    type.Field("explosionSound", &ZDEPharaohOpeningEyes::explosionSound);
    type.Field("moveThis", &ZDEPharaohOpeningEyes::moveThis);
    type.Field("hasPlayed", &ZDEPharaohOpeningEyes::hasPlayed);
    type.Field("sendItAway", &ZDEPharaohOpeningEyes::sendItAway);
    type.Method("CloseEyes", &ZDEPharaohOpeningEyes::CloseEyes);
}
template struct Registered<ZDEPharaohOpeningEyes>;
