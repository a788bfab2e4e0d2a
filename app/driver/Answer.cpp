/*
 * Writes an object as its path and a `Value` by the type that it holds: nothing becomes null, a
 * double narrows to a float, the rest goes through `Plain`.
 */
#include "app/driver/Answer.h"

using namespace engine;

void Answer::Path(const Object* object) {
    if (object) Text(object->Path());
    else Null();
}

void Answer::Any(const Value& value) {
    std::visit(
        [this]<class T>(const T& content) {
            if constexpr (std::is_same_v<T, std::monostate>) Null();
            else if constexpr (std::is_same_v<T, double>) Float(static_cast<float>(content));
            else if constexpr (std::is_same_v<T, Ref<Object>>) Path(content);
            else Plain(content);
        },
        value.content);
}
