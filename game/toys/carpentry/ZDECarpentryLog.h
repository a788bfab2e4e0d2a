#pragma once
#include <vector>
#include "game/core/objects/ZDInteractive.h"
#include "game/toys/carpentry/ZDECarpentry.h"

/// A piece of wood that becomes a toy once both tools of one of its recipes have worked it, in any order.
class ZDECarpentryLog : public ZDInteractive {
public:
    struct Combinations {
        ZDECarpentry::Tools tool1{};
        bool hasBeenWorkedTool1 = false;
        ZDECarpentry::Tools tool2{};
        bool hasBeenWorkedTool2 = false;
        Ref<Sprite> result;
        static void Describe(TypeBuilder<Combinations>& type);
    };

    Ref<Sprite> normalSprite, inSocketSprite, treatedSprite;
    std::vector<Combinations> combinations;  // of two that are complete at once, the first counts
    bool canBeWorked = true;

    bool CanBeWorked(ZDECarpentry::Tools tool) const;
    void WorkingOnTheLog(ZDECarpentry::Tools tool);
    void WorkingWith(ZDECarpentry::Tools tool);
    void CombinationFound();
    void ResetLog();  // for bound calls: raw wood again

protected:
    void Wake() override;
    void OnOverSocketRecieve(Object* sender, ZDSocket* socket) override;
    void OnRemovedFromSocket(Object* sender, ZDSocket* socket) override;

private:
    Ref<SpriteRenderer> sr;

    void ShowIfRaw(Sprite* sprite);

    static void Describe(TypeBuilder<ZDECarpentryLog>& type);
    friend TypeAccess;
};
