#pragma once
#include "engine/scene/Component.h"
#include "game/core/handles/RefCounter.h"
#include "game/core/visibility/IVisibilityController.h"

/// Decides from shares whether something shows: one hide share beats all show shares.
class RefCountedVisibilityControl : public Component {
public:
    RefCounter& HideCounter() { return _hideCounter; }
    RefCounter& ShowCounter() { return _showCounter; }
    RefCounter::Handle GetHideHandle() { return _hideCounter.GetHandle(); }
    RefCounter::Handle GetShowHandle() { return _showCounter.GetHandle(); }
    bool IsVisible() const;
    Ref<IVisibilityController> UsedController() const;

protected:
    void Wake() override;
    void Start() override;
    void OnDestroyed() override;

private:
    RefCounter _hideCounter, _showCounter;
    bool _visibleByDefault = false;           // saved; stands in for a missing show share
    Ref<SceneObject> _controllerSceneObject;  // saved; none: this object
    Ref<IVisibilityController> _controller;

    void CountChanged(RefCounter* counter, uint32_t count);

    static void Describe(TypeBuilder<RefCountedVisibilityControl>& type);
    friend TypeAccess;
};
