#include "engine/animation/FieldPath.h"
#include <algorithm>
#include "engine/content/ContentBuilder.h"
#include "engine/core/Log.h"
#include "engine/core/Type.h"
#include "engine/device/json/JsonReader.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

namespace engine {

namespace {

/// The number of a letter among those of a vector or colour; -1 when it is none.
int AxisOf(Kind kind, std::string_view letter) {
    const std::string_view letters = kind == Kind::Vec2    ? "xy"
                                     : kind == Kind::Vec3  ? "xyz"
                                     : kind == Kind::Color ? "rgba"
                                                           : "";
    return letter.size() == 1 && letters.find(letter) != letters.npos ? static_cast<int>(letters.find(letter)) : -1;
}

/// `use(float&)` with one number of a vector or colour.
template <class F> void WithAxis(Value& value, int axis, F use) {
    std::visit(
        [&](auto& whole) {
            using T = std::remove_reference_t<decltype(whole)>;
            if constexpr (std::is_same_v<T, Vec2>) use(axis == 0 ? whole.x : whole.y);
            if constexpr (std::is_same_v<T, Vec3>) use(axis == 0 ? whole.x : axis == 1 ? whole.y : whole.z);
            if constexpr (std::is_same_v<T, Color>)
                use(axis == 0 ? whole.r : axis == 1 ? whole.g : axis == 2 ? whole.b : whole.a);
        },
        value.content);
}

}

FieldPath::FieldPath(const JsonValue& where, std::string_view text) {
    std::string_view rest = text;
    if (const size_t colon = text.rfind(':'); colon != text.npos) {
        object = text.substr(0, colon);
        rest = text.substr(colon + 1);
    }
    auto fail = [&] { throw JsonReader::Misfit(where, "there is no field " + std::string(text)); };

    const size_t dot = rest.find('.');
    const std::string_view first = rest.substr(0, dot);
    static constexpr std::string_view names[] = {"", "position", "rotation", "scale", "active"};
    if (const auto name = std::ranges::find(names, first); !first.empty() && name != std::end(names)) {
        own = static_cast<Own>(name - names);
        if (dot == rest.npos) return;
        axis = AxisOf(WholeStoredAs().kind, rest.substr(dot + 1));
        if (axis < 0) fail();
        return;
    }

    auto resolve = [&](std::string_view path) {
        const size_t last = path.rfind('.');
        if (last == path.npos) return false;
        type = &TypeNamed(where, path.substr(0, last));
        field = type->Field(path.substr(last + 1));
        return field != nullptr;
    };
    const size_t last = rest.rfind('.');
    if (last == rest.npos) fail();
    const std::string_view letter = rest.substr(last + 1);
    if (letter.size() == 1 && rest.rfind('.', last - 1) != rest.npos) {
        if (!resolve(rest.substr(0, last))) fail();
        axis = AxisOf(field->storage->kind, letter);
        if (axis < 0) fail();
    } else if (!resolve(rest)) {
        fail();
    }
}

const Storage& FieldPath::WholeStoredAs() const {
    return own == Own::None ? *field->storage : own == Own::Active ? StorageOf<bool>() : StorageOf<Vec3>();
}

const Storage& FieldPath::StoredAs() const { return axis >= 0 ? StorageOf<float>() : WholeStoredAs(); }

void FieldPath::Bind(SceneObject* target) { owner = target && own == Own::None ? PartOf(*target, *type) : target; }

Value FieldPath::GetWhole() const {
    if (!owner) return {};
    if (own == Own::None) return field->Get(*owner);
    const auto& target = static_cast<SceneObject&>(*owner);
    switch (own) {
    case Own::Position: return target.Place().Position();
    case Own::Rotation: return target.Place().Angles();
    case Own::Scale: return target.Place().Scale();
    default: return target.IsActive();
    }
}

Value FieldPath::Get() const {
    Value value = GetWhole();
    if (axis < 0 || value.IsNothing()) return value;
    float number = 0;
    WithAxis(value, axis, [&](float& part) { number = part; });
    return number;
}

void FieldPath::Set(const Value& value) const {
    if (!owner) return;
    Value whole = value;
    if (axis >= 0) {
        whole = GetWhole();
        WithAxis(whole, axis, [&](float& part) { part = value.To<float>(); });
    }
    if (own == Own::None) return field->Set(*owner, whole);
    auto& target = static_cast<SceneObject&>(*owner);
    switch (own) {
    case Own::Position: return target.Place().SetPosition(whole.To<Vec3>());
    case Own::Rotation: return target.Place().SetAngles(whole.To<Vec3>());
    case Own::Scale: return target.Place().SetScale(whole.To<Vec3>());
    default: return target.SetActive(whole.To<bool>());
    }
}

}
