#include "game/serialization/graph/InstanceProviders.h"
#include "engine/animation/AnimatorFile.h"
#include "engine/animation/MachineFile.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Log.h"
#include "engine/film/VideoClip.h"
#include "engine/render/Material.h"
#include "engine/render/ParticleRenderer.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/RenderTarget.h"
#include "engine/render/Sprite.h"
#include "engine/render/Texture.h"
#include "engine/render/text/Font.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/serialization/graph/AssetSerializers.h"
#include "game/serialization/graph/ComponentMembers.h"
#include "game/serialization/graph/ComponentSerializer.h"
#include "game/serialization/graph/MaterialSerializer.h"
#include "game/serialization/graph/SceneObjectSerializer.h"
#include "game/serialization/graph/SerializationTree.h"
#include "game/serialization/graph/SpriteProvider.h"
#include "game/serialization/graph/TransformSerializer.h"

/// Particles are never stored: effects are made by the behaviours that need them.
class NotImplementedEngineSerializer : public ObjectSerializer {
public:
    explicit NotImplementedEngineSerializer(const Type& type) : type(type) {}
    void Write(Object& object, SerializationTree&, bool) override { Tell(&object); }
    Object* Create(DeserializationTree&) override {
        Tell();
        return nullptr;
    }

private:
    const Type& type;
    void Tell(const Object* object = nullptr) {
        Log::Info("Trying to serialize " + type.fullName + " which is not supported!", object);
    }
};

using MadeSerializer = std::shared_ptr<ObjectSerializer>;

template <class... T> static bool IsExactly(const Type& type) { return ((&type == &TypeOf<T>()) || ...); }
template <class T> static bool IsConcrete(const Type& type) { return type.create && type.Is(TypeOf<T>()); }
template <class S> static MadeSerializer Make(const Type&, USerializer&) { return std::make_shared<S>(); }

static MadeSerializer MakeForComponent(const Type& type, USerializer& serializer) {
    if (IsExactly<ParticleSystem, ParticleRenderer>(type))
        return std::make_shared<NotImplementedEngineSerializer>(type);
    if (auto list = ComponentMembers::Find(type)) {
        MemberAdder members(type, serializer);
        list(members);
        return std::make_shared<ComponentSerializer>(type, members.Finish());
    }
    return std::make_shared<ComponentSerializer>(type, FieldsSerializer(type, serializer));
}

static MadeSerializer MakeForDesignerAsset(const Type& type, USerializer& serializer) {
    return std::make_shared<DesignerAssetSerializer>(type, FieldsSerializer(type, serializer));
}

std::span<const InstanceProvider> InstanceProvider::All() {
    static const InstanceProvider providers[] = {
        {1, IsExactly<SceneObject>, Make<SceneObjectSerializer>},
        {1, IsExactly<Font, AnimatorFile, MachineFile, VideoClip, RenderTarget>, Make<LocalAssetSerializer>},
        {10, IsExactly<AudioClip, Texture>, Make<LocalOrDiskSerializer>},
        {10, IsExactly<Material>,
         [](const Type&, USerializer& serializer) -> MadeSerializer {
             return std::make_shared<MaterialSerializer>(serializer);
         }},
        {10, IsExactly<Sprite>, Make<SpriteSerializer>},
        {20, IsConcrete<Asset>, MakeForDesignerAsset},
        {50, IsExactly<Transform>, Make<TransformSerializer>},
        {50, IsConcrete<Component>, MakeForComponent},
        {999, [](const Type&) { return true; }, Make<LocalAssetSerializer>}};
    return providers;
}
