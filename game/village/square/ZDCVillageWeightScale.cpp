#include "game/village/square/ZDCVillageWeightScale.h"
#include <cmath>
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/core/math/Box.h"
#include "engine/physics/Collider.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Objects.h"
#include "game/kit/Rest.h"
#include "game/kit/Sounds.h"

constexpr int ScaleLimit = 5;
constexpr float ScaleEmptyY = -1.3f, ScaleLoadedY = -1.5f;

void ZDCVillageWeightScale::Start() {
    if (!FillFromCildren(socket) || !Fill(clickable) || !scalePlatform) return;
    socket->OnReceivedObject.Add(this, &ZDCVillageWeightScale::HandleReceivedObject);
    socket->OnRemovedObject.Add(this, &ZDCVillageWeightScale::HandleOnRemovedObject);
    clickable->OnPointerDown.Add(this, &ZDCVillageWeightScale::HandlePointerDown);
    Kit::RestNowAndBeforeSaves(this, &ZDCVillageWeightScale::Rest);
}

bool ZDCVillageWeightScale::IsBroken() const { return brokenScale && brokenScale->IsActive(); }

// Not by the socket's list: after a load that is filled later than this starts.
bool ZDCVillageWeightScale::IsLoaded() const { return socket->Owner().Below<ZDDraggableObject>(); }

void ZDCVillageWeightScale::HandleReceivedObject(Object*, ZDDraggableObject* draggable) {
    if (socket->isRestoring) return;  // the pointer was saved as it stood
    if (socket->Count() > ScaleLimit) return BrakeScale();
    TurnPointer(draggable, -1, 300);
    Tweens::Start(scalePlatform, {.to = OnlyY(ScaleLoadedY), .speed = 0.2f, .ease = Ease::OutElastic, .local = true});
}

void ZDCVillageWeightScale::HandleOnRemovedObject(Object*, ZDDraggableObject* draggable) {
    Kit::PlaySoundAt(*this, removeSound);
    Tweens::Stop(scalePlatform);
    TurnPointer(draggable, 1, 500);
    if (!IsLoaded())
        Tweens::Start(scalePlatform, {.to = OnlyY(ScaleEmptyY), .speed = 0.8f, .ease = Ease::OutSine, .local = true});
}

void ZDCVillageWeightScale::TurnPointer(ZDDraggableObject* thing, float direction, float speed) {
    Vec3 size = thing ? thing->Physics()->DraggableCollider()->Bounds().extents : Vec3{};
    Ref<SceneObject> pointer = scalePointer.Target();
    if (!pointer) return;
    float turns = direction * 5 * size.x * size.y;
    float now = pointer->Place().Angles().z, lastEnd = pointerEnd.value_or(now);
    pointerEnd = lastEnd + 360 * turns;
    Tweens::Stop(pointer);
    Tweens::Start(pointer, {.kind = TweenKind::RotateBy,
                            .to = OnlyZ(turns + std::remainder(lastEnd - now, 360.f) / 360),
                            .speed = speed,
                            .ease = Ease::OutBounce});
}

void ZDCVillageWeightScale::BrakeScale() {
    Kit::PlaySoundAt(*this, brakeSound);
    socketLock = Kit::TapLock(socket->Owner());
    socket->DiscardAll();
    Tweens::Start(scalePointer.Target(),
                  {.kind = TweenKind::RotateTo, .to = OnlyZ(70), .speed = 500, .ease = Ease::Linear});
    pointerEnd = 70;
    ShowBroken(true);
}

void ZDCVillageWeightScale::HandlePointerDown(Object*, Vec2) {
    ShowBroken(false);
    EnableSocket();
    pointerEnd.reset();
    if (stringRb) stringRb->SetAngles({0, 0, 36});
    if (platformRb) platformRb->SetAngles({0, 0, -220});
}

void ZDCVillageWeightScale::ShowBroken(bool broken) {
    Kit::Show(brokenScale, broken);
    SetCollider(broken);
    if (auto picture = scalePlatform->Get<SpriteRenderer>()) picture->sprite = broken ? brokenSprite : normalSprite;
}

void ZDCVillageWeightScale::Rest() {
    Kit::StopShow(*this);
    if (Ref<SceneObject> pointer = pointerEnd ? scalePointer.Target() : nullptr) {
        Tweens::Stop(pointer);
        pointer->Place().SetAngles({0, 0, *pointerEnd});
    }
    pointerEnd.reset();
    Vec3 at = scalePlatform->Place().Position();
    scalePlatform->Place().SetPosition({at.x, IsLoaded() ? ScaleLoadedY : ScaleEmptyY, at.z});
    socketLock = IsBroken() ? Kit::TapLock(socket->Owner()) : Kit::TapLock();
}

void ZDCVillageWeightScale::Describe(TypeBuilder<ZDCVillageWeightScale>& type) {
    type.Name("Game", "Zandrel.Custom.Village.ZDCVillageWeightScale");
    type.Base<ZDBehaviour>();
    type.Field("brakeSound", &ZDCVillageWeightScale::brakeSound);
    type.Field("removeSound", &ZDCVillageWeightScale::removeSound);
    type.Field("scalePlatform", &ZDCVillageWeightScale::scalePlatform);
    type.Field("scalePointer", &ZDCVillageWeightScale::scalePointer);
    type.Field("brokenSprite", &ZDCVillageWeightScale::brokenSprite);
    type.Field("normalSprite", &ZDCVillageWeightScale::normalSprite);
    type.Field("brokenScale", &ZDCVillageWeightScale::brokenScale);
    type.Field("stringRb", &ZDCVillageWeightScale::stringRb);
    type.Field("platformRb", &ZDCVillageWeightScale::platformRb);
    type.Method("EnableSocket", &ZDCVillageWeightScale::EnableSocket);
}
template struct Registered<ZDCVillageWeightScale>;
