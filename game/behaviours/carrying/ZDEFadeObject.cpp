#include "game/behaviours/carrying/ZDEFadeObject.h"
#include <algorithm>
#include <utility>
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDSprites.h"
#include "game/kit/Colors.h"
#include "game/kit/Holders.h"
#include "game/kit/Objects.h"

// Also for a fade that code starts before this component has started.
bool ZDEFadeObject::Bind() {
    if (!draggable && !Fill(draggable)) return false;
    draggable->OnDestroyEvent.AddOnce(this, &ZDEFadeObject::Draggable_OnDestroyEvent);
    sprites = draggable->Sprites();
    return true;
}

void ZDEFadeObject::Start() {
    bool wasSavedFading = isFading && !sprites;
    if (!Bind()) return SetEnabled(false);
    if (wasSavedFading) BeginAgain();
    else if (fadeOnStart) StartFade();
}

void ZDEFadeObject::OnDisabled() { wasCutOff = isFading && !Owner().IsActiveInHierarchy(); }

void ZDEFadeObject::OnEnabled() {
    if (std::exchange(wasCutOff, false) && isFading) BeginAgain();
}

void ZDEFadeObject::BeginAgain() {
    StopFade();
    if (!ObeySocket(Kit::SocketOf(*this))) StartFade();
}

void ZDEFadeObject::StartFade() {
    if (IsAlive() && Owner().IsActiveInHierarchy()) StartRoutine(Fade(-1, -1, false));
}

void ZDEFadeObject::StopFade() {
    StopRoutines();
    locks.clear();
    if (std::exchange(hasStoppedBody, false) && draggable && !draggable->isMoving)
        draggable->Physics()->SetSimulated(true);
    if (std::exchange(isFading, false) && sprites) sprites->ResetColors();
}

Routine ZDEFadeObject::Fade(float delay, float duration, bool disableColliders, bool inSocket) {
    if (isFading || !Bind()) co_return;
    isFading = true;
    if (delay < 0) delay = fadeDelayTime;
    auto isTaken = [&] {
        return draggable->IsPressed() || (inSocket ? draggable->isMoving : draggable->IsWithSomebody());
    };
    double since = Clock::Now();
    do {
        co_await NextFrame();
        if (isTaken()) since = Clock::Now();
    } while (isTaken() || !Clock::Reached(since + delay));

    if (duration < 0) duration = fadeTime;
    hasStoppedBody = disableOnFade;
    if (disableOnFade) draggable->Physics()->SetSimulated(false);
    if (disableColliders)
        Kit::EachBelow<Collider>(&draggable->Owner(), Inactive::Skip,
                                 [&](Collider& collider) { locks.push_back(collider.Lock()); });
    for (double end = Clock::Now() + duration; duration > 0 && !Clock::Reached(end);) {
        if (isTaken()) co_return BeginAgain();
        if (Ref<SpriteRenderer> main = sprites ? sprites->MainSprite() : nullptr)
            sprites->TintColors(Kit::WithAlpha(main->color, static_cast<float>(end - Clock::Now()) / duration));
        co_await NextFrame();
    }
    TotallyFade();
}

void ZDEFadeObject::TotallyFade() {
    StopFade();
    if (draggable) draggable->DestroyMe();
    if (sprites) sprites->ResetColors();
}

void ZDEFadeObject::Draggable_OnDestroyEvent(Object*) {
    StopFade();
    Kit::EachBelow<SpriteRenderer>(&draggable->Owner(), Inactive::Include, [](SpriteRenderer& renderer) {
        renderer.color.a = 1;
        renderer.SetEnabled(true);
    });
}

void ZDEFadeObject::OnPointerDown(Object*, Vec2) {
    bool fades = fadeOnClick || (isFading && !stopOnClick);
    StopFade();
    if (fades) StartFade();
    if (sprites) sprites->ResetColors();
}

void ZDEFadeObject::OnPointerUp(Object*, Vec2) {
    if (!hasSocket && fadeOnClick && fadeOnStart) StartFade();
}

void ZDEFadeObject::OnOverSocketRecieve(Object*, ZDSocket* socket) { ObeySocket(socket); }

bool ZDEFadeObject::ObeySocket(const ZDSocket* socket) {
    if (!socket || !Owner().IsActiveInHierarchy()) return false;
    auto entry = std::ranges::find(inSocketFade, socket->socketTag, &mySockets::tag);
    if (entry == inSocketFade.end()) return false;
    hasSocket = true;
    StopFade();
    if (!entry->noFade) StartRoutine(Fade(entry->fadeDelayTime, entry->fadeTime, entry->disableColliders, true));
    return true;
}

void ZDEFadeObject::OnRemovedFromSocket(Object*, ZDSocket*) {
    if (fadeOnStart && !fadeOnClick) StartFade();
}

void ZDEFadeObject::mySockets::Describe(TypeBuilder<ZDEFadeObject::mySockets>& type) {
    using Self = ZDEFadeObject::mySockets;
    type.Name("Game", "Zandrel.Extensions.ZDEFadeObject+mySockets");
    type.Field("tag", &Self::tag);
    type.Field("fadeDelayTime", &Self::fadeDelayTime);
    type.Field("fadeTime", &Self::fadeTime);
    type.Field("noFade", &Self::noFade);
    type.Field("disableColliders", &Self::disableColliders);
}
template struct Registered<ZDEFadeObject::mySockets>;

void ZDEFadeObject::Describe(TypeBuilder<ZDEFadeObject>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEFadeObject");
    type.Base<ZDInteractive>();
    type.Field("draggable", &ZDEFadeObject::draggable);
    type.Field("fadeDelayTime", &ZDEFadeObject::fadeDelayTime);
    type.Field("fadeTime", &ZDEFadeObject::fadeTime);
    type.Field("fadeOnStart", &ZDEFadeObject::fadeOnStart);
    type.Field("fadeOnClick", &ZDEFadeObject::fadeOnClick);
    type.Field("stopOnClick", &ZDEFadeObject::stopOnClick);
    type.Field("disableOnFade", &ZDEFadeObject::disableOnFade);
    type.Field("inSocketFade", &ZDEFadeObject::inSocketFade);
    type.Field("hasSocket", &ZDEFadeObject::hasSocket);
    type.Field("isFading", &ZDEFadeObject::isFading);
    type.Method("StartFade", &ZDEFadeObject::StartFade);
    type.Method("StopFade", &ZDEFadeObject::StopFade);
    type.Method("TotallyFade", &ZDEFadeObject::TotallyFade);
}
template struct Registered<ZDEFadeObject>;
