#pragma once
#include <vector>
#include "engine/scene/RoutineHandle.h"
#include "game/core/objects/ZDBehaviour.h"
#include "game/core/utilities/ObjectInterogation.h"

class ZDInterfaceButton;
struct RoomInformations;

/// A row of buttons that pop open one after the other. It closes by itself half a minute after its last use.
class ZDButtonListPopup : public ZDBehaviour {
public:
    float popSpeed = 5;
    int buttonsMaxSize = 100;
    float popMultiplier = 1.4f;  // an entry overshoots by so much
    Ref<AudioClip> popSound;
    Event<> onBecameVisible, onBecameInvisible;
    Event<> onChildPressed, onShow;
    bool becomingVisible = false;
    Ref<AudioClip> openClip, closeClip;
    bool needExtraSetting = false;  // without it only the last entry comes back from its overshoot
    ObjectInterogation<> ignoreClick;
    std::vector<Ref<LayoutElement>> elements;
    std::vector<Ref<ZDButtonListPopup>> mustBeClosed;  // or this one does not open

    bool IsVisible() const { return isVisible; }
    void SetIsVisible(bool visible);
    bool Animating() const { return animating; }

    void Show();
    void Hide();
    void HideInstant();
    void Clicked();
    void ChildPressed();  // called by the entries
    void CleanElements();
    void ShowHideButtons(bool active);
    void RecursiveHide(bool instant);  // the lists inside this one

protected:
    void Wake() override;
    void Start() override;
    void OnEnabled() override;

private:
    bool isVisible = false, animating = false;
    Ref<ZDInterfaceButton> _button;  // toggles the list
    RoutineHandle show, hide;

    void RoomChanged(RoomInformations* room);
    void Stop(RoutineHandle& animation);
    void EaseEntry(size_t index, float size, float share);
    Routine YShowButtons();
    Routine YHideButtons();

    static void Describe(TypeBuilder<ZDButtonListPopup>& type);
    friend TypeAccess;
};
