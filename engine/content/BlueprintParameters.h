#pragma once
#include <string>
#include <string_view>
#include "engine/device/json/JsonValue.h"

namespace engine {

class ContentFile;

/// The values of a blueprint's `parameters` in one use of it.
class BlueprintParameters {
public:
    /// Takes those out of `arguments` that the blueprint declares; the others have their defaults.
    BlueprintParameters(const ContentFile& blueprint, JsonValue::Map& arguments);

    /// A copy with the values in place of "$name" and "$(formula)", and without the list elements whose "if" is
    /// false, null or empty. A text that cannot be worked out is reported and becomes null.
    JsonValue Expand(const JsonValue& value) const;

private:
    const ContentFile& blueprint;
    JsonValue values{JsonValue::Map()};

    JsonValue ExpandText(const JsonValue& value) const;
    JsonValue TakePlaceholder(std::string_view& text, const JsonValue& in) const;
    const JsonValue& ValueOf(std::string_view name) const;
};

}
