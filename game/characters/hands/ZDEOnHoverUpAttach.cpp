#include "game/characters/hands/ZDEOnHoverUpAttach.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Body.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scene/Transform.h"
#include "game/characters/ZDECharacterController.h"
#include "game/characters/pets/ZDEPetController.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/sockets/ZDHovering.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"

void ZDEOnHoverUpAttach::Start() {
    if (!Fill(myRigidBody2D)) return SetEnabled(false);
    Draggable()->OnDestroyEvent.Add(this, &ZDEOnHoverUpAttach::HandleLeavesPlay);
    Draggable()->socketIgnoreInterogations.Add(this, &ZDEOnHoverUpAttach::StaysThere);
    if (attached) LockPart();  // no save holds a lock
}

void ZDEOnHoverUpAttach::OnOverHoverUp(Object*, ZDHovering* hover) { Attach(hover); }
void ZDEOnHoverUpAttach::OnPointerDown(Object*, Vec2) { Detach(); }

void ZDEOnHoverUpAttach::OnAir(Object* sender) {
    if (attached) OnPointerDown(sender, WorldPosition());
}

void ZDEOnHoverUpAttach::HandleLeavesPlay(Object*) {
    if (attached) Detach();
}

bool ZDEOnHoverUpAttach::SticksTo(const ZDHovering& hover) const {
    Ref<Collider> region = hover.Owner().Get<Collider>();
    return Kit::Contains(hoverTags, hover.hoverTag) && region && region->IsEnabled();
}

// No hand gets it there.
bool ZDEOnHoverUpAttach::StaysThere(ZDSocket*) {
    Ref<ZDHovering> hover = Draggable()->currentHoverObject;
    Ref<ZDECharacterController> doll = hover ? hover->Owner().Above<ZDECharacterController>() : nullptr;
    return hover && SticksTo(*hover) && !(doll && doll->charState() == CharState::Sleeping);
}

void ZDEOnHoverUpAttach::Attach(ZDHovering* hover) {
    if (hoverTags.empty()) return Log::Info("[ZDEOnHoverUpAttach]No hover tags defined!", this);
    if (!SticksTo(*hover)) return;

    Ref<ZDECharacterController> doll = hover->Owner().Above<ZDECharacterController>();
    if (!doll && !hover->Owner().Above<ZDEPetController>()) return;  // a painted animal would keep it out of the save
    Kit::EachBelow<ZDEOnHoverUpAttach>(&hover->Owner(), Inactive::Skip, [&](ZDEOnHoverUpAttach& other) {
        if (&other != this && other.Place().Parent() == &hover->Place()) other.DetachAndDrop();
    });
    if (doll && doll->charState() == CharState::Sleeping) return;

    ZDDraggableObject& draggable = *Draggable();
    draggable.Physics()->SetKinematic(true);
    ZDUtilities::SetParent(*this, hover);
    Place().SetPosition({offset, z});
    LockPart();
    draggable.Physics()->SupportCollider()->SetEnabled(false);
    draggable.StopFalling();
    Kit::PlaySoundAt(*this, clip);
    attached = true;
    OnAttach.Raise(this, hover);
}

void ZDEOnHoverUpAttach::LockPart() {
    Transform* part = Place().Parent();
    if (Ref<BoxCollider> box = setParentBoxCollider && part ? part->Owner().Get<BoxCollider>() : nullptr)
        mouthBoxCollider = box->Lock();
}

void ZDEOnHoverUpAttach::Detach() {
    SetLocalRotation(mouthBoxCollider ? Draggable()->defaultRotation : 0);
    mouthBoxCollider = {};
    if (attached) OnDetach.Raise(this);
    Draggable()->Physics()->SupportCollider()->SetEnabled(true);
    attached = false;
}

void ZDEOnHoverUpAttach::DetachAndDrop() {
    Detach();
    Draggable()->BeginDrop();
}

void ZDEOnHoverUpAttach::Describe(TypeBuilder<ZDEOnHoverUpAttach>& type) {
    type.Name("Game", "Zandrel.Custom.ZDEOnHoverUpAttach");
    type.Base<ZDInteractive>();
    type.Field("hoverTags", &ZDEOnHoverUpAttach::hoverTags);
    type.Field("offset", &ZDEOnHoverUpAttach::offset);
    type.Field("z", &ZDEOnHoverUpAttach::z);
    type.Field("setParentBoxCollider", &ZDEOnHoverUpAttach::setParentBoxCollider);
    type.Field("clip", &ZDEOnHoverUpAttach::clip);
    type.Field("attached", &ZDEOnHoverUpAttach::attached);
    type.Event("OnAttach", &ZDEOnHoverUpAttach::OnAttach);
    type.Event("OnDetach", &ZDEOnHoverUpAttach::OnDetach);
    type.Method("Detach", &ZDEOnHoverUpAttach::Detach);
    type.Method("DetachAndDrop", &ZDEOnHoverUpAttach::DetachAndDrop);
}
template struct Registered<ZDEOnHoverUpAttach>;
