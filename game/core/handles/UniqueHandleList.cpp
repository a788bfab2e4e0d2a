#include "game/core/handles/UniqueHandleList.h"
#include <utility>
#include "engine/core/TypeBuilder.h"

void UniqueHandleList::Add(RefCounter& counter) {
    if (!_handles.contains(counter.Id())) _handles.emplace(counter.Id(), counter.GetHandle());
}

void UniqueHandleList::DisposeHandles() {
    for (auto& [id, handle] : std::exchange(_handles, {})) handle.Dispose();
}
