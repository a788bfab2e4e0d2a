#include "game/household/table/ZDESoupLaddleSpawner.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Transform.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/household/table/ZDESoupLaddle.h"
#include "game/kit/Colors.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"

Ref<ZDESoupLaddleSpawner> ZDESoupLaddleSpawner::Of(const ZDSocket& potSocket) {
    Transform* pot = potSocket.Place().Parent();
    return pot ? pot->Owner().Below<ZDESoupLaddleSpawner>() : nullptr;
}

void ZDESoupLaddleSpawner::Start() {
    if (!laddleBlueprint) Log::Error("[ZDESoupLaddleSpawner]Required laddle blueprint missing!", this);
    else if (!soupSprite) Log::Error("[ZDESoupLaddleSpawner]Required soup sprite missing!", this);
    else if (!Fill(clickableObject)) Log::Error("[ZDESoupLaddleSpawner]Required ZDClickableObject is missing!", this);
    else clickableObject->OnPointerDown.Add(this, &ZDESoupLaddleSpawner::Clickable_OnPointerDown);
}

Ref<SceneObject> ZDESoupLaddleSpawner::SoupPart(int index) const {
    Transform* part = soupSprite ? Kit::At(soupSprite->Place().Children(), index) : nullptr;
    return part ? &part->Owner() : nullptr;
}

bool ZDESoupLaddleSpawner::isEmpty() const { return !SoupPart(0) || !SoupPart(0)->IsActive(); }
bool ZDESoupLaddleSpawner::HasServing() const { return !isEmpty() && SoupPart(1) && SoupPart(1)->IsActive(); }

Ref<Sprite> ZDESoupLaddleSpawner::GetSoupSprite() const {
    Ref<SpriteRenderer> surface = SoupPart(0) ? SoupPart(0)->Get<SpriteRenderer>() : nullptr;
    return surface ? surface->sprite : nullptr;
}

Color ZDESoupLaddleSpawner::GetSoupColor() const {
    Ref<SpriteRenderer> surface = SoupPart(0) ? SoupPart(0)->Get<SpriteRenderer>() : nullptr;
    return surface ? surface->color : Kit::White;
}

void ZDESoupLaddleSpawner::Clickable_OnPointerDown(Object*, Vec2 position) {
    if (!HasServing()) return;
    SceneObject& ladle = Copy(*laddleBlueprint);
    Kit::NeverSave(&ladle);
    Ref<ZDESoupLaddle> bowl = ladle.Get<ZDESoupLaddle>();
    PutSoupOnLaddle(bowl);
    _laddleInstance = &ladle;
    _soupInstance = bowl ? bowl->soupSprite : nullptr;
    ladle.Place().SetWorldAngles({0, 0, laddleRotation});
    Ref<ZDDraggableObject> draggable = ladle.Get<ZDDraggableObject>();
    ZDCameraManager::Instance()->SetDraggable(clickableObject, draggable, position);
    if (!draggable || !draggable->isMoving) Destroy(&ladle);  // the press came from no finger
}

void ZDESoupLaddleSpawner::PutSoupOnLaddle(ZDESoupLaddle* ladle) {
    if (!ladle || !HasServing()) return;
    ladle->soupSprite = &Copy(*soupSprite, &ladle->Owner());
    ladle->soupSprite->Place().SetPosition({0, -yOffset, 0});
    ladle->soupSprite->Place().SetScale(_scaleWhenPicked);
    ScaleSoup();
}

void ZDESoupLaddleSpawner::ScaleSoup() {
    if (!soupSprite || soupSpriteScale <= 0) return;
    Transform& soup = soupSprite->Place();
    soup.SetScale(soup.Scale() - soup.Scale() / static_cast<float>(soupSpriteScale));
    if (soup.Scale().x >= 0.6f) return;
    Kit::Hide(SoupPart(0));
    Kit::Hide(SoupPart(1));
}

void ZDESoupLaddleSpawner::Describe(TypeBuilder<ZDESoupLaddleSpawner>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDESoupLaddleSpawner");
    type.Base<ZDBehaviour>();
    type.Field("soupSprite", &ZDESoupLaddleSpawner::soupSprite);
    type.Field("laddleBlueprint", &ZDESoupLaddleSpawner::laddleBlueprint);
    type.Field("soupSpriteScale", &ZDESoupLaddleSpawner::soupSpriteScale);
    type.Method("isEmpty", &ZDESoupLaddleSpawner::isEmpty);
    type.Method("ScaleSoup", &ZDESoupLaddleSpawner::ScaleSoup);
    type.Method("laddleInstance", &ZDESoupLaddleSpawner::laddleInstance);
    type.Method("soupInstance", &ZDESoupLaddleSpawner::soupInstance);
    type.Method("soupScale", &ZDESoupLaddleSpawner::soupScale);
}
template struct Registered<ZDESoupLaddleSpawner>;
