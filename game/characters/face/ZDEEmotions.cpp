#include "game/characters/face/ZDEEmotions.h"
#include <algorithm>
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/core/math/Box.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/characters/ZDECharacterController.h"
#include "game/core/camera/ZDCameraBounds.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/objects/PhysicsLayer.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/resting/RightPlace.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/world/ZDGeneralGameManager.h"
#include "game/kit/Holders.h"
#include "game/kit/Lists.h"
#include "game/kit/Maths.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"

std::vector<Ref<ZDEEmotions>> ZDEEmotions::emotions;

namespace {
constexpr int RestingFace = 2;
constexpr float RingScale = 1.8f, SlotScale = 0.48f;

void ScaleEvenly(SceneObject* object, float scale) {
    if (object) object->Place().SetScale({scale, scale, scale});
}

// From where the last frame left it, so the motion slows down towards its end.
void ScaleTowards(SceneObject& ring, float scale, float share) {
    ScaleEvenly(&ring, Kit::Lerp(ring.Place().Scale().x, scale, share));
}
}

void ZDEEmotions::Wake() {
    ZDInteractive::Wake();
    emotions.push_back(this);
    if (Character()) {
        character->OnPointerDownEvent.Add(this, &ZDEEmotions::HandleCharacterMouseDown);
        void (ZDEEmotions::*begin)(Object*) = &ZDEEmotions::HandleBegin;
        character->OnDoubleClickEvent.Add(this, begin);
        character->OnHoldNotMovedEvent.Add(this, begin);
        character->OnStateChanged.Add(this, &ZDEEmotions::HandleCharacterStatehanged);
    }
    Kit::Hide(emotionsObjects.objectUI);
    ZDSharing::Instance().onBeforeSave.Add(this, &ZDEEmotions::CloseAtOnce);
}

void ZDEEmotions::Start() {
    if (auto camera = ZDCameraManager::Instance()) {
        camera->onPointerStay.Add(this, &ZDEEmotions::HandleOnPointerStay);
        camera->onRoomChanged.Add(this, &ZDEEmotions::RoomChanged);
    }
    auto shown = interior ? std::ranges::find(datas, interior->sprite, &EmotionData::interior) : datas.end();
    if (shown != datas.end()) lastEmotion = static_cast<int>(shown - datas.begin());
    if (noseRenderer) noseSprite = noseRenderer->sprite;
}

// Its routines end here, and a wheel that stayed open would keep all others shut.
void ZDEEmotions::OnDisabled() { CloseAtOnce(); }

void ZDEEmotions::OnDestroyed() {
    ZDInteractive::OnDestroyed();
    std::erase_if(emotions, [this](const Ref<ZDEEmotions>& each) { return each.Id() == Id(); });
}

Ref<ZDECharacterController> ZDEEmotions::Character() {
    if (!character) FillFromParent(character);
    return character;
}

// ---- the face

void ZDEEmotions::UpdateFace(int index) {
    if (index == -1) index = Kit::Has(datas, lastEmotion) ? lastEmotion : RestingFace;
    if (!Kit::Has(datas, index)) return;
    const EmotionData& emotion = datas[static_cast<size_t>(index)];
    if (interior) interior->sprite = emotion.interior;
    if (exterior) exterior->sprite = emotion.exterior;

    auto is = [&](std::string_view kind) {
        return emotion.interior && Kit::NameContains(emotion.interior->name, kind);
    };
    if (Character()) character->visualData.LaughingEyes(is("laugh"));
    if (eyebrowsRenderer)
        eyebrowsRenderer->sprite = is("sad") ? sadEyebrow : is("angry") ? angryEyebrow : normalEyebrow;
    Kit::Enable(cry, is("sad"));
    lastEmotion = index;
}

bool ZDEEmotions::Shows(int index) const {
    return interior && Kit::Has(datas, index) && interior->sprite == Kit::At(datas, index).interior;
}

void ZDEEmotions::Personality() {
    auto shift = [](SpriteRenderer* part, float height, float offset) {
        if (part) part->Place().SetPosition(PersonalityShifter(part->Place().Position(), height, offset));
    };
    shift(eyebrowsRenderer, defaultEyebrows, offsetEyebrows);
    shift(noseRenderer, defaultNose, offsetNose);
    if (Ref<SpriteRenderer> open = Character() ? character->visualData.eyesOpenRenderer : nullptr; open && cry)
        cry->Place().SetWorldPosition(open->Place().WorldPosition() + Vec3{0, offsetTears, 0});
}

Vec3 ZDEEmotions::PersonalityShifter(Vec3 position, float defaultValue, float offsetValue) {
    return ZDECharacterController::PersonalityShifter(position, defaultValue, offsetValue);
}

void ZDEEmotions::ChangeNoseSprite(Sprite* tempNoseSprite) {
    if (noseRenderer) noseRenderer->sprite = tempNoseSprite;
}

void ZDEEmotions::ChangeNoseSpriteBack() { ChangeNoseSprite(noseSprite); }

// ---- what opens and closes the ring

void ZDEEmotions::OnPointerDown(Object*, Vec2 position) { Begin(position); }
void ZDEEmotions::HandleBegin(Object*) { Begin({}); }
void ZDEEmotions::HandleCharacterMouseDown(Object*) { Close(); }

// Only a finger that has come since it opened: another child's thumb may rest on the wall all the time.
void ZDEEmotions::HandleOnPointerStay(Vec2) {
    const bool hasNewFinger =
        std::ranges::any_of(Fingers::All(), [this](const Finger& finger) { return finger.since > openedAt; });
    if (hasNewFinger && !animating && !IsUnderRestingFinger()) Close();
}

// It has opened the ring, and leaves it open until it lifts, or carries the doll off.
bool ZDEEmotions::IsUnderRestingFinger() {
    Ref<ZDDraggableObject> doll = Character() ? character->DraggableObject() : nullptr;
    return doll && doll->IsPressed();
}

void ZDEEmotions::RoomChanged(RoomInformations*) {
    if (!animating) Close();
}

void ZDEEmotions::HandleCharacterStatehanged(CharState state) {
    if (state != CharState::Sleeping) return;
    Close();
    UpdateFace(RestingFace);
    character->visualData.CloseEyes();  // laughing eyes did not close when it lay down
}

void ZDEEmotions::Begin(Vec2 position) {
    if (!Character() || !emotionsObjects.objectUI || !Owner().IsActiveInHierarchy()) return;
    if (Ref<ZDSocket> bed = character->DraggableObject()->CurrentSocketParent(); bed && RightPlace::IsBed(*bed)) return;
    if (!Initialized) Initialize();
    if (!MayAnswer()) return;
    if (isActive) Choose(GetClosestToClick(position));
    else if (!ZDGeneralGameManager::Instance()->IsStartRoom(ZDCameraManager::Instance()->CurrentRoom())) Open();
}

void ZDEEmotions::Initialize() {
    ScaleEvenly(&Owner(), 1);
    ScaleEvenly(emotionsObjects.objectUI, 0);
    HideRing();
    UpdateFace(-1);
    Personality();
    Initialized = true;
}

bool ZDEEmotions::MayAnswer() {
    auto isOtherOpen = [this](const Ref<ZDEEmotions>& each) { return each && each.Get() != this && each->isActive; };
    if (cooldown > Clock::Now() || std::ranges::any_of(emotions, isOtherOpen)) return false;
    cooldown = Clock::Now() + 0.6;
    return !animating && character->charState() != CharState::Sleeping && !character->IsInMenu() &&
           !character->IsReadyToGoInMenu();
}

int ZDEEmotions::GetClosestToClick(Vec2 position) const {
    int closest = -1;
    float nearest = 1;
    for (int i = 0; i < Kit::Count(emotionsObjects.postitions); ++i) {
        Ref<SceneObject> slot = Kit::At(emotionsObjects.postitions, i);
        if (!slot || slot->Place().Children().empty()) continue;
        float distance = (Vec2(slot->Place().Children().front()->WorldPosition()) - position).Length();
        if (distance < nearest) nearest = distance, closest = i;
    }
    return closest;
}

void ZDEEmotions::Choose(int index) {
    if (!Kit::Has(datas, index)) return;
    UpdateFace(index);
    Kit::PlaySound(Kit::At(datas, index).clip);
    Kit::PlaySound(selectClip);
    Close();
}

// ---- the ring

void ZDEEmotions::Open() {
    isActive = true;
    openedAt = Clock::Now();
    SetResting(false);
    StopRoutines();
    StartRoutine(ActivateEmotionsUI());
    StartRoutine(DesactivateEmotionsUI(false));
}

void ZDEEmotions::Close() {
    if (!isActive) return;
    StopRoutines();  // an opening that went on would show the ring again
    StartRoutine(DesactivateEmotionsUI(true));
}

void ZDEEmotions::CloseAtOnce() {
    if (!isActive && !animating) return;
    StopRoutines();
    isActive = false;
    HideRing();
}

void ZDEEmotions::HideRing() {
    for (const Ref<SceneObject>& slot : emotionsObjects.postitions) ScaleEvenly(slot, 0);
    Kit::Hide(emotionsObjects.objectUI);
    Kit::Enable(spriteCollider, false);
    animating = false;
    DestroyPortraits();
}

Routine ZDEEmotions::ActivateEmotionsUI() {
    animating = true;
    co_await NextFrame();
    if (Clickable()) Clickable()->SetSortingOrder(ZDClickableObject::TakenFirst);
    Kit::PlaySound(showUIClip);
    TakePortraits();

    Ref<SceneObject> ring = emotionsObjects.objectUI;
    ring->SetActive(true);
    Kit::Enable(spriteCollider);
    float aside = std::abs(ring->Place().Position().x);
    ring->Place().SetPosition({WorldPositionX() > ZDCameraBounds::Instance()->Rect().x ? -aside : aside, 0, 0});
    Kit::EachBelow<Transform>(&Owner(), Inactive::Include, [this](Transform& part) {
        if (&part != &Place()) part.Owner().SetLayer(PhysicsLayer::OnTop);
    });
    character->DraggableObject()->Physics()->UpdateDragCollider();

    for (float t = 0; t <= 1;) {
        t += 3 * Clock::FrameTime;
        ScaleTowards(*ring, RingScale, t);
        co_await NextFrame();
    }
    for (int i = 0; i < Kit::Count(emotionsObjects.postitions); ++i)  // one after another
        for (float t = 0; t <= 1;) {
            t += 18 * Clock::FrameTime;
            ScaleEvenly(Kit::At(emotionsObjects.postitions, i), SlotScale * Kit::Clamp01(t));
            co_await NextFrame();
        }
    if (Clickable()) Clickable()->SetSortingOrder(ZDClickableObject::TakenFirst);
    animating = false;
}

Routine ZDEEmotions::DesactivateEmotionsUI(bool doNotWait) {
    if (!doNotWait) {
        while (IsUnderRestingFinger()) co_await NextFrame();
        co_await Seconds(timeToDesactivate);
    }
    if (!isActive) co_return;
    isActive = false;
    animating = true;
    character->DraggableObject()->Physics()->UpdateDragCollider();
    for (float t = 1; t >= 0.6f;) {
        t -= 4 * Clock::FrameTime;
        ScaleTowards(*emotionsObjects.objectUI, 0, 1 - t);
        co_await NextFrame();
    }
    HideRing();
}

// Keeps the open ring in front, and inside the view.
void ZDEEmotions::Update() {
    if (!isActive) return SetResting(true);
    SetUpSpriteRenderers();
    if (!spriteCollider || !spriteCollider->IsEnabled()) return;
    Transform& ring = emotionsObjects.objectUI->Place();
    spriteCollider->SetOffset(ring.Position());
    Box area = spriteCollider->Bounds();
    Rectangle view = ZDCameraBounds::Instance()->Rect();
    float rise = std::min(view.Top().y - area.Max().y, 0.f) + std::max(view.yMin() - area.Min().y, 0.f);
    ring.SetWorldPosition(ring.WorldPosition() + Vec3{0, rise, 0});
    spriteCollider->SetOffset(ring.Position());
}

void ZDEEmotions::EmotionsObjects::Describe(TypeBuilder<ZDEEmotions::EmotionsObjects>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEEmotions+EmotionsObjects");
    type.Field("objectUI", &EmotionsObjects::objectUI);
    type.Field("postitions", &EmotionsObjects::postitions);
}
template struct Registered<ZDEEmotions::EmotionsObjects>;

void ZDEEmotions::EmotionData::Describe(TypeBuilder<ZDEEmotions::EmotionData>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEEmotions+EmotionData");
    type.Field("exterior", &EmotionData::exterior);
    type.Field("interior", &EmotionData::interior);
    type.Field("clip", &EmotionData::clip);
}
template struct Registered<ZDEEmotions::EmotionData>;

void ZDEEmotions::Describe(TypeBuilder<ZDEEmotions>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEEmotions");
    type.Base<ZDInteractive>();
    type.Field("emotionsObjects", &ZDEEmotions::emotionsObjects);
    type.Field("spriteCollider", &ZDEEmotions::spriteCollider);
    type.Field("selectClip", &ZDEEmotions::selectClip);
    type.Field("showUIClip", &ZDEEmotions::showUIClip);
    type.Field("eyes", &ZDEEmotions::eyes);
    type.Field("eyebrowsRenderer", &ZDEEmotions::eyebrowsRenderer);
    type.Field("cry", &ZDEEmotions::cry);
    type.Field("noseRenderer", &ZDEEmotions::noseRenderer);
    type.Field("exterior", &ZDEEmotions::exterior);
    type.Field("interior", &ZDEEmotions::interior);
    type.Field("eyebrowsSpriteSetID", &ZDEEmotions::eyebrowsSpriteSetID);
    type.Field("mouthSpriteSetID", &ZDEEmotions::mouthSpriteSetID);
    type.Field("angryEyebrow", &ZDEEmotions::angryEyebrow);
    type.Field("normalEyebrow", &ZDEEmotions::normalEyebrow);
    type.Field("sadEyebrow", &ZDEEmotions::sadEyebrow);
    type.Field("offsetMouths", &ZDEEmotions::offsetMouths);
    type.Field("offsetEyes", &ZDEEmotions::offsetEyes);
    type.Field("offsetTears", &ZDEEmotions::offsetTears);
    type.Field("offsetEyebrows", &ZDEEmotions::offsetEyebrows);
    type.Field("offsetNose", &ZDEEmotions::offsetNose);
    type.Field("datas", &ZDEEmotions::datas);
    type.Field("maskSprite", &ZDEEmotions::maskSprite);
    type.Method("IsActive", &ZDEEmotions::IsActive);
    type.Method("HandleBeginForced", &ZDEEmotions::HandleBeginForced);
    type.Method("UpdateFace", &ZDEEmotions::UpdateFace);
    type.Method("Personality", &ZDEEmotions::Personality);
    type.Method("ChangeNoseSprite", &ZDEEmotions::ChangeNoseSprite);
    type.Method("ChangeNoseSpriteBack", &ZDEEmotions::ChangeNoseSpriteBack);
}
template struct Registered<ZDEEmotions>;
