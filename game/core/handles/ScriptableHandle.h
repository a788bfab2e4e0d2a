#pragma once
#include "engine/scene/Asset.h"
#include "game/core/handles/RefCounter.h"

/// A counter that scenes share by naming the same asset.
class ScriptableHandle : public Asset {
public:
    RefCounter& Counter() { return _counter; }
    RefCounter::Handle GetHandle() { return _counter.GetHandle(); }

private:
    RefCounter _counter;

    static void Describe(TypeBuilder<ScriptableHandle>& type);
    friend TypeAccess;
};
