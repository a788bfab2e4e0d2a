#pragma once
#include <stdexcept>

/// Records of one type lie too deep in one another.
struct CircularReferenceException : std::runtime_error {
    using std::runtime_error::runtime_error;
};
