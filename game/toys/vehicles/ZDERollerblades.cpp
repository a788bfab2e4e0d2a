#include "game/toys/vehicles/ZDERollerblades.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "game/characters/ZDECharacterController.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/kit/Holders.h"

ZDERollerblades::ZDERollerblades() { cameraLimitOffset = 0.1f; }

// ---- on and off

void ZDERollerblades::OnOverSocketRecieve(Object* sender, ZDSocket* feet) {
    ZDEShoes::OnOverSocketRecieve(sender, feet);
    if (!feet->socketTag.IsEqual(DefaultSocketTags::CharShoes) || !Character() || wearer) return;
    wearer = Character();
    ZDDraggableObject& doll = *wearer->DraggableObject();
    doll.OnPointerDrag.Add(this, &ZDERollerblades::WearerDragged);
    doll.OnGroundDroped.Add(this, &ZDERollerblades::WearerLanded);
    doll.OnGroundPlaced.Add(this, &ZDERollerblades::WearerPlaced);
    if (!feet->isRestoring) LiftOntoWheels();  // else it was saved lifted, and stays in its seat
}

// Its support stays where it is, so a doll that stands in the depth of the floor has no need to fall.
void ZDERollerblades::LiftOntoWheels() {
    ZDDraggableObject& doll = *wearer->DraggableObject();
    Collider& support = *doll.Physics()->SupportCollider();
    support.SetOffset(support.Offset() - Vec2{0, supportColliderOffset});
    if (wearer->IsInMenu() || Kit::IsInHand(doll)) return;  // a baby stays in somebody's arm
    doll.SetWorldPositionY(doll.WorldPositionY() + supportColliderOffset);
    if (Ref<ZDSocket> seat = Kit::SocketOf(doll)) {
        wearer->ChangeToStanding();
        seat->Discard(&doll);
    }
}

void ZDERollerblades::OnRemovedFromSocket(Object*, ZDSocket*) {
    if (!wearer) return;
    StopRoll();
    ZDDraggableObject& doll = *wearer->DraggableObject();
    doll.OnPointerDrag.Remove(this, &ZDERollerblades::WearerDragged);
    doll.OnGroundDroped.Remove(this, &ZDERollerblades::WearerLanded);
    doll.OnGroundPlaced.Remove(this, &ZDERollerblades::WearerPlaced);
    wearer = nullptr;
}

// ---- rolling

void ZDERollerblades::WearerDragged(Object*, Vec2) { NoteDirection(); }

void ZDERollerblades::WearerLanded(Object* sender, const Collision& collision) {
    WearerPlaced(sender, &collision.other);
}

// Nobody changes shoes on the move.
void ZDERollerblades::WearerPlaced(Object*, Collider* surface) {
    if (wearer) StartRoll(surface, *wearer->DraggableObject(), wearer->socketData.shoes->Collider());
}

bool ZDERollerblades::IsRidden() {
    const RoomInformations* room = ZDCameraManager::Instance()->CurrentRoom();
    return wearer && !wearer->IsInMenu() && room && WorldPositionX() < room->rightLimit;
}

void ZDERollerblades::Describe(TypeBuilder<ZDERollerblades>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDERollerblades");
    DescribeRoll(type);
    type.Field("supportColliderOffset", &ZDERollerblades::supportColliderOffset);
}
template struct Registered<ZDERollerblades>;
