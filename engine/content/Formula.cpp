#include "engine/content/Formula.h"
#include <cctype>
#include <charconv>
#include <cmath>
#include <stdexcept>
#include <string>

namespace engine {

namespace {
struct FormulaParser {
    std::string_view rest;
    const std::function<double(std::string_view)>& valueOf;

    void SkipBlanks() {
        while (rest.starts_with(' ')) rest.remove_prefix(1);
    }
    bool Take(char sign) {
        SkipBlanks();
        if (!rest.starts_with(sign)) return false;
        rest.remove_prefix(1);
        return true;
    }
    [[noreturn]] void Fail() const {
        throw std::invalid_argument(rest.empty() ? "the formula ends too early"
                                                 : "the formula cannot go on with \"" + std::string(rest) + "\"");
    }

    double Sum() {
        double sum = Product();
        for (;;) {
            if (Take('+')) sum += Product();
            else if (Take('-')) sum -= Product();
            else return sum;
        }
    }
    double Product() {
        double product = Factor();
        for (;;) {
            if (Take('*')) product *= Factor();
            else if (Take('/')) product /= Factor();
            else return product;
        }
    }
    double Factor() {
        if (Take('-')) return -Factor();
        if (Take('(')) {
            double inside = Sum();
            if (!Take(')')) Fail();
            return inside;
        }
        if (std::string_view name = LeadingName(rest); !name.empty()) {
            rest.remove_prefix(name.size());
            return valueOf(name);
        }
        double number = 0;
        auto [end, error] = std::from_chars(rest.data(), rest.data() + rest.size(), number);
        if (error != std::errc()) Fail();
        rest.remove_prefix(static_cast<size_t>(end - rest.data()));
        return number;
    }
};
}

double EvaluateFormula(std::string_view formula, const std::function<double(std::string_view)>& valueOf) {
    FormulaParser parser{formula, valueOf};
    double result = parser.Sum();
    if (!parser.rest.empty()) parser.Fail();
    if (!std::isfinite(result)) throw std::invalid_argument("the formula has no finite result");
    return result;
}

std::string_view LeadingName(std::string_view text) {
    if (text.empty() || !std::isalpha(static_cast<unsigned char>(text.front()))) return {};
    size_t length = 1;
    while (length < text.size() && std::isalnum(static_cast<unsigned char>(text[length]))) ++length;
    return text.substr(0, length);
}

}
