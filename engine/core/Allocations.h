#pragma once
#include <cstdint>

namespace engine {

/// How often this thread asked for memory so far. Only development builds count.
int64_t Allocations();

}
