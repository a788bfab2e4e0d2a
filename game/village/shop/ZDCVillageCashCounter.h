#pragma once
#include "game/core/objects/ZDBehaviour.h"

/// A till whose drawer springs open at every third tap, and shuts at the next.
class ZDCVillageCashCounter : public ZDBehaviour {
public:
    Ref<AudioClip> clickSound, openSound;
    Ref<SpriteRenderer> cashier;  // the open drawer

protected:
    void Start() override;

private:
    int clickCount = 0;

    void HandlePointerDown(Object* sender, Vec2 position);

    static void Describe(TypeBuilder<ZDCVillageCashCounter>& type);
    friend TypeAccess;
};
