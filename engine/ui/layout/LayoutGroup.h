#pragma once
#include <span>
#include <vector>
#include "engine/core/math/Vec2.h"
#include "engine/scene/Component.h"
#include "engine/ui/fwd.h"

namespace engine {

struct Padding {
    int left = 0, right = 0, top = 0, bottom = 0;

    friend bool operator==(const Padding&, const Padding&) = default;
};

enum class LayoutKind { Row, Column, Grid };
enum class Corner { LowerLeft, UpperLeft, UpperRight, LowerRight };

/// Places its active children one after the other, once a frame after the late steps, when something
/// changed. A grid fills row after row with cells of one size. A disabled group moves nothing, ever.
class LayoutGroup : public Component {
public:
    LayoutKind kind = LayoutKind::Row;
    Padding padding;
    Vec2 spacing{0, 0};  // a child of size 0 still gets it
    Corner childAlignment = Corner::UpperLeft;
    Vec2 cellSize{100, 100};  // for grids only
    int columns = 1;

    /// The enabled groups at and below it, innermost first, whether something changed or not.
    static void RebuildNow(UIRectangle& top);
    static void LayOutAll();  // every frame

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    struct Child {
        int32_t id;
        Vec2 size;
        friend bool operator==(const Child&, const Child&) = default;
    };
    /// All that decides where the children stand.
    struct Arrangement {
        std::vector<Child> children;
        Vec2 size, spacing, cellSize;
        int columns = 0;
        Padding padding;
        LayoutKind kind{};
        Corner corner{};
        friend bool operator==(const Arrangement&, const Arrangement&) = default;
    };
    Arrangement laidOut;

    bool LayOut();  // false: nothing has changed
    void Arrange(std::span<const Ref<UIRectangle>> rectangles) const;

    static void Describe(TypeBuilder<LayoutGroup>& type);
    friend TypeAccess;
};

}
