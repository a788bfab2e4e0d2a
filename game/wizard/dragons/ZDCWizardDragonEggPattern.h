#pragma once
#include <vector>
#include "engine/core/math/Color.h"
#include "game/core/objects/ZDBehaviour.h"

/// A piece of a dragon's egg that takes the next colour at every tap.
class ZDCWizardDragonEggPattern : public ZDBehaviour {
public:
    std::vector<Color> colors;
    std::vector<Ref<SpriteRenderer>> patterns;  // tinted together; 0 and 1 break off with the last two strikes
    int colorIndex = 0;                         // of the next tap
    bool tapped = false;
    Ref<AudioClip> changeColorSound;

    bool IsWhole() const;
    void BreakOff(int layer);  // one that it does not have is ignored
    void MakeBlank();

protected:
    void Start() override;

private:
    void HandlePointerDown(Object* sender, Vec2 position);

    static void Describe(TypeBuilder<ZDCWizardDragonEggPattern>& type);
    friend TypeAccess;
};
