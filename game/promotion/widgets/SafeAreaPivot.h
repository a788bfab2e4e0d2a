#pragma once
#include "engine/core/math/Rect.h"
#include "engine/core/math/Vec2.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// Keeps an element `_distance` from one side of the screen, and from a notch that lies beside it there.
class SafeAreaPivot : public Component {
public:
    enum class PivotDirection : int32_t { AnchorRight, AnchorLeft };

    PivotDirection _pivotDirection = PivotDirection::AnchorRight;
    float _distance = 0;

    void UpdatePos();

protected:
    void Wake() override;
    void OnEnabled() override { UpdatePos(); }
    void Update() override;

private:
    /// A device tells that it was turned by its new size and safe area.
    struct Orientation {
        Vec2 screen;
        Rect safeArea;
        friend bool operator==(const Orientation&, const Orientation&) = default;
    };
    Orientation _orientation;

    static void Describe(TypeBuilder<SafeAreaPivot>& type);
    friend TypeAccess;
};
