#include "game/characters/pets/ZDEPetWearable.h"
#include <algorithm>
#include "engine/core/Clock.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/order/SortingGroup.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/characters/pets/ZDEPetController.h"
#include "game/characters/pets/ZDEPetMannequin.h"
#include "game/characters/wearables/Previews.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/sockets/ZDHovering.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/kit/Colors.h"
#include "game/kit/Holders.h"
#include "game/kit/Objects.h"

Event<ZDEPetWearable*> ZDEPetWearable::ShouldSendAnalyticsEvent;

namespace {
// A collar is drawn without its own and its socket's group, so that its pictures lie between the pet's body and head.
bool IsForCollars(const ZDSocket* socket) { return Kit::IsOfType(socket, "Pets\\PetWearCollar"); }
}

void ZDEPetWearable::Wake() {
    ZDInteractive::Wake();
    Fill(draggable);
    draggable->socketIgnoreInterogations.Add(this, &ZDEPetWearable::ShouldIgnoreSocket);
}

void ZDEPetWearable::OnEnabled() { StartFadeIn(); }
// In the preview of a thing with several variants, nobody has told it who wears it.
void ZDEPetWearable::Start() {
    if (Previews::IsPreview(Owner())) FindWearer(*this);
    UpdateLook(true);
}

// Hidden or destroyed in the finger, it leaves no preview behind.
void ZDEPetWearable::OnDisabled() { EndPreview(); }

bool ZDEPetWearable::ShouldIgnoreSocket(ZDSocket* socket) {
    Ref<ZDEPetController> wearer = socket->Owner().Above<ZDEPetController>();
    if (!wearer) return false;
    if (wearer->charState() == CharState::Sleeping && IsForCollars(socket)) return true;  // it would not be seen
    return std::ranges::find(worn, wearer->bodyType, &PetWearableVariants::petType) == worn.end();
}

// ---- the look

bool ZDEPetWearable::CheckBodyType(PetBodyType bodyType) const { return pet->bodyType == bodyType; }
bool ZDEPetWearable::CheckState(CharState state) const { return pet->charState() == state; }

bool ZDEPetWearable::CheckBodyTypeAndState(PetBodyType bodyType, CharState state) const {
    if (pet && !(CheckBodyType(bodyType) && CheckState(state))) return false;
    return manequin ? manequin->Shows(bodyType, state) : static_cast<bool>(pet);
}

// A sleeper is drawn as it stood, and keeps on what it wears; only a collar would lie on its chin.
Ref<SceneObject> ZDEPetWearable::CurrentLook() const {
    if (pet && pet->charState() == CharState::Sleeping && !IsForCollars(Owner().Above<ZDSocket>())) {
        auto variant = std::ranges::find(worn, pet->bodyType, &PetWearableVariants::petType);
        return variant == worn.end() ? nullptr : variant->wearableStand;
    }
    for (const PetWearableVariants& variant : worn) {
        if (CheckBodyTypeAndState(variant.petType, CharState::Standing)) return variant.wearableStand;
        if (CheckBodyTypeAndState(variant.petType, CharState::Sitting)) return variant.wearableSit;
    }
    return nullptr;
}

void ZDEPetWearable::ShowOnly(const SceneObject* look) {
    Kit::Show(folded, folded.Get() == look);
    for (const PetWearableVariants& variant : worn)
        for (SceneObject* each : {variant.wearableStand, variant.wearableSit}) Kit::Show(each, each == look);
}

void ZDEPetWearable::UpdateLook(bool doPhysics) {
    Ref<SceneObject> look = pet || manequin ? CurrentLook() : folded;
    ShowOnly(look);
    if (!doPhysics) return;
    if (pet) {
        draggable->SetSortingOrder(pet->DraggableObject()->SortingOrder());
    } else if (Ref<SortingGroup> stand = manequin ? manequin->Owner().Get<SortingGroup>() : nullptr) {
        ZDUtilities::QuickSort(stand, stand->sortingOrder);
        draggable->SetSortingOrder(stand->sortingOrder);
    }
    // What cannot be seen must not catch the finger, nor what lies over the face of a sleeping pet.
    bool isTouchable = look ? static_cast<bool>(look->Below<SpriteRenderer>(Inactive::Include)) : !pet;
    if (pet && pet->charState() == CharState::Sleeping) isTouchable = false;
    draggable->Physics()->DraggableCollider()->SetEnabled(isTouchable && !Previews::IsPreview(Owner()));
    RefitColliders();
    if (pet && look && Kit::SocketOf(*this) == pet->socketData.outfit) LeaveFaceFree();
}

// An outfit goes on behind the head, and would come off in the finger that takes the pet by its face.
void ZDEPetWearable::LeaveFaceFree() {
    Ref<BoxCollider> pick = As<BoxCollider>(draggable->Physics()->DraggableCollider());
    if (!pick || !pet->socketData.mouth) return;
    float top = pick->Offset().y + pick->Size().y / 2,
          mouth = pet->socketData.mouth->WorldPositionY() - WorldPositionY();
    float hidden = std::clamp(top - mouth, 0.f, pick->Size().y / 2);
    pick->SetSize(pick->Size() - Vec2{0, hidden});
    pick->SetOffset(pick->Offset() - Vec2{0, hidden / 2});
}

void ZDEPetWearable::UpdateLookToFolded() {
    ShowOnly(folded);
    StartFadeIn();
}

void ZDEPetWearable::OnStateChanged(CharState) { UpdateLook(true); }

void ZDEPetWearable::RefitColliders() {
    draggable->Physics()->UpdateDragCollider();
    draggable->Physics()->UpdateSupportCollider();
}

// ---- being worn

bool ZDEPetWearable::FindWearer(const Component& part) {
    pet = part.Owner().Above<ZDEPetController>();
    manequin = part.Owner().Above<ZDEPetMannequin>();
    return pet || manequin;
}

void ZDEPetWearable::ForgetWearer() {
    if (pet) pet->OnStateChanged.Remove(this, &ZDEPetWearable::OnStateChanged);
    pet = nullptr;
    manequin = nullptr;
    draggable->SortingGroup().SetEnabled(true);
    UpdateLook(true);
}

void ZDEPetWearable::WearIn(ZDSocket& socket) {
    if (pet) pet->OnStateChanged.AddOnce(this, &ZDEPetWearable::OnStateChanged);
    if (IsForCollars(&socket)) {
        socket.SortingGroup().SetEnabled(false);
        draggable->SortingGroup().SetEnabled(false);
    }
    UpdateLook(true);
}

void ZDEPetWearable::OnOverSocketRecieve(Object*, ZDSocket* socket) {
    if (!FindWearer(*socket)) return;
    WearIn(*socket);
    if (pet && Kit::IsOfType(socket, "Pets\\PetWearOutfit") && socket->IsPlayingSoundThisReceive)
        ShouldSendAnalyticsEvent.Raise(this);
}

void ZDEPetWearable::OnRemovedFromSocket(Object*, ZDSocket* socket) {
    if (!pet && !manequin) return;
    if (IsForCollars(socket)) socket->SortingGroup().SetEnabled(true);
    ForgetWearer();
}

void ZDEPetWearable::OnPointerDown(Object*, Vec2) {
    UpdateLookToFolded();
    RefitColliders();
    draggable->pointerOffset = {};
}

// ---- the preview

void ZDEPetWearable::OnOverSocketEnter(Object*, ZDSocket* socket) {
    if (!FindWearer(*socket)) return;
    isPale = true;
    previewSocket = socket;
    originalRenderers = Previews::HideOccupant(*socket);

    ZDDraggableObject& copy = Previews::Make(*draggable, socket->Place());
    ZDUtilities::SocketTagTransform(socket, &copy, true);
    preview = copy.Owner().Get<ZDEPetWearable>();
    preview->FindWearer(*socket);
    preview->WearIn(*socket);

    ShowOnly(folded);
    StartFadeOut();
    if (pet) pet->SortHatAndMask(nullptr, nullptr);
}

void ZDEPetWearable::EndPreview() {
    if (!std::exchange(isPale, false)) return;
    Previews::Show(originalRenderers);
    if (preview) Destroy(&preview->Owner());
    if (IsForCollars(previewSocket) && previewSocket->Count() == 0) previewSocket->SortingGroup().SetEnabled(true);
    ForgetWearer();
    StartFadeIn();
}

void ZDEPetWearable::OnOverSocketExit(Object*, ZDSocket*) { EndPreview(); }
void ZDEPetWearable::OnPointerUp(Object*, Vec2) { EndPreview(); }

// Two endings that no hook reports: the wearer was destroyed, or what the preview hides was taken away.
void ZDEPetWearable::OnPointerHold(Object*, Vec2) {
    if (!previewSocket) EndPreview();
    if (Previews::OccupantHasLeft(originalRenderers)) Previews::Show(originalRenderers);
}

// ---- fades

void ZDEPetWearable::StartFadeIn() {
    StopRoutines();
    if (Owner().IsActiveInHierarchy()) StartRoutine(YFadeIn());  // else it fades in when it is shown again
}

void ZDEPetWearable::StartFadeOut() {
    StopRoutines();
    StartRoutine(YFadeOut());
}

Routine ZDEPetWearable::YFadeIn() {
    for (float alpha = Previews::HeldAlpha; alpha < 1;) {
        alpha = std::min(alpha + 8 * Clock::FrameTime, 1.f);
        Kit::SetAlpha(&Owner(), alpha);
        co_await NextFrame();
    }
}

// Only while a finger holds it: then it has no parent.
Routine ZDEPetWearable::YFadeOut() {
    for (float alpha = 1; alpha > Previews::HeldAlpha && !Place().Parent();) {
        alpha = std::max(alpha - 2 * Clock::FrameTime, Previews::HeldAlpha);
        Kit::SetAlpha(&Owner(), alpha);
        co_await NextFrame();
    }
}

void ZDEPetWearable::PetWearableVariants::Describe(TypeBuilder<PetWearableVariants>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEPetWearable+PetWearableVariants");
    type.Field("petType", &PetWearableVariants::petType);
    type.Field("wearableStand", &PetWearableVariants::wearableStand);
    type.Field("wearableSit", &PetWearableVariants::wearableSit);
}
template struct Registered<ZDEPetWearable::PetWearableVariants>;

void ZDEPetWearable::Describe(TypeBuilder<ZDEPetWearable>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEPetWearable");
    type.Base<ZDInteractive>();
    type.Field("type", &ZDEPetWearable::type);
    type.Field("folded", &ZDEPetWearable::folded);
    type.Field("worn", &ZDEPetWearable::worn);
    type.Method("UpdateLook", &ZDEPetWearable::UpdateLook);
    type.Method("UpdateLookToFolded", &ZDEPetWearable::UpdateLookToFolded);
    type.Method("StartFadeIn", &ZDEPetWearable::StartFadeIn);
    type.Method("StartFadeOut", &ZDEPetWearable::StartFadeOut);
}
template struct Registered<ZDEPetWearable>;
