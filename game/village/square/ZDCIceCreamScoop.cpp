#include "game/village/square/ZDCIceCreamScoop.h"
#include "engine/audio/AudioClip.h"
#include "engine/content/ContentName.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDHovering.h"
#include "game/household/table/ZDESilverware.h"
#include "game/kit/Colors.h"
#include "game/kit/Sounds.h"

static const ContentName<ZDCIceCreamScoop> IceCreamSpoon("spoon_icecream");

void ZDCIceCreamScoop::Start() {
    if (Fill(hover)) hover->OnDraggableHoldHover.Add(this, &ZDCIceCreamScoop::HandleDraggableHolHover);
}

void ZDCIceCreamScoop::HandleDraggableHolHover(Object*, ZDDraggableObject* draggable, Vec2) {
    Ref<ZDESilverware> spoon = draggable->Owner().Get<ZDESilverware>();
    Ref<SpriteRenderer> portion = spoon ? spoon->foodSprite : nullptr;
    HoveringData* over = hover->GetHoverData(draggable);
    if (!portion || !over || over->hoverTime <= spoonDelay) return;

    if (spoon->Owner().name == IceCreamSpoon && !portion->sprite && spoon->isEmpty()) portion->sprite = iceCreamSprite;
    else if (spoon->isEmpty() || Kit::IsSameColor(portion->color, iceCreamColor)) return;
    over->hoverTime = 0;
    portion->color = iceCreamColor;
    Kit::PlaySoundAt(*this, takeSound);
}

void ZDCIceCreamScoop::Describe(TypeBuilder<ZDCIceCreamScoop>& type) {
    type.Name("Game", "Zandrel.Custom.Village.ZDCIceCreamScoop");
    type.Base<ZDBehaviour>();
    type.Field("spoonDelay", &ZDCIceCreamScoop::spoonDelay);
    type.Field("iceCreamSprite", &ZDCIceCreamScoop::iceCreamSprite);
    type.Field("iceCreamColor", &ZDCIceCreamScoop::iceCreamColor);
    type.Field("takeSound", &ZDCIceCreamScoop::takeSound);
}
template struct Registered<ZDCIceCreamScoop>;
