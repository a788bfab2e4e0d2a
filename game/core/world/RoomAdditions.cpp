#include "game/core/world/RoomAdditions.h"
#include <utility>
#include "engine/core/TypeBuilder.h"
#include "engine/scene/LifeCycle.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/core/world/Edition.h"
#include "game/core/world/ZDRoom.h"

void RoomAdditions::Wake() {
    Ref<ZDRoom> room = Owner().Get<ZDRoom>();
    Ref<Edition> own = room && room->SaveHierarchy ? room->SaveHierarchy->Get<Edition>() : nullptr;
    if (!own) return;
    today = own->number;
    for (Transform* child : room->SaveHierarchy->Place().Children())
        if (child->Owner().Get<Edition>()) likenesses.emplace_back(&engine::LifeCycle::CopyLoose(child->Owner()));
    room->LoadedSave.Add(this, &RoomAdditions::BringIn);
}

void RoomAdditions::BringIn(ZDRoom* room) {
    SceneObject& saved = *room->SaveHierarchy;
    Ref<Edition> edition = saved.Get<Edition>();
    if (!edition) edition = &saved.Add<Edition>();
    const int before = std::exchange(edition->number, today);
    for (const Ref<SceneObject>& likeness : likenesses)
        if (likeness->Get<Edition>()->number > before) Copy(*likeness, &saved).name = likeness->name;
}

void RoomAdditions::OnDestroyed() {
    for (const Ref<SceneObject>& likeness : likenesses) DestroyNow(likeness);
}

void RoomAdditions::Describe(TypeBuilder<RoomAdditions>& type) {
    type.Name("Game", "RoomAdditions");
    type.Base<ZDBehaviour>();
}
template struct Registered<RoomAdditions>;
