#include "game/fairy/glade/ZDCFairyElemental.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "game/kit/Blend.h"
#include "game/kit/Maths.h"

void ZDCFairyElemental::OnPointerDown(Object*, Vec2) {
    if (clicked++ == 0) return ac.Play(*this, sound);
    whileGone = Kit::TapLock(Owner());
    StartRoutine(FadingAnimation(0, false));
    ac2.Play(*this, fade);
}

void ZDCFairyElemental::Respawn() {
    clicked = 0;
    StartRoutine(FadingAnimation(1, true));
}

Routine ZDCFairyElemental::FadingAnimation(float alpha, bool boxValue) {
    Ref<SpriteRenderer> sprite = Owner().Get<SpriteRenderer>();
    float begin = sprite->color.a;
    for (float t : Kit::Blend(0.3f)) {
        sprite->color.a = Kit::Mix(begin, alpha, t);
        co_await NextFrame();
    }
    if (boxValue) whileGone = {};
    else CallLater(&ZDCFairyElemental::Respawn, respawnTimer);
}

void ZDCFairyElemental::Describe(TypeBuilder<ZDCFairyElemental>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCFairyElemental");
    type.Base<ZDInteractive>();
    type.Field("clicked", &ZDCFairyElemental::clicked);
    type.Field("respawnTimer", &ZDCFairyElemental::respawnTimer);
    type.Field("sound", &ZDCFairyElemental::sound);
    type.Field("fade", &ZDCFairyElemental::fade);
    type.Method("Respawn", &ZDCFairyElemental::Respawn);
}
template struct Registered<ZDCFairyElemental>;
