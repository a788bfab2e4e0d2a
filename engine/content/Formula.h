#pragma once
#include <functional>
#include <string_view>

namespace engine {

/// The value of "width / 2 - 1.2": numbers, names, + - * / and brackets.
/// Throws std::invalid_argument for anything else, and for a result that is not finite.
double EvaluateFormula(std::string_view formula, const std::function<double(std::string_view name)>& valueOf);

/// The name at the front of the text: a letter, then letters and digits. Empty when there is none.
std::string_view LeadingName(std::string_view text);

}
