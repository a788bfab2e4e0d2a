#include "game/fairy/bedroom/ZDCFairyCurtain.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"

void ZDCFairyCurtain::OnPointerDown(Object*, Vec2 position) { lastMousePosition = position; }

void ZDCFairyCurtain::OnPointerHold(Object*, Vec2 position) {
    float direction = isLeft ? 1 : -1;
    float width = Scale().x;
    if (position.x != lastMousePosition.x) {
        width += (position.x > lastMousePosition.x ? speed : -speed) * direction;
        width = std::max(minX, std::min(width, maxX));
    }
    if (!ac.IsPlaying()) ac.Play(*this, sound);
    Place().SetScale({width, 1, 1});
    lastMousePosition = position;
}

void ZDCFairyCurtain::Describe(TypeBuilder<ZDCFairyCurtain>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCFairyCurtain");
    type.Base<ZDInteractive>();
    type.Field("minX", &ZDCFairyCurtain::minX);
    type.Field("maxX", &ZDCFairyCurtain::maxX);
    type.Field("sound", &ZDCFairyCurtain::sound);
    type.Field("isLeft", &ZDCFairyCurtain::isLeft);
}
template struct Registered<ZDCFairyCurtain>;
