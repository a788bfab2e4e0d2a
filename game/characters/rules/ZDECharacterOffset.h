#pragma once
#include "game/core/objects/ZDInteractive.h"

/// Lets a thing sit higher or lower in a hand, by the body type of the doll that is given it.
class ZDECharacterOffset : public ZDInteractive {
public:
    float adultLeftHand = 0, adultRightHand = 0;
    float teenLeftHand = 0, teenRightHand = 0;
    float kidLeftHand = 0, kidRightHand = 0;
    float babyLeftHand = 0, babyRightHand = 0;

protected:
    void Start() override;
    void OnOverSocketUp(Object* sender, ZDSocket* socket) override;

private:
    int leftIndex = -1, rightIndex = -1;  // among its socket tags

    static void Describe(TypeBuilder<ZDECharacterOffset>& type);
    friend TypeAccess;
};
