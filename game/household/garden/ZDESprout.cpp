#include "game/household/garden/ZDESprout.h"
#include <utility>
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/Material.h"
#include "engine/render/Renderer.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"

namespace {
void Punch(SceneObject& part, float seconds, MethodCall then = {}) {
    Tweens::Start(&part, {.kind = TweenKind::PunchScale, .to = Vec3{1.5f, 1.5f, 0}, .time = seconds, .then = then});
}

void EndPunch(SceneObject& part) {
    Tweens::Stop(&part);
    part.Place().SetScale({1, 1, 1});
}

void HidePictures(const Transform* holder) {
    if (holder)
        Kit::EachBelow<SpriteRenderer>(&holder->Owner(), Inactive::Include,
                                       [](Renderer& each) { each.SetEnabled(false); });
}
}

// A crop hangs below its flower, and its pictures are no flowers.
template <class F> void ZDESprout::EachFlower(F act) {
    if (!flowers) return;
    Kit::EachBelow<SpriteRenderer>(&flowers->Owner(), Inactive::Include, [&](SpriteRenderer& each) {
        if (each.Owner().Above<ZDDraggableObject>() == Owner().Above<ZDDraggableObject>()) act(each);
    });
}

void ZDESprout::Wake() {
    Fill(spriteRenderer);
    destroyClickable = Owner().Below<ZDClickableObject>(Inactive::Include);
}

void ZDESprout::Start() {
    if (destroyClickable) destroyClickable->OnPointerDown.Add(this, &ZDESprout::DestroyClick_OnPointerDown);
    Kit::EachBelow<ZDDraggableObject>(&Owner(), Inactive::Skip, [&](ZDDraggableObject& crop) {
        crop.OnPointerDown.AddOnce(this, &ZDESprout::HandlePointerDownCrop);
    });
    if (CanBeRemoved()) OpenRemoveButton();
    if (allGrown && !isDead)
        CallLater(&ZDESprout::Dying, dyingTime);  // after a load, too, or its fruit would hang there
    ZDSharing::Instance().onBeforeSave.Add(this, &ZDESprout::Rest);
}

// ---- growing

void ZDESprout::SetGrowSprites(std::vector<Ref<Sprite>> pictures) {
    _growSprites = std::move(pictures);
    growBySprite = true;
}

void ZDESprout::Grow() {
    if (isDead) return;
    CancelCalls(&ZDESprout::Dying);
    CallLater(&ZDESprout::Dying, dyingTime);
    if (growBySprite) GrowByPictures();
    else GrowByScale();
}

void ZDESprout::GrowByPictures() {
    if (_growSprites.empty()) return;
    currentGrowValue += growSpriteSpeed;
    if (currentGrowthSprite >= Kit::Count(_growSprites) - 1) return Bear();
    if (currentGrowValue < spriteSwitchLimit) return;
    ++currentGrowthSprite;
    if (_tweenStarted) return;
    currentGrowValue = 0;
    if (spriteRenderer) spriteRenderer->sprite = Kit::At(_growSprites, currentGrowthSprite);
    _tweenStarted = true;
    Punch(Owner(), 0.5f, {this, &ZDESprout::tweenComplete});
}

void ZDESprout::GrowByScale() {
    if (growThis && growThis->Scale().y < 1) growThis->SetScale(growThis->Scale() + growSpeed);
    else Bear();
}

void ZDESprout::Bear() {
    int number = 0, flowerCount = 0;
    if (!isBush) EachFlower([&](SpriteRenderer&) { ++flowerCount; });
    if (_generatedDraggables < flowerCount)
        EachFlower([&](SpriteRenderer& flower) {
            Vec3 scale = flower.Place().Scale();
            if (number++ < _generatedDraggables) return;  // has borne already
            if (!growBySprite && scale.x < 1) flower.Place().SetScale(scale + Vec3{growSpeed.y, growSpeed.y, 0});
            else instantiateDraggable(&flower);
        });
    allGrown = true;
}

void ZDESprout::instantiateDraggable(SpriteRenderer* flower) {
    if (growBySprite)
        for (Transform* part : {flowers.Get(), growThis.Get(), &flower->Place()})
            if (part) part->SetScale({1, 1, 1});
    if (!draggable) {
        if (allGrown) return;
        Punch(flower->Owner(), 1);
        return PlayGrownSound();
    }
    SceneObject& crop = Copy(*draggable, &flower->Owner());
    crop.Place().SetPosition({});
    flower->SetEnabled(false);
    crop.SetActive(true);
    Punch(crop, 1);
    PlayGrownSound();
    ++_generatedDraggables;
    if (Ref<ZDDraggableObject> picked = crop.Get<ZDDraggableObject>())
        picked->OnPointerDown.AddOnce(this, &ZDESprout::HandlePointerDownCrop);
}

void ZDESprout::tweenComplete() {
    _tweenStarted = false;
    PlayGrownSound();
}

void ZDESprout::PlayGrownSound() { Kit::PlaySoundAt(*this, grownSound); }

// A plant or crop that was stored in the middle of a punch would keep that size.
void ZDESprout::Rest() {
    if (std::exchange(_tweenStarted, false)) EndPunch(Owner());
    if (allGrown && growBySprite) EachFlower([&](SpriteRenderer& flower) { EndPunch(flower.Owner()); });
    Kit::EachBelow<ZDDraggableObject>(&Owner(), Inactive::Skip, [&](Component& crop) { EndPunch(crop.Owner()); });
}

// ---- picked, cut, withered, removed

void ZDESprout::HandlePointerDownCrop(Object* sender, Vec2) {
    auto& crop = dynamic_cast<ZDDraggableObject&>(*sender);
    crop.OnPointerDown.Remove(this, &ZDESprout::HandlePointerDownCrop);
    EndPunch(crop.Owner());
    if (!HasCrops()) OpenRemoveButton();
}

void ZDESprout::Cut() {
    if (isDead || std::exchange(hasBeenCut, true)) return;
    HidePictures(state);
    if (Transform* shape = cutState ? Kit::AnyOf(cutState->Children()) : nullptr)
        Kit::Enable(shape->Owner().Get<SpriteRenderer>());
}

void ZDESprout::Dying() {
    if (std::exchange(isDead, true)) return;
    if (state)
        Kit::EachBelow<SpriteRenderer>(&state->Owner(), Inactive::Include,
                                       [](Renderer& each) { each.SetEnabled(!each.IsEnabled()); });
    EachFlower([](SpriteRenderer& flower) { flower.SetEnabled(false); });
    if (isBush) HidePictures(cutState);
    if (growBySprite && draggable && spriteRenderer) spriteRenderer->sprite = nullptr;
    DropCrops();
    OpenRemoveButton();
}

// The twigs that bore them are gone.
void ZDESprout::DropCrops() {
    for (const Ref<ZDDraggableObject>& crop : Owner().AllBelow<ZDDraggableObject>()) {
        crop->OnPointerDown.Remove(this, &ZDESprout::HandlePointerDownCrop);
        EndPunch(crop->Owner());
        crop->BeginDrop();
    }
}

bool ZDESprout::HasCrops() const { return Owner().Below<ZDDraggableObject>(); }

bool ZDESprout::CanBeRemoved() const {
    Ref<SpriteRenderer> sign = destroyClickable ? destroyClickable->Owner().Get<SpriteRenderer>() : nullptr;
    return (sign && sign->IsEnabled()) || !HasCrops();
}

void ZDESprout::OpenRemoveButton() {
    if (destroyClickable) Kit::Enable(destroyClickable->Owner().Get<BoxCollider>());
}

void ZDESprout::DestroyClick_OnPointerDown(Object*, Vec2) {
    if (!CanBeRemoved()) return;
    Kit::Enable(destroyClickable->Owner().Get<SpriteRenderer>(), false);
    DropCrops();
    ZDSharing::Instance().onBeforeSave.AddOnce(this, &ZDESprout::HandleBeforeSave);
    CallLater(&ZDESprout::Destroy, 0.5f);
}

void ZDESprout::Destroy() {
    Kit::NeverSave(&Owner());  // it lives until the end of the frame
    engine::Destroy(&Owner());
}

void ZDESprout::SetFlowerSprites(Sprite* sprite) {
    EachFlower([&](SpriteRenderer& flower) { flower.sprite = sprite; });
}

void ZDESprout::SetFlowerScaleToOne() {
    EachFlower([](SpriteRenderer& flower) { flower.Place().SetScale({1, 1, 1}); });
}

void ZDESprout::SetFlowerMaterial(Material* material) {
    EachFlower([&](SpriteRenderer& flower) { flower.sharedMaterial = material; });
}

void ZDESprout::Describe(TypeBuilder<ZDESprout>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDESprout");
    type.Base<ZDBehaviour>();
    type.Field("growThis", &ZDESprout::growThis);
    type.Field("flowers", &ZDESprout::flowers);
    type.Field("state", &ZDESprout::state);
    type.Field("growSpeed", &ZDESprout::growSpeed);
    type.Field("spriteSwitchLimit", &ZDESprout::spriteSwitchLimit);
    type.Field("dyingTime", &ZDESprout::dyingTime);
    type.Field("allGrown", &ZDESprout::allGrown);
    type.Field("isDead", &ZDESprout::isDead);
    type.Field("grownSound", &ZDESprout::grownSound);
    type.Field("isBush", &ZDESprout::isBush);
    type.Field("cutState", &ZDESprout::cutState);
    type.Field("hasBeenCut", &ZDESprout::hasBeenCut);
    type.Field("growSpriteSpeed", &ZDESprout::growSpriteSpeed);
    type.Field("growBySprite", &ZDESprout::growBySprite);
    type.Field("currentGrowthSprite", &ZDESprout::currentGrowthSprite);
    type.Field("currentGrowValue", &ZDESprout::currentGrowValue);
    type.Field("_growSprites", &ZDESprout::_growSprites);
    type.Field("_generatedDraggables", &ZDESprout::_generatedDraggables);
    type.Field("draggable", &ZDESprout::draggable);
    type.Field("spriteRenderer", &ZDESprout::spriteRenderer);
    type.Field("destroyClickable", &ZDESprout::destroyClickable);
    type.Method("Grow", &ZDESprout::Grow);
    type.Method("Cut", &ZDESprout::Cut);
    type.Method("Dying", &ZDESprout::Dying);
    type.Method("Destroy", &ZDESprout::Destroy);
    type.Method("SetFlowerSprites", &ZDESprout::SetFlowerSprites);
    type.Method("SetFlowerScaleToOne", &ZDESprout::SetFlowerScaleToOne);
    type.Method("SetFlowerMaterial", &ZDESprout::SetFlowerMaterial);
    type.Method("PlayGrownSound", &ZDESprout::PlayGrownSound);
    type.Method("tweenComplete", &ZDESprout::tweenComplete);
}
template struct Registered<ZDESprout>;
