#pragma once
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// A mark on a butterfly that is out of its cocoon. It does nothing.
class ZDCFairyButterflyOut : public Component {
private:
    static void Describe(TypeBuilder<ZDCFairyButterflyOut>& type);
    friend TypeAccess;
};
