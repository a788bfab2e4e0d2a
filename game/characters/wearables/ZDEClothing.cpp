#include "game/characters/wearables/ZDEClothing.h"
#include <algorithm>
#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/order/SortingGroup.h"
#include "engine/scene/Routine.h"
#include "game/characters/ZDECharacterController.h"
#include "game/characters/poses/ZDECharacterDataHolder.h"
#include "game/characters/wearables/Wearer.h"
#include "game/characters/wearables/ZDECharacterMannequin.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/utilities/ZDUtilities.h"

std::function<void(ZDEClothing*)> ZDEClothing::ShouldSendAnalyticsEvent;

namespace {
constexpr int OutfitOrder = 50;

bool IsOutfitSocket(const ZDSocket* socket) {
    return socket && socket->socketTag.IsEqual(DefaultSocketTags::CharOutfit);
}
}

void ZDEClothing::Wake() {
    ZDEClothItem::Wake();
    using enum CharacterBodyType;
    babySet.sitting = babySet.standing;
    for (CharacterBodyType body : {Adult, Teenager, Child, Baby})
        for (CharacterGender gender : {CharacterGender::Male, CharacterGender::Female})
            charCompatible.push_back({body, gender, body == Baby ? &babySet : body == Child ? &childSet : &adultSet});
    type = ClothType::CLOTH;
    ChangeState(ClothStateType::Folded);
    RefitColliders();
    EnlargePickBox();
    draggableObject->socketIgnoreInterogations.Add<ZDEClothing, ZDEClothing>(this, &ZDEClothing::ShouldIgnoreSocket);
    draggableObject->socketIgnoreInterogations.Add(this, &ZDEClothing::OverBadCharacter);

    Previews::Renderers shown;
    draggableObject->Sprites()->Owner().AllBelow(shown);
    for (const Ref<SpriteRenderer>& renderer : shown)
        if (renderer->sortingOrder >= 0) renderer->sortingOrder = OutfitOrder;
}

void ZDEClothing::OnEnabled() {
    SetFullOpaque();
    if (currentCharacter) SetScale(GetScale(currentCharacter));
    else if (Ref<ZDECharacterMannequin> mannequin = Wearer(this).mannequin) SetScale(GetScale(mannequin));
}

// ---- which drawing shows

void ZDEClothing::ChangeState(ClothStateType newState, bool forceUpdate) {
    if (!forceUpdate && newState == clothState) return;
    clothState = newState;
    if (newState == ClothStateType::Folded) {
        ChangeToFolded();
        Folded();
        draggableObject->Physics()->UpdateDragCollider();
    } else if (bool stands = newState == ClothStateType::Standing; stands || newState == ClothStateType::Sitting) {
        stands ? Standing() : Sitting();
        if (const StateObjects* drawings = CurrentStateObjects()) stands ? drawings->ToStand() : drawings->ToSit();
        if (folded) folded->SetActive(false);
        SetScale(GetScale(currentCharacter));
    }
    onChangedState.Raise(newState);
}

void ZDEClothing::ChangeToFolded() {
    StopRoutine(scaling);  // or one that was only just put on would keep its wearer's size
    draggableObject->Sprites()->SetScale({1, 1});
    for (const ClothCompatibility& entry : charCompatible) entry.stateObjects->HideAll();
    if (folded) folded->SetActive(true);
}

void ZDEClothing::HideAll() {
    if (const StateObjects* drawings = CurrentStateObjects()) drawings->HideAll();
    if (folded) folded->SetActive(false);
}

const ZDEClothing::StateObjects* ZDEClothing::CurrentStateObjects() {
    if (!currentStateObjects && !charCompatible.empty()) currentStateObjects = charCompatible.front().stateObjects;
    return currentStateObjects;
}

void ZDEClothing::UpdateStateObjects(CharacterBodyType body, CharacterGender gender, bool ignoreGender) {
    auto entry = std::ranges::find_if(charCompatible, [&](const ClothCompatibility& each) {
        return each.characterType == body && (ignoreGender || each.characterGender == gender);
    });
    const StateObjects* fitting = entry == charCompatible.end() ? nullptr : entry->stateObjects;
    if (CurrentStateObjects() && currentStateObjects != fitting) currentStateObjects->HideAll();
    currentStateObjects = fitting;
}

void ZDEClothing::ChangeToCharacter(ZDECharacterController* character, bool resize) {
    UpdateStateObjects(character->bodyType, character->gender, false);
    switch (character->charState()) {
    case CharState::Standing: ChangeState(ClothStateType::Standing); break;
    case CharState::Sitting: ChangeState(ClothStateType::Sitting); break;
    default: ChangeState(ClothStateType::Folded);
    }
    if (resize) SetScale(GetScale(character));
}

void ZDEClothing::ChangeToCharacter(ZDECharacterMannequin* mannequin) {
    UpdateStateObjects(mannequin->bodyType, CharacterGender::Male, true);
    ChangeState(mannequin->outfitState, true);
    SetScale(GetScale(mannequin));
}

void ZDEClothing::CharacterStateChanged(CharState) {
    if (currentCharacter) ChangeToCharacter(currentCharacter, false);
}

void ZDEClothing::Folded() { onFolded.Raise(this); }
void ZDEClothing::Sitting() { onSit.Raise(this); }
void ZDEClothing::Standing() { onStand.Raise(this); }
void ZDEClothing::Sleeping() { onSleep.Raise(this); }
void ZDEClothing::Hanged() { onHanged.Raise(this); }

// ---- size

Vec3 ZDEClothing::GetScale(const ZDECharacterController* character) const {
    if (!character) character = currentCharacter;
    return character ? GetScale(character->bodyType, character->gender) : Vec3{1, 1, 1};
}

Vec3 ZDEClothing::GetScale(const ZDECharacterMannequin* mannequin) const {
    return GetScale(mannequin->bodyType, CharacterGender::Male);
}

Vec3 ZDEClothing::GetScale(CharacterBodyType bodyType, CharacterGender gender) {
    Ref<ZDECharacterDataHolder> poses = ZDECharacterDataHolder::InstanceOrAsset();
    const ZDECharacterDataHolder::SpritesSave* body = poses ? poses->FindSprites(bodyType, gender) : nullptr;
    return body ? Vec3{body->scale, body->scale, 1} : Vec3{1, 1, 1};
}

void ZDEClothing::SetScale(float x, float y) {
    if (!IsEnabled() || !Owner().IsActiveInHierarchy()) return;
    StopRoutine(scaling);
    scaling = StartRoutine(UpdateScale({x, y}));
}

// For a while, because the draggable is still shrinking the sprites back from their lift.
Routine ZDEClothing::UpdateScale(Vec2 scale) {
    for (int frame = 0; frame < 15; ++frame) {
        Place().SetScale({1, 1, 1});
        draggableObject->Sprites()->SetScale(scale);
        co_await NextFrame();
    }
}

bool ZDEClothing::ShouldIgnoreSocket(ZDSocket* socket) { return ShouldIgnoreSocket(socket, false); }

bool ZDEClothing::ShouldIgnoreSocket(ZDSocket* socket, bool forceCalculate) {
    if ((!IsEnabled() && !forceCalculate) || !IsOutfitSocket(socket)) return false;
    Wearer wearer(socket);
    return wearer && !GetSizeFit(wearer.character) && !GetSizeFit(wearer.mannequin);
}

bool ZDEClothing::OverBadCharacter(ZDSocket* socket) {
    if (!IsOutfitSocket(socket)) return false;
    Wearer wearer(socket);
    return std::ranges::none_of(charCompatible, [&](const ClothCompatibility& entry) {
        return entry.IsCompatibleWithCharacter(wearer.character);
    });
}

bool ZDEClothing::GetSizeFit(const ZDECharacterController* character) const {
    return character && babySize == (character->bodyType == CharacterBodyType::Baby);
}

bool ZDEClothing::GetSizeFit(const ZDECharacterMannequin* mannequin) const {
    return mannequin && babySize == (mannequin->bodyType == CharacterBodyType::Baby);
}

// Folded it is flat, and hard to hit.
void ZDEClothing::EnlargePickBox() {
    if (Ref<BoxCollider> box = As<BoxCollider>(draggableObject->Physics()->DraggableCollider()))
        box->SetSize({box->Size().x * 1.1f, box->Size().y * 2});
}

void ZDEClothing::FitPickBoxTo(const ZDECharacterMannequin& mannequin) {
    struct Fit {
        Vec2 size, offset;
    };
    static constexpr std::array<Fit, 4> byBodyType{{{{1.25f, 1.55f}, {0, -0.75f}},
                                                    {{0.82409f, 0.8416f}, {0, -0.4208f}},
                                                    {{0.588f, 0.7108f}, {0.0026f, -0.3616f}},
                                                    {{0.26f, 0.38f}, {0.003f, -0.21f}}}};
    Ref<BoxCollider> box = As<BoxCollider>(draggableObject->Physics()->DraggableCollider());
    if (!box) return;
    const Fit& fit = byBodyType.at(static_cast<size_t>(mannequin.bodyType));
    box->SetSize(fit.size);
    box->SetOffset(fit.offset);
}

// ---- the preview

void ZDEClothing::OnOverSocketEnter(Object*, ZDSocket* socket) {
    if (!IsOutfitSocket(socket)) return;
    Wearer wearer(socket);
    if (wearer) {
        UpdateStateObjects(wearer.BodyType(), wearer.character ? wearer.character->gender : CharacterGender::Male,
                           !wearer.character);
        wearer.Sockets().SortShoesAndGloves(this);
    }
    TurnPaleOver(socket);

    ZDDraggableObject& preview = Previews::Make(*draggableObject, Previews::PlaceIn(*socket, *draggableObject));
    Ref<ZDEClothing> outfit = preview.Owner().Get<ZDEClothing>();
    temporaryCloth = outfit;
    if (wearer.character) outfit->ChangeToCharacter(wearer.character, true);
    else if (wearer.mannequin) outfit->ChangeToCharacter(wearer.mannequin);
    outfit->StartFadeIn();
    preview.SortingGroup().SetEnabled(false);
    preview.UpdateSorting(socket->SortingOrder(), socket->SortingLayerID());
    originalRenderers = Previews::HideOccupant(*socket);
}

void ZDEClothing::OnOverSocketExit(Object*, ZDSocket* socket) {
    if (!IsOutfitSocket(socket)) return;
    Previews::Show(originalRenderers);
    StartFadeIn();
    if (temporaryCloth) Destroy(&temporaryCloth->Owner());
    Wearer(socket).SortShoesAndGloves();
}

void ZDEClothing::ActAsPreview(ZDSocket* socket, bool active) {
    if (active) return OnOverSocketRecieve(nullptr, socket);
    if (temporaryCloth) OnOverSocketExit(nullptr, socket);
    StopFollowingWearer();
}

// ---- being worn

void ZDEClothing::AddToSocket(Object* sender, ZDSocket* socket) { OnOverSocketRecieve(sender, socket); }

void ZDEClothing::OnOverSocketRecieve(Object*, ZDSocket* socket) {
    if (!IsOutfitSocket(socket)) {
        currentCharacter = nullptr;
        return;
    }
    Wearer wearer(socket);
    Previews::Show(originalRenderers);
    BecomeOpaqueAtDepthZero();
    currentCharacter = wearer.character;
    currentMannequin = wearer.mannequin;
    if (currentCharacter) {
        currentCharacter->OnStateChanged.AddOnce(this, &ZDEClothing::CharacterStateChanged);
        EnableColliders(false);
        ChangeToCharacter(currentCharacter, false);
    } else if (currentMannequin) {
        FitPickBoxTo(*currentMannequin);
        ChangeToCharacter(currentMannequin);
    }
    wearer.SortShoesAndGloves();
    draggableObject->SortingGroup().SetEnabled(false);
    if (currentCharacter && socket->IsPlayingSoundThisReceive && ShouldSendAnalyticsEvent)
        ShouldSendAnalyticsEvent(this);
}

void ZDEClothing::OnRemovedFromSocket(Object*, ZDSocket*) {
    if (currentCharacter) {
        StopFollowingWearer();
        EnableColliders(true);
        if (!draggableObject->isMoving) FallClearOfWearer();
        currentCharacter = nullptr;
    }
    ChangeState(ClothStateType::Folded);
    RefitColliders();
    EnlargePickBox();
    draggableObject->SortingGroup().SetEnabled(true);
}

void ZDEClothing::StopFollowingWearer() {
    if (currentCharacter) currentCharacter->OnStateChanged.Remove(this, &ZDEClothing::CharacterStateChanged);
}

void ZDEClothing::OnPointerDown(Object*, Vec2) {
    StopFollowingWearer();
    currentCharacter = nullptr;
    ChangeState(ClothStateType::Folded);
    draggableObject->Physics()->UpdateDragCollider();
    EnlargePickBox();
    // It rests on the finger, which would hide it otherwise.
    draggableObject->pointerOffset.y =
        std::abs(WorldPositionY() - ZDUtilities::CalculateBoundsFromRenderers(*this).yMin());
}

void ZDEClothing::OnPointerUp(Object*, Vec2) {
    if (!IsOutfitSocket(draggableObject->CurrentSocketParent())) {
        ChangeState(ClothStateType::Folded);
        RefitColliders();
        EnlargePickBox();
    } else if (!Wearer(this).mannequin) {
        RefitColliders();
    }
    if (temporaryCloth) Destroy(&temporaryCloth->Owner());
    Previews::Show(originalRenderers);
}

// ---- the drawings of one size

void ZDEClothing::StateObjects::Enable(const SceneObject* enabled) const {
    for (SceneObject* drawing : {standing, sitting})
        if (drawing) drawing->SetActive(drawing == enabled);
}

void ZDEClothing::StateObjects::ToStand() const {
    if (standing) Enable(standing);
}

void ZDEClothing::StateObjects::ToSit() const {
    if (sitting) Enable(sitting);
}

void ZDEClothing::StateObjects::HideAll() const { Enable(nullptr); }

bool ZDEClothing::ClothCompatibility::IsCompatibleWithCharacter(const ZDECharacterController* character) const {
    return !character || (character->bodyType == characterType && character->gender == characterGender);
}

void ZDEClothing::StateObjects::Describe(TypeBuilder<StateObjects>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEClothing+StateObjects");
    type.Field("standing", &StateObjects::standing);
    type.Field("sitting", &StateObjects::sitting);
}
template struct Registered<ZDEClothing::StateObjects>;

void ZDEClothing::Describe(TypeBuilder<ZDEClothing>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEClothing");
    type.Base<ZDEClothItem>();
    type.Event("onChangedState", &ZDEClothing::onChangedState);
    type.Event("onSit", &ZDEClothing::onSit);
    type.Event("onStand", &ZDEClothing::onStand);
    type.Event("onSleep", &ZDEClothing::onSleep);
    type.Event("onFolded", &ZDEClothing::onFolded);
    type.Event("onHanged", &ZDEClothing::onHanged);
    type.Field("babySize", &ZDEClothing::babySize);
    type.Field("adultSet", &ZDEClothing::adultSet);
    type.Field("childSet", &ZDEClothing::childSet);
    type.Field("babySet", &ZDEClothing::babySet);
    type.Field("folded", &ZDEClothing::folded);
    type.Field("forceGlovesBack", &ZDEClothing::forceGlovesBack);
    type.Field("forceShoesBack", &ZDEClothing::forceShoesBack);
    type.Method("ClothState", &ZDEClothing::ClothState);
    type.Method("ChangeState", &ZDEClothing::ChangeState);
    type.Method("HideAll", &ZDEClothing::HideAll);
    type.Method("AddToSocket", &ZDEClothing::AddToSocket);
    type.Method("Folded", &ZDEClothing::Folded);
    type.Method("Sitting", &ZDEClothing::Sitting);
    type.Method("Standing", &ZDEClothing::Standing);
    type.Method("Sleeping", &ZDEClothing::Sleeping);
    type.Method("Hanged", &ZDEClothing::Hanged);
}
template struct Registered<ZDEClothing>;
