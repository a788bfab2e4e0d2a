#pragma once
#include <utility>

/// Runs a function when its scope is left, also by an error.
template <class F> class AtExit {
public:
    explicit AtExit(F run) : run(std::move(run)) {}
    AtExit(const AtExit&) = delete;
    ~AtExit() { run(); }

private:
    F run;
};
