#pragma once
#include <vector>
#include "engine/core/math/Color32.h"
#include "game/core/objects/ZDInteractive.h"

/// Base of toys that a tap blends to another of their `colors`. Taps during a change are ignored.
class ColorChanger : public ZDInteractive {
public:
    int randomIndex = 0;  // of the colour that it is changing to
    int lastIndex = 0;
    std::vector<Color32> colors;

protected:
    void Start() override;
    void OnPointerDown(Object* sender, Vec2 position) override;

    virtual float ChangeSeconds() const { return 0.25f; }
    virtual std::vector<Ref<SpriteRenderer>> Painted() const;  // all active ones at and below it
    virtual void OnChangeBegins() {}

    void OnDisabled() override { isChanging = false; }

private:
    bool isChanging = false;

    Routine ChangeColorAnimation();

    static void Describe(TypeBuilder<ColorChanger>& type);
    friend TypeAccess;
};
