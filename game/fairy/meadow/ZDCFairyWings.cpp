#include "game/fairy/meadow/ZDCFairyWings.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/behaviours/frames/ZDEClickObjectAnimation.h"
#include "game/characters/DollWings.h"
#include "game/characters/ZDECharacterController.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Blend.h"
#include "game/kit/Colors.h"
#include "game/kit/Effects.h"
#include "game/kit/Maths.h"
#include "game/kit/TapLock.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

static void RestWingButton(const ZDClickableObject& button) {
    button.Place().SetScale({1, 1, 1});
    button.Owner().Get<SpriteRenderer>()->color = Kit::White;
}

void ZDCFairyWings::Start() {
    for (const ClickableWithSprite& entry : wings) {
        if (!entry.wingsClick) continue;
        RestWingButton(*entry.wingsClick);
        entry.wingsClick->OnPointerDown.Add(this, &ZDCFairyWings::Co_wingsClick_OnPointerDown);
    }
}

const ZDCFairyWings::ClickableWithSprite* ZDCFairyWings::GetClickableWithSprite(const ZDClickableObject* co) const {
    for (const ClickableWithSprite& entry : wings)
        if (entry.wingsClick.Get() == co) return &entry;
    return nullptr;
}

void ZDCFairyWings::Co_wingsClick_OnPointerDown(Object* sender, Vec2) {
    Ref<ZDClickableObject> button = As<ZDClickableObject>(sender);
    if (!button) return Log::Info("sender is not clickable", this);
    const ClickableWithSprite* co = GetClickableWithSprite(button);
    if (!co) return Log::Info("temp == null", this);
    Ref<ZDSocket> sock = rSocket.GetTarget<ZDSocket>();
    Ref<ZDECharacterController> character = sock ? sock->Owner().Below<ZDECharacterController>() : nullptr;
    if (!character) return Log::Info("no character", this);

    ac.Play(*this, wingApplySound);
    ac2.Play(*this, wingApplySoundFeatherEffect);
    Kit::PlayEffect(wingSystem);
    Ref<SceneObject> node = DollWings::GetWings(character);
    if (!node) return Log::Info("no wings", this);
    DollWings::SetWings(*node, co->wingsSprite);
    StartRoutine(FadeOutWings(button));
}

Routine ZDCFairyWings::FadeOutWings(Ref<ZDClickableObject> button) {
    if (auto frames = Owner().Get<ZDEClickObjectAnimation>()) frames->PlayAnimation(true);
    Kit::TapLock lock(button->Owner());
    Ref<SpriteRenderer> picture = button->Owner().Get<SpriteRenderer>();
    for (float t : Kit::Blend(0.25f)) {
        picture->color.a = Kit::Mix(1.f, 0.3f, Eased(Ease::InSine, t));
        button->Place().SetScale(Kit::Mix(Vec3{1, 1, 1}, Vec3{1.3f, 1.3f, 1.3f}, t));
        co_await NextFrame();
    }
    co_await NextFrame();
    RestWingButton(*button);
}

void ZDCFairyWings::Describe(TypeBuilder<ZDCFairyWings>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCFairyWings");
    type.Base<ZDBehaviour>();
    type.Field("wings", &ZDCFairyWings::wings);
    type.Field("wingApplySound", &ZDCFairyWings::wingApplySound);
    type.Field("wingApplySoundFeatherEffect", &ZDCFairyWings::wingApplySoundFeatherEffect);
    type.Field("wingSystem", &ZDCFairyWings::wingSystem);
    type.Field("rSocket", &ZDCFairyWings::rSocket);
}
template struct Registered<ZDCFairyWings>;

void ZDCFairyWings::ClickableWithSprite::Describe(TypeBuilder<ClickableWithSprite>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCFairyWings+ClickableWithSprite");
    type.Field("wingsSprite", &ClickableWithSprite::wingsSprite);
    type.Field("wingsClick", &ClickableWithSprite::wingsClick);
}
template struct Registered<ZDCFairyWings::ClickableWithSprite>;
