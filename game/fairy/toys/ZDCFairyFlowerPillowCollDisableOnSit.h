#pragma once
#include "game/core/objects/ZDInteractive.h"

class ZDSocket;

/// A flower to sit on. Despite the name, its seat is a plain socket: a sitter changes nothing.
class ZDCFairyFlowerPillowCollDisableOnSit : public ZDInteractive {
public:
    Ref<ZDSocket> socket;  // found at the start

protected:
    void Start() override;

private:
    static void Describe(TypeBuilder<ZDCFairyFlowerPillowCollDisableOnSit>& type);
    friend TypeAccess;
};
