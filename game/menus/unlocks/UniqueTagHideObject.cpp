#include "game/menus/unlocks/UniqueTagHideObject.h"
#include <algorithm>
#include "engine/core/TypeBuilder.h"
#include "game/core/visibility/RefCountedHideBehaviour.h"
#include "game/menus/unlocks/ObjectUniqueTag.h"

void UniqueTagHideObject::Start() {
    for (const auto& tag : _tags) tag->OnUnlockedStatusChanged.Add(this, &UniqueTagHideObject::Evaluate);
    Evaluate(false);
}

void UniqueTagHideObject::Evaluate(bool) {
    if (std::ranges::none_of(_tags, [](const auto& tag) { return tag->IsUnlocked(); })) _handle.Dispose();
    else if (!_handle) _handle = _hideBehaviour->GetHideHandle();
}

// What has been hidden stays so without this component, although a handle that is dropped would give its share back.
void UniqueTagHideObject::OnDestroyed() {
    static std::vector<RefCounter::Handle> abandonedHideHandles;
    std::erase_if(abandonedHideHandles, [](const auto& handle) { return !handle; });  // their objects are gone
    if (_handle) abandonedHideHandles.push_back(std::move(_handle));
}

void UniqueTagHideObject::Describe(TypeBuilder<UniqueTagHideObject>& type) {
    type.Name("Game", "UniqueTagHideObject");
    type.Base<Component>();
    type.Field("_tags", &UniqueTagHideObject::_tags);
    type.Field("_hideBehaviour", &UniqueTagHideObject::_hideBehaviour);
}
template struct Registered<UniqueTagHideObject>;
