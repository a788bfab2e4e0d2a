#include <algorithm>
#include "engine/core/Random.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/order/SortingGroup.h"
#include "engine/scene/Transform.h"
#include "game/characters/ZDECharacterController.h"
#include "game/characters/care/Foam.h"
#include "game/characters/face/ZDEEmotions.h"
#include "game/characters/poses/ZDECharacterDataHolder.h"
#include "game/characters/wearables/Wearer.h"
#include "game/characters/wearables/ZDEClothing.h"
#include "game/characters/wearables/ZDEHat.h"
#include "game/characters/wearables/ZDELegCast.h"
#include "game/characters/wearables/ZDEMask.h"
#include "game/characters/wearables/ZDEWig.h"
#include "game/core/sockets/ZDHovering.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/sound/ZDAudioController.h"
#include "game/core/sound/ZDSoundManager.h"
#include "game/core/utilities/ZDUtilities.h"

namespace {
// Eyes, nose and mouth each hang on a parent of their own, which is what moves.
Transform* HolderOf(SpriteRenderer* facePart) { return facePart ? facePart->Place().Parent() : nullptr; }

void MoveToHeightOf(Transform& part, const ZDHovering& mouth) {
    Vec3 place = part.WorldPosition();
    part.SetWorldPosition({place.x, mouth.WorldPositionY(), place.z});
}

void SetDepth(Component* part, float z) {
    if (part) part->Place().SetPosition({Vec2(part->Place().Position()), z});
}

void MoveOntoEyes(const CharacterSocketData& body, const Transform* eyes) {
    for (ZDSocket* socket : {body.glasses, body.mask})
        if (socket && eyes) socket->SetWorldPosition(eyes->WorldPosition());
}
}

// ---- eyes

void ZDECharacterController::OpenEyes() {
    if (_charState != CharState::Sleeping && !lockEyesState) visualData.OpenEyes();
    CallLater(&ZDECharacterController::Blink, static_cast<float>(Chance().Between(5, 9)));
}

/// Of those whom nobody sees, each blink would sort the pictures of all rooms anew.
void ZDECharacterController::Blink() {
    if (DraggableObject()->IsVisibleByCamera()) CloseEyes();
    else OpenEyes();
}

void ZDECharacterController::CloseEyes() {
    if (!lockEyesState) visualData.CloseEyes();
    CallLater(&ZDECharacterController::OpenEyes, 0.2f);
}

void ZDECharacterController::OpenCharacterEyes(bool lock) {
    CancelBlink();
    OpenEyes();
    lockEyesState = lock;
}

void ZDECharacterController::CloseCharacterEyes(bool lock) {
    CancelBlink();
    CloseEyes();
    lockEyesState = lock;
}

void ZDECharacterController::CancelBlink() {
    CancelCalls(&ZDECharacterController::OpenEyes);
    CancelCalls(&ZDECharacterController::Blink);
}

// ---- what it wears

void ZDECharacterController::SortHatMaskAndWig(ZDEHat* hat, ZDEMask* mask, ZDEWig* wig) {
    hat = GivenOrWorn(hat, socketData.hat);
    mask = GivenOrWorn(mask, socketData.mask);
    wig = GivenOrWorn(wig, socketData.wig);
    socketData.SortHead(hat, mask);
    visualData.SortHead(hat, mask, wig);

    bool hatCovers = hat && !Has(hat->effect, HairEffect::HideNothing);
    bool maskDecides = !hatCovers && mask;
    bool keepWig = !hatCovers && (!mask || mask->keepHairAndWig);
    if (hat && wig ? wig->actAsHairExtension : keepWig) {
        ShowWig();
    } else {
        if (maskDecides) visualData.SafeHair(true);
        HideWig();
    }
    if (hasShampooPS()) removeShampooPS();
}

// Under a hat only an extension is seen. But one that was there first comes back when the hat is taken off.
bool ZDECharacterController::WouldShow(ZDSocket* wigSocket, ZDDraggableObject* wig) {
    Ref<ZDEWig> hair = wig->Owner().Get<ZDEWig>();
    const bool isWorn = ZDUtilities::IsChildOf(*wig, *wigSocket);
    return isWorn || !hair || hair->actAsHairExtension || !socketData.hat || socketData.hat->Count() == 0;
}

void ZDECharacterController::HideWig() {
    if (socketData.wig) socketData.wig->SetActive(false);
}

void ZDECharacterController::ShowWig() {
    if (socketData.wig) socketData.wig->SetActive(true);
}

void ZDECharacterController::HandleHatRemove(Object*, ZDDraggableObject*) { ShowWig(); }
void ZDECharacterController::HandleWigDiscard(Object*, ZDDraggableObject* draggable) { draggable->SetActive(true); }

void ZDECharacterController::SortLegcast(ZDELegCast* legcast) {
    if (!legcast) legcast = Owner().Below<ZDELegCast>();
    Ref<ZDEClothing> clothing = WornIn<ZDEClothing>(socketData.outfit);
    if (legcast && clothing)
        ZDUtilities::QuickSort(&legcast->Draggable()->SortingGroup(),
                               CharacterSocketData::OrderOfShoes(*clothing, nullptr));
}

// ---- face

// The pose data has just put the mouth back, so the offset never adds up.
void ZDECharacterController::MouthOffset(ZDEEmotions* emotions) {
    if (!emotions || !socketData.mouth) return;
    socketData.mouth->SetLocalPositionY(socketData.mouth->LocalPositionY() + emotions->offsetMouths);
    if (Transform* inside = HolderOf(emotions->interior)) MoveToHeightOf(*inside, *socketData.mouth);
}

Ref<ZDEEmotions> ZDECharacterController::SetFaceRenderersPosition() {
    Ref<ZDEEmotions> emotions = Owner().Below<ZDEEmotions>();
    Ref<ZDHovering> mouth = socketData.mouth;
    if (Ref<BoxCollider> box = mouth ? mouth->Owner().Get<BoxCollider>() : nullptr) box->SetOffset({});
    MoveOntoEyes(socketData, HolderOf(visualData.eyesOpenRenderer));
    if (!emotions) return nullptr;

    if (Transform* nose = HolderOf(emotions->noseRenderer)) nose->SetPosition({0, 0, -0.01f});
    if (Transform* lips = HolderOf(emotions->exterior); lips && mouth) {
        MoveToHeightOf(*lips, *mouth);
        SetDepth(lips, -0.01f);
    }
    SetDepth(emotions->noseRenderer, -0.05f);
    SetDepth(emotions->eyebrowsRenderer, -0.01f);
    SetDepth(emotions->cry, -0.01f);
    return emotions;
}

void ZDECharacterController::Personality() {
    if (Ref<ZDECharacterDataHolder> poses = ZDECharacterDataHolder::InstanceOrAsset()) poses->GetData(this);
    Ref<ZDEEmotions> emotions = Owner().Below<ZDEEmotions>();
    MouthOffset(emotions);
    Transform* eyes = HolderOf(visualData.eyesOpenRenderer);
    if (!emotions || !eyes) return;
    eyes->SetPosition(PersonalityShifter(visualData.eyesOpenRenderer->Place().Position(),
                                         emotions->GetEyesDefaultPosition(), emotions->offsetEyes));
    MoveOntoEyes(socketData, eyes);
}

Vec3 ZDECharacterController::PersonalityShifter(Vec3 position, float defaultValue, float offsetValue) {
    return {0, defaultValue + offsetValue, position.z};
}

// ---- colours

void ZDECharacterController::ChangeHairColor(Color color) {
    for (SpriteRenderer* layer : {visualData.hairRenderer, visualData.hairRenderer2})
        if (layer) layer->color = color;
    if (Ref<ZDEWig> wig = WornIn<ZDEWig>(socketData.wig); wig && wig->actAsHairExtension)
        wig->ActAsHairExtension(true, this);
}

void ZDECharacterController::DyeHair(Color color) {
    hairColor = color;
    ChangeHairColor(color);
}

void ZDECharacterController::ChangeSkinColor(Color color) {
    for (SpriteRenderer* skin : {visualData.bodyRenderer, visualData.headRenderer})
        if (skin) skin->color = color;
}

void ZDECharacterController::ChangeBackHairColor() { ChangeHairColor(hairColor); }

void ZDECharacterController::ChangeSkinColorBack() {
    if (visualData.bodyRenderer && visualData.headRenderer) ChangeSkinColor(skinColor);
}

// ---- foam

bool ZDECharacterController::hasShampooPS() const { return Foam::IsOn(visualData.hairRenderer); }

void ZDECharacterController::addShampoo(SceneObject* bubbles, AudioClip* bubbleSound, float resetAfter) {
    if (!bubbles || !visualData.hairRenderer) return;
    SceneObject& foam = Foam::PutOn(*visualData.hairRenderer, *bubbles);

    if (Ref<ZDSoundManager> sounds = ZDSoundManager::Instance(); sounds && !_shampooAudio) {
        _shampooAudio = sounds->BorrowVoice(bubbleSound, Place());
        if (_shampooAudio) _shampooAudio->SetLoop(true);
    }
    if (_shampooAudio) _shampooAudio->Play();

    if (Ref<ParticleSystem> effect = foam.Below<ParticleSystem>()) resetAfter = std::min(resetAfter, effect->duration);
    if (Ref<SortingGroup> group = foam.Get<SortingGroup>(); group && socketData.wig)
        group->sortingOrder = socketData.wig->SortingOrder() + 1;
    CallLater(&ZDECharacterController::removeShampooPS, resetAfter);
}

// All of it: the timer of a second helping is cancelled here as well.
void ZDECharacterController::removeShampooPS() {
    CancelCalls(&ZDECharacterController::removeShampooPS);
    Foam::RemoveFrom(visualData.hairRenderer);
    if (_shampooAudio) _shampooAudio->Stop();
}
