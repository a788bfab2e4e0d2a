#pragma once
#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "engine/ui/PointerEvent.h"
#include "game/core/Engine.h"

/// A button that tells of press, release and click, and knows which finger it was.
class ZDInterfaceButton : public Component, public IPointerDown, public IPointerUp, public IPointerClick {
public:
    Ref<AudioClip> pressSound;  // comes with the click
    Event<> pointerDown, pointerUp, pointerClick;

    int PointerId() const { return pointerId; }  // of the latest event

    void PointerDown(const PointerEvent& event) override;
    void PointerUp(const PointerEvent& event) override;
    void PointerClick(const PointerEvent& event) override;
    bool OpensSomething() const override { return pointerClick.HasListeners(); }

private:
    int pointerId = -1;

    static void Describe(TypeBuilder<ZDInterfaceButton>& type);
    friend TypeAccess;
};
