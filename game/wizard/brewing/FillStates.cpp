#include "game/wizard/brewing/FillStates.h"
#include <vector>
#include "engine/content/ContentName.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/kit/Objects.h"
#include "game/wizard/brewing/ZDCWizardTreeRoomCauldron.h"

static const ContentName<ZDCWizardTreeRoomCauldron> FillStatesHolder("STATES", NameOf::PartOfObject);

Transform* FillStates::Find(const Component& vessel) {
    for (const auto& part : vessel.Owner().AllBelow<Transform>(Inactive::Include))
        if (part->Owner().name.size() == FillStatesHolder.size() &&
            Kit::NameContains(part->Owner().name, FillStatesHolder))
            return part;
    return nullptr;
}

std::string_view FillStates::Shown(const Component& vessel) {
    if (Transform* states = Find(vessel))
        for (Transform* state : states->Children())
            if (state->Owner().IsActiveInHierarchy()) return state->Owner().name;
    return {};
}

void FillStates::Show(const Component& vessel, std::string_view name) {
    if (Transform* states = Find(vessel))
        for (Transform* state : states->Children()) state->Owner().SetActive(state->Owner().name == name);
}
