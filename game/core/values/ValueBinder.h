#pragma once
#include <string>
#include "engine/core/Ref.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Component.h"
#include "game/core/values/ScriptableValue.h"

/// Shows a shared value on screen for as long as it is enabled.
template <class Asset, class T, class Target> class ValueBinder : public Component {
protected:
    Ref<Asset> _scriptableValue;  // saved
    Ref<Target> target;           // saved

    virtual void Show(const T& value) = 0;
    void OnEnabled() override;
    void OnDisabled() override;

    template <class B> static void DescribeBinder(TypeBuilder<B>& type, const char* name, const char* targetName);

private:
    void ValueChanged(IObservableValue<T>* value) { Show(value->Value()); }
};

template <class Target> using SpriteBinder = ValueBinder<ScriptableSpriteValue, Ref<Sprite>, Target>;

template <class Asset, class T, class Target> void ValueBinder<Asset, T, Target>::OnEnabled() {
    _scriptableValue->ValueChanged.Add(this, &ValueBinder::ValueChanged);
    Show(_scriptableValue->Value());
}
template <class Asset, class T, class Target> void ValueBinder<Asset, T, Target>::OnDisabled() {
    if (_scriptableValue) _scriptableValue->ValueChanged.Remove(this, &ValueBinder::ValueChanged);
}
template <class Asset, class T, class Target>
template <class B>
void ValueBinder<Asset, T, Target>::DescribeBinder(TypeBuilder<B>& type, const char* name, const char* targetName) {
    type.Name("Game", name);
    type.template Base<Component>();
    type.Field("_scriptableValue", &B::_scriptableValue);
    type.Field(targetName, &B::target);
}
