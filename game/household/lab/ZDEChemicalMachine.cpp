#include "game/household/lab/ZDEChemicalMachine.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/household/drinks/ZDEFlask.h"
#include "game/household/drinks/ZDEWaterSpriteController.h"
#include "game/kit/Blend.h"
#include "game/kit/Colors.h"
#include "game/kit/Effects.h"
#include "game/kit/Maths.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

namespace {
constexpr float RecolourSeconds = 0.3f, FillSeconds = 3;
constexpr float CountsAsFull = 0.93f;

Color32 MixInBytes(Color32 from, Color32 to, float t) {
    auto mix = [t](float a, float b) { return static_cast<uint8_t>(Kit::Mix(a, b, t)); };
    return {mix(from.r, to.r), mix(from.g, to.g), mix(from.b, to.b), mix(from.a, to.a)};
}

// On a stand the flask shall smoke in the colour that it shows.
void ColourLiquid(ZDEWaterSpriteController& liquid, Color32 colour) {
    liquid.SetColor(colour);
    if (Ref<ZDEFlask> flask = liquid.Owner().Above<ZDEFlask>()) flask->particleColour = colour;
}
}

void ZDEChemicalMachine::Start() {
    potSocket->OnReceivedObject.Add(this, &ZDEChemicalMachine::PotReceived);
    flaskSocket->OnReceivedObject.Add(this, &ZDEChemicalMachine::FlaskReceived);
    flaskSocket->OnRemovedObject.Add(this, &ZDEChemicalMachine::FlaskRemoved);
    FillFromCildren(particle);
    TintDrops();
    Kit::Tint(&liquidParent->Owner(), colour);
    // A flask that was left under the spout has filled up in the meantime.
    if (auto liquid = flaskSocket->Owner().Below<ZDEWaterSpriteController>()) {
        ColourLiquid(*liquid, colour);
        liquid->fill = 1;
    }
}

Ref<ZDEWaterSpriteController> ZDEChemicalMachine::FlaskWithRoom() const {
    Ref<ZDEWaterSpriteController> liquid = flaskSocket->Owner().Below<ZDEWaterSpriteController>();
    return liquid && liquid->fill < CountsAsFull ? liquid : nullptr;
}

void ZDEChemicalMachine::PotReceived(Object*, ZDDraggableObject* pot) {
    if (Ref<SpriteRenderer> paint = pot->Owner().Below<SpriteRenderer>()) colour = Color32(paint->color);
    StopRoutine(colorTransTubeCor);
    colorTransTubeCor = StartRoutine(ColorTransitionTube(liquidParent, colour));
    TintDrops();
    Ref<ZDEWaterSpriteController> liquid = FlaskWithRoom();
    if (!liquid) return Kit::StopEffect(particle);
    StopRoutine(colorTransCor);
    colorTransCor = StartRoutine(ColorTransition(liquid, colour));
}

// The tube's change of colour is left to run: stopped, it would stay between two colours.
void ZDEChemicalMachine::FlaskReceived(Object*, ZDDraggableObject*) {
    StopDripping();
    Ref<ZDEWaterSpriteController> liquid = FlaskWithRoom();
    if (!liquid) return;
    colorTransCor = StartRoutine(ColorTransition(liquid, colour));
    matIncrCor = StartRoutine(MaterialIncr(liquid));
    Kit::PlayEffect(particle);
}

void ZDEChemicalMachine::FlaskRemoved(Object*, ZDDraggableObject*) { StopDripping(); }

void ZDEChemicalMachine::StopDripping() {
    StopRoutine(colorTransCor);
    StopRoutine(matIncrCor);
    Kit::StopEffect(particle);
    ac.Stop();
}

void ZDEChemicalMachine::TintDrops() {
    if (particle) Kit::TintEffects(&particle->Owner(), colour);
}

Routine ZDEChemicalMachine::ColorTransition(Ref<ZDEWaterSpriteController> liquid, Color32 end) {
    Color32 start(liquid->color());
    for (float t : Kit::Blend(RecolourSeconds)) {
        if (liquid) ColourLiquid(*liquid, MixInBytes(start, end, t));
        co_await NextFrame();
    }
}

Routine ZDEChemicalMachine::ColorTransitionTube(Ref<Transform> tube, Color32 end) {
    Ref<SpriteRenderer> first = tube->Owner().Below<SpriteRenderer>();
    if (!first) co_return;
    Color32 start(first->color);
    for (float t : Kit::Blend(RecolourSeconds)) {
        Kit::Tint(&tube->Owner(), MixInBytes(start, end, t));
        co_await NextFrame();
    }
}

Routine ZDEChemicalMachine::MaterialIncr(Ref<ZDEWaterSpriteController> liquid) {
    ac.Play(*this, drippingSound);
    float start = liquid->fill;
    for (float t : Kit::Blend(FillSeconds)) {
        if (liquid) liquid->fill = Kit::Mix(start, 1.f, t);
        co_await NextFrame();
    }
    Kit::StopEffect(particle);
    ac.Stop();
}

void ZDEChemicalMachine::Describe(TypeBuilder<ZDEChemicalMachine>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEChemicalMachine");
    type.Base<ZDBehaviour>();
    type.Field("potSocket", &ZDEChemicalMachine::potSocket);
    type.Field("flaskSocket", &ZDEChemicalMachine::flaskSocket);
    type.Field("drippingSound", &ZDEChemicalMachine::drippingSound);
    type.Field("liquidParent", &ZDEChemicalMachine::liquidParent);
    type.Field("colour", &ZDEChemicalMachine::colour);
}
template struct Registered<ZDEChemicalMachine>;
