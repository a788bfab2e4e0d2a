#include "game/core/values/ScriptableValue.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"

// The value types differ only in their name.
template <class T> template <class V> void ScriptableValue<T>::DescribeValue(TypeBuilder<V>& type, const char* name) {
    type.Name("Game", std::string("Framework.Utility.") + name);
    type.template Base<ScriptableValueBase>();
    type.Field("_value", &V::_value);
    type.Field("_setToDefaultOnEnable", &V::_setToDefaultOnEnable);
    type.Field("_defaultValue", &V::_defaultValue);
    type.Method("SetValue", &ScriptableValue::Assign);
}

void ScriptableBoolValue::Describe(TypeBuilder<ScriptableBoolValue>& type) {
    DescribeValue(type, "ScriptableBoolValue");
}
template struct Registered<ScriptableBoolValue>;
void ScriptableIntValue::Describe(TypeBuilder<ScriptableIntValue>& type) { DescribeValue(type, "ScriptableIntValue"); }
template struct Registered<ScriptableIntValue>;
void ScriptableFloatValue::Describe(TypeBuilder<ScriptableFloatValue>& type) {
    DescribeValue(type, "ScriptableFloatValue");
}
template struct Registered<ScriptableFloatValue>;
void ScriptableStringValue::Describe(TypeBuilder<ScriptableStringValue>& type) {
    DescribeValue(type, "ScriptableStringValue");
}
template struct Registered<ScriptableStringValue>;
void ScriptableSpriteValue::Describe(TypeBuilder<ScriptableSpriteValue>& type) {
    DescribeValue(type, "ScriptableSpriteValue");
}
template struct Registered<ScriptableSpriteValue>;
