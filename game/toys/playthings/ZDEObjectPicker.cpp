#include "game/toys/playthings/ZDEObjectPicker.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Body.h"
#include "engine/scene/Transform.h"
#include "game/core/sockets/ZDHovering.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Holders.h"
#include "game/kit/Rest.h"

void ZDEObjectPicker::Start() {
    if (FillFromCildren(grabSocket)) OnOverHoverEnter.Add(this, &ZDEObjectPicker::HandleHoverEnter);
}

void ZDEObjectPicker::HandleHoverEnter(Object*, ZDHovering* hover) {
    if (!grabSocket || grabSocket->NumOfChilds() > 0 || !ContainsHoverTag(hover->hoverTag)) return;
    Transform* holder = hover->Place().Parent();
    if (holder && holder->Parent()) Grab(holder->Parent()->Owner());
}

void ZDEObjectPicker::Grab(SceneObject& thing) {
    Ref<Body> body = thing.Get<Body>();
    if (!body) return Log::Error("[ZDEObjectPicker] Rigidbody2D required on " + thing.name, this);
    Ref<ZDDraggableObject> caught = thing.Get<ZDDraggableObject>();
    if (caught) {
        // Whatever had it would go on moving it, or count it as its own.
        if (caught->isMoving) return;
        if (Ref<ZDSocket> socket = Kit::SocketOf(*caught)) socket->Remove(caught);
        caught->StopFalling();
        caught->UpdateSorting(1, SpriteLayer::S_INTERACTIVE);
    }
    body->SetVelocity({});
    body->SetBodyType(BodyType::Kinematic);
    thing.Place().SetParent(&grabSocket->Place());
    Kit::Pose().Put(&thing.Place());
    grabSocket->AddToList(caught);  // so that it leaves a mirrored claw as it was
}

void ZDEObjectPicker::Describe(TypeBuilder<ZDEObjectPicker>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEObjectPicker");
    type.Base<ZDDraggableObject>();
}
template struct Registered<ZDEObjectPicker>;
