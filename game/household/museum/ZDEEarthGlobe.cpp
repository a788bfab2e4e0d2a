#include "game/household/museum/ZDEEarthGlobe.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "game/kit/Lists.h"

void ZDEEarthGlobe::OnEnabled() {
    StopRoutines();
    StartRoutine(ChangingSpritesBetweenSeconds());
}

Routine ZDEEarthGlobe::ChangingSpritesBetweenSeconds() {
    Ref<SpriteRenderer> ball = Owner().Below<SpriteRenderer>();
    for (int shown = 0; ball && !sprites.empty(); shown = Kit::Wrapped(shown + 1, Kit::Count(sprites))) {
        ball->sprite = Kit::At(sprites, shown);
        co_await Seconds(0.1f);
    }
}

void ZDEEarthGlobe::Describe(TypeBuilder<ZDEEarthGlobe>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEEarthGlobe");
    type.Base<ZDInteractive>();
    type.Field("sprites", &ZDEEarthGlobe::sprites);
}
template struct Registered<ZDEEarthGlobe>;
