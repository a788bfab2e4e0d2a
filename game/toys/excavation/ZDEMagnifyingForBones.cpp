#include "game/toys/excavation/ZDEMagnifyingForBones.h"
#include <algorithm>
#include <utility>
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Material.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/PhysicsLayer.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/kit/Holders.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"
#include "game/kit/Work.h"
#include "game/toys/excavation/ZDEDinoBones.h"

static void LayOver(SceneObject& silhouette, const ZDEDinoBones& bone) {
    silhouette.Place().SetParent(bone.Place().Parent());
    silhouette.Place().SetPosition(bone.Place().Position());
    silhouette.Place().SetAngles(bone.Place().Angles());
    silhouette.Place().SetScale(bone.Place().Scale());
}

void ZDEMagnifyingForBones::Start() {
    for (const Ref<ZDEDinoBones>& bone : ZDUtilities::FindAllComponentsOfType<ZDEDinoBones>()) {
        if (bone->states.empty()) continue;
        SceneObject& copy = SceneObject::Create("Silhouette of " + bone->Owner().name);
        copy.SetActive(false);
        Kit::NeverSave(&copy);
        auto& picture = copy.Add<SpriteRenderer>();
        picture.sprite = bone->states.back();
        picture.sharedMaterial = mat;
        picture.sortingLayer = IRequireOrderAndLayerUpdate::SortingLayerIdentifier(SpriteLayer::S_INTERACTIVE);
        picture.sortingOrder = 30000;
        LayOver(copy, *bone);
        shaders.push_back({bone, &copy});
    }
}

void ZDEMagnifyingForBones::OnDestroyed() {
    ZDInteractive::OnDestroyed();
    for (const Silhouette& each : shaders)
        if (each.copy) Destroy(each.copy);
}

Ref<SceneObject> ZDEMagnifyingForBones::SilhouetteUnderLens() {
    constexpr float Look = 1.5f;  // seconds
    auto buried = [](const SceneObject& object) {
        Ref<ZDEDinoBones> bone = object.Get<ZDEDinoBones>();
        return bone && !bone->hasBeenMoved() ? bone : nullptr;
    };
    Ref<ZDEDinoBones> bone =
        Kit::FindWork(*Draggable(), WorldPosition(), LayerMask::Of(PhysicsLayer::L_INTERACTIVE), buried, Look);
    if (!bone) return nullptr;
    auto found = std::ranges::find(shaders, bone, &Silhouette::bone);
    if (found == shaders.end() || !found->copy) return nullptr;
    // It may have lain anywhere when the room was loaded, and have been buried again since.
    LayOver(*found->copy, *bone);
    return (bone->WorldPosition() - Vec2(found->copy->Place().WorldPosition())).Length() < 1 ? found->copy : nullptr;
}

void ZDEMagnifyingForBones::OnPointerHold(Object*, Vec2) {
    Ref<SceneObject> copy = SilhouetteUnderLens();
    if (!copy) {
        hasFound = false;
        return SetAllShaderInactive();
    }
    if (!copy->IsActive()) SetAllShaderInactive();  // it may come straight from another bone
    copy->SetActive(true);
    if (!std::exchange(hasFound, true)) Kit::PlaySound(foundSound);
}

void ZDEMagnifyingForBones::OnPointerUp(Object*, Vec2) {
    hasFound = false;
    SetAllShaderInactive();
}

void ZDEMagnifyingForBones::SetAllShaderInactive() {
    for (const Silhouette& each : shaders) Kit::Hide(each.copy);
}

void ZDEMagnifyingForBones::Describe(TypeBuilder<ZDEMagnifyingForBones>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEMagnifyingForBones");
    type.Base<ZDInteractive>();
    type.Field("mat", &ZDEMagnifyingForBones::mat);
    type.Field("foundSound", &ZDEMagnifyingForBones::foundSound);
    type.Field("hasFound", &ZDEMagnifyingForBones::hasFound);
    type.Method("SetAllShaderInactive", &ZDEMagnifyingForBones::SetAllShaderInactive);
}
template struct Registered<ZDEMagnifyingForBones>;
