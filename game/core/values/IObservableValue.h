#pragma once
#include "engine/core/Event.h"
#include "game/core/Engine.h"

template <class T> struct IObservableValue;
template <class T> using ObservableValueChangedDelegate = Event<IObservableValue<T>*>;

/// A value that tells when it changes. Handlers read the new one from whoever tells them.
template <class T> struct IObservableValue {
    ObservableValueChangedDelegate<T> ValueChanged;

    virtual const T& Value() const = 0;
    virtual void Assign(T value) = 0;

protected:
    ~IObservableValue() = default;
};
