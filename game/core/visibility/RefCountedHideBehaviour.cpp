#include "game/core/visibility/RefCountedHideBehaviour.h"
#include <algorithm>
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"

void RefCountedHideBehaviour::Wake() { _counter.CountChanged.Add(this, &RefCountedHideBehaviour::CountChanged); }
void RefCountedHideBehaviour::OnDestroyed() {
    _counter.CountChanged.Remove(this, &RefCountedHideBehaviour::CountChanged);
}
void RefCountedHideBehaviour::CountChanged(RefCounter*, uint32_t count) { Owner().SetActive(count == 0); }
void RefCountedHideBehaviour::SetActive(RefCounter::Handle& handle, bool active) {
    if (active) handle.Dispose();
    else if (!handle) handle = GetHideHandle();
}
void RefCountedHideBehaviour::Describe(TypeBuilder<RefCountedHideBehaviour>& type) {
    type.Name("Game", "Framework.Utility.RefCountedHideBehaviour");
    type.Base<Component>();
}
template struct Registered<RefCountedHideBehaviour>;
