// What looks right until the first load.
#include <algorithm>
#include "engine/animation/StateMachine.h"
#include "engine/content/ContentCheck.h"
#include "engine/core/Type.h"
#include "engine/physics/PolygonCollider.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Stages.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sharing/ZDShareItem.h"
#include "game/core/world/ZDRoom.h"

namespace {
const SceneObject* SaveHierarchyOf(const SceneObject& object) {
    Ref<ZDRoom> room = object.Above<ZDRoom>();
    if (!room || !room->SaveHierarchy) return nullptr;
    for (const Transform* above = &object.Place(); above; above = above->Parent())
        if (&above->Owner() == room->SaveHierarchy.Get()) return &above->Owner();
    return nullptr;
}

const SceneObject* TravellerLeftBy(const SceneObject& from, const SceneObject& to) {
    auto holds = [](const Transform* outer, const Transform* inner) {
        while (inner && inner != outer) inner = inner->Parent();
        return inner != nullptr;
    };
    for (const Transform* above = &from.Place(); above && !holds(above, &to.Place()); above = above->Parent())
        if (ZDShareItem::Travels(above->Owner())) return &above->Owner();
    return nullptr;
}

/// Variables of machines whose name begins with "R_" are bound again by their target's identifier.
bool IsBoundAgain(const Component& component, const Object& target) {
    auto* machine = dynamic_cast<const StateMachine*>(&component);
    auto holdsTarget = [&](const auto& variable) {
        return variable.name.starts_with("R_") && variable.value.Get() == &target;
    };
    return machine && (std::ranges::any_of(machine->variables.objects, holdsTarget) ||
                       std::ranges::any_of(machine->variables.sceneObjects, holdsTarget));
}

// A load replaces what a room has saved, and a traveller is stored by itself: a plain reference across either
// border is none afterwards.
const bool areSavedReferencesChecked = ContentCheck::Add<Component>([](Component& component, ContentCheck& check) {
    check.ForEachReference(component, [&](const std::string& field, const Type&, Object& target) {
        auto* part = dynamic_cast<Component*>(&target);
        const SceneObject* to = part ? &part->Owner() : dynamic_cast<SceneObject*>(&target);
        const SceneObject& from = component.Owner();
        bool namesSaveHierarchy = field == "SaveHierarchy" && dynamic_cast<ZDRoom*>(&component);
        if (!to || !check.Holds(*to) || namesSaveHierarchy || IsBoundAgain(component, target)) return;
        if (field == "stack" && to->Place().Parent() == from.Place().Parent())
            return;  // a pile, one thing once it has begun

        const char* advice = ": keep both on one side, or go by an identifier";
        if (const SceneObject* traveller = TravellerLeftBy(from, *to))
            check.Report(component, field, traveller->name + " travels without " + to->name + advice);
        else if (SaveHierarchyOf(from) && SaveHierarchyOf(from) != SaveHierarchyOf(*to))
            check.Report(component, field, to->name + " is not saved with this room" + advice);
        else if (!SaveHierarchyOf(from) && SaveHierarchyOf(*to))
            check.Report(component, field, to->name + " is saved, and a load replaces it" + advice);
    });
});

// Carried about it would be saved, and the next start would build another one. Stages are played once.
const bool areCarriedThingsSaved =
    ContentCheck::Add<ZDDraggableObject>([](ZDDraggableObject& thing, ContentCheck& check) {
        if (Stages::Folder().empty() && thing.Owner().Above<ZDRoom>() && !SaveHierarchyOf(thing.Owner()))
            check.Report(thing, "", "what can be carried belongs to what its room saves");
    });

const bool areSavedOutlinesChecked =
    ContentCheck::Add<PolygonCollider>([](PolygonCollider& collider, ContentCheck& check) {
        if (collider.Paths().size() > 1 && SaveHierarchyOf(collider.Owner()))
            check.Report(collider, "paths", "saves keep only the first outline: give each an object of its own");
    });
}
