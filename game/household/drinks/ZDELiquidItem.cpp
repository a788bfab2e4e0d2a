#include "game/household/drinks/ZDELiquidItem.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/core/math/Box.h"
#include "engine/physics/Collider.h"
#include "engine/physics/EdgeCollider.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDSprites.h"
#include "game/household/drinks/ZDEWaterSpriteController.h"
#include "game/kit/Colors.h"
#include "game/kit/Maths.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"

void ZDELiquidItem::LiquidSetup() {
    lastColor = color;
    dho = Owner().Get<ZDDraggableObject>();
    controller = Owner().Below<ZDEWaterSpriteController>(Inactive::Include);
    Kit::Enable(waterCollider, false);
    if (dho) dho->OnDestroyEvent.AddOnce(this, &ZDELiquidItem::HandleDestroy);
    if (waterCollider && waterSprite) {
        Box bounds = waterSprite->WorldBounds();
        _waterStart = bounds.Min().y - WorldPositionY();
        _waterHeight = bounds.Size().y;
    }
    ShowLevel();
    if (!controller) return;
    controller->SetColor(color);
    controller->circleShink = hasWaterTop ? waterAngle : 0;
}

void ZDELiquidItem::HandleDestroy(Object*) {
    scale = fillOnSpawn ? 1 : 0;
    ShowLevel();
    if (controller) controller->SetColor(color);
}

void ZDELiquidItem::ShowLevel() {
    if (controller) controller->fill = Level();
}

void ZDELiquidItem::SetWaterCollider() {
    if (!waterCollider || stopWaterCollider) return;
    Vec3 position = waterCollider->Place().WorldPosition();
    position.y = WorldPositionY() + _waterStart + _waterHeight * Level();
    waterCollider->Place().SetWorldPosition(position);
}

void ZDELiquidItem::Drink() {
    if (IsEmpty()) return;
    Kit::PlaySound(drinkSound);
    if (dho) dho->NoteUse();
}

void ZDELiquidItem::MixIn(const Color& incoming) {
    if (Kit::IsEmptyColor(incoming) || Kit::IsSameColor(incoming, lastColor)) return;
    color = CombineColors(incoming, color);
    lastColor = incoming;
    if (controller) controller->SetColor(color);
}

bool ZDELiquidItem::FillUpToOne(float speed, const Color& incoming) {
    if (IsFilled()) return false;
    MixIn(incoming);
    bool fits = scale + speed <= 1;
    scale = fits ? scale + speed : 1;
    ShowLevel();
    return fits;
}

float ZDELiquidItem::TiltAt(float level) const { return Kit::Lerp(endTilt, startTilt, level); }

void ZDELiquidItem::SetTilt(float angle) {
    if (dho && dho->Sprites()) dho->Sprites()->SetLocalRotation(angle);
}

void ZDELiquidItem::AskForRefill(float delay) {
    CancelCalls(&ZDELiquidItem::SetRefill);
    CallLater(&ZDELiquidItem::SetRefill, delay);
}

void ZDELiquidItem::RefillUnseen(float delay) {
    if (!IsEmpty()) return;
    if (dho && dho->IsVisibleByCamera()) return AskForRefill(delay < 3 ? delay : 1);
    scale = 1;
    ShowLevel();
}

void ZDELiquidItem::Describe(TypeBuilder<ZDELiquidItem>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDELiquidItem");
    type.Base<ZDInteractive>();
    type.Field("color", &ZDELiquidItem::color);
    type.Field("scale", &ZDELiquidItem::scale);
    type.Field("maxScale", &ZDELiquidItem::maxScale);
    type.Field("minScale", &ZDELiquidItem::minScale);
    type.Field("startTilt", &ZDELiquidItem::startTilt);
    type.Field("endTilt", &ZDELiquidItem::endTilt);
    type.Field("pourSpeed", &ZDELiquidItem::pourSpeed);
    type.Field("drinkLevel", &ZDELiquidItem::drinkLevel);
    type.Field("canDrink", &ZDELiquidItem::canDrink);
    type.Field("canPour", &ZDELiquidItem::canPour);
    type.Field("hasWaterTop", &ZDELiquidItem::hasWaterTop);
    type.Field("waterAngle", &ZDELiquidItem::waterAngle);
    type.Field("waterSprite", &ZDELiquidItem::waterSprite);
    type.Field("waterSocket", &ZDELiquidItem::waterSocket);
    type.Field("fillOnSpawn", &ZDELiquidItem::fillOnSpawn);
    type.Field("drinkSound", &ZDELiquidItem::drinkSound);
    type.Field("waterCollider", &ZDELiquidItem::waterCollider);
    type.Field("stopWaterCollider", &ZDELiquidItem::stopWaterCollider);
    type.Event("OnIsFull", &ZDELiquidItem::OnIsFull);
    type.Event("OnisEmtpy", &ZDELiquidItem::OnisEmtpy);
    type.Method("IsFilled", &ZDELiquidItem::IsFilled);
    type.Method("IsEmpty", &ZDELiquidItem::IsEmpty);
    type.Method("Drink", &ZDELiquidItem::Drink);
    type.Method("Pour", &ZDELiquidItem::Pour);
    type.Method("Fill", static_cast<bool (ZDELiquidItem::*)(float)>(&ZDELiquidItem::Fill));
}
template struct Registered<ZDELiquidItem>;
