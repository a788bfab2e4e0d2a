#include "game/characters/wearables/ZDELegCast.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/TaggedRoutines.h"
#include "engine/scene/Transform.h"
#include "game/characters/ZDECharacterController.h"
#include "game/characters/poses/ZDECharacterDataHolder.h"
#include "game/characters/wearables/Previews.h"
#include "game/characters/wearables/Wearer.h"
#include "game/characters/wearables/ZDEShoes.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/kit/Objects.h"

namespace {
constexpr int CastOrder = 45;  // in the doll: behind its trousers

bool IsFeet(const ZDSocket& socket) { return socket.socketTag.IsEqual(DefaultSocketTags::CharShoes); }
}

void ZDELegCast::Wake() {
    ZDInteractive::Wake();
    Fill(draggable);
    FillFromCildren(spriteRenderer);
    draggable->OnDestroyEvent.Add(this, &ZDELegCast::OnDestroyMe);
    ZDSharing& saves = ZDSharing::Instance();
    saves.onBeforeSave.Add(this, &ZDELegCast::BeforeSave);
    saves.onAfterSave.Add(this, &ZDELegCast::AfterLoad);
    saves.onAfterLoad.Add(this, &ZDELegCast::AfterLoad);
}

// Beside the socket of the feet it is on a leg; in a hand it is only carried.
void ZDELegCast::Start() {
    StartFadeIn();
    if (character || Previews::IsPreview(Owner())) return;
    Ref<ZDECharacterController> doll = Wearer(this).character;
    if (!doll || !doll->socketData.shoes || doll->socketData.shoes->Place().Parent() != Place().Parent()) return;
    character = doll;
    TaggedRoutines::Run(*this, "setup", StartSetup());  // goes on when a sleeper's cast is hidden meanwhile
}

// Waits until the doll has its shoes and its posture back.
Routine ZDELegCast::StartSetup() {
    for (int frame = 0; frame < 3; ++frame) co_await NextFrame();
    if (!character) co_return;
    theSocket = character->socketData.shoes;
    // Under the blanket that has not started yet, and does not know its shoes; it tells of them when the doll gets up.
    if (character->charState() != CharState::Sleeping) shoes = WornIn<ZDEShoes>(theSocket);  // a baby may be barefoot
    SubscribeUnsubscribe(true);
    ChangeState(character->charState());
}

void ZDELegCast::OnDisabled() { EndPreview(); }

void ZDELegCast::OnDestroyed() {
    ZDInteractive::OnDestroyed();
    CloseSocket();
}

void ZDELegCast::SetRenderer(SpriteRenderer* renderer) { spriteRenderer = renderer; }

// ---- its place

void ZDELegCast::SetVisuals() {
    Ref<ZDECharacterController> doll = Wearer(this).character;
    if (!doll || !theSocket) return;
    SetScale(theSocket->Scale());
    if (spriteRenderer) spriteRenderer->flipX = !left;
    Ref<ZDECharacterDataHolder> poses = ZDECharacterDataHolder::Instance();
    auto pose = poses ? poses->GetDataOnly(doll, left ? "leftShoe" : "rightShoe") : std::nullopt;
    if (!pose) return;
    // Counted in the doll, which is larger while it is held and smaller on the shelf.
    Vec3 foot = (*pose)[0], scale = Place().Scale();
    Place().SetPosition(theSocket->LocalPosition3() + Vec3{foot.x * scale.x, foot.y * scale.y, foot.z * scale.z});
    Place().SetAngles(SetRotationOffset(left, doll->charState(), (*pose)[1]));
}

Vec3 ZDELegCast::SetRotationOffset(bool onLeft, CharState charState, Vec3 angles) const {
    if (charState == CharState::Standing) angles.z += onLeft ? leftRotationStanding : rightRotationStanding;
    if (charState == CharState::Sitting) angles.z += onLeft ? leftRotationSitting : rightRotationSitting;
    return angles;
}

void ZDELegCast::ToggleShoes(bool shown) {
    if (!shoes) return;
    if (Ref<SpriteRenderer> foot = left ? shoes->shoesStates.LeftRenderer : shoes->shoesStates.RightRenderer)
        foot->Place().SetScale(shown ? Vec3{1, 1, 1} : Vec3{});
}

void ZDELegCast::GetSocketAndShoes(ZDSocket* socket) {
    theSocket = socket;
    shoes = WornIn<ZDEShoes>(socket);
    if (!shoes) Log::Error("LegCast Cannot work without Shoes in Default\\CharShoes socket on " + Owner().name, this);
}

void ZDELegCast::GetExistingCasts(ZDSocket* socket) {
    if (socket) theSocket = socket;
    if (!theSocket) return Log::Info("NO CHARACTER FOUND FOR " + Owner().name, this);
    castLeft = castRight = nullptr;
    Transform* body = theSocket->Place().Parent();
    Kit::EachBelow<ZDELegCast>(body ? &body->Owner() : nullptr, Inactive::Skip, [&](ZDELegCast& other) {
        if (&other != this && other.IsOnLeg() && other.Place().Parent() == body)
            (other.left ? castLeft : castRight) = &other;
    });
    for (ZDELegCast* other : {castLeft, castRight})
        if (other) Kit::Enable(other->spriteRenderer);
}

void ZDELegCast::FullCharacterRefresh(ZDSocket* socket) {
    if (!Wearer(socket).character) return;
    GetExistingCasts(socket);
    GetSocketAndShoes(socket);
}

// ---- the preview

void ZDELegCast::OnOverSocketEnter(Object* sender, ZDSocket* socket) {
    if (!IsFeet(*socket) || !Wearer(socket).character) return;
    SetPreview(Previews::Make(*draggable, socket->Place()).Owner().Get<ZDELegCast>());
    preview->Preview_Set(socket);
    OnOverSocketDrag(sender, socket);
    StartFadeOut();
}

void ZDELegCast::OnOverSocketDrag(Object*, ZDSocket* socket) {
    if (IsFeet(*socket) && preview) preview->Preview_Update(WorldPosition());
}

void ZDELegCast::SetPreview(ZDELegCast* legCast) {
    preview = legCast;
    if (preview) preview->left = left;
}

void ZDELegCast::Preview_Set(ZDSocket* socket) {
    isPreview = true;
    theSocket = socket;
    Place().SetParent(socket->Place().Parent());
    draggable->UpdateSorting(CastOrder, SpriteLayer::S_INTERACTIVE);
}

void ZDELegCast::Preview_Update(Vec2 position) {
    if (!isPreview || !theSocket) return;
    left = theSocket->WorldPositionX() < position.x;
    SetVisuals();
}

void ZDELegCast::EndPreview() {
    if (preview) Destroy(&preview->Owner());
    preview = nullptr;
}

// Also comes at a release, before the socket receives it, which must not throw the shoes out then.
void ZDELegCast::OnOverSocketExit(Object*, ZDSocket* socket) {
    if (!IsFeet(*socket)) return;
    left = socket->WorldPositionX() < WorldPositionX();
    EndPreview();
    StartFadeIn();
    if (!socket->DiscardLastItem || !Wearer(socket).character || ZDSharing::Instance().beforeSave) return;
    CloseSocket();
    openedSocket = socket;
    socket->DiscardLastItem = false;
    TaggedRoutines::Run(*this, "socket", ResetSocketSettings());
}

Routine ZDELegCast::ResetSocketSettings() {
    co_await NextFrame();
    CloseSocket();
}

void ZDELegCast::CloseSocket() {
    if (openedSocket) openedSocket->DiscardLastItem = true;
    openedSocket = nullptr;
}

// No exit is reported when the doll was destroyed under it.
void ZDELegCast::OnPointerUp(Object*, Vec2) {
    EndPreview();
    StartFadeIn();
}

void ZDELegCast::StartFadeIn() {
    StopRoutine(fade);
    if (Owner().IsActiveInHierarchy())
        fade = StartRoutine(Previews::Fade(*this, Previews::AllRenderers(Owner()), 1, 8));
}

void ZDELegCast::StartFadeOut() {
    StopRoutine(fade);
    fade = StartRoutine(Previews::Fade(*this, Previews::AllRenderers(Owner()), Previews::HeldAlpha, 2));
}

// ---- on and off a leg

void ZDELegCast::OnOverSocketRecieve(Object*, ZDSocket* socket) {
    if (!IsFeet(*socket)) return;
    character = Wearer(socket).character;
    if (character) TakeLeg(*socket);
}

void ZDELegCast::TakeLeg(ZDSocket& socket) {
    socket.Remove(draggable);
    FullCharacterRefresh(&socket);
    if (Ref<ZDELegCast> other = left ? castLeft : castRight) {
        other->Discard();
        other->draggable->Physics()->AddForce({left ? -300.f : 300.f, 500}, ForceMode::Force);
    }
    SubscribeUnsubscribe(true);
    Place().SetParent(socket.Place().Parent());
    draggable->UpdateSorting(CastOrder, SpriteLayer::S_INTERACTIVE);
    draggable->Physics()->SupportCollider()->SetEnabled(false);
    ToggleShoes(false);
    SetVisuals();
}

void ZDELegCast::LeaveLeg() {
    if (character) {
        ToggleShoes(true);
        SubscribeUnsubscribe(false);
        draggable->SetColliders(true);
        SetLocalRotation(0);
    }
    character = nullptr;
    theSocket = nullptr;
    shoes = nullptr;
    if (spriteRenderer) spriteRenderer->flipX = false;
    SetScale({1, 1});
}

void ZDELegCast::OnPointerDown(Object*, Vec2) { LeaveLeg(); }
void ZDELegCast::OnDestroyMe(Object*) { LeaveLeg(); }

void ZDELegCast::Discard() {
    ZDUtilities::FreeTransform(*this);
    LeaveLeg();
    draggable->BeginDrop();
}

// ---- following the doll

// Subscribing goes to the end of the lists: the shoes put both feet back when they hear of a new posture.
void ZDELegCast::SubscribeUnsubscribe(bool subscribe) {
    if (!character) return;
    auto change = [&](auto& event, auto handler) {
        event.Remove(this, handler);
        if (subscribe) event.Add(this, handler);
    };
    change(character->OnStateChanged, &ZDELegCast::ChangeState);
    change(character->OnBecameInvisible, &ZDELegCast::Character_OnBecameInvisible);
    change(character->OnBecameVisible, &ZDELegCast::Character_OnBecameVisible);
    ZDSocket& feet = *character->socketData.shoes;
    change(feet.OnDraggableEnterOverMe, &ZDELegCast::ChangeShoesPreview);
    change(feet.OnDraggableExitOverMe, &ZDELegCast::HandleLeftFeet);
    change(feet.OnReceivedObject, &ZDELegCast::ChangeShoes);
    change(feet.OnRemovedObject, &ZDELegCast::HandleShoesRemoved);
}

void ZDELegCast::ChangeState(CharState state) {
    if (!character || !theSocket) return;
    SetActive(state != CharState::Sleeping);
    if (state == CharState::Sleeping) return;
    SetVisuals();
    ToggleShoes(false);
}

void ZDELegCast::ChangeShoes(Object*, ZDDraggableObject* item) {
    if (!character || !theSocket || !item || item->Owner().Get<ZDELegCast>()) return;
    shoes = WornIn<ZDEShoes>(theSocket);
    SubscribeUnsubscribe(true);
    SetVisuals();
    ToggleShoes(false);
}

// The pair that comes off is whole again.
void ZDELegCast::HandleShoesRemoved(Object*, ZDDraggableObject* item) {
    if (!shoes || shoes->Draggable() != item) return;
    ToggleShoes(true);
    shoes->UpdateColliders();
    shoes = nullptr;
}

void ZDELegCast::ChangeShoesPreview(Object* sender, ZDDraggableObject* item, Vec2) {
    if (character && item->Owner().Get<ZDELegCast>() && Owner().IsActiveInHierarchy())
        StartRoutine(IE_ChangeShoesPreview(As<ZDSocket>(sender)));
}

// Something that is a cast elsewhere may show itself here as shoes: those lack the foot on this leg too.
Routine ZDELegCast::IE_ChangeShoesPreview(Ref<ZDSocket> socket) {
    co_await NextFrame();
    Ref<ZDEShoes> worn = shoes;
    Kit::EachBelow<ZDEShoes>(socket ? &socket->Owner() : nullptr, Inactive::Include, [&](ZDEShoes& each) {
        if (!Previews::IsPreview(each.Owner())) return;
        shoes = &each;
        ToggleShoes(false);
    });
    shoes = worn;
}

void ZDELegCast::Character_OnBecameInvisible(Object*) {
    if (character && character->charState() != CharState::Sleeping) SetVisuals();
}

void ZDELegCast::Character_OnBecameVisible(Object* sender) { Character_OnBecameInvisible(sender); }

// Saved inactive, it would never start again.
void ZDELegCast::BeforeSave() {
    CloseSocket();
    if (character) SetActive(true);
}

void ZDELegCast::AfterLoad() {
    if (character) SetActive(character->charState() != CharState::Sleeping);
}

void ZDELegCast::Describe(TypeBuilder<ZDELegCast>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDELegCast");
    type.Base<ZDInteractive>();
    type.Field("leftRotationStanding", &ZDELegCast::leftRotationStanding);
    type.Field("rightRotationStanding", &ZDELegCast::rightRotationStanding);
    type.Field("leftRotationSitting", &ZDELegCast::leftRotationSitting);
    type.Field("rightRotationSitting", &ZDELegCast::rightRotationSitting);
    type.Field("left", &ZDELegCast::left);
    type.Method("IsOnLeg", &ZDELegCast::IsOnLeg);
    type.Method("SetVisuals", &ZDELegCast::SetVisuals);
    type.Method("Discard", &ZDELegCast::Discard);
}
template struct Registered<ZDELegCast>;
