#include "game/fairy/bedroom/ZDCFairyKidBeds.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Objects.h"

void ZDCFairyKidBeds::ShowBlanket(bool shown, float alpha) {
    BlanketBed::ShowBlanket(shown, alpha);
    Kit::Enable(blanketRoll, !shown);
}

void ZDCFairyKidBeds::Socket_OnReceivedObject(Object* sender, ZDDraggableObject* draggable) {
    BlanketBed::Socket_OnReceivedObject(sender, draggable);
    if (!socket->isRestoring) PlaySound();
}

void ZDCFairyKidBeds::Describe(TypeBuilder<ZDCFairyKidBeds>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCFairyKidBeds");
    type.Base<BlanketBed>();
    type.Field("blanketRoll", &ZDCFairyKidBeds::blanketRoll);
    type.Field("bedRope", &ZDCFairyKidBeds::bedRope);
    type.Method("PlaySound", &ZDCFairyKidBeds::PlaySound);
}
template struct Registered<ZDCFairyKidBeds>;
