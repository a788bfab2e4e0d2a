#include "game/household/table/ZDESilverware.h"
#include <utility>
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/resting/RightPlace.h"
#include "game/core/sockets/ZDHovering.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/household/drinks/ZDEBowl.h"
#include "game/household/food/Eating.h"
#include "game/household/food/ZDEFoodItem.h"
#include "game/household/food/ZDEFoodParticle.h"
#include "game/household/food/ZDEIFoodItem.h"
#include "game/household/table/Stew.h"
#include "game/household/table/ZDEPlate.h"
#include "game/household/table/ZDESoupLaddleSpawner.h"
#include "game/kit/Colors.h"
#include "game/kit/Holders.h"
#include "game/kit/Sounds.h"

void ZDESilverware::Start() {
    if (Fill(dho)) {
        dho->OnDestroyEvent.Add(this, &ZDESilverware::DestroyEvent);
        dho->socketIgnoreInterogations.Add(this, &ZDESilverware::IsForMouths);
    }
    if (foodSprite && tipScale == Vec3{}) tipScale = foodSprite->Place().Scale();
}

// ---- the tip

bool ZDESilverware::IsSpoon() const {
    return type == CulteryType::SPOON || type == CulteryType::BIGSPOON || type == CulteryType::SMALLSPOON;
}

Ref<SceneObject> ZDESilverware::foodObj() const {
    return foodSprite && !foodSprite->Place().Children().empty() ? &foodSprite->Place().Children().front()->Owner()
                                                                 : nullptr;
}

bool ZDESilverware::isEmpty() const {
    if (foodSprite && foodSprite->sprite) return foodSprite->sprite->name.find("transparent") != std::string::npos;
    return !foodObj();
}

void ZDESilverware::ShowPortion(Sprite* sprite, const Color& color) {
    foodSprite->sprite = sprite;
    foodSprite->color = color;
    foodSprite->SetEnabled(true);
}

void ZDESilverware::ShowSoup(Sprite* sprite, const Color& color) {
    ShowPortion(sprite, color);
    foodSprite->Place().SetScale({0.1f, 0.2f, 0});
}

void ZDESilverware::ClearTip() {
    if (!foodSprite) return;
    foodSprite->sprite = nullptr;
    if (tipScale != Vec3{}) foodSprite->Place().SetScale(tipScale);
}

void ZDESilverware::DestroyEvent(Object*) {
    ClearTip();
    Ref<SceneObject> food = foodObj();
    if (Ref<ZDDraggableObject> draggable = food ? food->Get<ZDDraggableObject>() : nullptr) draggable->DestroyMe();
    else if (Ref<ZDBehaviour> behaviour = food ? food->Get<ZDBehaviour>() : nullptr) behaviour->DestroyMe();
}

// ---- over a mouth or a source

// No dish takes a bite back, and the one on the table may reach over the mouth of who sits behind it.
bool ZDESilverware::IsForMouths(ZDSocket* dish) {
    return !isEmpty() && !foodObj() && RightPlace::IsUsedOn(*dho, *dish) && !Kit::IsOfType(dish, Eating::TrashCan);
}

void ZDESilverware::CheckEatingSound() {
    if (!eatingSound) eatingSound = Eating::DefaultSound();
}

void ZDESilverware::HandleHover(Object*, ZDHovering* hover) {
    if (!dho || !foodSprite) return;
    if (!isEmpty()) {
        if (Eating::IsMouth(hover) && !foodObj() && dho->TimeHoverSocket() > consumeDelay) Feed(*hover);
    } else if (Ref<ZDEIFoodItem> source = hover->Owner().Get<ZDEIFoodItem>();
               source && lingering.IsEnough(*dho, *hover)) {
        if (source->CheckType(type)) TakeBite(*source);
        else TakeObject(*source);
    }
}

void ZDESilverware::Feed(ZDHovering& mouth) {
    CheckEatingSound();
    Kit::PlaySound(std::exchange(eatingSound, nullptr));
    ZDEFoodParticle::ShowFoodParticle({mouth.WorldPosition(), 0}, dho->SortingLayerID(), dho->SortingOrder() + 1,
                                      foodSprite->color);
    dho->NoteUse();
    ClearTip();
}

void ZDESilverware::TakeBite(ZDEIFoodItem& source) {
    if (auto* food = dynamic_cast<ZDEFoodItem*>(&source); food && !food->IsEdible()) return;
    eatingSound = source.GetFoodSound();
    if (Ref<Sprite> bite = source.GetItem(true)) ShowPortion(bite, Kit::White);
}

// Food that lies anywhere else than on a dish. What somebody has in the hand is hers.
void ZDESilverware::OnPointerHold(Object*, Vec2) {
    if (!dho || !foodSprite || !isEmpty()) return;
    if (dho->currentSensitive && RightPlace::IsUsedOn(*dho, *dho->currentSensitive)) return;
    const Vec2 tip = foodSprite->Place().WorldPosition();
    Ref<IInput> front = dho->Physics()->IsOverIInput(tip, ZDPhysics::SweepType::RaycastFromMouse);
    auto* thing = dynamic_cast<Component*>(front.Get());
    Ref<ZDEFoodItem> food = thing ? thing->Owner().Get<ZDEFoodItem>() : nullptr;
    if (food && food->CheckType(type) && !Kit::IsInHand(*food) && lingering.IsEnough(*dho, *food)) TakeBite(*food);
}

void ZDESilverware::TakeObject(ZDEIFoodItem& source) {
    Ref<SceneObject> food = source.CheckTypeFood(type) && source.SpawnFood() ? source.GetBlueprint() : nullptr;
    if (!food) return;
    ClearTip();
    if (Ref<ZDDraggableObject> draggable = food->Get<ZDDraggableObject>()) draggable->StayPut();
    food->Place().SetParent(&foodSprite->Place());
    food->Place().SetPosition({});
}

// ---- over a socket

void ZDESilverware::HandleHold(Object*, ZDSocket* socket) {
    if (!dho || !foodSprite || dho->TimeHoverSocket() <= dipDelay) return;
    if (const HoveringData* visit = socket->GetHoverData(dho); visit && visit->wasUsed) return;  // it has just served
    if (Kit::IsOfType(socket, Eating::TrashCan) && !isEmpty()) {
        if (!PutObjectInto(*socket)) DestroyEvent(this);
        return;
    }
    if (isEmpty() && IsSpoon()) DipIntoPot(*socket);

    Ref<ZDDraggableObject> container = socket->DraggableParent();
    if (Ref<ZDEBowl> bowl = container ? container->Owner().Get<ZDEBowl>() : nullptr) DipIntoBowl(*bowl);
    else if (Ref<ZDEPlate> plate = socket->Owner().Get<ZDEPlate>()) DipOntoPlate(*plate, *socket);
}

void ZDESilverware::DipIntoPot(const ZDSocket& pot) {
    if (Ref<Stew> stew = pot.Owner().Get<Stew>(); stew && stew->TakeServing())
        return ShowSoup(soupSprite, stew->SoupColor());
    Ref<ZDESoupLaddleSpawner> soup = Kit::IsOfType(&pot, Eating::Pot) ? ZDESoupLaddleSpawner::Of(pot) : nullptr;
    if (!soup || soup->isEmpty()) return;
    ShowSoup(soup->GetSoupSprite(), soup->GetSoupColor());
    soup->ScaleSoup();
}

void ZDESilverware::DipIntoBowl(ZDEBowl& bowl) {
    if (!isEmpty() || !bowl.CheckType(type)) return;
    if (Ref<SpriteRenderer> piece = bowl.GetItem(ZDEBowl::Spoonful)) return ShowPortion(piece->sprite, piece->color);
    if (!IsSpoon() || bowl.IsEmpty()) return;
    ShowSoup(soupSprite, bowl.color);
    bowl.Pour(ZDEBowl::Spoonful);
}

void ZDESilverware::DipOntoPlate(ZDEPlate& plate, ZDSocket& socket) {
    if (!isEmpty()) {
        const bool isFree = socket.Count() == 0 && !plate.hasSoup() && plate.CheckType(type, false);
        if (isFree && PutObjectInto(socket)) dho->NoteUse();
        return;
    }
    if (Ref<ZDEIFoodItem> food = socket.Owner().Below<ZDEIFoodItem>(); food && food->CheckType(type)) TakeBite(*food);
    if (!isEmpty() || !IsSpoon() || !plate.hasSoup()) return;
    if (Ref<SpriteRenderer> soup = plate.soupInstance->Below<SpriteRenderer>()) ShowSoup(soup->sprite, soup->color);
    plate.scaleSoup();
}

bool ZDESilverware::PutObjectInto(ZDSocket& socket) {
    Ref<SceneObject> food = foodObj();
    ZDSocketTag middle(socket.socketTag, {});
    return food && socket.Receive(food->Get<ZDDraggableObject>(), &middle);
}

void ZDESilverware::Describe(TypeBuilder<ZDESilverware>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDESilverware");
    type.Base<ZDInteractive>();
    type.Field("type", &ZDESilverware::type);
    type.Field("foodSprite", &ZDESilverware::foodSprite);
    type.Field("soupSprite", &ZDESilverware::soupSprite);
    type.Field("consumeDelay", &ZDESilverware::consumeDelay);
    type.Field("dipDelay", &ZDESilverware::dipDelay);
    type.Field("tipScale", &ZDESilverware::tipScale);
    type.Method("isEmpty", &ZDESilverware::isEmpty);
}
template struct Registered<ZDESilverware>;
