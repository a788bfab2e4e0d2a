#include "game/household/fittings/ZDECurtainSliding.h"
#include <algorithm>
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/kit/Objects.h"

void ZDECurtainSliding::OnPointerDown(Object*, Vec2) { lastMousePosition = Clickable()->pointerPosition; }

void ZDECurtainSliding::OnPointerDrag(Object*, Vec2) {
    Vec2 now = Clickable()->pointerPosition;
    bool widens = isLeft ? now.x < lastMousePosition.x : now.x > lastMousePosition.x;
    float width = Scale().x + (widens ? speed : -speed);
    Place().SetScale({std::max(minFloat, std::min(width, maxFloat)), yScale, 1});
    Kit::Show(barrier, 2 * width > minFloat + maxFloat);
    lastMousePosition = now;
}

void ZDECurtainSliding::Describe(TypeBuilder<ZDECurtainSliding>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDECurtainSliding");
    type.Base<ZDInteractive>();
    type.Field("isLeft", &ZDECurtainSliding::isLeft);
    type.Field("speed", &ZDECurtainSliding::speed);
    type.Field("minFloat", &ZDECurtainSliding::minFloat);
    type.Field("maxFloat", &ZDECurtainSliding::maxFloat);
    type.Field("yScale", &ZDECurtainSliding::yScale);
    type.Field("barrier", &ZDECurtainSliding::barrier);
}
template struct Registered<ZDECurtainSliding>;
