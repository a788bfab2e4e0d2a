#include <cmath>
#include <utility>
#include "engine/core/math/Box.h"
#include "engine/device/Fingers.h"
#include "engine/physics/Body.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/TriggersHidden.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/behaviours/piles/ZDEStackable.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/objects/PhysicsLayer.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDPlacementCollider.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sockets/Cushion.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/core/world/ZDGameManager.h"
#include "game/kit/Holders.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"

// What the bottom of a pile does for its members.

// A restored thing finds all of this in place.
void ZDEStackable::MakeHolder(Transform& sprites) {
    stackHolder = sprites.Child("Stack");
    if (!stackHolder) {
        stackHolder = &SceneObject::Create("Stack", &sprites.Owner()).Place();
        stackHolder->SetPosition({0, 0, -0.1f});
        stackHolder->Owner().SetLayer(PhysicsLayer::L_INTERACTIVE);
    }
    SceneObject& holder = stackHolder->Owner();
    if (!(unstackRigidBody = holder.Get<Body>())) {
        unstackRigidBody = &holder.Add<Body>();
        unstackRigidBody->SetSimulated(false);
        unstackRigidBody->SetBodyType(BodyType::Kinematic);
    }
    if (!(unstackCollider = holder.Get<BoxCollider>())) {
        unstackCollider = &holder.Add<BoxCollider>();
        unstackCollider->SetTrigger(true);
        unstackCollider->SetSize({0.2f, 0.2f});
    }
    if (!(unstacker = holder.Get<ZDClickableObject>())) unstacker = &holder.Add<ZDClickableObject>();
    unstacker->actAsBackground = false;
    unstacker->UpdateSorting(32767, SpriteLayer::S_INTERACTIVE);
    unstacker->OnPointerDrag.Add(this, &ZDEStackable::OnUnstackDown);
    unstacker->OnPointerUp.Add(this, &ZDEStackable::OnUnstackUp);
}

void ZDEStackable::Start() {
    if (!stackHolder) return;
    for (const Ref<ZDEStackable>& member : std::vector(stack)) {
        if (!member || !member->draggable || member.Get() == this || member->stackParent) continue;
        member->stackParent = this;
        member->AddToStack(Joining::BeforeLayout);
    }
    Parent_RefreshStack();
    if (stackParent && Place().Parent() == stackParent->stackHolder.Get()) {
        SetAsMember();  // its body has just come into play, and its holder may be put on the shelf right now
        if (LocalPositionY() < 0) SetLocalPosition({});  // older saves hold some that have fallen out of a hand
    }
    if (stack.empty()) return;
    // As on its first day. Saved as it was, a pile behind a door would creep upward a little at each start, before that
    // is shut.
    if (!draggable->isMoving && !draggable->IsFalling()) draggable->Physics()->SetKinematic(true);
    CallLater(&ZDEStackable::SetStackParentDyanmic, 0.5f);
}

// On a floor area things stand still anywhere: a dynamic one would fall to its front edge.
void ZDEStackable::SetStackParentDyanmic() {
    if (stack.empty() || draggable->isMoving || draggable->HaveASocketParent()) return;
    Ref<ZDPlacementCollider> surface = Owner().Above<ZDPlacementCollider>();
    if (!surface || !surface->Collider()->IsTrigger()) draggable->Physics()->SetKinematic(false);
}

// A pile ends below the next board, unless somebody holds it or it stands on the floor: then it is before all boards.
bool ZDEStackable::CheckStackLimit(int count) const {
    const int number = count + Kit::Count(stack) + 2;
    if (!canStack || (stackLimit >= 0 && stackLimit < number)) return false;
    Ref<ZDPlacementCollider> surface = Owner().Above<ZDPlacementCollider>();
    if (draggable->IsWithSomebody() || (surface && surface->Collider()->IsTrigger())) return true;
    constexpr float AboveOwnBoard = 0.05f;
    const float height = stackHeightOffset * static_cast<float>(number);
    TriggersHidden guard;
    const Ref<Collider> next = engine::Physics::Ray(WorldPosition() + Vec2{0, AboveOwnBoard}, {0, 1}, height,
                                                    LayerMask::Of(PhysicsLayer::L_SHELF))
                                   .collider;
    return !next || next->Owner().Get<Cushion>();  // a bench stands behind the laid table
}

void ZDEStackable::Parent_AddToStack(ZDEStackable* stackable, bool refresh) {
    if (refresh) Parent_RefreshStack();
    OnStack.Raise(stackable);
    OnStackParent.Raise(this);
}

// ---- laying out

void ZDEStackable::ListMembers() {
    stack.clear();
    for (Transform* child : stackHolder->Children()) {
        Ref<ZDEStackable> member = child->Owner().Get<ZDEStackable>();
        if (!member || !member->Active() || !member->stackHolder) continue;
        member->stackParent = this;
        stack.push_back(member);
    }
}

void ZDEStackable::Parent_RefreshStack() {
    if (!stackHolder) return;
    ListMembers();
    if (stack.empty()) {
        unstackRigidBody->SetSimulated(false);
        unstackCollider->SetEnabled(false);
    }
    if (!draggable->isMoving) draggable->ResetTransScaleAndRotationToDefault();
    if (!IsMember()) SetSubRigidBodies(stack.empty());  // those of a member are its bottom's business
    if (stack.empty() || !IsEnabled()) return;

    bool wasDue = std::exchange(isLayoutDue, true);
    auto game = ZDGameManager::Instance();
    if (!game || ZDSharing::Instance().beforeSave) LayOutIfDue();
    else if (!wasDue) game->StartRoutine(CR_Parent_RefreshStack());
}

Routine ZDEStackable::CR_Parent_RefreshStack() {
    co_await EndOfFrame();
    if (IsAlive()) LayOutIfDue();
}

void ZDEStackable::LayOutIfDue() {
    std::erase(stack, nullptr);
    if (!std::exchange(isLayoutDue, false) || stack.empty()) return;
    SetAsBottom();
    const std::vector<Ref<ZDEStackable>> members = stack;
    for (int i = 0; i < Kit::Count(members); ++i) {
        Ref<ZDEStackable> member = Kit::At(members, i), below = i == 0 ? Ref(this) : Kit::At(members, i - 1);
        if (!member || !below) continue;
        float number = static_cast<float>(i);
        member->stack.clear();
        member->draggable->ResetTransScaleAndRotationToDefault();
        member->Place().SetPosition(precisePlacement
                                        ? member->PlaceOn(*below, *this)
                                        : Vec3{0, stackHeightOffset * (number + 1), stackDepthOffset * (number + 1)});
        member->draggable->UpdateSorting(static_cast<int>(std::floor(number * stackDepthOffset * -1000)) + 1000,
                                         SpriteLayer::S_INTERACTIVE);
        member->SetAsMember();
        member->SetSubRigidBodies(member == members.back());
    }
    Ref<ZDEStackable> top = GetLastMember();
    if (Ref<Collider> pick = top->draggable->Physics()->DraggableCollider()) {
        unstackCollider->SetOffset(top->LocalPosition() + pick->Offset());
        unstackCollider->SetSize(pick->BoundsAtUnitScale().Size());
    }
}

// Where this one stands in the holder when it rests on the collider of the one below.
Vec3 ZDEStackable::PlaceOn(ZDEStackable& below, const ZDEStackable& bottom) {
    ZDPhysics &own = *draggable->Physics(), &other = *below.draggable->Physics();
    if (!own.SupportCollider() || !other.SupportCollider() || !other.DraggableCollider()) return Place().Position();
    float base = bottom.WorldToLocal(other.getLowestPoint()).y;
    float height = other.DraggableCollider()->BoundsAtUnitScale().Size().y;
    return {0, base + height + WorldPositionY() - own.getLowestPoint().y + stackHeightOffset, 0};
}

void ZDEStackable::SetAsChild(bool active, bool enableUnstack, bool checkParentForKinematic) {
    if (!stackHolder) return;
    unstackCollider->SetEnabled(enableUnstack);
    unstackRigidBody->SetSimulated(!active);
    // A bottom that is carried or on its way down is not to be frozen in the air.
    if (!active && (draggable->isMoving || draggable->IsFalling())) return;
    bool rests = Owner().Above<ZDPlacementCollider>() || draggable->HaveASocketParent();
    draggable->Physics()->SetSimulated(!active);
    draggable->Physics()->SetKinematic(checkParentForKinematic && rests);
}

void ZDEStackable::SetSubRigidBodies(bool enable) {
    if (enable) {
        for (const Ref<Body>& body : std::exchange(disabledList, {}))
            if (body) body->SetSimulated(true);
        return;
    }
    Kit::EachBelow<ZDSocket>(&Owner(), Inactive::Skip, [this](ZDSocket& socket) {
        Ref<Body> body = socket.Owner().Get<Body>();
        if (!body || !body->IsSimulated() || socket.DraggableParent() != draggable) return;
        body->SetSimulated(false);
        disabledList.push_back(body);
    });
}

// ---- taking off

void ZDEStackable::OnUnstackDown(Object*, Vec2 position) {
    Ref<ZDEStackable> top = GetLastMember();
    if (top.Get() == this || !Fingers::HasMoved(ZDCameraManager::Instance()->FingerOn(unstacker.Get()))) return;
    Ref<ZDDraggableObject> taken = top->draggable;
    if (overrideReparenting) top->Place().SetParent(Place().Parent());
    taken->SetActive(true);
    isUnstacking = true;
    ZDCameraManager::Instance()->SetDraggable(unstacker.Get(), taken, position);
    isUnstacking = false;
    if (top && taken->isMoving) top->LeavePile();           // its own hook has done so, unless it is switched off
    else if (top && top->IsMember()) top->AttachTo(*this);  // no finger took it
    Parent_RefreshStack();
}

// A tap on the pile is one on its top.
void ZDEStackable::OnUnstackUp(Object*, Vec2 position) {
    Ref<ZDDraggableObject> top = GetLastMember()->draggable;
    if (!IsEnabled() || top == draggable || isUnstacking) return;
    top->PointerDown(position, Fingers::None);
    if (top) top->PointerUp(position, Fingers::None);
}

std::vector<Ref<ZDEStackable>> ZDEStackable::Parent_RemoveFromStack(ZDEStackable* stackable) {
    std::erase(stack, nullptr);
    const std::vector<Ref<ZDEStackable>> before = stack;
    for (const Ref<ZDEStackable>& member : before)
        if (!stackable || member.Get() == stackable)
            Parent_RemoveOneFromStack(Place().Parent(), member, stackable != nullptr);
    if (!stackable) OnUnstackParent.Raise(this);
    Parent_RefreshStack();
    return stackable ? before : stack;
}

void ZDEStackable::Parent_RemoveOneFromStack(Transform* parent, ZDEStackable* member, bool parentEvent) {
    if (!member) return;
    ZDUtilities::SetParentUpright(*member, parent);
    member->stackParent = nullptr;
    std::erase(stack, member);
    member->SetAsLoose();
    member->Parent_RefreshStack();
    OnUnstack.Raise(member);
    if (parentEvent) OnUnstackParent.Raise(this);
}
