#include "game/menus/gifts/GiftPreview.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/Texture.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/behaviours/photos/ZDEPhotograf.h"
#include "game/core/objects/IRequireOrderAndLayerUpdate.h"
#include "game/core/objects/MoveToTarget.h"
#include "game/kit/Effects.h"

void GiftPreview::Fly(const SceneObject& gift, Vec2 from, SceneObject* burst) {
    SceneObject& image = SceneObject::Create("ImageGO");
    auto& preview = image.Add<GiftPreview>();
    preview.picture = ZDEPhotograf::CreatePreviewSprite(PhotoSize, PhotoSize, gift);
    preview.burst = burst;

    auto& renderer = image.Add<SpriteRenderer>();
    renderer.sprite = preview.picture;
    renderer.sortingLayer = IRequireOrderAndLayerUpdate::SortingLayerIdentifier(SpriteLayer::S_INTERACTIVE);
    renderer.sortingOrder = 9999;

    auto& mover = image.Add<MoveToTarget>();
    mover.TargetPosition = gift.Place().WorldPosition();
    mover.MoveSpeed = 20;
    mover.ReachedTarget.Add(&preview, &GiftPreview::Arrive);
    image.Place().SetWorldPosition({from, mover.TargetPosition.z});
}

void GiftPreview::Arrive() {
    Kit::SpawnEffect(burst, Place().WorldPosition());
    Destroy(&Owner());
}

void GiftPreview::OnDestroyed() {
    if (!picture) return;
    DestroyNow(picture->texture);
    DestroyNow(picture);
}

void GiftPreview::Describe(TypeBuilder<GiftPreview>& type) {
    type.Name("Game", "GiftPreview");
    type.Base<Component>();
    type.NeverSaved();
}
template struct Registered<GiftPreview>;
