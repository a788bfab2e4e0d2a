#pragma once
#include <cstdint>
#include <vector>
#include "engine/core/math/Vec2.h"
#include "game/core/objects/ZDBehaviour.h"

/// A card with a photograph from a `PhotoBooth`. It keeps the pixels itself, because saves hold no picture that was
/// made at run time.
class PhotoPrint : public ZDBehaviour {
public:
    static constexpr int Side = 96;  // in pixels; few, for every save of the room holds them

    Ref<SpriteRenderer> window;
    float windowSize = 0.8f;  // in world units

    void Print(const Texture& photo);  // `Side` by `Side`
    bool IsKept() const { return isKept; }

protected:
    void Start() override;

private:
    std::vector<uint8_t> pixels;  // none: it is blank
    bool isKept = false;          // somebody has taken the photograph, and may have put it back

    void Keep(Object* sender, Vec2 finger);

    void Show();

    static void Describe(TypeBuilder<PhotoPrint>& type);
    friend TypeAccess;
};
