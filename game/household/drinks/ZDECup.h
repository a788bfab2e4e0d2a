#pragma once
#include "engine/core/math/Color.h"
#include "game/core/sockets/SensitiveType.h"
#include "game/household/drinks/ZDELiquidItem.h"

class ZDDraggableObject;
class ZDHovering;
class ZDSocket;

/// A glass: filled by a bottle or a tap and drunk from at a mouth. It rises by twice the step it is given, and closes
/// its socket while it is full, so that bottles let go of it.
class ZDECup : public ZDELiquidItem {
public:
    Ref<ZDSocket> strawSocket;
    bool autoRefill = false;
    SensitiveType mouthSocket, petMouthSocket;
    float refillDelay = 1.5f;
    float drinkDelay = 0.5f;

    void Drink() override;
    bool Pour(float speed) override;
    bool Fill(float speed, Color incoming) override;
    using ZDELiquidItem::Fill;
    void ShowLevel() override;

    // A step every 0.1 s, until something else is asked of the glass.
    void FillAll() { FillAll(0.05f); }
    void FillAll(float speed) { FillAll(speed, {}); }
    void FillAll(float speed, Color incoming);
    void Tilt(float speed, bool pour, bool left);
    void Untilt();
    void StopFilling();

protected:
    void Start() override;
    void OnOverHoverHold(Object* sender, ZDHovering* hover) override;
    void HandleDestroy(Object* sender) override;

private:
    Color defaultColor;  // of the emptied glass; taken at the very first start

    void SetLevel(float level);
    void Rinse();
    void SetRefill() override;
    void RefitTouchBox(Object* sender, ZDDraggableObject* draggable);
    Routine YFill(float speed, Color incoming);
    Routine YTilt(float speed);

    static void Describe(TypeBuilder<ZDECup>& type);
    friend TypeAccess;
};
