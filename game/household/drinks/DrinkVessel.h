#pragma once
#include "game/core/sockets/SensitiveType.h"
#include "game/household/drinks/ZDELiquidItem.h"

class ZDHovering;

/// What bottles and glasses have in common: they are sipped from at a mouth, can fill up again by themselves, and fill
/// or run out step by step when something asks them to.
class DrinkVessel : public ZDELiquidItem {
public:
    bool autoRefill = false;
    float refillDelay = 1.5f;
    float drinkDelay = 0.5f;
    SensitiveType mouthSocket, petMouthSocket;

    void Drink() override;

    // A step every 0.1 s, until something else is asked of it.
    void FillAll() { FillAll(0.05f); }
    void FillAll(float speed) { FillAll(speed, {}); }
    void FillAll(float speed, Color incoming);
    void Tilt(float speed, bool pour, bool left);
    void Untilt();
    void StopFilling();

protected:
    void Start() override;
    void OnOverHoverHold(Object* sender, ZDHovering* hover) override;
    void RunPouring(Routine routine);  // in place of the one that runs

private:
    virtual void RunOut(float speed) { Pour(speed); }  // a step while it is tilted
    Routine YFill(float speed, Color incoming);
    Routine YRunOut(float speed);

    static void Describe(TypeBuilder<DrinkVessel>& type);
    friend TypeAccess;
};
