#include "app/driver/Words.h"
#include <charconv>
#include <stdexcept>
#include "engine/device/json/Json.h"

void Words::SkipBlanks() {
    size_t first = rest.find_first_not_of(" \t\r");
    rest.remove_prefix(first == rest.npos ? rest.size() : first);
}

void Words::Require(const char* what) const {
    if (rest.empty()) throw std::invalid_argument(std::string("missing: ") + what);
}

std::string Words::Next(const char* what) {
    Require(what);
    bool isQuoted = rest[0] == '"';
    if (isQuoted) rest.remove_prefix(1);
    size_t end = rest.find(isQuoted ? '"' : ' ');
    std::string word(rest.substr(0, end));
    rest.remove_prefix(end == rest.npos ? rest.size() : end + isQuoted);
    SkipBlanks();
    return word;
}

float Words::NextNumber(const char* what) {
    std::string word = Next(what);
    float number = 0;
    auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), number);
    if (error != std::errc() || end != word.data() + word.size())
        throw std::invalid_argument(word + " is no number (" + what + ")");
    return number;
}

bool Words::TakeIf(std::string_view word) {
    Words later = *this;
    if (IsEmpty() || later.Next("") != word) return false;
    *this = later;
    return true;
}

std::string Words::Rest() {
    std::string all(rest);
    while (!all.empty() && (all.back() == ' ' || all.back() == '\r')) all.pop_back();
    rest = {};
    return all;
}

engine::JsonValue Words::RestAsJson(const char* what) {
    Require(what);
    return engine::Json::Read<engine::JsonValue>(Rest());
}
