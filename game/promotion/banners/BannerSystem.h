#pragma once
#include "engine/scene/SceneObject.h"
#include "game/promotion/banners/BannerSystemBase.h"

/// The system of one kind of banner.
template <class T> class BannerSystem : public BannerSystemBase {
public:
    Event<T*> Loaded;  // a listener may give the banner a parent; one without outlives scenes

    using BannerSystemBase::BannerSystemBase;

    Ref<T> Screen() const { return static_cast<T*>(_screen.Get()); }

protected:
    virtual void InstanceCreated(T&) {}

private:
    Ref<BaseBanner> FindBanner(const SceneObject& copy) const override { return copy.Below<T>(); }
    void Announce() override {
        InstanceCreated(*Screen());
        Loaded.Raise(Screen());
    }
};
