#include "game/toys/vehicles/ZDESkateboard.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "game/behaviours/data/ZDEDataHolder.h"
#include "game/characters/ZDECharacterController.h"
#include "game/characters/pets/ZDEPetController.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/kit/Holders.h"
#include "game/kit/Objects.h"
#include "game/toys/vehicles/ZDERollerblades.h"

ZDESkateboard::ZDESkateboard() { cameraLimitOffset = 0.5f; }

void ZDESkateboard::Wake() {
    ZDInteractive::Wake();
    Draggable()->socketIgnoreInterogations.Add(this, &ZDESkateboard::IgnoresSocket);
    if (FillFromCildren(charSocket)) charSocket->draggableIgnoreInterogations.Add(this, &ZDESkateboard::DeckIgnores);
}

void ZDESkateboard::Start() {
    goingLeft = Scale().x > 0;
    if (charSocket) {
        charSocket->OnReceivedObject.Add(this, &ZDESkateboard::DeckChanged);
        charSocket->OnRemovedObject.Add(this, &ZDESkateboard::DeckChanged);
    }
    ZDSharing::Instance().onAfterLoad.Add(this,
                                          &ZDESkateboard::LookAtDeck);  // a rider that has moved away goes unheard

    Kit::EachBelow<ZDClickableObject>(&Owner(), Inactive::Include, [this](ZDClickableObject& each) {
        if (ZDEDataHolder::IsNamed(&each, clickBlockerName)) clickBlocker = &each;
    });
    if (!clickBlocker) return Log::Info("[ZDESkateboard] Missing char click blocker in children!", this);
    clickBlocker->SetActive(false);
}

Ref<ZDECharacterController> ZDESkateboard::character() const { return Kit::HeldBy<ZDECharacterController>(charSocket); }

void ZDESkateboard::DeckChanged(Object*, ZDDraggableObject*) { LookAtDeck(); }

void ZDESkateboard::LookAtDeck() {
    if (clickBlocker) clickBlocker->SetActive(character());
}

bool ZDESkateboard::IgnoresSocket(ZDSocket*) { return character() || Owner().Below<ZDEPetController>(); }

bool ZDESkateboard::DeckIgnores(ZDDraggableObject* draggable, Vec2) {
    const SceneObject& newcomer = draggable->Owner();
    return newcomer.Below<ZDERollerblades>() || newcomer.Get<ZDEPetController>() || Kit::SocketOf(*this);
}

void ZDESkateboard::OnPointerDrag(Object*, Vec2) {
    if (Draggable()->isMoving && NoteDirection()) Place().SetScale(goingLeft ? scale : Vec3{-1, scale.y, scale.z});
}

void ZDESkateboard::OnOverSocketRecieve(Object*, ZDSocket* socket) {
    if (character()) socket->Discard(Draggable());
}

void ZDESkateboard::OnGroundDroped(Object* sender, const Collision& collision) {
    OnGroundPlaced(sender, &collision.other);
}

void ZDESkateboard::OnGroundPlaced(Object*, Collider* surface) {
    if (character()) StartRoll(surface, *Draggable());
}

bool ZDESkateboard::IsRidden() {
    const Ref<ZDECharacterController> rider = character();
    return rider && !rider->IsInMenu();
}

void ZDESkateboard::Describe(TypeBuilder<ZDESkateboard>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDESkateboard");
    DescribeRoll(type);
    type.Field("charSocket", &ZDESkateboard::charSocket);
    type.WorkedOut("character", &ZDESkateboard::character);
    type.Field("scale", &ZDESkateboard::scale);
}
template struct Registered<ZDESkateboard>;
