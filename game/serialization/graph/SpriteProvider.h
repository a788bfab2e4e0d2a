#pragma once
#include "engine/core/math/Rect.h"
#include "engine/core/math/Vec2.h"
#include "engine/core/math/Vec4.h"
#include "game/serialization/containers/IntDictionary.h"
#include "game/serialization/graph/ObjectSerializer.h"

class AtlassBuilder;
class DeserializationTree;
class RuntimeAssetDatabase;
class SerializationTree;
class SerializerInput;

/// Sprites: their number, that of their texture and how they are cut out of it, for games that do not have them.
class SpriteSerializer : public ObjectSerializer {
public:
    void Write(Object& object, SerializationTree& graph, bool isRoot) override;
    Object* Create(DeserializationTree& graph) override;

private:
    static Object* Read(int32_t identifier, SerializerInput& input, RuntimeAssetDatabase& assets);
};

/// While a save is loaded, its small sprites move onto common pages. They are saved again as they were before.
class SpriteProvider {
public:
    static inline ::AtlassBuilder* AtlassBuilder = nullptr;  // set for the length of a load
    static void ClearCache() { packed.Clear(); }             // at the first load of a scene

private:
    struct OriginalData {
        int32_t TextureUniqueId = 0;
        uint8_t IsBig = 0;
        float PixelsPerUnit = 0;
        Vec4 Border;
        Rect Rectangle;
        Vec2 Pivot;  // as a share of the texture
    };

    static inline IntDictionary<OriginalData> packed{512};  // by the number of the sprite
    friend SpriteSerializer;
};
