#include "game/household/food/ZDEFoodItemFromTray.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/spawners/ComingHome.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/household/food/ZDEFoodItem.h"
#include "game/kit/Effects.h"
#include "game/kit/Holders.h"
#include "game/kit/Objects.h"

void ZDEFoodItemFromTray::Start() {
    if (!Fill(draggable)) return ReportMissing("Draggable");
    if (!Fill(food)) return ReportMissing("FoodItem");
    draggable->OnPointerDown.Add(this, &ZDEFoodItemFromTray::HandlePointerDown);
    draggable->OnPointerUp.Add(this, &ZDEFoodItemFromTray::HandlePointerUp);
    draggable->OnDestroyEvent.Add(this, &ZDEFoodItemFromTray::HandleLeavesPlay);
    ZDSharing::Instance().onBeforeSave.Add(this, &ZDEFoodItemFromTray::BeforeSave);
}

// Hiding the drink has cut off its spill.
void ZDEFoodItemFromTray::OnEnabled() {
    if (isSpilling) StartRoutine(YSpill());
}

void ZDEFoodItemFromTray::ReportMissing(const std::string& part) {
    constexpr const char *err1 = "<color=brown><b>", *err2 = "</b></color>";
    std::string parent = Place().Parent() ? Place().Parent()->Owner().name : "";
    Log::Error(err1 + ("ZDEFoodItemFromTray needs a " + part) + " to operate on " + parent + "/" + Owner().name + err2,
               this);
    SetEnabled(false);
}

void ZDEFoodItemFromTray::HandlePointerDown(Object*, Vec2) { Kit::Show(showWhenInAir); }

void ZDEFoodItemFromTray::HandlePointerUp(Object*, Vec2) {
    Kit::Hide(showWhenInAir);
    if (!Active() || !isLiquid || IsOnTray()) return;
    if (Kit::IsOfType(Kit::SocketOf(*this), allowInSocketTags)) return;
    Kit::Enable(draggable->Physics()->DraggableCollider(), false);
    StopRoutines();
    StartRoutine(YSpill());
    if (ZDSharing::Instance().beforeSave) BeforeSave();  // the save itself has ended the drag
}

bool ZDEFoodItemFromTray::IsOnTray() const {
    constexpr float Near = 0.6f;
    return (draggable->WorldPosition() - ComingHome::SpotOf(*draggable)).Length() < Near;
}

Routine ZDEFoodItemFromTray::YSpill() {
    isSpilling = true;
    co_await Seconds(destroyDelay);
    ShowSpill(true);
    co_await Seconds(destroyLength);
    EndSpill();
}

void ZDEFoodItemFromTray::ShowSpill(bool shown) {
    if (destroySceneObject && !ZDUtilities::IsBlueprint(*destroySceneObject)) destroySceneObject->SetActive(shown);
}

void ZDEFoodItemFromTray::EndSpill() {
    Ref<SceneObject> effect = destroySceneObject;
    if (effect && ZDUtilities::IsBlueprint(*effect)) {
        effect = Kit::SpawnEffect(effect, WorldPosition());
        Kit::TintEffects(effect, food->eatParticleColor);
    }
    Kit::EachBelow<engine::Renderer>(effect, Inactive::Include, [&](engine::Renderer& renderer) {
        renderer.sortingOrder = draggable->SortingOrder();
        renderer.sortingLayer = draggable->SortingLayerID();
    });
    draggable->DestroyMe();
}

// Also when the last sip or a bin ends the drink: it must not spill afterwards.
void ZDEFoodItemFromTray::HandleLeavesPlay(Object*) {
    isSpilling = false;
    StopRoutines();
    Kit::Hide(showWhenInAir);
    ShowSpill(false);
    draggable->Physics()->PutInPlay();
}

void ZDEFoodItemFromTray::BeforeSave() {
    if (isSpilling) draggable->DestroyMe();
}

void ZDEFoodItemFromTray::Describe(TypeBuilder<ZDEFoodItemFromTray>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEFoodItemFromTray");
    type.Base<ZDBehaviour>();
    type.Field("showWhenInAir", &ZDEFoodItemFromTray::showWhenInAir);
    type.Field("isLiquid", &ZDEFoodItemFromTray::isLiquid);
    type.Field("destroySceneObject", &ZDEFoodItemFromTray::destroySceneObject);
    type.Field("destroyDelay", &ZDEFoodItemFromTray::destroyDelay);
    type.Field("destroyLength", &ZDEFoodItemFromTray::destroyLength);
    type.Field("allowInSocketTags", &ZDEFoodItemFromTray::allowInSocketTags);
    type.Method("DestroyMe", &ZDEFoodItemFromTray::YSpill);
}
template struct Registered<ZDEFoodItemFromTray>;
