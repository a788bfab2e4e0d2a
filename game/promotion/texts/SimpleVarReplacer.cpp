#include "game/promotion/texts/SimpleVarReplacer.h"
#include <algorithm>
#include <stdexcept>

namespace {
constexpr size_t LongestFilledText = 1 << 16;  // remote values that name each other could double it again and again
}

std::string SimpleVarReplacer::Replace(std::string input) const {
    for (const auto& [placeholder, value] : _replacementList)
        for (size_t at = 0; (at = input.find(placeholder, at)) != input.npos; at += value.size()) {
            input.replace(at, placeholder.size(), value);
            if (input.size() > LongestFilledText)
                throw std::length_error("The placeholder " + placeholder + " makes the text too long");
        }
    return input;
}

void SimpleVarReplacer::AddEntry(const std::string& key, std::string value) {
    const std::string placeholder = "{" + key + "}";
    auto known = std::ranges::find(_replacementList, placeholder, &List::value_type::first);
    if (known != _replacementList.end()) known->second = std::move(value);
    else _replacementList.emplace_back(placeholder, std::move(value));
}
