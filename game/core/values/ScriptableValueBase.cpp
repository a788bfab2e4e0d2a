#include "game/core/values/ScriptableValueBase.h"
#include <charconv>
#include <cmath>
#include <limits>
#include <stdexcept>
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"

namespace {
double NumberIn(const std::string& text) {
    double number = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || end != text.data() + text.size())
        throw std::invalid_argument("no number: \"" + text + "\"");
    return number;
}

std::string TextOf(double number) {
    char text[32];
    return {text, std::to_chars(text, text + sizeof text, number).ptr};
}

// Rounds to the nearest whole number, to the even one between two.
double WholeNumber(double number) {
    double whole = std::nearbyint(number);
    if (!(whole >= std::numeric_limits<int32_t>::min() && whole <= std::numeric_limits<int32_t>::max()))
        throw std::out_of_range("does not fit: " + TextOf(number));
    return whole;
}
}

bool ScriptableValueBase::TrySetValue(const engine::Value& ob) {
    const Type& type = GetValueType();
    bool wantsText = &type == &TypeOf<std::string>(), wantsBool = &type == &TypeOf<bool>();
    if (ob.IsNothing()) {
        if (wantsText) {
            SetValue(std::string());
            return true;
        }
        if (&type == &TypeOf<Ref<Sprite>>()) {
            SetValue(Ref<Object>());
            return true;
        }
        return false;
    }
    const bool* truth = std::get_if<bool>(&ob.content);
    const double* number = std::get_if<double>(&ob.content);
    const std::string* text = std::get_if<std::string>(&ob.content);

    if (!truth && !number && !text) {
        if (&type != &TypeOf<Ref<Sprite>>() || !ob.Fits<Ref<Sprite>>()) return false;
        SetValue(ob);
        return true;
    }
    if (&type == &TypeOf<Ref<Sprite>>()) return false;
    if (wantsText) {
        SetValue(text ? *text : number ? TextOf(*number) : std::string(*truth ? "True" : "False"));
    } else if (wantsBool && text) {
        if (*text != "True" && *text != "False" && *text != "true" && *text != "false")
            throw std::invalid_argument("neither true nor false: \"" + *text + "\"");
        SetValue(engine::Value((*text)[0] == 'T' || (*text)[0] == 't'));
    } else {
        double value = truth ? *truth : number ? *number : NumberIn(*text);
        if (wantsBool) SetValue(engine::Value(value != 0));
        else SetValue(engine::Value(&type == &TypeOf<int32_t>() ? WholeNumber(value) : value));
    }
    return true;
}

void ScriptableValueBase::Describe(TypeBuilder<ScriptableValueBase>& type) {
    type.Name("Game", "Framework.Utility.ScriptableValueBase");
    type.Base<Asset>();
}
template struct Registered<ScriptableValueBase>;
