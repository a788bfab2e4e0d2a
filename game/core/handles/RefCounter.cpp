#include "game/core/handles/RefCounter.h"
#include <utility>
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/handles/ScriptableHandle.h"

RefCounter::Handle RefCounter::GetHandle() {
    ++_refCount;
    Handle handle(*this);
    CountChanged.Raise(this, _refCount);
    return handle;
}

RefCounter::Handle::Handle(Handle&& other) noexcept : _machine(std::exchange(other._machine, nullptr)) {}

RefCounter::Handle& RefCounter::Handle::operator=(Handle&& other) noexcept {
    Handle old;
    old._machine = std::exchange(_machine, std::exchange(other._machine, nullptr));
    return *this;
}

RefCounter::Handle::~Handle() {
    Log::Try([&] { Dispose(); });  // an error of a listener cannot leave a destructor
}

void RefCounter::Handle::Dispose() {
    Ref<RefCounter> counter = std::exchange(_machine, nullptr);
    if (!counter) return;
    --counter->_refCount;
    counter->CountChanged.Raise(counter, counter->_refCount);
}
