#include "game/toys/playthings/ZDEDarts.h"
#include <utility>
#include "engine/content/ContentName.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/objects/PhysicsLayer.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sound/ZDSoundManager.h"
#include "game/kit/Objects.h"

static const ContentName<ZDEDarts> DartBoard("Darts", NameOf::PartOfObject);

void ZDEDarts::Wake() {
    ZDInteractive::Wake();
    Draggable()->socketIgnoreInterogations.Add(this, &ZDEDarts::ShouldIgnoreSocket);
}

bool ZDEDarts::ShouldIgnoreSocket(ZDSocket*) { return vel.Length() > 0.35f; }

void ZDEDarts::OnPointerDown(Object*, Vec2) {
    last = WorldPosition();
    vel = {};
}

void ZDEDarts::OnPointerHold(Object*, Vec2) { vel = WorldPosition() - std::exchange(last, WorldPosition()); }

void ZDEDarts::OnAir(Object*) {
    hasBeenRemoved = true;
    Ref<Collider> board = Kit::FindAt<Collider>(WorldPosition(), LayerMask::Of(PhysicsLayer::Water));
    if (!board || board->Owner().name.find(DartBoard) == std::string::npos) return;
    ZDDraggableObject& dart = *Draggable();
    dart.StayPut();
    auto sounds = ZDSoundManager::Instance();
    if (sounds && dart.dropSoundVolume > 0) sounds->Play(dart.dropSound, dart.dropSoundVolume);
}

void ZDEDarts::Describe(TypeBuilder<ZDEDarts>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEDarts");
    type.Base<ZDInteractive>();
    type.Field("removeSocket", &ZDEDarts::removeSocket);
    type.Field("socketTagProperties", &ZDEDarts::socketTagProperties);
}
template struct Registered<ZDEDarts>;
