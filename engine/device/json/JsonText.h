#pragma once
#include <string>
#include <string_view>
#include "engine/device/json/Json.h"

namespace engine::Json {

/// JSON as it was written, with comments allowed. Of equal names all are there. Throws `JsonError`.
JsonValue Parse(std::string_view text, size_t mostValues = MostValues);

struct Position {
    int line, column;
};
Position PositionOf(std::string_view text, int offset);

/// The last of equal names stays, everywhere in it.
void DropDoubles(JsonValue& value);

}
