#pragma once
#include <vector>
#include "engine/core/math/Color.h"
#include "game/core/objects/ZDBehaviour.h"

/// A part of the room that can be dark, in the shape of the polygon collider on its object. The collider
/// becomes a mesh at wake and is gone afterwards. Let it reach a little beyond the walls, because the light's picture
/// is coarser than the room's.
class ZDLightArea : public ZDBehaviour {
public:
    struct Triangulator {
        std::vector<Vec2> m_points;

        std::vector<int> Triangulate() const;  // what it found so far when the outline crosses itself
    };

    Ref<Material> material;
    float value = 0;  // 0 dark, 1 lit; write it with SetValue
    Ref<MeshRenderer> meshRenderer;
    Color darkColor;

    void SetValue(float level);
    Color GetColor() const;

protected:
    void Wake() override;

private:
    static void Describe(TypeBuilder<ZDLightArea>& type);
    friend TypeAccess;
};
