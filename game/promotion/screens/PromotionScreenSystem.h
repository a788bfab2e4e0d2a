#pragma once
#include "engine/scene/SceneObject.h"
#include "game/promotion/screens/ScreenSystemBase.h"

/// The system of one kind of screen: a component that is an `ICrossPromoScreen`.
template <class T> class PromotionScreenSystem : public ScreenSystemBase {
public:
    Event<T*> Loaded;  // before the screen's `Show`

    using ScreenSystemBase::ScreenSystemBase;

protected:
    virtual void InstanceCreated(T&) {}

private:
    Ref<Component> Present(SceneObject& copy) override {
        Ref<T> screen = copy.Below<T>();
        if (!screen) return nullptr;
        screen->UseServices(*this);
        InstanceCreated(*screen);
        Loaded.Raise(screen);
        screen->Show();
        return screen;
    }
};
