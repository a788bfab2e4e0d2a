#pragma once
#include "engine/core/math/Color.h"
#include "game/household/drinks/DrinkVessel.h"

class ZDDraggableObject;
class ZDSocket;

/// A glass: filled by a bottle or a tap and drunk from at a mouth. It rises by twice the step it is given, and closes
/// its socket while it is full, so that bottles let go of it.
class ZDECup : public DrinkVessel {
public:
    Ref<ZDSocket> strawSocket;

    bool Pour(float speed) override;
    bool Fill(float speed, Color incoming) override;
    using ZDELiquidItem::Fill;
    void ShowLevel() override;

protected:
    void Start() override;
    void HandleDestroy(Object* sender) override;

private:
    Color defaultColor;  // of the emptied glass; taken at the very first start

    void SetLevel(float level);
    void Rinse();
    void SetRefill() override;
    void RunOut(float speed) override;
    void RefitTouchBox(Object* sender, ZDDraggableObject* draggable);

    static void Describe(TypeBuilder<ZDECup>& type);
    friend TypeAccess;
};
