#include "game/characters/care/Foam.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/kit/Objects.h"

SceneObject& Foam::PutOn(const SpriteRenderer& part, const SceneObject& bubbles) {
    SceneObject& foam = Copy(bubbles, &part.Owner());
    Kit::NeverSave(&foam);
    foam.Place().SetPosition({});
    return foam;
}

bool Foam::IsOn(const SpriteRenderer* part) { return part && part->Owner().Below<ParticleSystem>(Inactive::Include); }

bool Foam::RemoveFrom(const SpriteRenderer* part) {
    if (!part) return false;
    bool found = false;
    for (Transform* child : part->Place().Children()) {
        if (!child->Owner().Below<ParticleSystem>(Inactive::Include)) continue;
        Destroy(&child->Owner());
        found = true;
    }
    return found;
}
