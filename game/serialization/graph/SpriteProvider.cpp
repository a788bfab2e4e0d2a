#include "game/serialization/graph/SpriteProvider.h"
#include "engine/render/Sprite.h"
#include "engine/render/Texture.h"
#include "engine/scene/AssetMemory.h"
#include "game/serialization/assets/AtlassBuilder.h"
#include "game/serialization/assets/RuntimeAssetDatabase.h"
#include "game/serialization/graph/DeserializationTree.h"
#include "game/serialization/graph/SerializationTree.h"

static constexpr int BigTexture = 512;

void SpriteSerializer::Write(Object& object, SerializationTree& graph, bool) {
    auto& sprite = static_cast<Sprite&>(object);
    SerializerOutput& output = graph.Output();
    int32_t identifier = graph.Assets().GetUniqueIdForAsset(sprite);
    output.WriteInt(identifier);
    if (identifier == 0) return;

    auto partOf = [&](int32_t texture, Vec2 size, const Rect& part) -> SpriteProvider::OriginalData {
        const Vec2 pivot{sprite.pivot.x / size.x, sprite.pivot.y / size.y};
        return {texture, size.x > BigTexture || size.y > BigTexture, sprite.pixelsPerUnit, sprite.border, part, pivot};
    };
    SpriteProvider::OriginalData data;
    if (auto* original = SpriteProvider::packed.Find(identifier)) {
        data = *original;
    } else if (int32_t picture = graph.Assets().GetUniqueIdForPicture(sprite)) {
        Vec2 size = sprite.rectangle.Size();
        data = partOf(picture, size, {0, 0, size.x, size.y});
    } else if (Texture* texture = sprite.texture) {
        Vec2 size{static_cast<float>(texture->Width()), static_cast<float>(texture->Height())};
        data = partOf(graph.Assets().GetUniqueIdForAsset(*texture), size, sprite.rectangle);
    }
    output.WriteInt(data.TextureUniqueId);
    if (data.TextureUniqueId == 0) return;
    output.WriteString(sprite.name);
    output.WriteByte(data.IsBig);
    output.WriteFloat(data.PixelsPerUnit);
    output.WriteVector4(data.Border);
    output.WriteRect(data.Rectangle);
    output.WriteFloat(data.Pivot.x);
    output.WriteFloat(data.Pivot.y);
}

Object* SpriteSerializer::Create(DeserializationTree& graph) {
    int32_t identifier = graph.Input().ReadInt();
    if (identifier == 0) return nullptr;
    return graph.Assets().ReportIfNone(Read(identifier, graph.Input(), graph.Assets()), identifier);
}

Object* SpriteSerializer::Read(int32_t identifier, SerializerInput& input, RuntimeAssetDatabase& assets) {
    // The shared file still holds the old picture of a sprite that was drawn anew.
    Object* known =
        assets.IsFormerNumber(identifier) ? assets.GetCachedLocalAsset(identifier) : assets.GetCachedObject(identifier);
    SpriteProvider::OriginalData data;
    if (!known) data.TextureUniqueId = input.ReadInt();
    if (known || data.TextureUniqueId == 0) {
        input.Skip(input.Left());
        return known ? known : assets.GetCachedLocalAsset(identifier);
    }
    std::string name;
    input.ReadString(name);
    data.IsBig = input.ReadByte();
    data.PixelsPerUnit = input.ReadFloat();
    data.Border = input.ReadVector4();
    data.Rectangle = input.ReadRect();
    data.Pivot.x = input.ReadFloat();
    data.Pivot.y = input.ReadFloat();
    auto pivotOn = [&](const Texture& texture) {
        return Vec2{data.Pivot.x * static_cast<float>(texture.Width()),
                    data.Pivot.y * static_cast<float>(texture.Height())};
    };

    Ref<Sprite> sprite;
    if (data.IsBig != 1 && SpriteProvider::AtlassBuilder) {
        Ref<Texture> texture = As<Texture>(assets.ReadDiskAsset(data.TextureUniqueId));
        if (texture)
            sprite = SpriteProvider::AtlassBuilder->CreateSprite(*texture, data.Rectangle, name, pivotOn(*texture),
                                                                 data.PixelsPerUnit, data.Border);
        DestroyNow(texture);
        if (sprite) SpriteProvider::packed.Add(identifier, data);
    }
    if (!sprite) {
        if (Object* local = assets.GetCachedLocalAsset(identifier)) return local;
        Ref<Texture> texture = As<Texture>(assets.GetCachedDiskAsset(data.TextureUniqueId));
        if (!texture) return nullptr;
        sprite = Sprite::Create(texture, data.Rectangle, pivotOn(*texture), data.PixelsPerUnit);
        sprite->name = name;
        sprite->border = data.Border;
        sprite->FindParts(*texture, data.Rectangle);
    }
    assets.CacheObject(*sprite, identifier);
    engine::AssetMemory::DestroyWithScene(*sprite);
    return sprite;
}
