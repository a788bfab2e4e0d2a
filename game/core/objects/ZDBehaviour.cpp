#include "game/core/objects/ZDBehaviour.h"
#include <cmath>
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Transform.h"
#include "game/core/identifiers/ZDIdentifier.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/spawners/ZDPoolManager.h"

bool ZDBehaviour::Active() const { return Owner().IsActive(); }
void ZDBehaviour::SetActive(bool active) { Owner().SetActive(active); }

Vec2 ZDBehaviour::LocalPosition() const { return Place().Position(); }
void ZDBehaviour::SetLocalPosition(Vec2 position) { Place().SetPosition({position, Place().Position().z}); }
float ZDBehaviour::LocalPositionX() const { return Place().Position().x; }
void ZDBehaviour::SetLocalPositionX(float x) { SetLocalPosition({x, LocalPositionY()}); }
float ZDBehaviour::LocalPositionY() const { return Place().Position().y; }
void ZDBehaviour::SetLocalPositionY(float y) { SetLocalPosition({LocalPositionX(), y}); }
float ZDBehaviour::LocalPositionZ() const { return Place().Position().z; }
void ZDBehaviour::SetLocalPositionZ(float z) { Place().SetPosition({LocalPosition(), z}); }
Vec3 ZDBehaviour::LocalPosition3() const { return Place().Position(); }

Vec2 ZDBehaviour::WorldPosition() const { return Place().WorldPosition(); }
void ZDBehaviour::SetWorldPosition(Vec2 position) { Place().SetWorldPosition({position, WorldPositionZ()}); }
float ZDBehaviour::WorldPositionX() const { return Place().WorldPosition().x; }
void ZDBehaviour::SetWorldPositionX(float x) { SetWorldPosition({x, WorldPositionY()}); }
float ZDBehaviour::WorldPositionY() const { return Place().WorldPosition().y; }
void ZDBehaviour::SetWorldPositionY(float y) { SetWorldPosition({WorldPositionX(), y}); }
float ZDBehaviour::WorldPositionZ() const { return Place().WorldPosition().z; }
void ZDBehaviour::SetWorldPositionZ(float z) { Place().SetWorldPosition({WorldPosition(), z}); }
Vec3 ZDBehaviour::WorldPosition3() const { return Place().WorldPosition(); }

float ZDBehaviour::LocalRotation() const { return Place().Angles().z; }
void ZDBehaviour::SetLocalRotation(float angle) {
    Vec3 angles = Place().Angles();
    Place().SetAngles({angles.x, angles.y, angle});
}
float ZDBehaviour::MirrorAngle() const { return Place().Angles().y; }
void ZDBehaviour::SetMirrorAngle(float angle) {
    Vec3 angles = Place().Angles();
    Place().SetAngles({angles.x, angle, angles.z});
}
float ZDBehaviour::WorldRotation() const { return Place().WorldAngles().z; }
void ZDBehaviour::SetWorldRotation(float angle) { Place().SetWorldAngles({0, 0, angle}); }

Vec2 ZDBehaviour::Scale() const { return Place().Scale(); }
void ZDBehaviour::SetScale(Vec2 scale) { Place().SetScale({scale, Place().Scale().z}); }
int ZDBehaviour::NumOfChilds() const { return static_cast<int>(Place().Children().size()); }

void ZDBehaviour::RotateAround(Vec2 pivot, float angle) {
    Place().RotateAround({pivot, WorldPositionZ()}, angle - LocalRotation());
}
Vec2 ZDBehaviour::WorldToLocal(Vec2 pos) const { return Place().ToLocal({pos, 0}); }

void ZDBehaviour::SetCollider(bool en) {
    if (Ref<Collider> collider = Owner().Get<Collider>()) collider->SetEnabled(en);
}
void ZDBehaviour::SetColliders(bool en) {
    SetColliders(en, [](const Collider&) { return true; });
}
void ZDBehaviour::SetColliders(bool en, bool (*shouldSet)(const Collider&)) {
    std::vector<Ref<Collider>> all;
    Owner().AllOn(all);
    for (const Ref<Collider>& each : all)
        if (each && shouldSet(*each)) each->SetEnabled(en);
}

int ZDBehaviour::IdentifierID() const { return ZDIdentifier::Of(Owner()); }

void ZDBehaviour::DestroyMe() {
    if (Ref<ZDDraggableObject> draggable = Owner().Get<ZDDraggableObject>()) {
        draggable->Physics()->PutInPlay();
        draggable->LetGo();
        if (Ref<ZDSocket> holder = draggable->HoldingSocket()) holder->Remove(draggable);
        draggable->StopFalling();
    }
    Place().SetParent(nullptr);
    Place().SetScale({1, 1, 1});
    OnDestroyEvent.Raise(this);
    if (auto pool = ZDPoolManager::Instance()) pool->DestroySceneObject(this);
}

void ZDBehaviour::Describe(TypeBuilder<ZDBehaviour>& type) {
    type.Name("Game", "Zandrel.Core.ZDBehaviour");
    type.Base<Component>();
    type.Event("OnDestroyEvent", &ZDBehaviour::OnDestroyEvent);
    type.Method("DestroyMe", &ZDBehaviour::DestroyMe);
    type.Method("SetActive", &ZDBehaviour::SetActive);
    type.Method("SetCollider", &ZDBehaviour::SetCollider);
}
template struct Registered<ZDBehaviour>;
