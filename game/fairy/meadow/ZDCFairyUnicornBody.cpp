#include "game/fairy/meadow/ZDCFairyUnicornBody.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Random.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"

std::vector<Ref<SpriteRenderer>> ZDCFairyUnicornBody::Painted() const {
    return {Owner().Below<SpriteRenderer>(), unicornWing ? unicornWing->Get<SpriteRenderer>() : nullptr};
}

void ZDCFairyUnicornBody::OnChangeBegins() {
    // The wing changes together with the body, from the same colour.
    if (auto parts = Painted(); parts[0] && parts[1]) parts[1]->color = parts[0]->color;
    soundIndex = Chance().Between(0, 2);
    AudioClip* clips[] = {change1, change2, change3};
    voices[soundIndex].Play(*this, clips[soundIndex]);
}

void ZDCFairyUnicornBody::Describe(TypeBuilder<ZDCFairyUnicornBody>& type) {
    type.Name("Game", "Zandrel.Custom.ZDCFairyUnicornBody");
    type.Base<ColorChanger>();
    type.Field("unicornWing", &ZDCFairyUnicornBody::unicornWing);
    type.Field("change1", &ZDCFairyUnicornBody::change1);
    type.Field("change2", &ZDCFairyUnicornBody::change2);
    type.Field("change3", &ZDCFairyUnicornBody::change3);
    type.Field("soundIndex", &ZDCFairyUnicornBody::soundIndex);
}
template struct Registered<ZDCFairyUnicornBody>;
