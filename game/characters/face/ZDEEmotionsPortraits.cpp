#include <algorithm>
#include <utility>
#include "engine/core/math/Box.h"
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/RenderTarget.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteMask.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/order/DrawList.h"
#include "engine/render/order/DrawOrder.h"
#include "engine/render/order/SortingGroup.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Transform.h"
#include "game/behaviours/photos/ZDEPhotograf.h"
#include "game/characters/ZDECharacterController.h"
#include "game/characters/face/ZDEEmotions.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"
#include "game/kit/Rest.h"

// The pictures of a doll's head that fill the slots of its wheel.

namespace {
constexpr int PortraitPixels = 200;
constexpr int PortraitOrder = 32767;
constexpr float FaceAboveHeadPivot = 0.43f;

float HeightOf(const Sprite& sprite) {
    auto corners = sprite.Corners();
    auto [lowest, highest] = std::ranges::minmax(corners, {}, &Vec2::y);
    return highest.y - lowest.y;
}

void SortOnTop(Sortable& part, int order) {
    part.sortingLayer = IRequireOrderAndLayerUpdate::SortingLayerIdentifier(SpriteLayer::S_DRAGGABLE);
    part.sortingOrder = order;
}
}

Texture* ZDEEmotions::GetEmotionTexture(int) {
    Ref<SpriteRenderer> head = Character() ? character->visualData.headRenderer : nullptr;
    if (!head) return nullptr;

    struct Home {
        Transform *socket, *parent;
        int index;
        Kit::Pose pose;
    };
    std::vector<Home> homes;
    const CharacterSocketData& body = character->socketData;
    for (ZDSocket* socket : {body.wig, body.hat, body.glasses, body.mask}) {
        if (!socket) continue;
        Transform& place = socket->Place();
        homes.push_back({&place, place.Parent(), place.Index(), Kit::Pose::Of(&place)});
        place.SetParent(&head->Place());
    }
    Texture* picture = ZDEPhotograf::TakePhotograf(PortraitPixels, PortraitPixels, head->Owner(), true, 4, 0, 0);
    // Each to its old place among its siblings: after a load, sockets receive in that order.
    for (auto home = homes.rbegin(); home != homes.rend(); ++home) {
        home->socket->SetParent(home->parent);
        home->socket->SetIndex(home->index);
        home->pose.Put(home->socket);
    }
    return picture;
}

void ZDEEmotions::TakePortraits() {
    Ref<SpriteRenderer> head = character->visualData.headRenderer;
    if (!head) return;
    std::vector<Ref<Renderer>> parts;
    Kit::EachBelow<SpriteRenderer>(&character->Owner(), Inactive::Skip,
                                   [&](SpriteRenderer& part) { parts.emplace_back(&part); });
    Mesh* quad = CreteQuad();
    portraitAssets.emplace_back(quad);

    int worn = lastEmotion;
    for (int i = 0; i < Kit::Count(emotionsObjects.postitions); ++i) {
        Ref<SceneObject> slot = Kit::At(emotionsObjects.postitions, i);
        if (!slot) continue;
        UpdateFace(i);
        SortRenderers(parts);  // tears and laughing eyes have a place in the order only while they show
        DrawList commands;
        RenderTarget* picture = ZDEPhotograf::CmdRender(PortraitPixels, PortraitPixels, head->Owner(), parts,
                                                        {0, 0, 0, 0}, commands, 1, 0, -FaceAboveHeadPivot);
        commands.Execute();
        // Not its bounds: those swell while a finger holds the doll, and the portrait would slip out of its frame.
        HangPortrait(*slot, quad, picture, head->sprite ? HeightOf(*head->sprite) : 0);
    }
    UpdateFace(worn);
}

void ZDEEmotions::HangPortrait(SceneObject& slot, Mesh* quad, Texture* picture, float headHeight) {
    SceneObject& holder = SceneObject::Create("Mask", &slot);
    Kit::NeverSave(&holder);
    holder.Place().SetPosition({0, -headHeight, 0});
    SortOnTop(holder.Add<SortingGroup>(), PortraitOrder);  // so that its mask does not reach the neighbours
    faceCopy.emplace_back(&holder);

    SceneObject& portrait = SceneObject::Create("#" + slot.name, &holder);
    portrait.Place().SetPosition({0, 0, -0.05f});
    Material* material = Material::Create("Sprites/Default");
    material->SetTexture(Material::Property("_MainTex"), {picture});
    MeshRenderer& renderer = portrait.Add<MeshRenderer>();
    renderer.mesh = quad;
    renderer.sharedMaterial = material;
    SortOnTop(renderer, PortraitOrder);
    if (maskSprite) {
        holder.Add<SpriteMask>().sprite = maskSprite;
        renderer.maskInteraction = MaskInteraction::VisibleInside;
    }
    portraitAssets.emplace_back(picture);
    portraitAssets.emplace_back(material);
}

void ZDEEmotions::DestroyPortraits() {
    for (const Ref<SceneObject>& holder : std::exchange(faceCopy, {})) Destroy(holder);
    for (const Ref<Object>& asset : std::exchange(portraitAssets, {})) Destroy(asset);
}

// The frame of each slot, "Sprite", lies behind its portrait.
void ZDEEmotions::SetUpSpriteRenderers() {
    Kit::EachBelow<Renderer>(&Owner(), Inactive::Skip, [](Renderer& part) {
        SortOnTop(part, part.Owner().name == "Sprite" ? PortraitOrder - 1 : PortraitOrder);
    });
}

void ZDEEmotions::SortRenderers(std::vector<Ref<Renderer>>& renderers) { DrawOrder::Sort(renderers); }

Mesh* ZDEEmotions::CreteQuad() {
    Mesh& quad = static_cast<Mesh&>(Assets::Create(TypeOf<Mesh>()));
    quad.points = {{-1, -1, 0}, {1, -1, 0}, {-1, 1, 0}, {1, 1, 0}};
    quad.uv = {{0, 0}, {1, 0}, {0, 1}, {1, 1}};
    quad.triangles = {0, 2, 1, 2, 3, 1};
    Assets::Finish(quad);
    return &quad;
}
