#pragma once
#include <map>
#include "game/core/handles/RefCounter.h"

/// At most one share of each counter, given back together.
class UniqueHandleList {
public:
    void Add(RefCounter& counter);
    void DisposeHandles();

private:
    std::map<int32_t, RefCounter::Handle> _handles;  // by the counter's Id()
};
