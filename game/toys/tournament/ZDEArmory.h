#pragma once
#include "game/core/objects/ZDInteractive.h"
#include "game/core/sockets/ZDSocketTag.h"

/// A piece of a knight's gear. A lance stands upright in the hand, and is lowered while its holder rides.
/// The first two socket tags of its draggable are those of the left and the right hand.
class ZDEArmory : public ZDInteractive {
public:
    enum class ArmoryType : int32_t { armor, shield, lance };

    ArmoryType itemType = ArmoryType::armor;
    ZDSocketTag leftHand, rightHand;  // with the angles for riding

    void ChangeRotation(ZDSocket* socket);
    void ChangeRotationBack(ZDSocket* socket);

protected:
    void OnOverSocketHold(Object* sender, ZDSocket* socket) override;

private:
    bool IsLanceAtDoll(const ZDSocket* socket) const;
    const ZDSocketTag* AimFor(const ZDSocket& hand);
    void AimUpright();

    static void Describe(TypeBuilder<ZDEArmory>& type);
    friend TypeAccess;
};

void Describe(TypeBuilder<ZDEArmory::ArmoryType>& type);
