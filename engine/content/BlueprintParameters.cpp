#include "engine/content/BlueprintParameters.h"
#include <algorithm>
#include <optional>
#include <sstream>
#include <stdexcept>
#include "engine/content/ContentFile.h"
#include "engine/content/Formula.h"

namespace engine {

namespace {
std::optional<double> AsNumber(const JsonValue& value) {
    if (auto* integer = value.As<int64_t>()) return static_cast<double>(*integer);
    if (auto* number = value.As<double>()) return *number;
    return std::nullopt;
}

std::string AsPartOfText(const JsonValue& value) {
    if (auto* text = value.As<std::string>()) return *text;
    std::optional<double> number = AsNumber(value);
    if (!number) throw std::invalid_argument("only a text or a number can be part of a text");
    std::ostringstream text;
    text << *number;
    return text.str();
}

bool IsMet(const JsonValue& condition) {
    if (auto* flag = condition.As<bool>()) return *flag;
    if (auto* text = condition.As<std::string>()) return !text->empty();
    return !condition.IsNull();
}

bool StartsWithPlaceholder(std::string_view text) {
    return text.starts_with("$(") || (text.starts_with('$') && !LeadingName(text.substr(1)).empty());
}

/// Of the bracket that closes the one at the front.
size_t ClosingBracket(std::string_view text) {
    int depth = 0;
    for (size_t i = 0; i < text.size(); ++i) {
        if (text[i] == '(') ++depth;
        if (text[i] == ')' && --depth == 0) return i;
    }
    throw std::invalid_argument("a bracket is not closed");
}
}

BlueprintParameters::BlueprintParameters(const ContentFile& blueprint, JsonValue::Map& arguments)
    : blueprint(blueprint) {
    const JsonValue& declared = *blueprint.Root().Find("parameters");
    if (!declared.As<JsonValue::Map>()) {
        blueprint.Report(declared, "is no map");
        return;
    }
    for (auto& [name, standard] : *declared.As<JsonValue::Map>()) {
        auto isThis = [&name = name](const auto& argument) { return argument.first == name; };
        auto given = std::ranges::find_if(arguments, isThis);
        JsonValue value = given != arguments.end() ? given->second : Expand(standard);
        std::get<JsonValue::Map>(values.content).emplace_back(name, std::move(value));
        std::erase_if(arguments, isThis);
    }
}

JsonValue BlueprintParameters::Expand(const JsonValue& value) const {
    if (auto* text = value.As<std::string>(); text && text->find('$') != text->npos) {
        try {
            return ExpandText(value);
        } catch (const std::invalid_argument& error) {
            blueprint.Report(value, error.what());
            return value.With(std::monostate());
        }
    }
    if (auto* list = value.As<JsonValue::List>()) {
        JsonValue::List expanded;
        for (const JsonValue& element : *list)
            if (const JsonValue* condition = element.Find("if"); !condition || IsMet(Expand(*condition)))
                expanded.push_back(Expand(element));
        return value.With(std::move(expanded));
    }
    if (auto* map = value.As<JsonValue::Map>()) {
        JsonValue::Map expanded;
        for (auto& [name, member] : *map)
            if (name != "if") expanded.emplace_back(name, Expand(member));
        return value.With(std::move(expanded));
    }
    return value;
}

JsonValue BlueprintParameters::ExpandText(const JsonValue& value) const {
    std::string_view rest = *value.As<std::string>();
    std::string text;
    while (!rest.empty()) {
        if (StartsWithPlaceholder(rest)) {
            bool isFirst = rest.size() == value.As<std::string>()->size();
            JsonValue part = TakePlaceholder(rest, value);
            if (isFirst && rest.empty()) return part;  // standing alone, it may be of any kind
            text += AsPartOfText(part);
        } else {
            text += rest.front();
            rest.remove_prefix(rest.starts_with("$$") ? 2 : 1);
        }
    }
    return value.With(std::move(text));
}

JsonValue BlueprintParameters::TakePlaceholder(std::string_view& text, const JsonValue& in) const {
    text.remove_prefix(1);
    bool hasBrackets = text.starts_with('(');
    std::string_view formula = hasBrackets ? text.substr(1, ClosingBracket(text) - 1) : LeadingName(text);
    text.remove_prefix(formula.size() + (hasBrackets ? 2 : 0));
    if (LeadingName(formula) == formula) return ValueOf(formula);

    return in.With(EvaluateFormula(formula, [this](std::string_view name) {
        std::optional<double> number = AsNumber(ValueOf(name));
        if (!number) blueprint.Report(ValueOf(name), "is no number");
        return number.value_or(1);
    }));
}

const JsonValue& BlueprintParameters::ValueOf(std::string_view name) const {
    const JsonValue* value = values.Find(name);
    if (!value) throw std::invalid_argument("there is no parameter " + std::string(name));
    return *value;
}

}
