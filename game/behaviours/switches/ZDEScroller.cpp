#include "game/behaviours/switches/ZDEScroller.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/kit/Blend.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"
#include "game/kit/Rest.h"
#include "game/kit/Sounds.h"

void ZDEScroller::Start() {
    Kit::RestNowAndBeforeSaves(this, &ZDEScroller::Rest);
    // A delayed start would be cut off by a save or by leaving the room, and the arrows would stay dead.
    if (slideTime == 0) slideTime = 0.1f;
    if (rightButton) rightButton->OnPointerDown.Add(this, &ZDEScroller::HandleRight);
    if (leftButton) leftButton->OnPointerDown.Add(this, &ZDEScroller::HandleLeft);
    activeSet = Kit::Limited(activeSet, Kit::Count(objects));
    current = Kit::At(objects, activeSet);
    for (const Ref<SceneObject>& object : objects) Kit::Show(object, object == current);
}

void ZDEScroller::OnDisabled() {
    ZDBehaviour::OnDisabled();
    Rest();
}

int ZDEScroller::LoopCheck(int index) const { return loop ? Kit::Wrapped(index, Kit::Count(objects)) : index; }

void ZDEScroller::HandleRight(Object*, Vec2) { Scroll(1, OnReachedRightEnd); }

void ZDEScroller::HandleLeft(Object*, Vec2) { Scroll(-1, OnReachedLeftEnd); }

void ZDEScroller::Scroll(int step, Delegate& reachedEnd) {
    if (disableInput || !current) return;
    nextSet = LoopCheck(activeSet + step);
    if (!Kit::Has(objects, nextSet)) {
        reachedEnd.Raise(this);
        return;
    }
    next = Kit::At(objects, nextSet);
    if (!next || next == current) return;  // a single object would slide out for good
    Kit::PlaySound(scrollSound, scrollVolume);
    shownAt = current->Place().WorldPosition();
    disableInput = true;
    StartRoutine(YSlide(static_cast<float>(step) * slideDistance));
    OnScroll.Raise(this);
}

Routine ZDEScroller::YSlide(float distance) {
    Kit::Show(next);
    for (float t : Kit::Blend(slideTime)) {
        if (current) current->Place().SetWorldPosition(shownAt + Vec3{-t * distance, 0, 0});
        if (next) next->Place().SetWorldPosition(shownAt + Vec3{(1 - t) * distance, 0, 0});
        co_await NextFrame();
    }
    Arrive();
}

void ZDEScroller::Arrive() {
    if (next) next->Place().SetWorldPosition(shownAt);
    Kit::Hide(current);
    current = next;
    next = nullptr;
    activeSet = nextSet;
    disableInput = false;
}

void ZDEScroller::Rest() {
    if (!disableInput) return;
    Kit::StopShow(*this);
    Arrive();
}

void ZDEScroller::Describe(TypeBuilder<ZDEScroller>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEScroller");
    type.Base<ZDBehaviour>();
    type.Event("OnReachedLeftEnd", &ZDEScroller::OnReachedLeftEnd);
    type.Event("OnReachedRightEnd", &ZDEScroller::OnReachedRightEnd);
    type.Event("OnScroll", &ZDEScroller::OnScroll);
    type.Field("rightButton", &ZDEScroller::rightButton);
    type.Field("leftButton", &ZDEScroller::leftButton);
    type.Field("slideDistance", &ZDEScroller::slideDistance);
    type.Field("slideTime", &ZDEScroller::slideTime);
    type.Field("objects", &ZDEScroller::objects);
    type.Field("dressChangeSound", &ZDEScroller::dressChangeSound);
    type.Field("loop", &ZDEScroller::loop);
    type.Field("activeSet", &ZDEScroller::activeSet);
    type.Field("scrollSound", &ZDEScroller::scrollSound);
    type.Field("scrollVolume", &ZDEScroller::scrollVolume);
}
template struct Registered<ZDEScroller>;
