#pragma once
#include "game/core/objects/ZDBehaviour.h"

/// Keeps a snake from being saved in the middle of its dance. The dance itself is the state machine of its object,
/// which sets `isDancing` and comes to rest at "OnReset".
class ZDCVelmiraDancingSnake : public ZDBehaviour {
public:
    bool isDancing = false;

protected:
    void Wake() override;

private:
    void HandleBeforeSave();

    static void Describe(TypeBuilder<ZDCVelmiraDancingSnake>& type);
    friend TypeAccess;
};
