#include "game/fairy/meadow/ZDCFairyUnicornBody.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/Mix.h"
#include "engine/core/Random.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "game/kit/Blend.h"
#include "game/kit/Lists.h"
#include "game/kit/Maths.h"

void ZDCFairyUnicornBody::OnPointerDown(Object*, Vec2) {
    if (changeColor) return;
    soundIndex = Chance().Between(0, 2);
    AudioClip* clips[] = {change1, change2, change3};
    voices[soundIndex].Play(*this, clips[soundIndex]);
    if (!colors.empty()) changeColor = StartRoutine(ChangeColorAnimation());
}

Routine ZDCFairyUnicornBody::ChangeColorAnimation() {
    randomIndex = Kit::Another(lastIndex, Kit::Count(colors));
    Ref<SpriteRenderer> body = Owner().Below<SpriteRenderer>();
    Ref<SpriteRenderer> wing = unicornWing ? unicornWing->Get<SpriteRenderer>() : nullptr;
    Color begin = body->color, target = Kit::At(colors, randomIndex);
    for (float t : Kit::Blend(0.25f)) {
        body->color = Kit::Mix(begin, target, t);
        if (wing) wing->color = body->color;
        co_await NextFrame();
    }
    changeColor = {};
    lastIndex = randomIndex;
}

void ZDCFairyUnicornBody::Describe(TypeBuilder<ZDCFairyUnicornBody>& type) {
    type.Name("Game", "Zandrel.Custom.ZDCFairyUnicornBody");
    type.Base<ZDInteractive>();
    type.Field("randomIndex", &ZDCFairyUnicornBody::randomIndex);
    type.Field("lastIndex", &ZDCFairyUnicornBody::lastIndex);
    type.Field("colors", &ZDCFairyUnicornBody::colors);
    type.Field("unicornWing", &ZDCFairyUnicornBody::unicornWing);
    type.Field("change1", &ZDCFairyUnicornBody::change1);
    type.Field("change2", &ZDCFairyUnicornBody::change2);
    type.Field("change3", &ZDCFairyUnicornBody::change3);
    type.Field("soundIndex", &ZDCFairyUnicornBody::soundIndex);
}
template struct Registered<ZDCFairyUnicornBody>;
