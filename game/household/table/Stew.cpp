#include "game/household/table/Stew.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Clock.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/household/drinks/ZDEBowl.h"
#include "game/household/table/ZDESoupLaddleSpawner.h"
#include "game/kit/Effects.h"
#include "game/kit/Sounds.h"

void Stew::Start() {
    if (!Fill(socket)) return;
    socket->OnReceivedObject.Add(this, &Stew::Cook);
    socket->OnDraggableHoldOverMe.Add(this, &Stew::FillBowl);
}

Color Stew::SoupColor() const {
    Ref<ZDESoupLaddleSpawner> pot = ZDESoupLaddleSpawner::Of(*socket);
    return pot ? pot->GetSoupColor() : soup;
}

bool Stew::TakeServing() {
    Ref<ZDESoupLaddleSpawner> pot = ZDESoupLaddleSpawner::Of(*socket);
    if (pot && pot->isEmpty()) return false;
    if (pot) pot->ScaleSoup();
    return true;
}

void Stew::Cook(Object*, ZDDraggableObject* food) {
    Kit::PlaySoundAt(*this, foodSound);
    Kit::TintEffects(Kit::SpawnEffect(splash, {food->WorldPositionX(), WorldPositionY()}), SoupColor());
    food->DestroyMe();
}

void Stew::FillBowl(Object*, ZDDraggableObject* thing, Vec2) {
    Ref<ZDEBowl> bowl = thing->Owner().Get<ZDEBowl>();
    if (!bowl || bowl->IsFilled()) return;
    if (bowl->IsEmpty()) {
        if (!TakeServing()) return;
        bowl->color = SoupColor();
        Kit::PlaySoundAt(*this, bowlSound);
    }
    bowl->Fill(Clock::FrameTime / SecondsToFill, SoupColor());
    thing->NoteWork();
}

void Stew::Describe(TypeBuilder<Stew>& type) {
    type.Name("Game", "Stew");
    type.Base<ZDBehaviour>();
    type.Field("soup", &Stew::soup);
    type.Field("foodSound", &Stew::foodSound);
    type.Field("bowlSound", &Stew::bowlSound);
    type.Field("splash", &Stew::splash);
}
template struct Registered<Stew>;
