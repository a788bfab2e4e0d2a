#include "engine/core/Errors.h"
#include <string>

namespace engine {

void Errors::Throw(std::vector<std::exception_ptr> errors) {
    if (errors.empty()) return;
    if (errors.size() == 1) std::rethrow_exception(errors.front());
    Errors several;
    several.all = std::move(errors);
    for (const std::exception_ptr& error : several.all)
        several.text += (several.text.empty() ? "" : "\n") + TextOf(error);
    throw several;
}

const char* Errors::what() const noexcept { return text.c_str(); }

std::string TextOf(const std::exception_ptr& error) {
    try {
        std::rethrow_exception(error);
    } catch (const std::exception& known) {
        return known.what();
    } catch (...) {
        return "unknown error";
    }
}

}
