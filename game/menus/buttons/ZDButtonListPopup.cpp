#include "game/menus/buttons/ZDButtonListPopup.h"
#include <algorithm>
#include <cmath>
#include "engine/audio/AudioClip.h"
#include "engine/core/Clock.h"
#include "engine/core/LentList.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/layout/LayoutElement.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/sound/ZDSoundManager.h"
#include "game/core/world/ZDGeneralGameManager.h"
#include "game/menus/buttons/ZDInterfaceButton.h"

namespace {
constexpr float SecondsUntilListCloses = 30;

bool IsEntryActive(const Ref<LayoutElement>& entry) { return entry && entry->Owner().IsActive(); }
}

void ZDButtonListPopup::Wake() {
    CleanElements();
    HideInstant();
    ZDCameraManager::Instance()->onRoomChanged.Add(this, &ZDButtonListPopup::RoomChanged);
    if (_button) _button->pointerClick.Add(this, &ZDButtonListPopup::Clicked);
    else Log::Error("Please assign _button " + Text(), this);
}

void ZDButtonListPopup::Start() { CleanElements(); }

void ZDButtonListPopup::OnEnabled() {
    if (!animating) return;
    if (isVisible) Show();
    else Hide();
}

void ZDButtonListPopup::RoomChanged(RoomInformations* room) {
    if (ZDGeneralGameManager::Instance()->IsStartRoom(room)) HideInstant();
}

void ZDButtonListPopup::CleanElements() {
    std::erase_if(elements, [](const Ref<LayoutElement>& entry) { return !entry; });
}

void ZDButtonListPopup::SetIsVisible(bool visible) {
    if (std::exchange(isVisible, visible) != visible) (visible ? onBecameVisible : onBecameInvisible).Raise();
}

void ZDButtonListPopup::Stop(RoutineHandle& animation) { StopRoutine(std::exchange(animation, {})); }

void ZDButtonListPopup::Clicked() {
    if (isVisible) Hide();
    else Show();
}

void ZDButtonListPopup::Show() {
    if (ignoreClick.Invoke()) return;
    if (std::ranges::any_of(mustBeClosed, [](const auto& other) { return other && other->isVisible; })) return;
    onShow.Raise();
    CallLater(&ZDButtonListPopup::Hide, SecondsUntilListCloses);
    Stop(hide);
    if (show || isVisible) return;
    ZDSoundManager::Instance()->Play(openClip);
    show = StartRoutine(YShowButtons());
}

void ZDButtonListPopup::Hide() {
    CancelCalls(&ZDButtonListPopup::Hide);
    Stop(show);
    if (!hide && isVisible) {
        ZDSoundManager::Instance()->Play(closeClip);
        if (Owner().IsActiveInHierarchy()) hide = StartRoutine(YHideButtons());
    }
    RecursiveHide(false);
}

void ZDButtonListPopup::HideInstant() {
    Stop(show);
    CancelCalls(&ZDButtonListPopup::Hide);
    if (isVisible || hide) {
        Stop(hide);
        animating = false;
        SetIsVisible(false);
        for (size_t i = 0; i < elements.size(); ++i) EaseEntry(i, 0, 1);
    }
    ShowHideButtons(false);
    RecursiveHide(true);
}

void ZDButtonListPopup::ChildPressed() {
    onChildPressed.Raise();
    CancelCalls(&ZDButtonListPopup::Hide);
    CallLater(&ZDButtonListPopup::Hide, SecondsUntilListCloses);
}

void ZDButtonListPopup::ShowHideButtons(bool active) {
    LentList<Ref<Graphic>> graphics;
    for (const Ref<LayoutElement>& entry : elements) {
        if (!entry) continue;
        entry->Owner().AllBelow(*graphics, Inactive::Include);
        for (const Ref<Graphic>& graphic : *graphics) graphic->SetEnabled(active);
    }
}

void ZDButtonListPopup::RecursiveHide(bool instant) {
    LentList<Ref<ZDButtonListPopup>> lists;
    Owner().AllBelow(*lists);
    for (const Ref<ZDButtonListPopup>& list : *lists) {
        if (!list || &list->Owner() == &Owner()) continue;
        if (instant) list->HideInstant();
        else list->Hide();
    }
}

// An index beside the list, as the neighbour of its first or last entry has, is passed over.
void ZDButtonListPopup::EaseEntry(size_t index, float size, float share) {
    if (index >= elements.size() || !elements[index]) return;
    LayoutElement& entry = *elements[index];
    share = std::clamp(share, 0.f, 1.f);
    entry.preferredWidth = std::lerp(entry.preferredWidth, size, share);
    entry.preferredHeight = std::lerp(entry.preferredHeight, size, share);
}

Routine ZDButtonListPopup::YShowButtons() {
    co_await EndOfFrame();
    animating = true;
    SetIsVisible(true);
    ShowHideButtons(true);
    auto size = static_cast<float>(buttonsMaxSize);
    for (size_t i = 0; i < elements.size(); ++i) {
        if (!IsEntryActive(elements[i])) {
            EaseEntry(i, size, 1);
            if (needExtraSetting) EaseEntry(i - 1, size, 1);  // no neighbour will bring it back from its overshoot
            continue;
        }
        ZDSoundManager::Instance()->Play(popSound, 0.6f);
        for (float p = 0; p <= 1;) {
            p += Clock::FrameTime * popSpeed * (2 * p + 1);
            EaseEntry(i, popMultiplier * size, p);
            if (needExtraSetting) {
                EaseEntry(i + 1, size, p / 5);
                EaseEntry(i - 1, size, p);
            }
            co_await NextFrame();
        }
        for (float p = 0; i + 1 == elements.size() && p < 1;) {
            p += Clock::FrameTime * popSpeed * (2 * p + 1);
            EaseEntry(i, size, p);
            co_await NextFrame();
        }
    }
    show = {};
    becomingVisible = animating = false;
}

Routine ZDButtonListPopup::YHideButtons() {
    co_await EndOfFrame();
    SetIsVisible(false);
    animating = true;
    for (size_t i = 0; i < elements.size(); ++i) {
        if (!IsEntryActive(elements[i])) {
            EaseEntry(i, 0, 1);
            continue;
        }
        if (elements[i]->preferredWidth != 0) ZDSoundManager::Instance()->Play(popSound, 0.3f);
        for (float p = 0; p < 1;) {
            p += Clock::FrameTime * popSpeed * (p + 1.2f);
            EaseEntry(i, 0, p);
            EaseEntry(i + 1, 0, p / 5);
            co_await NextFrame();
        }
    }
    ShowHideButtons(false);
    hide = {};
    animating = false;
}

void ZDButtonListPopup::Describe(TypeBuilder<ZDButtonListPopup>& type) {
    type.Name("Game", "Zandrel.Core.ZDButtonListPopup");
    type.Base<ZDBehaviour>();
    type.NeverSaved();
    type.Field("popSpeed", &ZDButtonListPopup::popSpeed);
    type.Field("buttonsMaxSize", &ZDButtonListPopup::buttonsMaxSize);
    type.Field("popMultiplier", &ZDButtonListPopup::popMultiplier);
    type.Field("popSound", &ZDButtonListPopup::popSound);
    type.Field("isVisible", &ZDButtonListPopup::isVisible);
    type.Field("animating", &ZDButtonListPopup::animating);
    type.Field("becomingVisible", &ZDButtonListPopup::becomingVisible);
    type.Field("openClip", &ZDButtonListPopup::openClip);
    type.Field("closeClip", &ZDButtonListPopup::closeClip);
    type.Field("needExtraSetting", &ZDButtonListPopup::needExtraSetting);
    type.Field("elements", &ZDButtonListPopup::elements);
    type.Field("_button", &ZDButtonListPopup::_button);
    type.Field("mustBeClosed", &ZDButtonListPopup::mustBeClosed);
    type.Event("onBecameVisible", &ZDButtonListPopup::onBecameVisible);
    type.Event("onBecameInvisible", &ZDButtonListPopup::onBecameInvisible);
    type.Event("onChildPressed", &ZDButtonListPopup::onChildPressed);
    type.Event("onShow", &ZDButtonListPopup::onShow);
    type.Method("Show", &ZDButtonListPopup::Show);
    type.Method("Hide", &ZDButtonListPopup::Hide);
    type.Method("HideInstant", &ZDButtonListPopup::HideInstant);
    type.Method("Clicked", &ZDButtonListPopup::Clicked);
    type.Method("ChildPressed", &ZDButtonListPopup::ChildPressed);
}
template struct Registered<ZDButtonListPopup>;
