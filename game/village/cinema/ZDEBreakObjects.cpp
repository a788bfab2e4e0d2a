#include "game/village/cinema/ZDEBreakObjects.h"
#include <utility>
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/kit/Blend.h"
#include "game/kit/Colors.h"
#include "game/kit/Objects.h"
#include "game/kit/Rest.h"
#include "game/kit/Sounds.h"

constexpr float BreakingFall = 3;
constexpr Vec3 ShardsDrop{0, 0.55f, 0};

Ref<SpriteRenderer> ZDEBreakObjects::Picture() const { return Owner().Below<SpriteRenderer>(Inactive::Include); }

void ZDEBreakObjects::Start() {
    if (!Picture()) return;
    if (!isDestroyed) DefaultColor = Picture()->color;
    Draggable()->OnGroundDroped.Add(this, &ZDEBreakObjects::HandleGroundDropped);
    Draggable()->OnDestroyEvent.Add(this, &ZDEBreakObjects::MakeWhole);
}

void ZDEBreakObjects::OnEnabled() {
    if (isDestroyed) DestroyedSpriteActivate();
}

void ZDEBreakObjects::HandleGroundDropped(Object*, const Collision&) {
    if (isDestroyed || mouseUpPosY - WorldPositionY() <= BreakingFall) return;
    isDestroyed = true;
    Kit::PlaySoundAt(*this, breakSound);
    CallLater(&ZDEBreakObjects::DestroyedSpriteActivate, 0);
}

void ZDEBreakObjects::DestroyedSpriteActivate() {
    Ref<SpriteRenderer> picture = Picture();
    if (!picture) return;
    if (!wholeSprite) {
        wholeSprite = std::exchange(picture->sprite, brokenSprite);
        picture->Place().SetWorldPosition(picture->Place().WorldPosition() - ShardsDrop);
    }
    Kit::Enable(Owner().Get<BoxCollider>(), false);
    StopRoutines();
    StartRoutine(Fade());
}

Routine ZDEBreakObjects::Fade() {
    co_await Seconds(6);
    for (float t : Kit::Blend(2)) {
        Picture()->color = Kit::WithAlpha(DefaultColor, 1 - t);
        co_await NextFrame();
    }
    Draggable()->DestroyMe();
}

void ZDEBreakObjects::MakeWhole(Object*) {
    Kit::StopShow(*this);
    isDestroyed = false;
    mouseUpPosY = 0;
    if (!wholeSprite) return;
    Ref<SpriteRenderer> picture = Picture();
    picture->sprite = std::exchange(wholeSprite, nullptr);
    picture->color = DefaultColor;
    picture->Place().SetWorldPosition(picture->Place().WorldPosition() + ShardsDrop);
    Kit::Enable(Owner().Get<BoxCollider>());
}

void ZDEBreakObjects::Describe(TypeBuilder<ZDEBreakObjects>& type) {
    type.Name("Game", "Zandrel.Custom.Cinema.ZDEBreakObjects");
    type.Base<ZDInteractive>();
    type.Field("brokenSprite", &ZDEBreakObjects::brokenSprite);
    type.Field("breakSound", &ZDEBreakObjects::breakSound);
    type.Field("DefaultColor", &ZDEBreakObjects::DefaultColor);
    type.Field("isDestroyed", &ZDEBreakObjects::isDestroyed);
    type.Field("wholeSprite", &ZDEBreakObjects::wholeSprite);
    type.Method("DestroyedSpriteActivate", &ZDEBreakObjects::DestroyedSpriteActivate);
}
template struct Registered<ZDEBreakObjects>;
