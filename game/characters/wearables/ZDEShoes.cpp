#include "game/characters/wearables/ZDEShoes.h"
#include <utility>
#include "engine/core/TypeBuilder.h"
#include "engine/core/math/Box.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "game/characters/ZDECharacterController.h"
#include "game/characters/poses/ZDECharacterDataHolder.h"
#include "game/characters/wearables/Wearer.h"
#include "game/characters/wearables/ZDECharacterMannequin.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDPlacementCollider.h"
#include "game/core/utilities/ZDUtilities.h"

namespace {
bool IsShoeSocket(const ZDSocket& socket) { return socket.socketTag.IsEqual(DefaultSocketTags::CharShoes); }

void PaintWhite(const Previews::Renderers& renderers, float alpha) {
    for (const Ref<SpriteRenderer>& renderer : renderers)
        if (renderer) renderer->color = {1, 1, 1, alpha};
}

void PlaceFoot(SpriteRenderer& foot, Vec2 position, float angle) {
    foot.Place().SetPosition({position, 0});
    foot.Place().SetAngles({0, 0, angle});
}
}

void ZDEShoes::Wake() {
    ZDInteractive::Wake();
    if (!character && !shoesStates.IsDragSetup()) {
        shoesStates.DragSetup();
        UpdateColliders();
    }
    StartFadeIn();
}

void ZDEShoes::UpdateColliders() {
    ZDPhysics& physics = *Draggable()->Physics();
    physics.UpdateDragCollider();
    physics.UpdateSupportCollider();
    Ref<Collider> pick = physics.DraggableCollider();
    if (Ref<BoxCollider> box = As<BoxCollider>(pick)) box->SetSize(box->Size() * 1.2f);
    if (character && character->charState() == CharState::Sleeping) pick->SetOffset({0, -pick->Offset().y});
}

void ZDEShoes::OnPointerDown(Object*, Vec2) {
    shoesStates.DragSetup();
    UpdateColliders();
}

// The socket may be destroyed under them, and the hidden pair taken away, without any hook telling.
void ZDEShoes::OnPointerHold(Object*, Vec2) {
    if (isPale && Draggable()->DoNotHaveASocketParent()) ResetAll(true);
    if (Previews::OccupantHasLeft(originalRenderers)) Previews::Show(originalRenderers);
}

void ZDEShoes::OnPointerUp(Object*, Vec2) {
    UpdateColliders();
    ResetAll(isPale);
}

// ---- the preview

void ZDEShoes::OnOverSocketEnter(Object*, ZDSocket* feet) {
    if (!IsShoeSocket(*feet)) return;
    originalRenderers = Previews::HideOccupant(*feet);
    ZDDraggableObject& preview = Previews::Make(*Draggable(), Previews::PlaceIn(*feet, *Draggable()));
    preview.Fill(tempShoes);
    preview.SetActive(false);
    preview.Place().SetScale({1, 1, 1});

    Wearer wearer(feet);
    tempShoes->character = wearer.character;
    tempShoes->mannequin = wearer.mannequin;
    if (wearer.character) {
        ZDDraggableObject& doll = *wearer.character->DraggableObject();
        preview.UpdateSorting(doll.SortingOrder(), doll.SortingLayerID());
        if (auto poses = ZDECharacterDataHolder::Instance()) poses->GetData(tempShoes.Get());
    } else if (wearer.mannequin) {
        HandleMannequins(tempShoes, true);
    }
    if (wearer) wearer.Sockets().SortShoesAndGloves(nullptr, tempShoes);
    StartRoutine(IE_ActivatePreview());
    StartFadeOut();
}

Routine ZDEShoes::IE_ActivatePreview() {
    co_await NextFrame();
    if (!tempShoes) co_return;
    tempShoes->shoesStates.LeftRenderer->color.a = tempShoes->shoesStates.RightRenderer->color.a = 1;
    tempShoes->SetActive(true);
}

void ZDEShoes::OnOverSocketExit(Object*, ZDSocket* feet) {
    Wearer(feet).SortShoesAndGloves();
    ResetAll(true);
}

void ZDEShoes::ResetAll(bool fade) {
    PaintWhite(originalRenderers, 1);
    Previews::Show(originalRenderers);
    if (fade) StartFadeIn();
    if (tempShoes) Destroy(&tempShoes->Owner());
}

void ZDEShoes::ActAsPreview(ZDSocket* feet, bool active) {
    character = active ? Wearer(feet).character : nullptr;
    if (character) ToCharacterState();
}

// Hidden in the middle of a fade or a preview, they leave neither behind.
void ZDEShoes::OnDisabled() {
    ResetAll(false);
    StopFades();
    PaintWhite(Previews::AllRenderers(Owner()), 1);
}

// ---- being worn

void ZDEShoes::AddToSocket(Object* sender, ZDSocket* feet) { OnOverSocketRecieve(sender, feet); }

void ZDEShoes::OnOverSocketRecieve(Object*, ZDSocket* feet) {
    if (!IsShoeSocket(*feet)) return;
    Wearer wearer(this);
    character = wearer.character;
    mannequin = wearer.mannequin;
    if (!wearer) return;
    SetLocalPositionZ(0);
    Place().SetScale({1, 1, 1});
    socket = feet;
    socket->OnRemovedObject.AddOnce(this, &ZDEShoes::HandleOnRemovedObject);
    if (character) {
        character->OnStateChanged.AddOnce(this, &ZDEShoes::HandleOnStateChangedCharacter);
        ToCharacterState();
    } else {
        HandleMannequins(this, true);
        UpdateColliders();
    }
    Draggable()->Physics()->DraggableCollider()->SetEnabled(!character);
    Draggable()->Physics()->SupportCollider()->SetEnabled(false);
    wearer.SortShoesAndGloves();
    StopFades();
    PaintWhite(Previews::AllRenderers(Owner()), 1);
    OnEquip.Raise(this);
}

void ZDEShoes::HandleOnStateChangedCharacter(CharState) { ToCharacterState(); }

void ZDEShoes::ToCharacterState() {
    if (auto poses = ZDECharacterDataHolder::Instance()) poses->GetData(this);
    if (character && character->charState() == CharState::Sleeping) shoesStates.SleepSetup();
    UpdateColliders();
}

void ZDEShoes::HandleMannequins(ZDEShoes* shoes, bool equip) {
    const ShoesStates& feet = shoes->shoesStates;
    feet.LeftRenderer->flipX = equip;
    if (!equip) return;
    PlaceFoot(*feet.LeftRenderer, shoes->mannequin->leftShoePos, shoes->mannequin->leftShoeRot);
    PlaceFoot(*feet.RightRenderer, shoes->mannequin->rightShoePos, shoes->mannequin->rightShoeRot);
}

void ZDEShoes::HandleOnRemovedObject(Object*, ZDDraggableObject* draggable) {
    if (draggable != Draggable()) return;
    Place().SetScale({1, 1, 1});
    shoesStates.DragSetup();
    draggable->SetColliders(true);
    Collider& support = *draggable->Physics()->SupportCollider();
    float bottom = support.Bounds().Min().y;
    Ref<ZDECharacterController> wearer = std::exchange(character, nullptr);
    UpdateColliders();
    SetWorldPositionY(WorldPositionY() + bottom - support.Bounds().Min().y);
    StandOnSurfaceBelow();

    character = wearer;  // for those who hear of it
    if (character) character->OnStateChanged.Remove(this, &ZDEShoes::HandleOnStateChangedCharacter);
    OnUnequip.Raise(this);
    if (socket) socket->OnRemovedObject.Remove(this, &ZDEShoes::HandleOnRemovedObject);
    socket = nullptr;
    character = nullptr;
}

void ZDEShoes::StandOnSurfaceBelow() {
    ZDDraggableObject& draggable = *Draggable();
    Ref<ZDPlacementCollider> surface = draggable.Physics()->SolidBelow(0).surface;
    if (surface && !draggable.HaveASocketParent()) draggable.StandOn(*surface);
}

// ---- fades

void ZDEShoes::StopFades() {
    isPale = false;
    StopRoutine(std::exchange(fadein, {}));
    StopRoutine(std::exchange(fadeout, {}));
}

void ZDEShoes::StartFadeIn() {
    StopFades();
    if (Owner().IsActiveInHierarchy()) fadein = StartRoutine(YFadeIn());
}

void ZDEShoes::StartFadeOut() {
    StopFades();
    isPale = true;
    fadeout = StartRoutine(YFadeOut());
}

Routine ZDEShoes::YFadeIn() {
    Previews::Renderers renderers = Previews::AllRenderers(Owner());
    for (float alpha = Previews::HeldAlpha; alpha < 1;) {
        alpha += 8 * Clock::FrameTime;
        PaintWhite(renderers, alpha);
        co_await NextFrame();
    }
    fadein = {};
}

Routine ZDEShoes::YFadeOut() {
    Previews::Renderers renderers = Previews::AllRenderers(Owner());
    for (float alpha = 1; alpha > Previews::HeldAlpha && !ZDUtilities::HasParent(this);) {
        alpha -= 2 * Clock::FrameTime;
        PaintWhite(renderers, alpha);
        co_await NextFrame();
    }
    fadeout = {};
}

// ---- the two feet

void ZDEShoes::ShoesStates::DragSetup() const {
    NormalSetup();
    LeftRenderer->flipX = false;
    LeftRenderer->Place().SetPosition({0.33f, 0, -0.01f});
    LeftRenderer->Place().SetWorldAngles({0, 0, 10});
    RightRenderer->Place().SetPosition({0.1f, 0, 0});
    RightRenderer->Place().SetWorldAngles({0, 0, 4});
}

void ZDEShoes::ShoesStates::NormalSetup() const {
    LeftRenderer->SetEnabled(true);
    RightRenderer->SetEnabled(true);
    LeftRenderer->flipX = true;
    RightRenderer->flipX = false;
}

void ZDEShoes::ShoesStates::SleepSetup() const { LeftRenderer->flipX = RightRenderer->flipX = false; }
bool ZDEShoes::ShoesStates::IsDragSetup() const { return !LeftRenderer->flipX && !LeftRenderer->flipY; }

void ZDEShoes::ShoesStates::Describe(TypeBuilder<ShoesStates>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEShoes+ShoesStates");
    type.Field("LeftRenderer", &ShoesStates::LeftRenderer);
    type.Field("RightRenderer", &ShoesStates::RightRenderer);
}
template struct Registered<ZDEShoes::ShoesStates>;

void ZDEShoes::Describe(TypeBuilder<ZDEShoes>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEShoes");
    type.Base<ZDInteractive>();
    type.Event("OnEquip", &ZDEShoes::OnEquip);
    type.Event("OnUnequip", &ZDEShoes::OnUnequip);
    type.Field("shoesStates", &ZDEShoes::shoesStates);
    type.Field("behindClothing", &ZDEShoes::behindClothing);
    type.Method("UpdateColliders", &ZDEShoes::UpdateColliders);
    type.Method("StartFadeIn", &ZDEShoes::StartFadeIn);
    type.Method("StartFadeOut", &ZDEShoes::StartFadeOut);
    type.Method("ResetAll", &ZDEShoes::ResetAll);
    type.Method("ToCharacterState", &ZDEShoes::ToCharacterState);
    type.Method("AddToSocket", &ZDEShoes::AddToSocket);
    type.Method("ActAsPreview", &ZDEShoes::ActAsPreview);
}
template struct Registered<ZDEShoes>;
