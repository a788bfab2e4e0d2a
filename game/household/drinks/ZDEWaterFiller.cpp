#include "game/household/drinks/ZDEWaterFiller.h"
#include <algorithm>
#include "engine/animation/AnimationName.h"
#include "engine/animation/Animator.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/TaggedRoutines.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/household/drinks/ZDELiquidItem.h"
#include "game/kit/Colors.h"
#include "game/kit/Lists.h"
#include "game/kit/Maths.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

static Ref<Animator> FillerAnimator(ZDEWaterFiller& filler) { return filler.anim; }
static const AnimatorName<ZDEWaterFiller> WaterOff("off", FillerAnimator), WaterOn("on", FillerAnimator);

static constexpr const char* TapFill = "waterfillerfill";

void ZDEWaterFiller::Start() { StartRoutine(YStart()); }

Routine ZDEWaterFiller::YStart() {
    if (!disablePuddle) {
        while (!puddleR.IsAssigned()) co_await NextFrame();
        puddle = &puddleR.Target()->Place();
    }
    for (const WaterButton& each : buttons)
        if (each.button) each.button->OnPointerDown.Add(this, &ZDEWaterFiller::HandleClick);
    if (socket) {
        socket->OnReceivedObject.Add(this, &ZDEWaterFiller::HandleRecieve);
        socket->OnRemovedObject.Add(this, &ZDEWaterFiller::HandleRemove);
        item = socket->Owner().Below<ZDELiquidItem>();
    }
    if (particleInstantiate) particle = particleInstantiate->ParticleSystem();

    // A tap that was saved running runs on.
    if (wasPlaying && !item) co_return HandleClickOnEmpty(true);
    RunPuddle(YDecreasePuddle());
    if (!wasPlaying) co_return;
    co_await NextFrame();  // what it fills has yet to start
    auto last = std::ranges::find_if(
        buttons, [&](const WaterButton& each) { return Kit::IsSameColor(each.color, streamColor); });
    if (item && !item->IsFilled() && last != buttons.end())
        FillItem(static_cast<int>(last - buttons.begin()), {});  // it has the colour
}

bool ZDEWaterFiller::IsPlaying() const { return particle && particle->IsPlaying(); }

// ---- presses

bool ZDEWaterFiller::IsItemHidden() const {
    if (!item) return false;
    const std::vector<Transform*>& parts = item->Place().Children();
    return !item->Active() || (!parts.empty() && !parts.front()->Owner().IsActive());
}

void ZDEWaterFiller::HandleClick(Object* sender, Vec2) {
    if (IsItemHidden()) return;
    bool wasOpen = IsPlaying();
    auto pressed = std::find_if(buttons.begin(), buttons.end(),
                                [&](const WaterButton& each) { return each.button.Get() == sender; });
    int index = pressed == buttons.end() ? -1 : static_cast<int>(pressed - buttons.begin()), before = pouring;
    if (index >= 0) streamColor = pressed->color;

    StopFill();
    StopParticle();
    if (item && item->IsFilled()) return;
    Kit::PlayState(anim, WaterOff);
    PlaySound(false);
    if (index == before) return;
    item ? FillItem(index, Kit::At(buttons, index).color) : HandleClickOnEmpty(!wasOpen);
}

void ZDEWaterFiller::FillItem(int button, Color color) {
    Kit::PlayState(anim, WaterOn);
    PlaySound(true);
    PlayParticle();
    pouring = button;
    StartFill(item, color, true);
}

void ZDEWaterFiller::HandleClickOnEmpty(bool playIt) {
    if (playIt) PlaySound(true);
    if (!particle) return;
    if (playIt) PlayParticle();
    RunPuddle(playIt ? YIncreasePuddle() : YDecreasePuddle());
}

void ZDEWaterFiller::PressFirstButton() {
    if (Ref<ZDClickableObject> first = Kit::At(buttons, 0).button) first->PressDown(first->WorldPosition());
}

void ZDEWaterFiller::StopDecreasePuddle() {
    if (Ref<ZDClickableObject> first = Kit::At(buttons, 0).button) first->SimulatePointerDown(first->WorldPosition());
}

void ZDEWaterFiller::Close() {
    StopFill();
    StopParticle();
    Kit::PlayState(anim, WaterOff);
}

// An open tap closes itself before it knows of the container, or else that press would fill it.
void ZDEWaterFiller::HandleRecieve(Object*, ZDDraggableObject* draggable) {
    Ref<ZDELiquidItem> container = draggable->Owner().Get<ZDELiquidItem>();
    if (container && IsPlaying()) PressFirstButton();
    item = container;
}

void ZDEWaterFiller::HandleRemove(Object*, ZDDraggableObject*) {
    item = nullptr;
    if (puddle && IsPlaying()) PressFirstButton();
    Close();
    RunPuddle(YDecreasePuddle());
}

// ---- filling

void ZDEWaterFiller::StartFill(ZDELiquidItem* container, Color color, bool raiseEvent) {
    if (raiseEvent) OnStartFill.Raise(this);
    TaggedRoutines::Run(*this, TapFill, YFill(container, color));
}

Routine ZDEWaterFiller::YFill(Ref<ZDELiquidItem> container, Color color) {
    while (pouring >= 0 && container && !container->IsFilled()) {
        container->Fill(0.05f, color);
        co_await Seconds(0.1f);
    }
    if (pouring < 0) co_return;
    if (container) StopDecreasePuddle();
    Close();
    PlaySound(false);
}

void ZDEWaterFiller::StopFill() {
    OnStopFill.Raise(this);
    loopSoundController.Stop();
    _emptyLoopSoundController.Stop();
    TaggedRoutines::Stop(*this, TapFill);
    pouring = -1;
}

void ZDEWaterFiller::PlayParticle() {
    OnStartParticle.Raise(this);
    if (!particle) return;
    if (!Kit::IsEmptyColor(streamColor)) {  // lit by the sky, as all that runs
        particle->color = {Kit::Mix(streamColor, Kit::White, 0.3f), Kit::Mix(streamColor, Kit::White, 0.45f)};
        if (Ref<SpriteRenderer> pool = puddle ? puddle->Owner().Get<SpriteRenderer>() : nullptr)
            pool->color = particle->color.second;
    }
    particle->Play();
}

void ZDEWaterFiller::StopParticle() {
    OnStopParticle.Raise(this);
    if (particle) particle->Stop();
}

void ZDEWaterFiller::PlaySound(bool on) {
    if (!socket) return;
    if (!on) return Kit::PlaySoundAt(*this, offSound);
    SetLoop();
    if (socket->Count() > 0 && !onSoundController.IsPlaying()) onSoundController.Play(*this, onSound);
}

void ZDEWaterFiller::SetLoop() {
    if (!loopSound) return;
    if (socket->Count() > 0 || !emptyLoopSound) loopSoundController.Loop(*this, loopSound);
    else _emptyLoopSoundController.Loop(*this, emptyLoopSound);
}

// ---- the puddle

void ZDEWaterFiller::RunPuddle(Routine routine) {
    if (puddle) TaggedRoutines::Run(*this, "puddle", std::move(routine));
}

Routine ZDEWaterFiller::YIncreasePuddle() {
    co_await Seconds(puddleIncreaseDelay);
    if (puddle && puddle->Scale().x < 0.05f) puddle->SetScale({0.05f, 0.5f, 1});
    while (puddle && puddle->Scale().x < puddleMaxScale) {
        puddle->SetScale(puddle->Scale() + Vec3{puddleSpeed, puddleSpeed, 0});
        co_await NextFrame();
    }
}

Routine ZDEWaterFiller::YDecreasePuddle() {
    co_await Seconds(10 * puddleIncreaseDelay);
    while (puddle && puddle->Scale().x > 0) {
        Vec3 smaller = puddle->Scale() - Vec3{puddleSpeed / 2, puddleSpeed / 2, 0};
        puddle->SetScale({std::max(0.f, smaller.x), smaller.y, smaller.z});
        co_await NextFrame();
    }
}

void ZDEWaterFiller::WaterButton::Describe(TypeBuilder<WaterButton>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEWaterFiller+WaterButton");
    type.Field("button", &WaterButton::button);
    type.Field("color", &WaterButton::color);
}
template struct Registered<ZDEWaterFiller::WaterButton>;

void ZDEWaterFiller::Describe(TypeBuilder<ZDEWaterFiller>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEWaterFiller");
    type.Base<ZDBehaviour>();
    type.Field("buttons", &ZDEWaterFiller::buttons);
    type.Field("anim", &ZDEWaterFiller::anim);
    type.Field("particle", &ZDEWaterFiller::particle);
    type.Field("socket", &ZDEWaterFiller::socket);
    type.Field("onSound", &ZDEWaterFiller::onSound);
    type.Field("offSound", &ZDEWaterFiller::offSound);
    type.Field("loopSound", &ZDEWaterFiller::loopSound);
    type.Field("emptyLoopSound", &ZDEWaterFiller::emptyLoopSound);
    type.Field("particleInstantiate", &ZDEWaterFiller::particleInstantiate);
    type.Field("disablePuddle", &ZDEWaterFiller::disablePuddle);
    type.Field("puddleR", &ZDEWaterFiller::puddleR);
    type.Field("puddleSpeed", &ZDEWaterFiller::puddleSpeed);
    type.Field("puddleIncreaseDelay", &ZDEWaterFiller::puddleIncreaseDelay);
    type.Field("puddleMaxScale", &ZDEWaterFiller::puddleMaxScale);
    type.Property("isPlaying", &ZDEWaterFiller::IsPlaying, &ZDEWaterFiller::ReadIsPlaying);
    type.Field("streamColor", &ZDEWaterFiller::streamColor);
    type.Event("OnStartFill", &ZDEWaterFiller::OnStartFill);
    type.Event("OnStopFill", &ZDEWaterFiller::OnStopFill);
    type.Event("OnStartParticle", &ZDEWaterFiller::OnStartParticle);
    type.Event("OnStopParticle", &ZDEWaterFiller::OnStopParticle);
    type.Method("StopFill", &ZDEWaterFiller::StopFill);
    type.Method("PlayParticle", &ZDEWaterFiller::PlayParticle);
    type.Method("StopParticle", &ZDEWaterFiller::StopParticle);
    type.Method("PauseParticle", &ZDEWaterFiller::StopParticle);
    type.Method("StopDecreasePuddle", &ZDEWaterFiller::StopDecreasePuddle);
    type.Method("StopIncreasePuddle", &ZDEWaterFiller::StopDecreasePuddle);
}
template struct Registered<ZDEWaterFiller>;
