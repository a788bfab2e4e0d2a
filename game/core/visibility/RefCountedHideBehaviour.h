#pragma once
#include "engine/scene/Component.h"
#include "game/core/handles/RefCounter.h"

/// Keeps its object inactive while anybody holds a share.
class RefCountedHideBehaviour : public Component {
public:
    RefCounter::Handle GetHideHandle() { return _counter.GetHandle(); }
    void SetActive(RefCounter::Handle& handle, bool active);  // for callers that keep at most one share

protected:
    void Wake() override;
    void OnDestroyed() override;

private:
    RefCounter _counter;

    void CountChanged(RefCounter* counter, uint32_t count);

    static void Describe(TypeBuilder<RefCountedHideBehaviour>& type);
    friend TypeAccess;
};
