#include "engine/device/json/JsonText.h"
#include <algorithm>
#include <charconv>
#include <nlohmann/json.hpp>
#include <unordered_set>
#include "engine/device/json/JsonError.h"

namespace engine {

namespace {
constexpr size_t MostLevels = 64;  // our own recursion walks what we read

/// Reads the text for the parser and notes how far it came, which the parser itself only tells about errors.
struct NotingReader {
    using iterator_category = std::input_iterator_tag;
    using value_type = char;
    using difference_type = ptrdiff_t;
    using pointer = const char*;
    using reference = const char&;

    const char* at;
    const char** latest;

    reference operator*() const { return *at; }
    NotingReader& operator++() {
        *latest = ++at;
        return *this;
    }
    bool operator==(const NotingReader& other) const { return at == other.at; }
    bool operator!=(const NotingReader& other) const { return at != other.at; }
};

/// Builds the tree from what the parser reports.
class TreeBuilder {
public:
    JsonValue root;

    TreeBuilder(std::string_view text, const char* const& latest, size_t mostValues)
        : text(text), latest(latest), mostValues(mostValues) {}

    bool null() { return Add({}); }
    bool boolean(bool value) { return Add(value); }
    bool number_integer(int64_t value) { return Add(value); }
    bool number_unsigned(uint64_t value) {
        if (value > INT64_MAX) return Add(value);
        return Add(static_cast<int64_t>(value));
    }
    bool number_float(double, const std::string& digits) {
        double value = 0;  // the parser's own depends on the locale
        std::from_chars(digits.data(), digits.data() + digits.size(), value);
        return Add(value);
    }
    bool string(std::string& value) { return Add(std::move(value)); }
    bool binary(std::vector<uint8_t>&) { return false; }
    bool start_array(size_t) { return Open(JsonValue::List()); }
    bool start_object(size_t) { return Open(JsonValue::Map()); }
    bool end_array() {
        open.pop_back();
        return true;
    }
    bool end_object() {
        open.pop_back();
        return true;
    }
    bool key(std::string& value) {
        name = std::move(value);
        return true;
    }

    bool parse_error(size_t offset, const std::string&, const nlohmann::json::exception& error) {
        std::string reason = error.what();  // "[json.exception...] parse error at line 1, column 2: reason"
        size_t start = reason.find(": ");
        Fail(start == reason.npos ? reason : reason.substr(start + 2), static_cast<int>(offset) - 1);
    }

private:
    std::string_view text;
    const char* const& latest;
    size_t mostValues, values = 0;
    std::vector<JsonValue*> open;  // each is the last one in the one before, so none moves
    std::string name;

    int Offset() const { return static_cast<int>(latest - text.data()) - 1; }

    [[noreturn]] void Fail(const std::string& reason, int offset) const {
        auto [line, column] = Json::PositionOf(text, offset);
        throw JsonError(reason, line, column);
    }

    JsonValue& Place() {
        if (++values > mostValues) Fail("more than " + std::to_string(mostValues) + " values", Offset());
        if (open.empty()) return root;
        if (auto* list = std::get_if<JsonValue::List>(&open.back()->content)) return list->emplace_back();
        auto& [key, value] = std::get<JsonValue::Map>(open.back()->content).emplace_back();
        key = std::move(name);
        return value;
    }
    bool Add(decltype(JsonValue::content) content) {
        JsonValue& value = Place();
        value.content = std::move(content);
        value.offset = Offset();
        return true;
    }
    bool Open(decltype(JsonValue::content) content) {
        if (open.size() == MostLevels) Fail("more than 64 levels", Offset());
        JsonValue& value = Place();
        value.content = std::move(content);
        value.offset = Offset();
        open.push_back(&value);
        return true;
    }
};
}

JsonValue Json::Parse(std::string_view text, size_t mostValues) {
    const char* latest = text.data();
    TreeBuilder builder(text, latest, mostValues);
    NotingReader begin{text.data(), &latest}, end{text.data() + text.size(), &latest};
    nlohmann::json::sax_parse(begin, end, &builder, nlohmann::json::input_format_t::json,
                              /*strict=*/true, /*ignore_comments=*/true);
    return std::move(builder.root);
}

Json::Position Json::PositionOf(std::string_view text, int offset) {
    std::string_view before = text.substr(0, std::clamp<ptrdiff_t>(offset, 0, static_cast<ptrdiff_t>(text.size())));
    int line = 1 + static_cast<int>(std::count(before.begin(), before.end(), '\n'));
    size_t lineStart = before.rfind('\n') + 1;  // npos + 1 is 0
    return {line, static_cast<int>(before.size() - lineStart) + 1};
}

void Json::DropDoubles(JsonValue& value) {
    if (auto* list = std::get_if<JsonValue::List>(&value.content)) {
        for (JsonValue& element : *list) DropDoubles(element);
    } else if (auto* map = std::get_if<JsonValue::Map>(&value.content)) {
        std::unordered_set<std::string> seen;
        auto last =
            std::remove_if(map->rbegin(), map->rend(), [&](auto& member) { return !seen.insert(member.first).second; });
        map->erase(map->begin(), last.base());
        for (auto& member : *map) DropDoubles(member.second);
    }
}

const JsonValue* JsonValue::Find(std::string_view name) const {
    auto* map = std::get_if<Map>(&content);
    if (!map) return nullptr;
    auto member = std::find_if(map->rbegin(), map->rend(), [&](auto& member) { return member.first == name; });
    return member != map->rend() ? &member->second : nullptr;
}

}
