#pragma once
#include <string>
#include <vector>
#include "engine/core/math/Color.h"
#include "game/core/objects/ZDInteractive.h"

/// Lets draggables of one kind pile up. The lowest one, the bottom, owns the pile: its members are children of
/// a holder below its sprites and take no part in the simulation. So a finger on the bottom carries all, and
/// a finger on the top meets the unstacker, a clickable on the holder, which hands it the top member.
///
/// A held thing that lights up joins a frame after its release, and a pile is laid out at the end of the frame.
/// Another finger may act in between, so each step tests again. A save finishes both at once.
class ZDEStackable : public ZDInteractive {
public:
    // Raised on the bottom. The sender is the member, for the two "Parent" ones the bottom.
    Delegate OnStack, OnStackParent, OnUnstack, OnUnstackParent;

    std::string ID;        // the kind
    bool canStack = true;  // onto others and, as a bottom, others onto it
    bool canStackOnTopOfThis = true;
    bool unstackWhenDestroyed = false;  // the members leave play with their bottom
    int stackLimit = -1;                // with the bottom; negative: none
    Ref<AudioClip> stackingSound;       // none: the drop sound
    bool precisePlacement = false;      // each member stands on the collider below it, instead of in fixed steps
    float stackHeightOffset = 0.3f;     // the step, or the gap
    float stackDepthOffset = -0.01f;
    float stackCheckDistance = 0.1f;  // how far aside a held thing may be
    Color selectedColor{0, 1, 0, 1};
    std::vector<Ref<ZDEStackable>> stack;  // of a bottom: its members, from below
    Ref<ZDEStackable> stackParent;         // the bottom that it belongs to, or is about to join
    Color color;                           // stored only
    bool overrideReparenting = false;      // a member taken off first goes to the bottom's parent

    static Ref<ZDEStackable> Of(const ZDDraggableObject* thing);  // none for none

    Ref<ZDEStackable> AddToStackParent(ZDEStackable* parent, ZDSocket* socket);  // the bottom; none when refused
    void CustomMoveToPlace();                                                    // to where the next member goes
    /// Takes one member out and answers the members as they were. None takes all out and answers what is left.
    std::vector<Ref<ZDEStackable>> UnStack(ZDEStackable* stackable);
    Ref<ZDEStackable> GetFirstMember();  // the bottom
    Ref<ZDEStackable> GetLastMember();   // the top of its own pile
    Ref<ZDEStackable> GetStackParent() const { return stackParent; }
    void SetStackParent(ZDEStackable* parent) { stackParent = parent; }
    bool IsMember() const;   // has joined, and is not just about to
    void Select(bool doit);  // the highlight, with its members

    // Asked of the thing that comes.
    bool StackablesTouching(IInput* input);  // lights up when it may join what it is over
    bool CheckStackability(ZDEStackable* bottom, ZDSocket* socket);
    bool CheckIfFitsIntoSocket(ZDEStackable* stackable, ZDSocket* socket);
    bool ShouldIgnoreSocket(ZDSocket* socket);
    enum class Joining { Aloud, Silent, BeforeLayout };
    Ref<ZDEStackable> AddToStack(Joining how = Joining::Aloud);  // to `stackParent`

    // Asked of the bottom.
    bool CheckStackLimit(int count) const;  // for a thing with so many members
    void Parent_AddToStack(ZDEStackable* stackable, bool refresh);
    void Parent_RefreshStack();
    std::vector<Ref<ZDEStackable>> Parent_RemoveFromStack(ZDEStackable* stackable);
    void Parent_RemoveOneFromStack(Transform* parent, ZDEStackable* member, bool parentEvent);
    void OnUnstackDown(Object* sender, Vec2 position);
    void OnUnstackUp(Object* sender, Vec2 position);
    void SetStackParentDyanmic();

    void SetAsChild(bool active, bool enableUnstack, bool checkParentForKinematic);
    void SetAsMember() { SetAsChild(true, false, false); }
    void SetAsBottom() { SetAsChild(false, true, true); }
    void SetAsLoose() { SetAsChild(false, false, false); }
    void SetSubRigidBodies(bool enable);  // of its own sockets: only the top of a pile takes things in

protected:
    void Wake() override;
    void Start() override;
    void OnPointerUp(Object* sender, Vec2 position) override;
    void OnPointerDown(Object* sender, Vec2 position) override;
    void OnPointerHold(Object* sender, Vec2 position) override;
    void OnBeforeSocketReceive(Object* sender, ZDSocket* socket) override;
    void OnAir(Object* sender) override;
    void OnOverHoverHold(Object* sender, ZDHovering* hover) override;

private:
    Ref<ZDDraggableObject> draggable;
    Ref<Transform> stackHolder;  // none when the set-up failed
    Ref<ZDClickableObject> unstacker;
    Ref<BoxCollider> unstackCollider;
    Ref<Body> unstackRigidBody;
    std::vector<Ref<SpriteRenderer>> spriteRenderers;  // while it is highlighted
    std::vector<Color> spriteColors;                   // what they showed before
    std::vector<Ref<Body>> disabledList;               // saved, like their being off
    bool isJoinDue = false, isLayoutDue = false;
    bool isUnstacking = false;  // a finger is taking off its top, and does not tap it

    bool SetUp();
    void MakeHolder(Transform& sprites);
    void SelectOne(bool doit);
    void ForgetTarget();
    void JoinIfDue();
    void AttachTo(ZDEStackable& bottom);
    void LeavePile();
    void PlayStackingSound();
    void ListMembers();
    void LayOutIfDue();
    Vec3 PlaceOn(ZDEStackable& below, const ZDEStackable& bottom);
    void BeforeSave();
    void DraggableOnOnDestroyEvent(Object* sender);  // as a member
    void OnDraggableDestroy(Object* sender);         // as a bottom

    // Both run on the game manager, so that they survive this object being switched off.
    Routine IE_OnPointerUp();
    Routine CR_Parent_RefreshStack();

    static void Describe(TypeBuilder<ZDEStackable>& type);
    friend TypeAccess;
};
