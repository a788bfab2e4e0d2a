#pragma once
#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// Tells the promotion's classes of the app's pauses. It outlives scenes.
class CrosspromoEvents : public Component {
public:
    Event<bool> ApplicationPause;

    static Ref<CrosspromoEvents> Instance();

    template <class L, class M> static void AddApplicationPauseListener(L* listener, void (M::*handler)(bool)) {
        Instance()->ApplicationPause.Add(listener, handler);
    }
    template <class L, class M> static void RemoveApplicationPauseListener(L* listener, void (M::*handler)(bool)) {
        if (instance) instance->ApplicationPause.Remove(listener, handler);
    }

protected:
    void OnPause(bool paused) override { ApplicationPause.SafeInvoke(paused); }

private:
    static inline Ref<CrosspromoEvents> instance;

    static void Describe(TypeBuilder<CrosspromoEvents>& type);
    friend TypeAccess;
};
