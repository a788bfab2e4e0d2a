#pragma once
#include "game/core/objects/ZDInteractive.h"

/// A magnet that follows the finger inside a rectangle. Let go on another one it moves aside. Its clickable must not
/// act as background, or it is never held.
class ZDCVelmiraMagnets : public ZDInteractive {
public:
    Ref<Transform> min, max;  // the lower left and the upper right corner

protected:
    void OnPointerDown(Object* sender, Vec2 position) override;
    void OnPointerUp(Object* sender, Vec2 position) override;
    void OnPointerHold(Object* sender, Vec2 position) override;
    void OnDisabled() override;

private:
    void SlideTo(Vec2 position);
    bool IsNearAnother(float distance) const;
    void MoveAside();

    static void Describe(TypeBuilder<ZDCVelmiraMagnets>& type);
    friend TypeAccess;
};
