#pragma once
#include <vector>
#include "game/fairy/toys/ColorChanger.h"

/// A toy unicorn whose body and back wing slowly take another colour at a tap.
class ZDCFairyKidUnicornCustom : public ColorChanger {
public:
    Ref<SceneObject> backWing;

protected:
    float ChangeSeconds() const override { return 0.75f; }
    std::vector<Ref<SpriteRenderer>> Painted() const override;

private:
    static void Describe(TypeBuilder<ZDCFairyKidUnicornCustom>& type);
    friend TypeAccess;
};
