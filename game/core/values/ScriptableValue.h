#pragma once
#include <concepts>
#include <string>
#include <utility>
#include "engine/core/TypeOf.h"
#include "game/core/values/IObservableValue.h"
#include "game/core/values/ScriptableValueBase.h"

/// A value that scenes share by naming the same asset, and that tells when it changes. It lasts for the
/// run of the app; only a ScriptableValueSaver keeps it longer.
template <class T> class ScriptableValue : public ScriptableValueBase, public IObservableValue<T> {
public:
    using IObservableValue<T>::ValueChanged;

    const T& Value() const override { return _value; }
    template <std::convertible_to<T> V> void SetValue(const V& value) { Assign(T(value)); }
    void Assign(T value) override {  // the same value again tells nobody
        T old = std::exchange(_value, std::move(value));
        if (IsSame(old, _value)) return;
        Changed();
        ValueChanged.Raise(this);
        SendChangedEvent();
    }
    const T& DefaultValue() const { return _defaultValue; }
    bool Equals(const ScriptableValue* other) const { return other && IsSame(other->_value, _value); }
    bool operator==(const ScriptableValue& other) const { return Equals(&other); }  // two `Ref` compare the assets

    void ForceNotifyValueChanged() override { ValueChanged.Raise(this); }  // does not save
    const Type& GetValueType() const override { return TypeOf<T>(); }
    engine::Value GetValue() const override { return _value; }
    void SetValue(const engine::Value& ob) override { SetValue(ob.To<T>()); }

protected:
    T _value{};                          // saved
    bool _setToDefaultOnEnable = false;  // saved
    T _defaultValue{};                   // saved

    template <class V> static void DescribeValue(TypeBuilder<V>& type, const char* name);
    virtual void Changed() {}
    void OnEnabled() override {
        if (_setToDefaultOnEnable) _value = _defaultValue;
    }

private:
    static bool IsSame(const T& a, const T& b) { return a == b || (a != a && b != b); }  // as NaN is NaN here
};

class ScriptableBoolValue : public ScriptableValue<bool> {
    static void Describe(TypeBuilder<ScriptableBoolValue>& type);
    friend TypeAccess;
};

class ScriptableIntValue : public ScriptableValue<int32_t> {
    static void Describe(TypeBuilder<ScriptableIntValue>& type);
    friend TypeAccess;
};

class ScriptableFloatValue : public ScriptableValue<float> {
    static void Describe(TypeBuilder<ScriptableFloatValue>& type);
    friend TypeAccess;
};

class ScriptableStringValue : public ScriptableValue<std::string> {
    static void Describe(TypeBuilder<ScriptableStringValue>& type);
    friend TypeAccess;
};

class ScriptableSpriteValue : public ScriptableValue<Ref<Sprite>> {
    static void Describe(TypeBuilder<ScriptableSpriteValue>& type);
    friend TypeAccess;
};
