#include "game/serialization/graph/AssetSerializers.h"
#include "engine/core/IWriteHooks.h"
#include "engine/scene/Asset.h"
#include "engine/scene/Assets.h"
#include "game/serialization/assets/RuntimeAssetDatabase.h"
#include "game/serialization/graph/DeserializationTree.h"
#include "game/serialization/graph/SerializationTree.h"

void LocalAssetSerializer::Write(Object& object, SerializationTree& graph, bool) { graph.WriteLocalAsset(object); }

Object* LocalAssetSerializer::Create(DeserializationTree& graph) { return graph.ReadLocalAsset(TypeOf<Asset>()); }

Object* LocalOrDiskSerializer::Create(DeserializationTree& graph) {
    int32_t identifier = graph.Input().ReadInt();
    Object* local = graph.Assets().GetCachedLocalAsset(identifier);
    return local ? local : graph.Assets().ReportIfNone(graph.Assets().GetCachedDiskAsset(identifier), identifier);
}

void DesignerAssetSerializer::Write(Object& object, SerializationTree& graph, bool) {
    if (type.hooks) type.hooks(&object)->BeforeWrite();
    graph.WriteLocalAsset(object);
    graph.Output().WriteString(static_cast<Asset&>(object).name);
    fields.Write(&object, graph.Output(), &graph);
}

Object* DesignerAssetSerializer::Create(DeserializationTree& graph) {
    SerializerInput& input = graph.Input();
    int32_t identifier = input.ReadInt();
    if (Object* local = graph.Assets().GetCachedLocalAsset(identifier)) {
        input.Skip(input.Left());
        return local;
    }
    Asset& asset = engine::Assets::Create(type);
    input.ReadString(asset.name);
    graph.Assets().CacheObject(asset, identifier);
    return &asset;
}

void DesignerAssetSerializer::Fill(Object& object, DeserializationTree& graph) {
    fields.Read(&object, graph.Input(), &graph);
    if (type.hooks) type.hooks(&object)->AfterRead();
    engine::Assets::Finish(static_cast<Asset&>(object));
}
