#include "game/behaviours/piles/ZDEStackable.h"
#include <algorithm>
#include <cmath>
#include <utility>
#include "engine/audio/AudioClip.h"
#include "engine/core/LentList.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/core/math/Box.h"
#include "engine/physics/Body.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "game/behaviours/piles/IDish.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/resting/RightPlace.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sound/ZDAudioController.h"
#include "game/core/sound/ZDSoundManager.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/core/world/ZDGameManager.h"
#include "game/kit/Holders.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"

// How a thing finds a pile, joins it and leaves it. ZDEStackableBottom.cpp has what the bottom does.

void ZDEStackable::Wake() {
    ZDInteractive::Wake();
    if (!SetUp()) SetEnabled(false);
}

bool ZDEStackable::SetUp() {
    auto fail = [this](const std::string& before, const char* after) {
        Log::Error(before + Owner().name + after, this);
        return false;
    };
    if (ID.empty()) return fail("<b><color=red>You need to give your stackable a unique ID string: ", "</color></b>");
    if (!Fill(draggable))
        return fail("<b><color=red>You need to have a ZDDraggableObject on your item to mark it as stackable : ",
                    "</color></b>");
    if (!draggable->Sprites()) return fail("ZDEStackable missing ZDSprites on ", "");

    stackCheckDistance = std::max(stackCheckDistance, 0.1f);
    MakeHolder(draggable->Sprites()->Place());
    draggable->socketIgnoreInterogations.Add(this, &ZDEStackable::ShouldIgnoreSocket);
    draggable->OnDestroyEvent.Add(this, &ZDEStackable::DraggableOnOnDestroyEvent);
    draggable->OnDestroyEvent.Add(this, &ZDEStackable::OnDraggableDestroy);
    ZDSharing::Instance().onBeforeSave.Add(this, &ZDEStackable::BeforeSave);
    if (stackParent && !IsMember()) stackParent = nullptr;  // the copy of a member, or a save of it alone
    return true;
}

Ref<ZDEStackable> ZDEStackable::Of(const ZDDraggableObject* thing) {
    return thing ? thing->Owner().Get<ZDEStackable>() : nullptr;
}

Ref<ZDEStackable> ZDEStackable::GetFirstMember() { return stackParent ? stackParent : Ref<ZDEStackable>(this); }

Ref<ZDEStackable> ZDEStackable::GetLastMember() {
    std::erase(stack, nullptr);
    return stack.empty() ? Ref<ZDEStackable>(this) : stack.back();
}

bool ZDEStackable::IsMember() const { return stackParent && Kit::Contains(stackParent->stack, this); }

// ---- the highlight

void ZDEStackable::Select(bool doit) {
    SelectOne(doit);
    for (const Ref<ZDEStackable>& member : stack)
        if (member) member->SelectOne(doit);
}

void ZDEStackable::SelectOne(bool doit) {
    for (size_t i = 0; i < spriteRenderers.size(); ++i)
        if (spriteRenderers[i]) spriteRenderers[i]->color = spriteColors[i];
    spriteRenderers.clear();
    spriteColors.clear();
    if (!doit || !draggable) return;
    Kit::EachBelow<SpriteRenderer>(&Owner(), Inactive::Skip, [this](SpriteRenderer& renderer) {
        if (draggable->ShouldIgnore(renderer)) return;
        spriteRenderers.push_back(&renderer);
        spriteColors.push_back(std::exchange(renderer.color, selectedColor));
    });
}

// ---- finding a pile

void ZDEStackable::OnPointerDown(Object*, Vec2) {
    LeavePile();
    ForgetTarget();
}

void ZDEStackable::OnPointerHold(Object*, Vec2 finger) {
    ForgetTarget();
    if (!StackablesTouching(draggable->Physics()->IsOverIInput(WorldPosition()))) return;
    Ref<ZDEStackable> pile = std::exchange(stackParent, nullptr);  // with a pile it fits into no hand
    if (Ref<ZDSocket> place = Goal::At(finger, *draggable, false).place; place && RightPlace::IsHand(*place))
        Select(false);
    else stackParent = pile;
}

void ZDEStackable::OnAir(Object*) {
    if (isJoinDue || IsMember()) return;
    // Whoever comes home to a full table has more than its pile below.
    LentList<Ref<IRequireOrderAndLayerUpdate>> inputs;
    draggable->Physics()->IsOverIInputs(*inputs, WorldPosition());
    for (const auto& input : *inputs)
        if (StackablesTouching(dynamic_cast<IInput*>(input.Get()))) {
            AddToStack();
            return;
        }
}

// The cake on the upper plate is eaten.
void ZDEStackable::OnOverHoverHold(Object*, ZDHovering* hover) {
    if (!stack.empty()) ZDDraggableObject::SimulateOnOverHoverHold(GetLastMember()->draggable, this, hover);
}

void ZDEStackable::ForgetTarget() {
    Select(false);
    stackParent = nullptr;
    isJoinDue = false;
}

/// It hangs before what the pile lies on, or before a board below that.
static bool IsBelow(ZDDraggableObject& thing, ZDDraggableObject& pile) {
    constexpr float Near = 0.5f;  // as a finger misses a table
    return thing.Physics()->Foot() < pile.Physics()->Foot() - Near;
}

bool ZDEStackable::StackablesTouching(IInput* input) {
    auto* touched = dynamic_cast<ZDBehaviour*>(input);
    if (!touched || !canStack || !IsEnabled()) return false;
    // An unstacker stands for its bottom.
    Ref<ZDEStackable> target = touched->Owner().Above<ZDEStackable>();
    if (!target || (touched != target->draggable.Get() && touched != target->unstacker.Get())) return false;
    if (target->ID != ID || std::abs(WorldPositionX() - target->WorldPositionX()) > stackCheckDistance) return false;
    target = target->GetFirstMember();
    Ref<ZDSocket> container = Kit::SocketOf(*target);
    if (container && !container->IsForOne()) return false;  // a bag counts what is in it
    if (IsBelow(*draggable, *target->draggable) || !CheckStackability(target, nullptr)) return false;
    stackParent = target;
    Select(true);
    return true;
}

bool ZDEStackable::CheckStackability(ZDEStackable* bottom, ZDSocket* socket) {
    if (!bottom || bottom == this || bottom->ID != ID || !bottom->IsEnabled()) return false;
    if (!stackHolder || !bottom->stackHolder || ZDUtilities::IsChildOf(*bottom, *this)) return false;
    Ref<ZDEStackable> top = bottom->GetLastMember();
    Ref<IDish> dish = top->Owner().Below<IDish>();
    if (!top->canStackOnTopOfThis || (dish && dish->IsServed()) ||
        top->draggable->Sprites()->Owner().Below<ZDDraggableObject>())
        return false;
    return CheckIfFitsIntoSocket(bottom, socket) && bottom->CheckStackLimit(Kit::Count(stack)) &&
           !bottom->draggable->isMoving && !bottom->draggable->IsFalling();
}

bool ZDEStackable::CheckIfFitsIntoSocket(ZDEStackable* stackable, ZDSocket* socket) {
    if (!stackable) return false;
    if (!socket) socket = Kit::SocketOf(*stackable);
    if (!socket || !socket->RemoveIfDraggableIsBigger) return true;
    Rectangle room = ZDUtilities::CalculateBoundsFromRenderers(*stackable);
    if (stackable != this) room.height += ZDUtilities::CalculateBoundsFromRenderers(*this).height - stackHeightOffset;
    return socket->IsFitting(Box{{room.center(), 0}, {room.width / 2, room.height / 2, 0}});
}

bool ZDEStackable::ShouldIgnoreSocket(ZDSocket* socket) { return stackParent || !CheckIfFitsIntoSocket(this, socket); }

// ---- joining

void ZDEStackable::OnPointerUp(Object*, Vec2) {
    if (!stackParent) return;
    if (IsMember()) {
        // A socket has stacked it instead of receiving it, and the release has gone on to drop it.
        AttachTo(*stackParent);
        stackParent->Parent_RefreshStack();
        return PlayStackingSound();
    }
    isJoinDue = true;
    if (ZDSharing::Instance().beforeSave) JoinIfDue();
    else ZDGameManager::Instance()->StartRoutine(IE_OnPointerUp());
}

Routine ZDEStackable::IE_OnPointerUp() {
    co_await NextFrame();
    if (IsAlive()) JoinIfDue();
}

void ZDEStackable::JoinIfDue() {
    if (!std::exchange(isJoinDue, false) || IsMember()) return;
    Ref<ZDEStackable> bottom = stackParent;
    if (bottom && bottom->IsMember()) bottom = bottom->stackParent;
    ForgetTarget();
    if (draggable->HaveASocketParent() || !Owner().IsActiveInHierarchy() || !CheckStackability(bottom, nullptr)) return;
    // Its bottom may have left play meanwhile.
    if (!bottom->stackHolder->Owner().IsActiveInHierarchy()) return;
    stackParent = bottom;
    AddToStack();
}

Ref<ZDEStackable> ZDEStackable::AddToStackParent(ZDEStackable* parent, ZDSocket* socket) {
    Ref<ZDEStackable> bottom = parent ? parent->GetFirstMember() : nullptr;
    if (!CheckStackability(bottom, socket)) return nullptr;
    LeavePile();
    stackParent = bottom;
    return AddToStack(Joining::Silent);
}

Ref<ZDEStackable> ZDEStackable::AddToStack(Joining how) {
    Select(false);
    Ref<ZDEStackable> bottom = stackParent;
    if (!bottom || !bottom->stackHolder || !stackHolder) return nullptr;
    if (bottom->draggable->isMoving || bottom->draggable->IsFalling()) {
        if (!IsMember()) stackParent = nullptr;  // else sockets and other plates would take it for a member
        return nullptr;
    }
    AttachTo(*bottom);
    if (!stack.empty()) {
        for (const Ref<ZDEStackable>& member : std::vector(stack))
            if (member) member->AttachTo(*bottom);
        Parent_RefreshStack();
    }
    bottom->Parent_AddToStack(this, how != Joining::BeforeLayout);
    if (how == Joining::Aloud && IsAlive()) PlayStackingSound();
    return bottom;
}

void ZDEStackable::AttachTo(ZDEStackable& bottom) {
    stackParent = &bottom;
    ZDUtilities::SetParentUpright(*this, bottom.stackHolder);
    draggable->StopFalling();
    draggable->RestoreIgnoredCollidersFromInterval();
    SetAsMember();  // at once: it must not land or be picked before the pile is laid out
}

void ZDEStackable::PlayStackingSound() {
    if (stackingSound) Kit::PlaySoundAt(*this, stackingSound);
    else if (auto sounds = ZDSoundManager::Instance()) sounds->Play(draggable->dropSound, 1);
}

void ZDEStackable::CustomMoveToPlace() {
    if (!stackParent) return;
    float number = static_cast<float>(Kit::Count(stackParent->stack) + 1);
    if (precisePlacement) Place().SetPosition(PlaceOn(*stackParent->GetLastMember(), *stackParent));
    else Place().SetPosition({0, stackHeightOffset * number, stackDepthOffset * number});
}

// ---- leaving

// For a member that a finger or a socket has got hold of. Its body is their business.
void ZDEStackable::LeavePile() {
    if (!IsMember()) return;
    Ref<ZDEStackable> bottom = std::exchange(stackParent, nullptr);
    if (Place().Parent() == bottom->stackHolder.Get()) ZDUtilities::FreeTransform(*this);
    draggable->Physics()->SetSimulated(!draggable->isMoving);
    SetSubRigidBodies(true);
    bottom->Parent_RefreshStack();
    bottom->OnUnstackParent.Raise(bottom);
}

void ZDEStackable::OnBeforeSocketReceive(Object*, ZDSocket*) {
    LeavePile();
    ForgetTarget();
}

std::vector<Ref<ZDEStackable>> ZDEStackable::UnStack(ZDEStackable* stackable) {
    return (IsMember() ? stackParent.Get() : this)->Parent_RemoveFromStack(stackable);
}

void ZDEStackable::DraggableOnOnDestroyEvent(Object*) {
    if (IsMember()) UnStack(this);
    ForgetTarget();
}

void ZDEStackable::OnDraggableDestroy(Object*) {
    if (!unstackWhenDestroyed) return;
    for (const Ref<ZDEStackable>& member : std::vector(stack))
        if (member) member->draggable->DestroyMe();
}

void ZDEStackable::BeforeSave() {
    Select(false);
    JoinIfDue();
    GetFirstMember()->LayOutIfDue();
}

void ZDEStackable::Describe(TypeBuilder<ZDEStackable>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEStackable");
    type.Base<ZDInteractive>();
    type.Event("OnStack", &ZDEStackable::OnStack);
    type.Event("OnStackParent", &ZDEStackable::OnStackParent);
    type.Event("OnUnstack", &ZDEStackable::OnUnstack);
    type.Event("OnUnstackParent", &ZDEStackable::OnUnstackParent);
    type.Field("ID", &ZDEStackable::ID);
    type.Field("canStack", &ZDEStackable::canStack);
    type.Field("canStackOnTopOfThis", &ZDEStackable::canStackOnTopOfThis);
    type.Field("unstackWhenDestroyed", &ZDEStackable::unstackWhenDestroyed);
    type.Field("stackLimit", &ZDEStackable::stackLimit);
    type.Field("stackingSound", &ZDEStackable::stackingSound);
    type.Field("precisePlacement", &ZDEStackable::precisePlacement);
    type.Field("stackHeightOffset", &ZDEStackable::stackHeightOffset);
    type.Field("stackDepthOffset", &ZDEStackable::stackDepthOffset);
    type.Field("stackCheckDistance", &ZDEStackable::stackCheckDistance);
    type.Field("selectedColor", &ZDEStackable::selectedColor);
    type.Field("stack", &ZDEStackable::stack);
    type.Field("stackParent", &ZDEStackable::stackParent);
    type.Field("color", &ZDEStackable::color);
    type.Field("disabledList", &ZDEStackable::disabledList);
    type.Field("overrideReparenting", &ZDEStackable::overrideReparenting);
    type.Method("LeavePile", &ZDEStackable::LeavePile);
    type.Method("SetStackParentDyanmic", &ZDEStackable::SetStackParentDyanmic);
}
template struct Registered<ZDEStackable>;
