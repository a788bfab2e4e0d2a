#pragma once
#include <string>
#include <string_view>
#include "engine/device/json/JsonValue.h"

/// The rest of a line for the driver, taken word by word. A word with blanks stands in quotation marks.
class Words {
public:
    explicit Words(std::string_view line) : rest(line) { SkipBlanks(); }

    bool IsEmpty() const { return rest.empty(); }
    std::string Next(const char* what);  // throws "missing: ..." at the end
    float NextNumber(const char* what);
    bool TakeIf(std::string_view word);  // the next one is this
    std::string Rest();
    engine::JsonValue RestAsJson(const char* what);

private:
    void SkipBlanks();
    void Require(const char* what) const;

    std::string_view rest;
};
