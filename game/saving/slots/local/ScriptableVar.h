#pragma once
#include <utility>
#include "engine/core/Event.h"
#include "engine/scene/Asset.h"
#include "game/core/Engine.h"

/// An asset by which scenes share one value of the running program. The value is never stored.
template <class T, class TSelf> class ScriptableVar : public Asset {
public:
    Event<TSelf*> ValueChanged;

    const T& Value() const { return _value; }
    void SetValue(T value) {
        if (value == _value) return;
        _value = std::move(value);
        ValueChanged.Raise(static_cast<TSelf*>(this));
    }

private:
    T _value{};
};
