#pragma once
#include <vector>
#include "game/behaviours/piles/IDish.h"
#include "game/core/objects/ZDBehaviour.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/household/food/CulteryType.h"

class ZDDraggableObject;
class ZDHovering;

/// Stands on the socket of a plate, two levels below its draggable. The plate holds food or a serving of soup. Held to
/// a mouth it is eaten from, and over a bin it empties itself. A save keeps soup as an object below the plate, whose
/// size tells how much of it is left.
class ZDEPlate : public ZDBehaviour, public IDish {
public:
    static constexpr float soupYOffset = 0.075f;
    static constexpr Vec3 _soupScale{0.8f, 0.7f, 0};

    std::vector<CulteryType> canTakeWith;
    std::vector<CulteryType> canPutWith;  // a whole object
    int soupPortions = 5;
    Ref<SceneObject> soupInstance;

    Ref<ZDSocket> PlateSocket() const { return Owner().Get<ZDSocket>(); }
    Ref<ZDSocket> FoodSocket() override { return PlateSocket(); }
    bool IsServed() override { return hasSoup() || (PlateSocket() && PlateSocket()->Count() > 0); }
    bool hasSoup() const { return soupInstance; }
    bool CheckType(CulteryType type, bool take) const;
    void scaleSoup();  // takes one spoonful: each leaves the same share of what was there
    void CheckSoup();  // finds a serving that a save has brought back
    bool IgnoreDraggable(ZDDraggableObject* draggable, Vec2 position);

protected:
    void Start() override;

private:
    Ref<ZDDraggableObject> dho;

    void HandleRecieve(Object* sender, ZDDraggableObject* draggable);
    void HandleHold(Object* sender, ZDSocket* socket);
    void HandleHover(Object* sender, ZDHovering* hover);
    void HandleLeavesPlay(Object*) { ClearSoup(); }
    void Serve(const SceneObject& soup);
    void ClearSoup();
    Routine YThrowAway(Ref<ZDSocket> trashCan);

    static void Describe(TypeBuilder<ZDEPlate>& type);
    friend TypeAccess;
};
