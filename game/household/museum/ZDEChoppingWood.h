#pragma once
#include "game/core/identifiers/RSceneObject.h"
#include "game/core/objects/ZDInteractive.h"
#include "game/core/sockets/SensitiveType.h"

/// A piece of firewood, hidden in a log until `ZDEMakeAxe` chops it. It feeds the burning fire of `ZDECookHam`.
/// Burnt or thrown away, it is a part of its log again, and the log is back.
class ZDEChoppingWood : public ZDInteractive {
public:
    SensitiveType fireSocket;
    bool hasBeenChoppped = false;
    RSceneObject particle;  // puffs when the piece burns
    RSceneObject log;       // none: the piece returns to its start as it is

    bool CanEnterInSocket(ZDSocket* socket);
    bool FireIsOn(ZDSocket* socket);  // a veto: true refuses

protected:
    void Wake() override;
    void Start() override;
    void OnOverSocketRecieve(Object* sender, ZDSocket* socket) override;

private:
    bool IsFirePlace(ZDSocket* socket) const;
    void HandleLeavesPlay(Object* sender);

    static void Describe(TypeBuilder<ZDEChoppingWood>& type);
    friend TypeAccess;
};
