#include "game/characters/DollWings.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Transform.h"
#include "game/characters/ZDECharacterController.h"
#include "game/kit/Objects.h"

Ref<SceneObject> DollWings::GetWings(const ZDECharacterController* character) {
    if (!character) return nullptr;
    Ref<SceneObject> last;
    Kit::EachBelow<Transform>(&character->Owner(), Inactive::Skip, [&](Transform& node) {
        // A baby on the arm has wings of its own.
        bool isOwn = node.Owner().Above<ZDECharacterController>().Get() == character;
        if (isOwn && Kit::NameContains(node.Owner().name, "WINGS")) last = &node.Owner();
    });
    return last;
}

bool DollWings::HaveWings(const SceneObject& node) {
    bool all = true;
    Kit::EachBelow<SpriteRenderer>(&node, Inactive::Skip, [&](SpriteRenderer& each) { all = all && each.sprite; });
    return all;
}

void DollWings::SetWings(const SceneObject& node, Sprite* wing) {
    Kit::EachBelow<SpriteRenderer>(&node, Inactive::Skip, [&](SpriteRenderer& each) { each.sprite = wing; });
}

void DollWings::SetSpan(const SceneObject& node, float span) {
    Kit::EachBelow<SpriteRenderer>(&node, Inactive::Skip, [&](SpriteRenderer& each) {
        each.Place().SetScale({span, 1, 1});
    });
}
