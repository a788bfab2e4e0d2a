#pragma once
#include <vector>
#include "game/core/objects/ZDBehaviour.h"

class ISensitive;
class ZDDraggableObject;

/// A point under a region that narrows down what the region accepts, and where. It belongs to the
/// nearest region above it; a region without targets accepts anywhere.
class ZDSensitiveTargetBase : public ZDBehaviour {
public:
    enum SensitiveTarget : uint8_t { Socket = 1, Hover = 2 };  // flags

    SensitiveTarget targets{};
    bool animate = false;  // a socket moves the object into place
    float yOffset = 0;     // from the object to the test point
    float radius = 0.5f;   // 0: anywhere

    virtual bool ValidateDraggable(ZDDraggableObject* draggable, Vec2 pointerPosition) = 0;

    Vec2 TestPoint() const;
    bool ShouldValidate(const ISensitive& region) const;
    bool IsComppatibleWith(SensitiveTarget flags) const;
    bool IsDraggableInRadius(ZDDraggableObject* draggable, Vec2 pointerPosition) const;
    bool Intersects(Vec2 circle, Vec2 boxSize, Vec2 boxPos) const;  // a circle of `radius` with an upright box
    std::vector<Ref<ZDDraggableObject>> DraggablesList() const;

private:
    static void Describe(TypeBuilder<ZDSensitiveTargetBase>& type);
    friend TypeAccess;
};
