#include "engine/core/Stopwatch.h"
#include <chrono>

namespace engine {

static int64_t RealNanoseconds() {
    using namespace std::chrono;
    return duration_cast<nanoseconds>(steady_clock::now().time_since_epoch()).count();
}

Stopwatch::Stopwatch() : start(RealNanoseconds()) {}

double Stopwatch::Milliseconds() const { return static_cast<double>(RealNanoseconds() - start) / 1e6; }

}
